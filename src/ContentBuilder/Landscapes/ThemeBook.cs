using System.Text.Json;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>The contents of content/art/stages/themes.json.</summary>
/// <param name="Colours">By class; a theme may have its own.</param>
/// <param name="Hours">The light of all hours but "day".</param>
internal sealed record ThemeBook(
    Dictionary<string, SKColor> Colours,
    Dictionary<string, Hour> Hours,
    Dictionary<string, Depth> Depths,
    Motion[] Motions,
    Dictionary<string, Theme> Themes)
{
    public static ThemeBook Read(string file) => JsonSerializer.Deserialize<ThemeBook>(File.ReadAllText(file), ArtText.Options)!;
}

/// <summary>The light of an hour, such as dusk.</summary>
/// <param name="Tint">Multiplies every colour of the sprites.</param>
internal sealed record Hour(SKColor Tint, SKColor[] Sky);

/// <summary>How far away a layer hangs.</summary>
/// <param name="Scroll">Its share of the camera's way.</param>
/// <param name="Foot">The height at which its things stand.</param>
/// <param name="Haze">Its share of haze, 0 to 1.</param>
/// <param name="Edge">Width of the cut edge, in window units.</param>
/// <param name="Rim">How much paler than the card its edge is.</param>
/// <param name="Drop">How far the shadow falls, in window units.</param>
/// <param name="Shadow">Strength of the shadow, 1 for things that lie close.</param>
/// <param name="Wind">World units that its things drift in a second, where they come round again.</param>
internal sealed record Depth(double Scroll, double Foot, double Haze, float Edge, double Rim, float Drop, double Shadow, double Wind = 0);

/// <summary>A landscape. Each of its stages arranges the same things differently.</summary>
/// <param name="Title">For people.</param>
/// <param name="Use">Where the game shows it, for people. One that begins with "chapter" has as many stages as a chapter.</param>
/// <param name="Seed">Decides how things are arranged.</param>
/// <param name="Light">The piece of the sun or moon and its place.</param>
/// <param name="Lane">How far the camera can go, in world units, where the landscape ends.</param>
/// <param name="Units">Whether units walk there.</param>
/// <param name="Sights">What the land's story left along the way; each stage has them in another order.</param>
/// <param name="Home">Where the chapter's boss lives: it stands at the end of the last stage.</param>
/// <param name="Dragged">A finger moves the landscape, not the camera, and finds the lane's middle first.</param>
internal sealed record Theme(
    string Title,
    string Use,
    uint Seed,
    SKColor[] Sky,
    Dictionary<string, SKColor> Colours,
    ThemeCard[] Cards,
    string[]? Hours = null,
    Spot? Light = null,
    string? Weather = null,
    double Lane = 0,
    bool Units = true,
    string[]? Sights = null,
    string? Home = null,
    bool Dragged = false)
{
    public string HourOf(int stage) => Hours is { } hours ? hours[(stage - 1) % hours.Length] : "day";
}

/// <summary>One card of a theme, from back to front: a strip, pieces scattered behind and before it, and single things.</summary>
/// <param name="At">Its depth.</param>
/// <param name="Raise">World units above the foot of the depth.</param>
/// <param name="Scale">Factor on the size of the strip.</param>
/// <param name="Pinned">Things fixed to each repeat of the strip.</param>
/// <param name="Main">The colour of the class "main" in place of the depth's own.</param>
/// <param name="Wind">World units that its things drift in a second; they come round again.</param>
/// <param name="Name">Holds the single things together under this name.</param>
/// <param name="Graph">Moves them: each lies in an object named by its piece, and "moving" in it is what clips may move.</param>
internal sealed record ThemeCard(
    string At,
    string? Strip = null,
    double Raise = 0,
    double Scale = 1,
    SKColor? Main = null,
    Scatter? Behind = null,
    Scatter? Before = null,
    Spot[]? Place = null,
    Spot[]? Pinned = null,
    double Wind = 0,
    string? Name = null,
    string? Graph = null)
{
    public IEnumerable<string> Pieces =>
    [
        .. Strip is { } strip ? [strip] : Array.Empty<string>(),
        .. Behind?.Pieces ?? [],
        .. Before?.Pieces ?? [],
        .. (Place ?? []).Concat(Pinned ?? []).Select(static spot => spot.Piece),
    ];

    /// <summary>Whether it passes in front of the units.</summary>
    public bool IsInFront => At is "front" or "top";
}

/// <summary>Pieces along the lane; each pair holds the least and the most.</summary>
internal sealed record Scatter(string[] Pieces, double[] Gap, double[]? Height = null, double[]? Size = null);
