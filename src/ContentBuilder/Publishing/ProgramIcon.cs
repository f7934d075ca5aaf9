using System.Buffers.Binary;
using System.Text;
using ContentBuilder.Drawing;
using SkiaSharp;
using Stagecraft;

namespace ContentBuilder.Publishing;

/// <summary>The icon of the published program's file. It shows what the window's icon shows.</summary>
internal static class ProgramIcon
{
    /// <summary>The sides of the pictures for Windows, in pixels.</summary>
    private static readonly int[] WindowsSizes = [16, 24, 32, 48, 64, 128, 256];

    /// <summary>The sides of the pictures for macOS, each with the word by which its system knows the size.</summary>
    private static readonly (int Size, string Kind)[] MacSizes = [(16, "icp4"), (32, "icp5"), (128, "ic07"), (256, "ic08"), (512, "ic09")];

    /// <summary>The side of the picture for Linux, in pixels. Programs have no icon inside there, so it lies beside the game.</summary>
    private const int LinuxSize = 256;

    /// <summary>Writes the icons for all systems.</summary>
    /// <param name="packages">The folder of the packages, of which "title" has the picture.</param>
    /// <param name="file">The icon for Windows. The others get the same name with other endings.</param>
    public static void Write(string packages, string file)
    {
        using SKBitmap picture = SpriteSheet.Read(PackageFile.Load(Path.Combine(packages, "title")).Sprite("logo-1")!.Image!);
        WriteForWindows(picture, file);
        WriteForMac(picture, Path.ChangeExtension(file, ".icns"));
        File.WriteAllBytes(Path.ChangeExtension(file, ".png"), Draw(picture, LinuxSize));
    }

    private static void WriteForWindows(SKBitmap picture, string file)
    {
        const int ListLength = 6, EntryLength = 16;
        using var icon = new BinaryWriter(File.Create(file));

        // A file of icons, not of mouse pointers, and how many there are.
        icon.Write((ushort)0);
        icon.Write((ushort)1);
        icon.Write((ushort)WindowsSizes.Length);
        byte[][] images = [.. WindowsSizes.Select(size => Draw(picture, size))];
        int place = ListLength + (EntryLength * images.Length);
        foreach ((int size, byte[] image) in WindowsSizes.Zip(images))
        {
            // 256 is written as 0. Then come no palette, one plane and 32 bits for each pixel.
            icon.Write((byte)size);
            icon.Write((byte)size);
            icon.Write((ushort)0);
            icon.Write((ushort)1);
            icon.Write((ushort)32);
            icon.Write(image.Length);
            icon.Write(place);
            place += image.Length;
        }

        Array.ForEach(images, icon.Write);
    }

    private static void WriteForMac(SKBitmap picture, string file)
    {
        const int HeadLength = 8;
        (string Kind, byte[] Image)[] images = [.. MacSizes.Select(size => (size.Kind, Draw(picture, size.Size)))];
        using FileStream icon = File.Create(file);
        WriteHead("icns", images.Sum(static image => HeadLength + image.Image.Length));
        foreach ((string kind, byte[] image) in images)
        {
            WriteHead(kind, image.Length);
            icon.Write(image);
        }

        void WriteHead(string kind, int length)
        {
            var head = new byte[HeadLength];
            Encoding.ASCII.GetBytes(kind, head);
            BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(4), HeadLength + length);
            icon.Write(head);
        }
    }

    /// <summary>Draws the picture in the middle of a transparent square, as large as it fits.</summary>
    private static byte[] Draw(SKBitmap picture, int size)
    {
        float scale = (float)size / Math.Max(picture.Width, picture.Height);
        using SKBitmap square = Pictures.Paint(size, size, canvas =>
        {
            canvas.Translate(size / 2f, size / 2f);
            canvas.Scale(scale);
            canvas.Put(picture, picture.Width / -2f, picture.Height / -2f);
        });
        return square.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
