using System.Text.Json;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>The contents of content/art/stages/themes.json.</summary>
/// <param name="Colours">The colours of the pieces' classes. A theme may have others.</param>
/// <param name="Hours">The light of all hours but "day".</param>
/// <param name="Depths">How far away things can hang, by names such as "far" and "near".</param>
internal sealed record ThemeBook(
    Dictionary<string, SKColor> Colours,
    Dictionary<string, Hour> Hours,
    Dictionary<string, Depth> Depths,
    Motion[] Motions,
    Dictionary<string, Theme> Themes)
{
    public static ThemeBook Read(string file) => JsonSerializer.Deserialize<ThemeBook>(File.ReadAllText(file), ArtText.Options)!;

    /// <summary>The colours of the classes in a theme: its own, and the usual ones where it has none.</summary>
    public Dictionary<string, SKColor> ColoursOf(Theme theme) =>
        new([.. Colours.Where(colour => !theme.Colours.ContainsKey(colour.Key)), .. theme.Colours]);
}

/// <summary>The light of an hour, such as dusk.</summary>
/// <param name="Tint">Multiplies every colour of the sprites.</param>
/// <param name="Sky">The colours of the sky, from the outermost ring on.</param>
internal sealed record Hour(SKColor Tint, SKColor[] Sky);

/// <summary>How far away a layer hangs.</summary>
/// <param name="Scroll">Its share of the camera's way.</param>
/// <param name="Foot">The height at which its things stand, in world units above the floor.</param>
/// <param name="Haze">Its share of haze, 0 to 1.</param>
/// <param name="Edge">Width of the cut edge, in window units.</param>
/// <param name="Rim">How much paler than the card its edge is.</param>
/// <param name="Drop">How far the shadow falls, in window units.</param>
/// <param name="Shadow">Strength of the shadow: 1 right behind the card, and less if much air lies between.</param>
/// <param name="Wind">World units that its things drift in a second, where they come round again.</param>
internal sealed record Depth(double Scroll, double Foot, double Haze, float Edge, double Rim, float Drop, double Shadow, double Wind = 0);

/// <summary>A landscape. Each of its stages arranges the same things differently.</summary>
/// <param name="Title">Its name, for whoever reads the file.</param>
/// <param name="Use">Where the game shows it, in words. A use that begins with "chapter" means as many stages as a chapter has.</param>
/// <param name="Seed">Decides how things are arranged.</param>
/// <param name="Hours">The hours of the stages, which take turns; all stages are by day without them.</param>
/// <param name="Light">The piece of the sun or moon and its place.</param>
/// <param name="Weather">An effect that plays before everything, such as rain.</param>
/// <param name="Lane">How far the camera can go, in world units. 0 is for a landscape without an end, which comes round again.</param>
/// <param name="Units">Whether units walk there.</param>
/// <param name="Sights">Things of the land's story along the way. Each stage has them in another order.</param>
/// <param name="Home">Where the chapter's boss lives. It stands at the end of the last stage.</param>
/// <param name="Dragged">Whether the player drags the landscape past a camera that stands still. It then begins in the middle of the lane.</param>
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
    /// <summary>The hour of a stage, counted from 1.</summary>
    public string HourOf(int stage) => Hours is { } hours ? hours[(stage - 1) % hours.Length] : "day";
}

/// <summary>One card of a theme, from back to front: a strip, pieces scattered behind and before it, and single things.</summary>
/// <param name="At">Its depth.</param>
/// <param name="Raise">World units above the foot of the depth.</param>
/// <param name="Scale">Factor on the size of the strip.</param>
/// <param name="Behind">Pieces that are scattered behind the strip.</param>
/// <param name="Before">Pieces that are scattered before it.</param>
/// <param name="Place">Single things, each with a place of its own.</param>
/// <param name="Pinned">Things fixed to each repeat of the strip.</param>
/// <param name="Main">The colour of the class "main" in place of the depth's own.</param>
/// <param name="Wind">World units that its things drift in a second; they come round again.</param>
/// <param name="Name">The name of an object that holds the card's things together, if one is wanted.</param>
/// <param name="Graph">
/// The animation of that object. Each thing lies in an object named like its piece, in which clips may move the object "moving".
/// </param>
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

    /// <summary>Whether the card's things pass in front of the units.</summary>
    public bool IsInFront => At is "front" or "top";
}

/// <summary>Pieces that stand along the lane. Gaps, heights and sizes are pairs of the least and the most.</summary>
internal sealed record Scatter(string[] Pieces, double[] Gap, double[]? Height = null, double[]? Size = null);
