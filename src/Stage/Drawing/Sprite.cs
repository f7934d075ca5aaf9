using System.Numerics;

namespace Stagecraft;

/// <summary>A picture of a package. Its size is in units of a window 720 high.</summary>
public sealed class Sprite
{
    /// <summary>Screen units in a world unit. A window is 720 screen units high, and a battle shows 11.4 world units in it.</summary>
    public const float UnitsPerWorldUnit = 720 / 11.4f;

    public required string Name { get; init; }

    public required Vector2 Size { get; init; }

    /// <summary>The point of the sprite that lies on its object, as a part of the size, y up.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Widths of the parts that don't stretch: left, bottom, right, top, in screen units.</summary>
    public Vector4 Border { get; init; }

    /// <summary>How far its cut edge and shadow reach beyond the part that fills a widget's rectangle: left, bottom, right, top, in screen units.</summary>
    public Vector4 Margin { get; init; }

    /// <summary>Whether the middle repeats in whole steps instead of stretching.</summary>
    public bool Tiled { get; init; }

    /// <summary>The pixels, or null where nothing is ever drawn, as in tests.</summary>
    internal SpriteImage? Image { get; init; }

    public override string ToString() => Name;
}
