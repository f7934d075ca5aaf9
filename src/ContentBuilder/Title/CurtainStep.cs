using ContentBuilder.Building;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Title;

/// <summary>
/// Makes the left half of the curtain that hides the stage while the game starts. Templates stretch it as they need it, mirror it for the right half, and frame
/// other screens with it.
/// </summary>
public sealed class CurtainStep : IStep
{
    private const string Piece = "effect/curtain";

    /// <summary>The red of the title's curtains, which its theme in themes.json calls "front".</summary>
    private static readonly SKColor Cloth = SKColor.Parse("#A93A35");

    public string Name => "curtain";

    public IEnumerable<string> Inputs => [$"{StageArt.Pieces}/{Piece}.svg", StageArt.Themes];

    public void Make(string root, Output output)
    {
        var cutter = new Cutter(new PieceFolder(Path.Combine(root, StageArt.Pieces)));
        ColourBox colours = ColourBox.Read(Path.Combine(root, StageArt.Themes)).With("main", Cloth);
        var withoutEdge = new Card(Edge: 0, SKColors.Empty);
        CutPiece half = cutter.Cut(Piece, colours, Scale.Pixels, withoutEdge);
        output.Add("title", new SpriteSource("curtain", half.Image));
    }
}
