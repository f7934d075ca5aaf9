using System.Text.Json;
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
        PackageFile content = PackageFile.Load(package);
        AtlasData atlas = JsonSerializer.Deserialize<AtlasData>(
            content.Bytes("atlas.json") ?? throw new InvalidDataException($"{package} has no sprites."), PackageFile.Json)!;
        byte[][] pages = [.. content.Pages.Select(static page => page.ReadPixels())];
        AtlasSpriteData[] sprites = [.. atlas.Sprites
            .Where(sprite => sprite.Name.Contains(filter, StringComparison.Ordinal))
            .OrderBy(static sprite => sprite.Region[3])
            .ThenBy(static sprite => sprite.Name, StringComparer.Ordinal)];
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(root, Typefaces.Files["spare"])), 10);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        int height = Layout(sprites, static (_, _, _) => { });
        using SKBitmap sheet = Pictures.Paint(Width, height, canvas =>
        {
            canvas.Clear(new SKColor(0xDC, 0xC8, 0xA2));
            Layout(sprites, (sprite, x, y) =>
            {
                using SKBitmap picture = Cut(sprite.Region, pages[sprite.Page], atlas.Pages[sprite.Page].Width);
                canvas.Put(picture, x, y);
                canvas.DrawText(sprite.Name, x, y + picture.Height + 11, SKTextAlign.Left, font, ink);
            });
        });
        using FileStream stream = File.Create(file);
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    private static int Layout(AtlasSpriteData[] sprites, Action<AtlasSpriteData, int, int> put)
    {
        (int x, int y, int row) = (Gap, Gap, 0);
        foreach (AtlasSpriteData sprite in sprites)
        {
            int width = Math.Max(sprite.Region[2], sprite.Name.Length * 6) + Gap;
            if (x + width > Width)
            {
                (x, y, row) = (Gap, y + row + Gap + Label, 0);
            }

            put(sprite, x, y);
            x += width;
            row = Math.Max(row, sprite.Region[3]);
        }

        return y + row + Gap + Label;
    }

    private static SKBitmap Cut(int[] region, byte[] page, int pageWidth)
    {
        var picture = new SKBitmap(new SKImageInfo(region[2], region[3], SKColorType.Rgba8888, SKAlphaType.Premul));
        for (int y = 0; y < region[3]; y++)
        {
            page.AsSpan((((region[1] + y) * pageWidth) + region[0]) * 4, region[2] * 4).CopyTo(picture.GetPixelSpan()[(y * region[2] * 4)..]);
        }

        return picture;
    }
}
