using System.Numerics;

namespace Stagecraft;

public sealed class Toggle : Control
{
    private bool isChecked;

    /// <summary>Setting it by code runs no listener.</summary>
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

    /// <summary>The player changed it.</summary>
    [Field]
    public Signal Changed { get; set; } = new();

    /// <summary>Shown while checked.</summary>
    [Field]
    public Node? Mark { get; set; }

    /// <summary>Shown while not checked.</summary>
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
