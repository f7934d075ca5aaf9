using System.Numerics;

namespace Stagecraft;

/// <summary>Lets the player choose a value from 0 to 1 by moving a handle along the rectangle.</summary>
public class Slider : Control
{
    private float value;

    /// <summary>The distance from the handle's middle to the point at which the player holds it, as a part of the rectangle.</summary>
    private float grip;

    /// <summary>The chosen value, from 0 to 1. Setting it by code runs no listener.</summary>
    [Field]
    public float Value
    {
        get => value;
        set
        {
            this.value = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    [Field]
    public bool Vertical { get; set; }

    /// <summary>Raised after the player has changed the value.</summary>
    [Field]
    public Signal Changed { get; set; } = new();

    /// <summary>The handle, a child that is moved by its anchors.</summary>
    [Field]
    public Node? Handle { get; set; }

    [Field]
    public Picture? FillPicture { get; set; }

    /// <summary>Takes hold of the handle. If the press is beside the handle, it first moves there.</summary>
    internal override void PointerDown(Vector2 point)
    {
        base.PointerDown(point);
        grip = 0;
        if (Handle?.Place is { } place)
        {
            float from = PartAt(Handle.ToWorld(place.Area.Min));
            float to = PartAt(Handle.ToWorld(place.Area.Max));
            float part = PartAt(point);
            if (part >= from && part <= to)
            {
                grip = part - ((from + to) / 2);
                return;
            }
        }

        Take(point);
    }

    /// <summary>The handle follows even the shortest way.</summary>
    internal override bool FollowsDrag(Vector2 way) => true;

    internal override void PointerMoved(Vector2 point, Vector2 change) => Take(point);

    protected internal override void OnCreated() => Show();

    /// <summary>Puts the handle where the value says.</summary>
    protected virtual void Show()
    {
        if (Handle?.Place is { } place)
        {
            var anchor = Vertical ? new Vector2(0.5f, value) : new Vector2(value, 0.5f);
            place.AnchorMin = place.AnchorMax = anchor;
        }

        FillPicture?.Fill = value;
    }

    /// <summary>The value with which the handle's middle lies at a part (0 to 1) of the rectangle.</summary>
    protected virtual float ValueAt(float part) => part;

    private void Take(Vector2 point)
    {
        if (!IsUsable)
        {
            return;
        }

        float taken = Math.Clamp(ValueAt(PartAt(point) - grip), 0, 1);
        if (taken != value)
        {
            Value = taken;
            Changed.Raise();
        }
    }

    /// <summary>How far along the rectangle a point of the screen lies: 0 is its beginning and 1 its end.</summary>
    private float PartAt(Vector2 point)
    {
        Box area = Node.UsePlace().Area;
        Vector2 part = (Node.ToLocal(point) - area.Min) / Vector2.Max(area.Size, Vector2.One);
        return Vertical ? part.Y : part.X;
    }
}

/// <summary>A slider whose handle is as long as the part that shows.</summary>
public sealed class Scrollbar : Slider
{
    /// <summary>The shortest handle that can still be taken hold of, as a part of the track.</summary>
    private const float ShortestHandle = 0.05f;

    private float handlePart = 0.2f;

    /// <summary>The list that the bar scrolls, if any.</summary>
    internal ScrollView? View { get; set; }

    /// <summary>The length of the handle as a part of the track.</summary>
    [Field]
    public float HandlePart
    {
        get => handlePart;
        set
        {
            float length = Math.Clamp(value, ShortestHandle, 1);
            if (handlePart != length)
            {
                handlePart = length;
                Show();
            }
        }
    }

    protected override void Show()
    {
        if (Handle?.Place is not { } place)
        {
            return;
        }

        float from = Value * (1 - handlePart);
        place.AnchorMin = Vertical ? new Vector2(0, from) : new Vector2(from, 0);
        place.AnchorMax = Vertical ? new Vector2(1, from + handlePart) : new Vector2(from + handlePart, 1);
        place.OffsetMin = place.OffsetMax = Vector2.Zero;
    }

    protected override float ValueAt(float part) => handlePart >= 1 ? 0 : (part - (handlePart / 2)) / (1 - handlePart);
}
