using ContentBuilder.Drawing;
using SkiaSharp;
using Stagecraft;

namespace ContentBuilder;

/// <summary>A picture of all sprites of a package with their names, for people to look at.</summary>
internal static class SpriteSheet
{
    private const int Width = 1600, Gap = 12, Label = 14;

    public static void Write(string root, string package, string file, string filter)
    {
        Sprite[] sprites = [.. PackageFile.Load(package).Sprites
            .Where(sprite => sprite.Name.Contains(filter, StringComparison.Ordinal))
            .OrderBy(static sprite => sprite.Image!.Height)
            .ThenBy(static sprite => sprite.Name, StringComparer.Ordinal)];
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(root, Typefaces.Files["spare"])), 10);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        int height = Layout(sprites, static (_, _, _) => { });
        using SKBitmap sheet = Pictures.Paint(Width, height, canvas =>
        {
            canvas.Clear(new SKColor(0xDC, 0xC8, 0xA2));
            Layout(sprites, (sprite, x, y) =>
            {
                using SKBitmap picture = Read(sprite.Image!);
                canvas.Put(picture, x, y);
                canvas.DrawText(sprite.Name, x, y + picture.Height + 11, SKTextAlign.Left, font, ink);
            });
        });
        using FileStream stream = File.Create(file);
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    private static int Layout(Sprite[] sprites, Action<Sprite, int, int> put)
    {
        (int x, int y, int row) = (Gap, Gap, 0);
        foreach (Sprite sprite in sprites)
        {
            int width = Math.Max(sprite.Image!.Width, sprite.Name.Length * 6) + Gap;
            if (x + width > Width)
            {
                (x, y, row) = (Gap, y + row + Gap + Label, 0);
            }

            put(sprite, x, y);
            x += width;
            row = Math.Max(row, sprite.Image.Height);
        }

        return y + row + Gap + Label;
    }

    public static SKBitmap Read(SpriteImage image)
    {
        var picture = new SKBitmap(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        image.ReadInside().CopyTo(picture.GetPixelSpan());
        return picture;
    }
}
