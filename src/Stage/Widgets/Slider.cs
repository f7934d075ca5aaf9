using System.Numerics;

namespace Stagecraft;

/// <summary>A value from 0 to 1 along the rectangle, by a handle that is anchored on it.</summary>
public class Slider : Control
{
    private float value;

    /// <summary>Setting it by code runs no listener.</summary>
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

    /// <summary>The player changed it.</summary>
    [Field]
    public Signal Changed { get; set; } = new();

    /// <summary>A child that is moved by its anchors.</summary>
    [Field]
    public Node? Handle { get; set; }

    [Field]
    public Picture? FillPicture { get; set; }

    internal override bool KeepsDrag => true;

    internal override void PointerDown(Vector2 point)
    {
        base.PointerDown(point);
        Take(point);
    }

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

        if (FillPicture != null)
        {
            FillPicture.Fill = value;
        }
    }

    /// <summary>The value at a part (0 to 1) of the rectangle.</summary>
    protected virtual float ValueAt(float part) => part;

    private void Take(Vector2 point)
    {
        if (Node.Place is not { } place || !IsUsable)
        {
            return;
        }

        Vector2 part = (Node.ToLocal(point) - place.Area.Min) / Vector2.Max(place.ActualSize, Vector2.One);
        float taken = Math.Clamp(ValueAt(Vertical ? part.Y : part.X), 0, 1);
        if (taken != value)
        {
            Value = taken;
            Changed.Raise();
        }
    }
}

/// <summary>A slider whose handle is as long as the part that shows.</summary>
public sealed class Scrollbar : Slider
{
    private float handlePart = 0.2f;

    /// <summary>Length of the handle as a part of the track.</summary>
    [Field]
    public float HandlePart
    {
        get => handlePart;
        set
        {
            if (handlePart != value)
            {
                handlePart = Math.Clamp(value, 0.05f, 1);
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
