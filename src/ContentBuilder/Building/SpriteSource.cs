using System.Numerics;
using SkiaSharp;

namespace ContentBuilder.Building;

/// <summary>A picture on its way into a package.</summary>
/// <param name="Name">Unique in its package.</param>
/// <param name="Picture">With <see cref="PixelsPerUnit"/> pixels a unit, unless <see cref="Size"/> says otherwise.</param>
/// <param name="Pivot">The point by which the object holds the sprite: from 0,0 in the picture's lower left corner to 1,1 in the upper right one.</param>
public sealed record SpriteSource(string Name, SKBitmap Picture, Vector2 Pivot)
{
    /// <summary>A picture that is held by its middle.</summary>
    public SpriteSource(string name, SKBitmap picture)
        : this(name, picture, new Vector2(0.5f))
    {
    }

    /// <summary>Pixels of a sprite in a unit. A window is 720 units high, whatever its size.</summary>
    public const float PixelsPerUnit = 1.5f;

    /// <summary>The size in units. Zero means that it follows from the picture's pixels, by <see cref="PixelsPerUnit"/>.</summary>
    public Vector2 Size { get; init; }

    /// <summary>Widths of the parts that don't stretch: left, bottom, right, top, in units.</summary>
    public Vector4 Border { get; init; }

    /// <summary>How far edge and shadow hang out over the widget that shows the sprite: left, bottom, right, top, in units.</summary>
    public Vector4 Margin { get; init; }

    /// <summary>Whether the middle repeats in whole steps instead of stretching.</summary>
    public bool Tiled { get; init; }

    /// <summary>Whether transparent edges are cut off and the pivot is corrected. Interface pieces keep theirs.</summary>
    public bool Trim { get; init; }
}
