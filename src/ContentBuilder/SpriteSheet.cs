using ContentBuilder.Drawing;
using SkiaSharp;
using Stagecraft;

namespace ContentBuilder;

/// <summary>A picture of all sprites of a package with their names, for people to look at.</summary>
internal static class SpriteSheet
{
    /// <summary>Pixels of the sheet's width, between two sprites, for the line of names below a row, and for a letter of a name.</summary>
    private const int SheetWidth = 1600, Gap = 12, LabelHeight = 14, LetterWidth = 6;

    /// <summary>The pixels from a sprite's lower edge down to the line on which its name stands.</summary>
    private const int NameDepth = 11;

    /// <param name="root">The repository.</param>
    /// <param name="package">The package's file.</param>
    /// <param name="file">Gets the picture, as PNG.</param>
    /// <param name="filter">Only sprites with this in their names are shown.</param>
    public static void Write(string root, string package, string file, string filter)
    {
        Sprite[] sprites = [.. PackageFile.Load(package).Sprites
            .Where(sprite => sprite.Name.Contains(filter, StringComparison.Ordinal))
            .OrderBy(static sprite => sprite.Image!.Height)
            .ThenBy(static sprite => sprite.Name, StringComparer.Ordinal)];
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(root, Typefaces.Files["spare"])), 10);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };

        // First only to measure the sheet.
        int height = Layout(sprites, static (_, _, _) => { });
        using SKBitmap sheet = Pictures.Paint(SheetWidth, height, canvas =>
        {
            canvas.Clear(new SKColor(0xDC, 0xC8, 0xA2));
            Layout(sprites, (sprite, x, y) =>
            {
                using SKBitmap picture = Read(sprite.Image!);
                canvas.Put(picture, x, y);
                canvas.DrawText(sprite.Name, x, y + picture.Height + NameDepth, SKTextAlign.Left, font, ink);
            });
        });
        using FileStream stream = File.Create(file);
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>Puts the sprites into rows from left to right, and returns the height that they need.</summary>
    /// <param name="put">Gets each sprite with the place of its upper left corner.</param>
    private static int Layout(Sprite[] sprites, Action<Sprite, int, int> put)
    {
        (int x, int y, int rowHeight) = (Gap, Gap, 0);
        foreach (Sprite sprite in sprites)
        {
            int width = Math.Max(sprite.Image!.Width, sprite.Name.Length * LetterWidth) + Gap;
            if (x + width > SheetWidth)
            {
                (x, y, rowHeight) = (Gap, y + rowHeight + Gap + LabelHeight, 0);
            }

            put(sprite, x, y);
            x += width;
            rowHeight = Math.Max(rowHeight, sprite.Image.Height);
        }

        return y + rowHeight + Gap + LabelHeight;
    }

    /// <summary>Turns a sprite's pixels, without the rim that packages add, into a picture.</summary>
    public static SKBitmap Read(SpriteImage image)
    {
        var picture = new SKBitmap(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        image.ReadInside().CopyTo(picture.GetPixelSpan());
        return picture;
    }
}
