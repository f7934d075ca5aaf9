using System.Runtime.CompilerServices;
using FontStashSharp;

namespace Stagecraft;

/// <summary>
/// Makes the picture of a letter's outline. The font library's own is always black and has square corners; this one is white, so it takes any colour.
/// </summary>
internal static class GlyphOutline
{
    private const byte Full = byte.MaxValue;

    /// <param name="input">How much the letter covers of each pixel, with room for the outline around it.</param>
    /// <param name="output">Gets four bytes for each pixel: white, with the alpha multiplied in.</param>
    /// <param name="options">The size, and whether an outline is wanted.</param>
    public static void Render(byte[] input, byte[] output, GlyphRenderOptions options)
    {
        if (options.Effect != FontSystemEffect.Stroked)
        {
            GlyphRenderers.Default(input, output, options);
            return;
        }

        byte[] cover = Widen(input, options.Size.X, options.Size.Y, options.EffectAmount);
        for (int i = 0; i < cover.Length; i++)
        {
            output.AsSpan(i * 4, 4).Fill(cover[i]);
        }
    }

    /// <summary>Stamps a disc on every pixel of the letter's rim. Its loops are long, so it is compiled well from the start.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal static byte[] Widen(byte[] letter, int width, int height, int radius)
    {
        byte[] cover = letter[..(width * height)];
        (int X, int Y, float Distance)[] disc = Disc(radius);
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                if (At(x, y) == 0 || IsSurrounded(x, y))
                {
                    continue;
                }

                // A pixel that is only partly covered reaches that much less far, which keeps the outline smooth.
                float reach = radius + ((float)At(x, y) / Full);
                foreach ((int right, int down, float distance) in disc)
                {
                    if (IsInside(x + right, y + down))
                    {
                        ref byte pixel = ref cover[((y + down) * width) + x + right];
                        pixel = Math.Max(pixel, (byte)(Math.Clamp(reach - distance, 0, 1) * Full));
                    }
                }
            }
        }

        return cover;

        bool IsInside(int x, int y) => x >= 0 && x < width && y >= 0 && y < height;

        byte At(int x, int y) => IsInside(x, y) ? letter[(y * width) + x] : default;

        // Whether the letter covers all four neighbours wholly.
        bool IsSurrounded(int x, int y) => (At(x - 1, y) & At(x + 1, y) & At(x, y - 1) & At(x, y + 1)) == Full;
    }

    private static (int X, int Y, float Distance)[] Disc(int radius)
    {
        IEnumerable<int> steps = Enumerable.Range(-radius, (2 * radius) + 1);
        return [.. steps.SelectMany(y => steps.Select(x => (X: x, Y: y, Distance: float.Hypot(x, y)))).Where(point => point.Distance < radius + 1)];
    }
}
