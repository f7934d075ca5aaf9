using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>
/// Colour arithmetic for all pictures that are cut from paper. Only the shades of puppets are worked out by their own rules, and those of the interface stand
/// in its palette.
/// </summary>
internal static class Tone
{
    public static readonly SKColor Cream = SKColor.Parse("#FFF7E4");
    public static readonly SKColor Shadow = SKColor.Parse("#2B1B17");

    /// <param name="share">How much of the second colour there is: 0 for none, 1 for nothing else.</param>
    public static SKColor Mix(SKColor a, SKColor b, double share)
    {
        byte Part(byte x, byte y) => (byte)Math.Round(x + ((y - x) * share));
        return new SKColor(Part(a.Red, b.Red), Part(a.Green, b.Green), Part(a.Blue, b.Blue));
    }

    /// <summary>The second tone of a colour: darker and a little colder.</summary>
    public static SKColor Shade(SKColor c) => new((byte)(c.Red * 0.78), (byte)(c.Green * 0.80), (byte)(c.Blue * 0.86));

    /// <summary>A paler tone of a colour.</summary>
    public static SKColor Light(SKColor c) => Mix(c, Cream, 0.3);

    /// <summary>A colour in coloured light.</summary>
    public static SKColor Tint(SKColor c, SKColor tint) =>
        new((byte)(c.Red * tint.Red / 255), (byte)(c.Green * tint.Green / 255), (byte)(c.Blue * tint.Blue / 255));

    public static string Hex(SKColor c) => $"#{c.Red:X2}{c.Green:X2}{c.Blue:X2}";

    /// <summary>The contrast as the web's guidelines measure it: 1 for equal colours, 21 for black on white.</summary>
    public static double Contrast(SKColor a, SKColor b)
    {
        double x = Luminance(a) + 0.05;
        double y = Luminance(b) + 0.05;
        return Math.Max(x, y) / Math.Min(x, y);
    }

    private static double Luminance(SKColor c)
    {
        static double Linear(byte part)
        {
            double value = part / 255.0;
            return value <= 0.03928 ? value / 12.92 : Math.Pow((value + 0.055) / 1.055, 2.4);
        }

        return (0.2126 * Linear(c.Red)) + (0.7152 * Linear(c.Green)) + (0.0722 * Linear(c.Blue));
    }
}
