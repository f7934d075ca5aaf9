using System.Numerics;
using ContentBuilder.Building;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>A finished picture of a piece, in pixels.</summary>
/// <param name="Lit">Only its windows and fires, to lay over a tinted sprite; null if it has none.</param>
/// <param name="Hold">The pixel of the image at which the piece is held.</param>
internal sealed record CutPiece(SKBitmap Image, SKBitmap? Lit, SKPoint Hold)
{
    /// <summary>The picture as a sprite.</summary>
    /// <param name="trim">Whether transparent edges are cut off. Strips must keep theirs, as their width has to stay.</param>
    public SpriteSource Sprite(string name, bool trim = true) => Sprite(name, Image, trim);

    /// <summary>The windows and fires as a sprite, or null.</summary>
    public SpriteSource? LitSprite(string name, bool trim) => Lit == null ? null : Sprite(name, Lit, trim);

    private SpriteSource Sprite(string name, SKBitmap image, bool trim) =>
        new(name, image, new Vector2(Hold.X / image.Width, 1 - (Hold.Y / image.Height))) { Trim = trim };
}
