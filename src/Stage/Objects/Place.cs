using System.Numerics;

namespace Stagecraft;

/// <summary>The rectangle of a widget: held by anchors in its parent's rectangle, y up.</summary>
public sealed class Place
{
    private readonly Node node;
    private Vector2 anchorMin = new(0.5f);
    private Vector2 anchorMax = new(0.5f);
    private Vector2 pivot = new(0.5f);
    private Vector2 position;
    private Vector2 size = new(100);

    /// <summary>The actual size, or null when it has to be worked out anew.</summary>
    private Vector2? actual;

    internal Place(Node node) => this.node = node;

    /// <summary>Lower left anchor, as a part of the parent (0 to 1).</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Change(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Change(ref anchorMax, value);
    }

    /// <summary>The point of the rectangle that <see cref="Position"/> places, as a part of it.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Change(ref pivot, value);
    }

    /// <summary>The way from the anchors' reference point to the pivot.</summary>
    public Vector2 Position
    {
        get => position;
        set => Change(ref position, value);
    }

    /// <summary>The size that the rectangle has beyond the distance of its anchors. If they are one point, it is the whole size.</summary>
    public Vector2 Size
    {
        get => size;
        set => Change(ref size, value);
    }

    /// <summary>The way from the lower left anchor to the lower left corner. Setting it leaves the upper right corner where it is.</summary>
    public Vector2 OffsetMin
    {
        get => position - (pivot * size);
        set
        {
            Vector2 change = value - OffsetMin;
            Size -= change;
            Position += change * (Vector2.One - pivot);
        }
    }

    /// <summary>The way from the upper right anchor to the upper right corner. Setting it leaves the lower left corner where it is.</summary>
    public Vector2 OffsetMax
    {
        get => position + ((Vector2.One - pivot) * size);
        set
        {
            Vector2 change = value - OffsetMax;
            Size += change;
            Position += change * pivot;
        }
    }

    /// <summary>The width and height of the rectangle, with what the anchors add.</summary>
    public Vector2 ActualSize => actual ??= size + ((anchorMax - anchorMin) * ParentSize);

    /// <summary>The rectangle in the node's own coordinates: the pivot is 0,0.</summary>
    public Box Area => new(-pivot * ActualSize, ActualSize);

    /// <summary>Fills the parent, but for a distance from each of its edges.</summary>
    public void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        OffsetMin = new Vector2(left, bottom);
        OffsetMax = new Vector2(-right, -top);
    }

    /// <summary>Sets the size as it shall come out, whatever the anchors.</summary>
    public void SetActualSize(Vector2 value) => Size = value - ((anchorMax - anchorMin) * ParentSize);

    internal Vector2 LocalPosition
    {
        get => Reference + position;
        set => Position = value - Reference;
    }

    internal void ForgetSize() => actual = null;

    private Vector2 ParentSize => node.Parent?.Place?.ActualSize ?? Vector2.Zero;

    /// <summary>The point between the anchors from which <see cref="Position"/> is measured, seen from the parent's pivot.</summary>
    private Vector2 Reference
    {
        get
        {
            if (node.Parent?.Place is not { } parent)
            {
                return Vector2.Zero;
            }

            // As a part of the parent's size, like the anchors.
            Vector2 point = anchorMin + ((anchorMax - anchorMin) * pivot);
            return (point - parent.pivot) * parent.ActualSize;
        }
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field != value)
        {
            field = value;
            node.ForgetPlacement();
        }
    }
}
