/*
 * Turns each land of chapters.json into a package of its own, with sprites, a page template and an
 * airship animation. StepRunner calls Make, which first reads the inputs that all chapters share,
 * then checks and paints the chapters in parallel. Faults go to Output.Problem, and a step with
 * any is saved without its key, so the next build runs it again.
 */
using ContentBuilder.Building;
using ContentBuilder.Landscapes;
using ContentBuilder.Paper;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>Makes the pages of the campaign's map, a package each: "map01" has the picture of the first land, its way and its stages.</summary>
public sealed class ChapterMapStep : IStep
{
    private const string LandList = $"{StageArt.Folder}/chapters.json";

    /// <summary>The design's list of chapters, which says what each of them sounds like.</summary>
    private const string ChapterList = $"{GameDesign.Folder}/chapters.csv";

    /// <summary>
    /// Also the name of the step's file in the cache, so it must be valid as a file name and differ
    /// from other steps' names.
    /// </summary>
    public string Name => "chapter maps";

    public IEnumerable<string> Inputs => [StageArt.Pieces, StageArt.Themes, LandList, ChapterList];

    public void Make(string root, Output output)
    {
        var pieces = new PieceFolder(Path.Combine(root, StageArt.Pieces));
        ThemeBook themes = ThemeBook.Read(Path.Combine(root, StageArt.Themes));
        ChapterBook book = ChapterBook.Read(Path.Combine(root, LandList));

        // What is wrong with this list is told by the step of the tables.
        List<ChapterRow> chapters = new RowReader(root, static _ => { }).Read<ChapterRow>(ChapterList);
        // Lands and rows are paired by position, so with 10 lands and 9 rows chapter 10 would read
        // past the end.
        if (book.Chapters.Length != chapters.Count)
        {
            output.Problem($"{LandList}: there must be a land for each of the {chapters.Count} chapters of {ChapterList}, not {book.Chapters.Length}");
            return;
        }

        // A return in here ends only its own chapter, so one build can tell faults of several.
        Enumerable.Range(1, book.Chapters.Length).AsParallel().ForAll(number =>
        {
            LandDesign design = book.Chapters[number - 1];
            if (!themes.Themes.TryGetValue(design.Theme, out Theme? theme))
            {
                output.Problem($"{LandList}: chapter {number}: there is no theme '{design.Theme}'.");
                return;
            }

            // WayOf looks the name up without a check and would throw.
            if (!book.Ways.ContainsKey(design.Way))
            {
                output.Problem($"{LandList}: chapter {number}: there is no way '{design.Way}'.");
                return;
            }

            string[] missing = [.. design.AllPieces.Where(piece => !pieces.Has(piece))];
            if (missing.Length > 0)
            {
                output.Problem($"{LandList}: chapter {number} asks for pieces that don't exist: {string.Join(' ', missing)}");
                return;
            }

            // An empty or absent Wet needs no colour.
            if (design is { Wet.Length: > 0, Water: null })
            {
                output.Problem($"{LandList}: chapter {number} has hills that are water, but no colour for it");
                return;
            }

            string package = $"map{number:00}";
            // Picture, trails, page and airship share this way, so that their places agree.
            ChapterWay way = book.WayOf(number);
            // Not disposed here, since Output takes the picture over.
            SKBitmap picture = new LandPicture(themes, theme, design, way, pieces).Draw(seed: (uint)number);
            output.Add(package, new SpriteSource("land", picture));
            var trails = new MapTrails(way);
            foreach (SpriteSource trail in trails.Draw())
            {
                output.Add(package, trail);
            }

            output.Add(package, "template/page", new PageTemplate(package, number, way, trails, chapters[number - 1]).Write());
            output.Add(package, "animation/ship", new AirshipGraph(way).Write());
        });
    }
}
