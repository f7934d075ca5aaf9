using System.Numerics;

namespace Stagecraft;

/// <summary>A box that the player checks and unchecks.</summary>
public sealed class Toggle : Control
{
    private bool isChecked;

    /// <summary>Whether the box is checked. Setting it by code runs no listener.</summary>
    [Field]
    public bool IsChecked
    {
        get => isChecked;
        set
        {
            isChecked = value;
            Show();
        }
    }

    /// <summary>Raised after the player has checked or unchecked the box.</summary>
    [Field]
    public Signal Changed { get; set; } = new();

    /// <summary>The object that shows while the box is checked.</summary>
    [Field]
    public Node? Mark { get; set; }

    /// <summary>The object that shows while it isn't.</summary>
    [Field]
    public Node? OffMark { get; set; }

    internal override void PointerUp(Vector2 point, bool inside)
    {
        base.PointerUp(point, inside);
        if (inside && IsUsable)
        {
            IsChecked = !isChecked;
            Changed.Raise();
        }
    }

    protected internal override void OnCreated() => Show();

    private void Show()
    {
        Mark?.SetActive(isChecked);
        OffMark?.SetActive(!isChecked);
    }
}
