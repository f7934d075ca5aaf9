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

/// <summary>
/// How far away the cards of a landscape hang, which are cut out of paper. What is far away moves past more slowly, is pale with haze, and has a thin edge.
/// </summary>
/// <param name="Scroll">The part of the camera's way by which a card moves past: 1 where the units walk, less behind them, and more before them.</param>
/// <param name="Foot">The height at which its things stand, in world units above the floor.</param>
/// <param name="Haze">How much haze lies over a card, from 0 to 1.</param>
/// <param name="Edge">Width of the pale edge along which a card is cut, in window units.</param>
/// <param name="Rim">How much paler than the card that edge is.</param>
/// <param name="Drop">How far its shadow falls to the right and down, in window units.</param>
/// <param name="Shadow">Strength of that shadow: 1 if the next card lies right behind, and less if much air lies between.</param>
/// <param name="Wind">World units that its things drift in a second. Only those on a ring do, since they come round again.</param>
internal sealed record Depth(double Scroll, double Foot, double Haze, float Edge, double Rim, float Drop, double Shadow, double Wind = 0);
