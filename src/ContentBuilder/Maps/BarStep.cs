using System.Numerics;
using ContentBuilder.Building;
using SkiaSharp;

namespace ContentBuilder.Maps;

/// <summary>
/// Makes patches of colour among the sprites of the units. The gauges over their heads are made of them, so that they are drawn together with the units
/// and darken with them. Maps tint the white one to cover large areas.
/// </summary>
public sealed class BarStep : IStep
{
    /// <summary>Pixels to a side.</summary>
    private const int Side = 8;

    private static readonly Dictionary<string, string> Colours = new()
    {
        ["white"] = "#FFFFFF",
        ["frame"] = "#3A2A26",
        ["own"] = "#6FBE62",
        ["soldier"] = "#E2764A",
        ["enemy"] = "#D4574A",
        ["boss"] = "#C23B4E",
        ["charge"] = "#4FA3DE",
        ["boss-charge"] = "#E9A23B",
    };

    public string Name => "bars";

    public IEnumerable<string> Inputs => [];

    public void Make(string root, Output output)
    {
        foreach ((string name, string colour) in Colours)
        {
            var patch = new SKBitmap(Side, Side);
            patch.Erase(SKColor.Parse(colour));

            // Gauges fill from the left, so a patch is held at its left end.
            var leftEnd = new Vector2(0, 0.5f);
            output.Add("units", new SpriteSource("bar-" + name, patch, leftEnd));
        }
    }
}
