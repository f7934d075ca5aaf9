using System.Text.Json.Nodes;
using SkiaSharp;

namespace ContentBuilder.Drawing;

/// <summary>The game's colours by name, each with a shade for the lower right of a shape.</summary>
public sealed class Palette(JsonNode colours)
{
    /// <summary>A colour by its name in the palette, or by a code such as #E2583E.</summary>
    public SKColor this[string name] => SKColor.Parse(name.StartsWith('#') ? name : ReadCode(name, place: 0));

    public static string Code(SKColor colour) => $"#{colour.Red:X2}{colour.Green:X2}{colour.Blue:X2}";

    /// <summary>The shade of a colour. That of a code is worked out: a fifth darker and a little stronger.</summary>
    public SKColor Shade(string name)
    {
        if (!name.StartsWith('#'))
        {
            return SKColor.Parse(ReadCode(name, place: 1));
        }

        SKColor.Parse(name).ToHsv(out float hue, out float saturation, out float value);
        return SKColor.FromHsv(hue, Math.Min(100, saturation * 1.08f), value * 0.8f);
    }

    /// <param name="place">0 for the colour itself, 1 for its shade.</param>
    private string ReadCode(string name, int place) =>
        (string?)colours[name]?[place] ?? throw new KeyNotFoundException($"The palette has no colour '{name}'.");
}
