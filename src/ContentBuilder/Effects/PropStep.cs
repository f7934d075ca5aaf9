using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Paper;

namespace ContentBuilder.Effects;

/// <summary>Makes the sprites of what stands among the units: wares, gates, carts, and the shadow and the discs under their feet.</summary>
public sealed class PropStep : IStep
{
    /// <summary>The factor on the drawings' size that makes them fit the puppets.</summary>
    private const float Size = 0.8f;

    public string Name => "props";

    public IEnumerable<string> Inputs => [StageArt.Pieces, StageArt.Themes];

    public void Make(string root, Output output)
    {
        var pieces = new PieceFolder(Path.Combine(root, StageArt.Pieces));
        var cutter = new Cutter(pieces);
        ColourBox colours = ColourBox.Read(Path.Combine(root, StageArt.Themes));
        foreach (string name in (string[])["shadow", "circle", "circle-enemy"])
        {
            // Marks lie around the feet of a unit, so they are held by their middle.
            SpriteSource mark = cutter.Cut($"mark/unit-{name}", colours, Scale.Pixels, Card.Unit(edge: 0, drop: 0)).Sprite(name, trim: false);
            output.Add("units", mark with { Pivot = new Vector2(0.5f) });
        }

        // In units of a window 720 high.
        const float EdgeWidth = 2.2f, ShadowWay = 4;
        Card card = Card.Unit(EdgeWidth * SpriteSource.PixelsPerUnit, ShadowWay * SpriteSource.PixelsPerUnit);
        pieces.In("prop").AsParallel().ForAll(prop => output.Add("units", cutter.Cut(prop, colours, Scale.Pixels * Size, card).Sprite(prop)));
    }
}
