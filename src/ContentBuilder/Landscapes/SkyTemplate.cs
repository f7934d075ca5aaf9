using System.Xml.Linq;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>Writes the sky: a few flat bands that stand still on the screen. They are rings around the light or, without a light, waves.</summary>
/// <param name="hour">The hour that changes the colours of the sky; null by day.</param>
internal sealed class SkyTemplate(Theme theme, Hour? hour, ThemeSprites sprites, string package)
{
    /// <summary>How much of the theme's own sky remains at another hour than by day.</summary>
    private const double OwnShare = 0.2;

    /// <summary>The width of a plain card, in world units. It is more than any window shows, so that no edge of the sky is ever seen.</summary>
    private const string AllAcross = "44";

    /// <summary>Width and height of a card that fills any window.</summary>
    private const string Everything = $"{AllAcross} 24";

    /// <summary>The part of the sky that the waves divide evenly: how high its top lies above the floor, and its height.</summary>
    private const double TopOfWaves = 10.2, HeightOfWaves = 6.4;

    /// <summary>The largest radius for which the small round sprite is sharp enough, in world units.</summary>
    private const double MostForSmall = 4;

    /// <summary>The height of the plain band that hangs from a wave.</summary>
    private const double BelowWave = 10;

    /// <summary>The colours, from the outermost ring or the highest band on.</summary>
    private readonly SKColor[] bands = hour == null ? theme.Sky
        : [.. theme.Sky.Select((own, i) => Tone.Mix(hour.Sky[Math.Min(i, hour.Sky.Length - 1)], own, OwnShare))];

    /// <param name="stage">The stage, from 1.</param>
    /// <param name="order">The sorting order of all its sprites.</param>
    public IEnumerable<XElement> Write(int stage, int order)
    {
        XElement highest = Band("white", x: 0, y: 0, Everything, bands[0], order);
        return [highest, .. theme.Light is { } light ? Rings(light, stage, order) : Waves(order)];
    }

    /// <summary>The radius of a ring, counted from the innermost one, which is 0. The outer rings are wider than the inner ones.</summary>
    public static double Radius(int ring) => 2.2 + (3.1 * ring * (1 + (0.12 * (ring + 1))));

    /// <summary>The light, and the rings around it.</summary>
    private IEnumerable<XElement> Rings(Spot light, int stage, int order)
    {
        // The light hangs at another place in each stage.
        var dice = new Dice(theme.Seed + ((uint)stage * 17));
        double x = light.X + dice.Between(-1.5, 1.5) - (Layout.View / 2);
        double y = light.Y + dice.Between(-0.3, 0.3) + Layout.Floor;
        for (int i = 1; i < bands.Length; i++)
        {
            double radius = Radius(bands.Length - 1 - i);
            string shape = radius > MostForSmall ? "round" : "round-small";
            yield return Band(shape, x, y, FormattableString.Invariant($"{2 * radius:0.##}"), bands[i], order);
        }

        string piece = theme.HourOf(stage) == "night" ? "sky/moon-full" : "sky/" + light.Piece;
        string sprite = sprites.Use(new SpriteKey(piece, "sky"));
        yield return new XElement("object", At(x, y),
            new XElement("SpriteView", new XAttribute("sprite", $"{package}/{sprite}"), new XAttribute("order", order)));
    }

    private IEnumerable<XElement> Waves(int order)
    {
        // A band that has the colour of the one above it wouldn't show. The sky ends there.
        for (int i = 1; i < bands.Length && bands[i] != bands[i - 1]; i++)
        {
            // The waves hang at even distances, each shifted against the others, and everything below them has their colour.
            double top = TopOfWaves - (HeightOfWaves * i / bands.Length) + Layout.Floor;
            yield return Band("waves", SkyStep.WaveLength * (i * 0.37 % 1), top, size: null, bands[i], order);
            yield return Band("white", x: 0, top - (BelowWave / 2), FormattableString.Invariant($"{AllAcross} {BelowWave}"), bands[i], order);
        }
    }

    private static XElement Band(string shape, double x, double y, string? size, SKColor colour, int order) => new("object", At(x, y),
        new XElement("SpriteView",
            new XAttribute("sprite", $"{SkyStep.Package}/{shape}"),
            new XAttribute("colour", Tone.Hex(colour).ToLowerInvariant()),
            new XAttribute("order", order),
            size == null ? null : new XAttribute("size", size)));

    private static XAttribute At(double x, double y) => new("at", FormattableString.Invariant($"{x:0.##} {y:0.##}"));
}
