using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace ContentBuilder.Building;

/// <summary>Brings pictures into the form that packages hold: alpha multiplied in, transparent edges cut off where that is wanted.</summary>
internal static class SpriteCutter
{
    /// <summary>The bytes of a pixel: red, green, blue and alpha.</summary>
    private const int PixelBytes = 4;

    public static (KeptSprite Sprite, byte[] Pixels) Cut(string package, SpriteSource source)
    {
        int width = source.Picture.Width;
        int height = source.Picture.Height;
        byte[] pixels = Pixels(source.Picture);
        Vector2 size = source.Size != Vector2.Zero ? source.Size : new Vector2(width, height) / SpriteSource.PixelsPerUnit;
        Vector2 pivot = source.Pivot;
        if (source.Trim)
        {
            (int left, int top, int right, int bottom) = Drawn(pixels, width, height);
            var full = new Vector2(width, height);
            var cut = new Vector2(right - left, bottom - top);

            // The pivot counts from the lower edge, and the pixels from the upper one.
            pivot = ((pivot * full) - new Vector2(left, height - bottom)) / cut;
            size *= cut / full;
            pixels = Part(pixels, width, left, top, right, bottom);
            (width, height) = (right - left, bottom - top);
        }

        string mark = Fingerprints.Of([$"{width}x{height}", Fingerprints.Of(pixels)]);
        return (new KeptSprite(package, source.Name, mark, width, height, size, pivot, source.Border, source.Margin, source.Tiled), pixels);
    }

    private static byte[] Pixels(SKBitmap picture)
    {
        var pixels = new byte[picture.Width * picture.Height * PixelBytes];
        var info = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using SKPixmap map = picture.PeekPixels();
        GCHandle pin = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        try
        {
            return map.ReadPixels(info, pin.AddrOfPinnedObject(), info.RowBytes) ? pixels : throw new InvalidDataException("A picture can't be read.");
        }
        finally
        {
            pin.Free();
        }
    }

    /// <summary>The area in which something is drawn. If nothing is, it is one pixel in the corner.</summary>
    private static (int Left, int Top, int Right, int Bottom) Drawn(byte[] pixels, int width, int height)
    {
        (int left, int top, int right, int bottom) = (width, height, 0, 0);
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                byte alpha = pixels[(((y * width) + x) * PixelBytes) + 3];
                if (alpha != 0)
                {
                    (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), y + 1);
                }
            }
        }

        return right == 0 ? (0, 0, 1, 1) : (left, top, right, bottom);
    }

    /// <summary>The pixels of an area. <paramref name="width"/> is that of the whole picture.</summary>
    private static byte[] Part(byte[] pixels, int width, int left, int top, int right, int bottom)
    {
        int row = (right - left) * PixelBytes;
        var part = new byte[row * (bottom - top)];
        for (int y = top; y < bottom; y++)
        {
            Array.Copy(pixels, ((y * width) + left) * PixelBytes, part, (y - top) * row, row);
        }

        return part;
    }
}
