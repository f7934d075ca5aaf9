using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Effects;

/// <summary>Gives an effect the colour of an element.</summary>
internal static class EffectColours
{
    /// <summary>The elements' colours, by the words that the names of their effects end with.</summary>
    public static readonly IReadOnlyDictionary<string, SKColor> Elements = new Dictionary<string, SKColor>
    {
        ["fire"] = SKColor.Parse("#E2583E"),
        ["light"] = SKColor.Parse("#F2C14E"),
        ["water"] = SKColor.Parse("#3F8FC4"),
        ["dark"] = SKColor.Parse("#7A5BA6"),
    };

    /// <summary>The effect in an element's colour. Its strongest colour becomes that one, and paler ones become pale tones of it. Cream stays.</summary>
    public static Effect In(Effect effect, SKColor element)
    {
        float strongest = effect.Parts.Max(static part => part.Main is { } main ? Strength(main) : 0);
        if (strongest == 0)
        {
            // White and grey effects have no colour that could become the element's.
            return effect;
        }

        return effect with { Parts = [.. effect.Parts.Select(part => part.Main is { } main ? part with { Main = Changed(main) } : part)] };

        SKColor Changed(SKColor main)
        {
            // A colour that is paler than the strongest one gets nearly as much cream as it lacks strength. With more than the most, one couldn't tell the
            // elements apart.
            const double CreamForPaleness = 0.9, MostCream = 0.6;
            float paleness = 1 - (Strength(main) / strongest);
            double cream = Math.Clamp(paleness * CreamForPaleness, 0, MostCream);
            return main == Tone.Cream ? main : Tone.Mix(element, Tone.Cream, cream);
        }
    }

    private static float Strength(SKColor colour)
    {
        colour.ToHsv(out _, out float saturation, out _);
        return saturation;
    }
}
