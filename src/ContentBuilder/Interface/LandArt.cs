using ContentBuilder.Building;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>Shows pieces of the landscapes on screens: lands on a map, buildings in a book.</summary>
internal sealed class LandArt(string root)
{
    /// <summary>The width of the cut edge, and how far the shadow falls, in units.</summary>
    private const float Edge = 1.8f, Drop = 4;

    private readonly PieceFolder pieces = new(Path.Combine(root, StageArt.Pieces));
    private readonly ColourBox colours = ColourBox.Read(Path.Combine(root, StageArt.Themes));

    public static IEnumerable<string> Inputs => [StageArt.Pieces, StageArt.Themes];

    /// <param name="piece">Folder and name.</param>
    /// <param name="size">The longer side in pixels.</param>
    /// <param name="changes">Pairs like "side=#5FA85A".</param>
    public SKBitmap Make(string piece, int size, string changes)
    {
        if (!pieces.Has(piece))
        {
            throw new KeyNotFoundException($"There is no piece '{piece}' of landscapes.");
        }

        SKSize own = pieces.Size(piece);
        Card card = Card.Unit(Edge * SpriteSource.PixelsPerUnit, Drop * SpriteSource.PixelsPerUnit);
        ColourBox changed = colours;
        foreach (string[] pair in changes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static pair => pair.Split('=')))
        {
            changed = changed.With(pair[0], SKColor.Parse(pair[^1]));
        }

        return new Cutter(pieces).Cut(piece, changed, size / Math.Max(own.Width, own.Height), card).Image;
    }
}
