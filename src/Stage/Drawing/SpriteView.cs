using System.Numerics;

namespace Stagecraft;

public enum SortingLayer
{
    Default,

    /// <summary>Above everything of the default layer.</summary>
    UI,
}

/// <summary>Shows a sprite in the world.</summary>
public sealed class SpriteView : Component, ISorted
{
    /// <summary>
    /// Whether the view is drawn as a part of the world. On a canvas it is drawn among the widgets instead. That is decided when the view is switched on, so a
    /// node must be off while it moves from one to the other.
    /// </summary>
    private bool isInWorld;

    [Field]
    public Sprite? Sprite { get; set; }

    [Field]
    public Colour Colour { get; set; } = Colour.White;

    [Field]
    public bool FlipX { get; set; }

    [Field]
    public bool FlipY { get; set; }

    /// <summary>The width and height in world units, or zero for those of the sprite.</summary>
    [Field]
    public Vector2 Size { get; set; }

    [Field]
    public SortingLayer Layer { get; set; }

    /// <summary>The place in the order of drawing. A sprite with a higher one is drawn later, and so lies above.</summary>
    [Field]
    public int Order { get; set; }

    [Field]
    public bool IsGrey { get; set; }

    /// <summary>The width and height with which the sprite is drawn, in world units.</summary>
    public Vector2 ActualSize
    {
        get
        {
            Vector2 own = Sprite == null ? Vector2.Zero : Sprite.Size / Sprite.UnitsPerWorldUnit;
            return Size != Vector2.Zero ? Size : own;
        }
    }

    /// <summary>The rectangle around the sprite in the world.</summary>
    public Box Bounds
    {
        get
        {
            Vector2 size = ActualSize;
            Vector2 min = -(Sprite?.Pivot ?? new Vector2(0.5f)) * size;
            Matrix3x2 world = Node.World;
            Vector2 lowerLeft = Vector2.Transform(min, world);
            Vector2 upperRight = Vector2.Transform(min + size, world);
            Vector2 lowerRight = Vector2.Transform(min + new Vector2(size.X, 0), world);
            Vector2 upperLeft = Vector2.Transform(min + new Vector2(0, size.Y), world);
            return Box.Between(lowerLeft, upperRight).Join(Box.Between(lowerRight, upperLeft));
        }
    }

    protected internal override void OnEnabled()
    {
        isInWorld = Node.GetAbove<Canvas>() == null;
        if (isInWorld)
        {
            Stage.Screen.Add(this);
        }
    }

    protected internal override void OnDisabled()
    {
        if (isInWorld)
        {
            Stage.Screen.Remove(this);
        }
    }
}
