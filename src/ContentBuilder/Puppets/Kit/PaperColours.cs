using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Puppets.Kit;

/// <summary>The colours of puppets that follow from others. Landscapes and effects have simpler shades; see <see cref="Tone"/>.</summary>
public static class PaperColours
{
    public static readonly SKColor CutEdge = Tone.Cream;
    public static readonly SKColor Shadow = Tone.Shadow;

    /// <summary>
    /// The second tone of a colour, which is about 18 % darker. Yellows and skin also turn a little towards red. Greys with some blue in them turn towards
    /// blue, and all other greys towards yellow.
    /// </summary>
    public static SKColor Shade(SKColor colour)
    {
        colour.ToHsv(out float hue, out float saturation, out float value);
        bool isGrey = saturation < 18;
        if (isGrey)
        {
            return colour.Blue > colour.Red ? Scale(colour, 0.80f, 0.83f, 0.90f) : Scale(colour, 0.89f, 0.85f, 0.79f);
        }

        float stronger = Math.Min(100, (saturation * 1.08f) + 3);
        bool isWarm = hue is > 15 and < 70;
        return isWarm ? SKColor.FromHsv(hue - 6, stronger, value * 0.84f) : SKColor.FromHsv(hue, stronger, value * 0.79f);
    }

    private static SKColor Scale(SKColor c, float red, float green, float blue) =>
        new((byte)(c.Red * red), (byte)(c.Green * green), (byte)(c.Blue * blue));
}
