using ContentBuilder.Building;
using ContentBuilder.Paper;
using CsvHelper;
using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>A line of opening.csv.</summary>
/// <param name="Name">The sprite's name in package "intro".</param>
/// <param name="Depth">Landscapes are layers of different depths. The sprite has the haze and the cut edge of this one.</param>
/// <param name="Size">The factor on the drawing's own size.</param>
/// <param name="Main">The colour of those shapes in the drawing that have the class "main", if not the depth's own.</param>
[CsvRecord]
internal sealed partial record Cutout(string Name, string Piece, string Depth, double Size, string Main);

/// <summary>Cuts out the single pieces that the opening moves, in the colours of the title's landscape.</summary>
public sealed class OpeningStep : IStep
{
    private const string List = $"{StageArt.Folder}/opening.csv";

    public string Name => "opening";

    public IEnumerable<string> Inputs => [StageArt.Pieces, StageArt.Themes, List];

    public void Make(string root, Output output)
    {
        var pieces = new PieceFolder(Path.Combine(root, StageArt.Pieces));
        ThemeBook book = ThemeBook.Read(Path.Combine(root, StageArt.Themes));
        var sprites = new ThemeSprites(book, book.Themes["title"], pieces);
        using CsvReader reader = CsvReader.FromFile(Path.Combine(root, List));
        Parallel.ForEach(reader.GetRecords<Cutout>().ToArray(), (cutout, _, i) =>
        {
            if (!pieces.Has(cutout.Piece) || !book.Depths.ContainsKey(cutout.Depth))
            {
                // The first line has the names of the columns.
                output.Problem($"{List}({i + 2}): there is no piece '{cutout.Piece}', or no depth '{cutout.Depth}'");
                return;
            }

            var key = new SpriteKey(cutout.Piece, cutout.Depth, cutout.Size, Main: cutout.Main == "" ? null : SKColor.Parse(cutout.Main));
            foreach (SpriteSource sprite in sprites.Make(key))
            {
                // Lit windows are a sprite of their own, whose name keeps its ending.
                output.Add("intro", sprite with { Name = sprite.Name.Replace(key.Name, cutout.Name) });
            }
        });
    }
}
