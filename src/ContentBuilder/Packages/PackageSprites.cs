using System.Text.Json;
using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Packages;

/// <summary>The sprites of one package. Equal pictures are stored once.</summary>
/// <param name="codeMark">Changes with the code of this class, which puts a rim around each image.</param>
internal sealed class PackageSprites(string codeMark)
{
    /// <summary>The bytes of a pixel. The last one is its alpha.</summary>
    private const int PixelBytes = 4;

    private readonly SortedDictionary<string, (KeptSprite Sprite, KeptOutput From)> sprites = new(StringComparer.Ordinal);

    /// <summary>Adds a sprite. Returns false if the package has one of that name already.</summary>
    public bool Add(KeptSprite sprite, KeptOutput from) => sprites.TryAdd(sprite.Name, (sprite, from));

    /// <summary>The list of the sprites, and each image by itself, so that only what has changed is written again.</summary>
    public IEnumerable<PackageEntry> Entries()
    {
        if (sprites.Count == 0)
        {
            yield break;
        }

        byte[] list = JsonSerializer.SerializeToUtf8Bytes(sprites.Values.Select(static pair => Describe(pair.Sprite)), PackageFile.Json);
        yield return new PackageEntry(SpriteData.Entry, Fingerprints.Of(list), () => list);
        foreach ((KeptSprite sprite, KeptOutput from) in sprites.Values.DistinctBy(static pair => ImageEntry(pair.Sprite)))
        {
            // The entry's name changes with the pixels, so the mark needs to change only with the rim.
            yield return new PackageEntry(ImageEntry(sprite), codeMark, () => WithRim(from.Read(sprite.Mark), sprite));
        }
    }

    /// <summary>The name of the entry that holds the image. Tiled sprites have another rim, so they never share one with others.</summary>
    private static string ImageEntry(KeptSprite sprite) => $"image/{sprite.Mark}{(sprite.Tiled ? "-tiled" : "")}";

    private static SpriteData Describe(KeptSprite sprite) => new(
        sprite.Name,
        ImageEntry(sprite),
        [sprite.Width, sprite.Height],
        [sprite.Size.X, sprite.Size.Y],
        [sprite.Pivot.X, sprite.Pivot.Y],
        Sides(sprite.Border),
        Sides(sprite.Margin),
        sprite.Tiled);

    private static float[]? Sides(System.Numerics.Vector4 sides) => sides == default ? null : [sides.X, sides.Y, sides.Z, sides.W];

    /// <summary>
    /// Repeats a picture's outermost pixels once around it: all of them for pictures that are laid side by side, otherwise only the opaque ones,
    /// so that smoothing neither opens seams nor blurs straight edges.
    /// </summary>
    private static byte[] WithRim(ReadOnlySpan<byte> picture, KeptSprite sprite)
    {
        int width = sprite.Width + 2;
        var pixels = new byte[width * (sprite.Height + 2) * PixelBytes];
        for (int y = -1; y <= sprite.Height; y++)
        {
            int row = Math.Clamp(y, 0, sprite.Height - 1) * sprite.Width;
            for (int x = -1; x <= sprite.Width; x++)
            {
                int nearest = row + Math.Clamp(x, 0, sprite.Width - 1);
                ReadOnlySpan<byte> pixel = picture.Slice(nearest * PixelBytes, PixelBytes);
                bool isInside = x >= 0 && y >= 0 && x < sprite.Width && y < sprite.Height;
                if (isInside || sprite.Tiled || pixel[^1] == byte.MaxValue)
                {
                    int place = ((y + 1) * width) + x + 1;
                    pixel.CopyTo(pixels.AsSpan(place * PixelBytes));
                }
            }
        }

        return pixels;
    }
}
