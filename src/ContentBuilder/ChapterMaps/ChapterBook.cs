using System.Text.Json;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>What chapters.json holds.</summary>
/// <param name="Ways">The places of eight stages: x and y from the middle of the page, y up, in window units.</param>
internal sealed record ChapterBook(Dictionary<string, string[]> Ways, ChapterLand[] Chapters)
{
    public static ChapterBook Read(string file) => JsonSerializer.Deserialize<ChapterBook>(File.ReadAllText(file), ArtText.Options)!;

    /// <param name="number">Of the chapter, from 1.</param>
    public ChapterWay WayOf(int number) => new(
        [.. Ways[Chapters[number - 1].Way].Select(static place => place.Split(',')).Select(static xy => new SKPoint(int.Parse(xy[0]), int.Parse(xy[1])))],
        number > 1,
        number < Chapters.Length);
}

/// <param name="Theme">Gives sky, horizon and colours.</param>
/// <param name="Land">Colour of the ground in front; farther away it fades into the haze.</param>
/// <param name="Pieces">What stands about.</param>
/// <param name="Furrows">Lines along each hill.</param>
/// <param name="Road">The way's colour where a paler tone of the land doesn't show.</param>
/// <param name="Wet">Which hills are water, from the back and from 0.</param>
/// <param name="Afloat">What lies on it.</param>
/// <param name="Place">Single things, measured as the ways are.</param>
internal sealed record ChapterLand(
    string Theme,
    string Way,
    SKColor Land,
    string[] Pieces,
    int Furrows = 0,
    SKColor? Road = null,
    SKColor? Water = null,
    int[]? Wet = null,
    string[]? Afloat = null,
    Spot[]? Place = null);
