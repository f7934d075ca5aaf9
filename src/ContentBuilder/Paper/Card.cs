using System.Numerics;
using ContentBuilder.Building;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>The card from which a piece is cut.</summary>
/// <param name="Edge">The width of the cut edge, in pixels.</param>
/// <param name="Drop">How far the shadow falls to the right and down, in pixels.</param>
/// <param name="Shadow">The strength of the shadow: 1 for things that lie close, less for those behind much air.</param>
internal sealed record Card(float Edge, SKColor EdgeColour, float Drop = 0, double Shadow = 1)
{
    /// <summary>The full cream edge, which belongs to units, props and effects.</summary>
    public static Card Unit(float edge, float drop) => new(edge, Tone.Cream, drop);
}

/// <summary>A finished picture of a piece, in pixels.</summary>
/// <param name="Lit">Only its windows and fires, to lay over a tinted sprite; null if it has none.</param>
/// <param name="Hold">The pixel of the image at which the piece is held.</param>
internal sealed record CutPiece(SKBitmap Image, SKBitmap? Lit, SKPoint Hold)
{
    /// <summary>The picture as a sprite.</summary>
    /// <param name="trim">Whether transparent edges are cut off. Strips must keep theirs, as their width has to stay.</param>
    public SpriteSource Sprite(string name, bool trim = true) => Sprite(name, Image, trim);

    /// <summary>The windows and fires as a sprite, or null.</summary>
    public SpriteSource? LitSprite(string name, bool trim = true) => Lit == null ? null : Sprite(name, Lit, trim);

    private SpriteSource Sprite(string name, SKBitmap image, bool trim) =>
        new(name, image, new Vector2(Hold.X / image.Width, 1 - (Hold.Y / image.Height))) { Trim = trim };
}
