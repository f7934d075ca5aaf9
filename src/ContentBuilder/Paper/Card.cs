using System.Numerics;
using ContentBuilder.Building;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>How wide the cut edge is and how far the shadow falls, in pixels.</summary>
/// <param name="Shadow">Strength of the shadow, 1 for things that lie close.</param>
internal sealed record Card(float Edge, SKColor EdgeColour, float Drop = 0, double Shadow = 1)
{
    /// <summary>The full cream edge, which belongs to units, props and effects.</summary>
    public static Card Unit(float edge, float drop) => new(edge, Tone.Cream, drop);
}

/// <summary>A finished picture of a piece, in pixels.</summary>
/// <param name="Lit">Only its windows and fires, to lay over a tinted sprite; null if it has none.</param>
/// <param name="Hold">Where the piece is held, inside the image.</param>
internal sealed record CutPiece(SKBitmap Image, SKBitmap? Lit, SKPoint Hold)
{
    /// <param name="trim">Strips keep their transparent edges: they must keep their width.</param>
    public SpriteSource Sprite(string name, bool trim = true) => Sprite(name, Image, trim);

    public SpriteSource? LitSprite(string name, bool trim = true) => Lit == null ? null : Sprite(name, Lit, trim);

    private SpriteSource Sprite(string name, SKBitmap image, bool trim) =>
        new(name, image, new Vector2(Hold.X / image.Width, 1 - (Hold.Y / image.Height))) { Trim = trim };
}
