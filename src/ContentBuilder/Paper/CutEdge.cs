using System.Runtime.InteropServices;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>Puts a strip of card around whatever is drawn on a picture.</summary>
internal static class CutEdge
{
    /// <summary>Draws the edge under the picture's own pixels.</summary>
    /// <param name="picture">Red, green, blue, alpha; alpha multiplied in.</param>
    /// <param name="width">The width of the edge in pixels, above 0. What is drawn nearer than this to the picture's border gets no edge.</param>
    public static void Add(SKBitmap picture, float width, SKColor colour)
    {
        Span<uint> pixels = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        byte[] edge = Widen(pixels, picture.Width, picture.Height, width);
        for (int i = 0; i < pixels.Length; i++)
        {
            uint own = pixels[i];
            uint seen = (255 - (own >> 24)) * edge[i] / 255;
            if (seen > 0)
            {
                // One of the pixel's four channels, with as much of the edge as can be seen beside the drawing.
                uint Channel(uint value, int shift) => (((own >> shift) & 255) + (value * seen / 255)) << shift;
                pixels[i] = Channel(colour.Red, 0) | Channel(colour.Green, 8) | Channel(colour.Blue, 16) | Channel(255, 24);
            }
        }
    }

    /// <summary>How much of each pixel lies within the width of something drawn, up to 255.</summary>
    private static byte[] Widen(ReadOnlySpan<uint> pixels, int columns, int rows, float width)
    {
        (int X, int Y, int Part)[] brush = [.. Brush(width)];
        int reach = (int)MathF.Ceiling(width);
        var wide = new byte[pixels.Length];
        for (int y = reach; y < rows - reach; y++)
        {
            for (int x = reach; x < columns - reach; x++)
            {
                int i = (y * columns) + x;

                // A pixel whose four neighbours are opaque reaches no farther than they do. Their common bits are 255 only if all of them have that alpha.
                uint alpha = pixels[i] >> 24;
                uint commonBits = pixels[i - 1] & pixels[i + 1] & pixels[i - columns] & pixels[i + columns];
                bool isInside = commonBits >> 24 == 255;
                if (alpha == 0 || isInside)
                {
                    continue;
                }

                foreach ((int dx, int dy, int part) in brush)
                {
                    ref byte value = ref wide[i + (dy * columns) + dx];
                    value = Math.Max(value, (byte)(alpha * part / 255));
                }
            }
        }

        return wide;
    }

    /// <summary>The pixels of a disc around 0,0, and how much of each it covers, up to 255.</summary>
    private static IEnumerable<(int X, int Y, int Part)> Brush(float width)
    {
        int reach = (int)MathF.Ceiling(width);
        for (int y = -reach; y <= reach; y++)
        {
            for (int x = -reach; x <= reach; x++)
            {
                float part = Math.Clamp(width + 0.5f - MathF.Sqrt((x * x) + (y * y)), 0, 1);
                if (part > 0)
                {
                    yield return (x, y, (int)(part * 255));
                }
            }
        }
    }
}
