using System.Text.Json;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>The contents of content/art/stages/chapters.json.</summary>
/// <param name="Ways">The winding ways by name. Each has the places of eight stages as "x,y": from the middle of the page, y up, in window units.</param>
/// <param name="Chapters">The land of each chapter, in their order.</param>
internal sealed record ChapterBook(Dictionary<string, string[]> Ways, LandDesign[] Chapters)
{
    public static ChapterBook Read(string file) => JsonSerializer.Deserialize<ChapterBook>(File.ReadAllText(file), ArtText.Options)!;

    /// <param name="number">The number of the chapter, from 1.</param>
    public ChapterWay WayOf(int number) => new(
        [.. Ways[Chapters[number - 1].Way].Select(ReadPlace)],
        Enters: number > 1,
        Leaves: number < Chapters.Length);

    private static SKPoint ReadPlace(string place) => place.Split(',') is [var x, var y]
        ? new SKPoint(int.Parse(x), int.Parse(y))
        : throw new FormatException($"chapters.json: '{place}' is not written as x,y.");
}

/// <summary>The picture of a chapter's land.</summary>
/// <param name="Theme">The theme of themes.json that gives sky, horizon and colours.</param>
/// <param name="Way">The name of one of the ways.</param>
/// <param name="Land">Colour of the ground in front; farther away it fades into the haze.</param>
/// <param name="Pieces">The pieces that are scattered over the land.</param>
/// <param name="Furrows">How many lines run along each hill.</param>
/// <param name="Road">The colour of the way, if a paler tone of the land wouldn't stand out.</param>
/// <param name="Water">The colour of its water.</param>
/// <param name="Wet">Numbers of the hills that are water; 0 is the farthest.</param>
/// <param name="Afloat">The pieces that are scattered over the water.</param>
/// <param name="Place">Single things with a place of their own, measured as the ways are. The <see cref="Spot.Side"/> has no effect here.</param>
internal sealed record LandDesign(
    string Theme,
    string Way,
    SKColor Land,
    string[] Pieces,
    int Furrows = 0,
    SKColor? Road = null,
    SKColor? Water = null,
    int[]? Wet = null,
    string[]? Afloat = null,
    Spot[]? Place = null)
{
    public IEnumerable<string> AllPieces => [.. Pieces, .. Afloat ?? [], .. (Place ?? []).Select(static spot => spot.Piece)];
}
