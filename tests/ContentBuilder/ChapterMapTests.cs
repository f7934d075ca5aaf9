/*
 * Checks how chapter maps are read and laid out, using tiny files written into a temporary root.
 * One test goes from the chapter book to the things standing on the land, the other runs the map
 * step on files that don't agree. Neither runs a whole build.
 */
using ContentBuilder.Building;
using ContentBuilder.ChapterMaps;
using ContentBuilder.Landscapes;
using ContentBuilder.Paper;
using SkiaSharp;
using Xunit;

namespace Tests.Content;

public sealed class ChapterMapTests : IDisposable
{
    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    [Fact]
    public void A_thing_whose_size_has_a_minus_stands_mirrored_on_the_map()
    {
        root.Write("pieces/built/mill.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 200"/>""");
        // A place gives the piece, its x and y, and its size. The -0.8 must come out as size 0.8
        // with the mirrored flag set, not as a negative size.
        root.Write("chapters.json", """
            {
              "ways": {"flat": "-300,0 300,0"},
              "chapters": [{"theme": "meadow", "way": "flat", "land": "#8DB35F", "pieces": "built/mill", "place": "built/mill 20 -210 -0.8"}]
            }
            """);
        var book = ChapterBook.Read(Path.Combine(root.Folder, "chapters.json"));
        LandDesign land = book.Chapters[0];
        // WayOf counts chapters from 1, while the list of chapters starts at 0, so both mean the
        // same chapter here.
        var things = new LandThings(land, book.WayOf(1), new PieceFolder(Path.Combine(root.Folder, "pieces")), new LandHills(land, SKColors.White));

        // Things with a place of their own come before those that are scattered.
        Standing mill = things.Throw(new Dice(1))[0];

        Assert.Equal((new SKPoint(20, -210), 0.8f, true), (mill.At, mill.Size, mill.Mirrored));
    }

    [Fact]
    public void A_chapter_without_a_land_is_a_fault()
    {
        root.Write("content/art/stages/themes.json", """{"colours": {}, "hours": {}, "depths": {}, "motions": [], "themes": {}}""");
        root.Write("content/art/stages/chapters.json", """{"ways": {}, "chapters": []}""");
        // The table names one chapter and the list of lands above is empty, and this mismatch is
        // the fault to be found.
        root.Write("content/tables/design/chapters.csv", "chapter,theme\n1,meadow\n");
        var output = new Output();

        // Called directly, so the fault can be read from the output.
        new ChapterMapStep().Make(root.Folder, output);

        // Single also makes sure that no other problem is reported beside it.
        Assert.Contains("a land for each of the 1 chapters", Assert.Single(output.Problems), StringComparison.Ordinal);
    }
}
