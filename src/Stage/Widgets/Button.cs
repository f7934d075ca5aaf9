using System.Numerics;

namespace Stagecraft;

public sealed class Button : Control
{
    [Field]
    public Signal Click { get; set; } = new();

    /// <summary>Presses the button by code, whatever its state.</summary>
    public void Press() => Click.Raise();

    internal override void PointerUp(Vector2 point, bool inside)
    {
        base.PointerUp(point, inside);
        if (inside && IsUsable)
        {
            Click.Raise();
        }
    }
}

/// <summary>Tells of pressing, moving and letting go by itself, for whatever is more than a click.</summary>
public sealed class PressArea : Control
{
    [Field]
    public Signal Pressed { get; set; } = new();

    [Field]
    public Signal Released { get; set; } = new();

    /// <summary>The pointer moved while it was held, by so many screen units.</summary>
    public event Action<Vector2>? Dragged;

    public bool IsHeld => IsPressed;

    internal override bool KeepsDrag => Dragged != null;

    internal override void PointerDown(Vector2 point)
    {
        base.PointerDown(point);
        Pressed.Raise();
    }

    internal override void PointerMoved(Vector2 point, Vector2 change) => Dragged?.Invoke(change);

    internal override void PointerUp(Vector2 point, bool inside)
    {
        base.PointerUp(point, inside);
        Released.Raise();
    }
}
