using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Puppets.Kit;

/// <summary>Colours that follow from other colours.</summary>
public static class PaperColours
{
    public static readonly SKColor CutEdge = Tone.Cream;
    public static readonly SKColor Shadow = Tone.Shadow;

    /// <summary>
    /// The second tone of a colour, which is about 18 % darker. Yellows and skin also turn a little towards red, and greys towards blue.
    /// </summary>
    public static SKColor Shade(SKColor colour)
    {
        colour.ToHsv(out float hue, out float saturation, out float value);
        if (saturation < 18)
        {
            return colour.Red >= colour.Blue ? Scale(colour, 0.89f, 0.85f, 0.79f) : Scale(colour, 0.80f, 0.83f, 0.90f);
        }

        bool isWarm = hue is > 15 and < 70;
        return SKColor.FromHsv(isWarm ? hue - 6 : hue, Math.Min(100, (saturation * 1.08f) + 3), value * (isWarm ? 0.84f : 0.79f));
    }

    /// <param name="part">How much of the second colour there is: 0 for none, 1 for nothing else.</param>
    public static SKColor Mix(SKColor a, SKColor b, float part)
    {
        byte Between(byte x, byte y) => (byte)(x + ((y - x) * part));
        return new SKColor(Between(a.Red, b.Red), Between(a.Green, b.Green), Between(a.Blue, b.Blue));
    }

    private static SKColor Scale(SKColor c, float red, float green, float blue) =>
        new((byte)(c.Red * red), (byte)(c.Green * green), (byte)(c.Blue * blue));
}
