using System.Numerics;

namespace Stagecraft;

/// <summary>Keys that press a button while nothing lies over it.</summary>
[Flags]
public enum ButtonKeys
{
    None = 0,

    /// <summary>Enter presses the button, which confirms a box or a field.</summary>
    Enter = 1,

    Space = 2,

    /// <summary>The back key presses the button, which closes a window above all screens. The screens below don't hear of the key.</summary>
    Back = 4,

    /// <summary>The left arrow presses the button. Left and right are for two buttons side by side that are pressed quickly and in turn.</summary>
    Left = 8,
    Right = 16,

    /// <summary>For a button that only goes on, as in a story.</summary>
    EnterOrSpace = Enter | Space,

    /// <summary>For the only button of a window.</summary>
    EnterOrBack = Enter | Back,

    /// <summary>For a button that only goes on, where the back key has nothing to close.</summary>
    EnterSpaceOrBack = Enter | Space | Back,
}

public sealed class Button : Control
{
    [Field]
    public ButtonKeys Keys { get; set; }

    /// <summary>Whether the button does something that can't be undone. Enter and Space never press such a button.</summary>
    [Field]
    public bool Harms { get; set; }

    /// <summary>
    /// Whether the button spends something that the player has. Keys press it, but like one that does harm it is kept longer from a double click.
    /// </summary>
    [Field]
    public bool Spends { get; set; }

    /// <summary>
    /// Whether the button is meant to be pressed quickly, time after time. Then each press counts, also if something lay over the button for a moment.
    /// </summary>
    [Field]
    public bool Repeats { get; set; }

    [Field]
    public Signal Click { get; set; } = new();

    /// <summary>Whether a press that wasn't meant for the button would cost the player something.</summary>
    internal bool NeedsCare => Harms || Spends;

    /// <summary>Decides at every press whether it counts. If it returns false, nobody hears the click.</summary>
    public Func<bool>? MayClick { get; set; }

    /// <summary>Presses the button by code, even while it is hidden or not interactable.</summary>
    public void Press()
    {
        if (MayClick?.Invoke() != false)
        {
            Click.Raise();
        }
    }

    internal override void PointerUp(Vector2 point, bool inside)
    {
        base.PointerUp(point, inside);
        if (inside && IsUsable)
        {
            Press();
        }
    }
}

/// <summary>Reports pressing and letting go separately, for controls that need more than a click.</summary>
public sealed class PressArea : Control
{
    [Field]
    public Signal Pressed { get; set; } = new();

    [Field]
    public Signal Released { get; set; } = new();

    internal override void PointerDown(Vector2 point)
    {
        base.PointerDown(point);
        Pressed.Raise();
    }

    internal override void PointerUp(Vector2 point, bool inside)
    {
        base.PointerUp(point, inside);
        Released.Raise();
    }
}
