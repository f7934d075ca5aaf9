/*
 * Puts one chapter's map page together as XML text, all within Write. The way gives the places of
 * the stages and the trails give the boxes of their pictures. The land's element refers to both by
 * id, so the ids set in the two loops must match the lists that References makes.
 */
using System.Globalization;
using System.Xml.Linq;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>The template of a page of the map: the picture of a land, and on it the stages with their trails.</summary>
/// <param name="number">The number of the chapter, from 1.</param>
internal sealed class PageTemplate(string package, int number, ChapterWay way, MapTrails trails, ChapterRow chapter)
{
    private const int StageCount = Tov_Data.StagesInChapter;

    public string Write()
    {
        // XElement skips null content, so a chapter with empty drums gets no such attribute.
        var root = new XElement("object",
            new XAttribute("size", $"{ChapterWay.Size.X} {ChapterWay.Size.Y}"),
            new XElement("Picture", new XAttribute("sprite", $"{package}/land"), new XAttribute("takesPointer", "no")),
            new XElement(nameof(ChapterLand),
                new XAttribute("stages", References("stage")),
                new XAttribute("line", References("trail")),
                new XAttribute("ship", $"{package}/ship"),
                new XAttribute("tune", $"sound/{chapter.music}"),
                chapter.drums.Length > 0 ? new XAttribute("drums", $"sound/{chapter.drums}") : null));
        // Trails go in before the stages, which are therefore drawn over them.
        for (int i = 0; i < StageCount; i++)
        {
            // MapTrails sizes the trail's picture by this same box, so the dots land on the way.
            SKRect box = trails.AreaOf(i);
            root.Add(new XElement("object",
                new XAttribute("id", $"trail{i}"),
                new XAttribute("at", Text(new SKPoint(box.MidX, box.MidY))),
                new XAttribute("size", Text(new SKPoint(box.Width, box.Height))),
                new XElement("Picture", new XAttribute("sprite", $"{package}/trail-{i}"), new XAttribute("takesPointer", "no"))));
        }

        // Farther stages come first, so that nearer ones are drawn over them.
        foreach ((int i, SKPoint at) in way.Stages.Index().OrderByDescending(static pair => pair.Item.Y))
        {
            // Index counts before the sorting, so i stays the stage's place along the way. Numbers
            // run on through the chapters: with 8 stages each, stage 0 of chapter 3 gets 2 * 8 + 0
            // + 1 = 17.
            root.Add(new XElement("use",
                new XAttribute("template", "menuui/map-stage"),
                new XAttribute("id", $"stage{i}"),
                new XAttribute("at", Text(at)),
                new XAttribute("number", ((number - 1) * StageCount) + i + 1)));
        }

        return root.ToString();
    }

    private static string References(string name) => string.Join('|', Enumerable.Range(0, StageCount).Select(i => $"#{name}{i}"));

    /// <summary>
    /// Keeps at most one decimal, with a point in any culture: 12.34 becomes 12.3, and 40 stays 40.
    /// </summary>
    private static string Text(SKPoint point) => string.Create(CultureInfo.InvariantCulture, $"{point.X:0.#} {point.Y:0.#}");
}
