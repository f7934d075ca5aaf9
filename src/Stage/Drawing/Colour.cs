using System.Globalization;

namespace Stagecraft;

/// <summary>Red, green, blue and alpha from 0 to 1, alpha not multiplied in.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);

    /// <summary>White that doesn't show. To a <see cref="Text"/> it means that it has no colour of its own.</summary>
    public static readonly Colour Clear = new(1, 1, 1, 0);

    public Colour WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>The colour as it looks in light of another one. Its own alpha stays.</summary>
    public Colour InLight(Colour light) => new(R * light.R, G * light.G, B * light.B, A);

    public static Colour Lerp(Colour a, Colour b, float part)
    {
        part = Math.Clamp(part, 0, 1);
        return new(a.R + ((b.R - a.R) * part), a.G + ((b.G - a.G) * part), a.B + ((b.B - a.B) * part), a.A + ((b.A - a.A) * part));
    }

    /// <summary>Reads "#rrggbb" or "#rrggbbaa". The # may be missing.</summary>
    public static bool TryParse(string text, out Colour colour)
    {
        text = text.TrimStart('#');
        colour = White;
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value))
        {
            return false;
        }

        value = text.Length == 6 ? (value << 8) | 0xFF : value;
        colour = new((value >> 24) / 255f, ((value >> 16) & 0xFF) / 255f, ((value >> 8) & 0xFF) / 255f, (value & 0xFF) / 255f);
        return true;
    }

    public static Colour Parse(string text) =>
        TryParse(text, out Colour colour) ? colour : throw new FormatException($"'{text}' is no colour like #rrggbb.");
}
