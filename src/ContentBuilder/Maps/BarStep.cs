using System.Numerics;
using ContentBuilder.Building;
using SkiaSharp;

namespace ContentBuilder.Maps;

/// <summary>A white patch among the sprites of the units: gauges and shades are made of it, so that they are drawn together with the units.</summary>
public sealed class BarStep : IStep
{
    private const int Side = 8;

    public string Name => "bars";

    public IEnumerable<string> Inputs => [];

    public void Make(string root, Output output)
    {
        var patch = new SKBitmap(Side, Side);
        patch.Erase(SKColors.White);

        // Held at its left end, from which gauges fill.
        output.Add("units", new SpriteSource("bar", patch, new Vector2(0, 0.5f)));
    }
}
