using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Effects;

/// <summary>The colours of an effect that also comes in those of the elements.</summary>
internal static class EffectColours
{
    public static readonly IReadOnlyDictionary<string, SKColor> Elements = new Dictionary<string, SKColor>
    {
        ["fire"] = SKColor.Parse("#E2583E"),
        ["light"] = SKColor.Parse("#F2C14E"),
        ["water"] = SKColor.Parse("#3F8FC4"),
        ["dark"] = SKColor.Parse("#7A5BA6"),
    };

    /// <summary>The strongest colour becomes the element's, paler ones a pale tone of it. Cream stays.</summary>
    public static Effect In(Effect effect, SKColor element)
    {
        float strongest = effect.Parts.Max(static part => part.Main is { } main ? Strength(main) : 0);
        return effect with
        {
            Parts = [.. effect.Parts.Select(part => part.Main is { } main && main != Tone.Cream
                ? part with { Main = Tone.Mix(element, Tone.Cream, Math.Clamp((1 - (Strength(main) / strongest)) * 0.9, 0, 0.6)) }
                : part)],
        };
    }

    private static float Strength(SKColor colour)
    {
        colour.ToHsv(out _, out float saturation, out _);
        return saturation;
    }
}
