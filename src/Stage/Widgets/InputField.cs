using System.Numerics;

namespace Stagecraft;

/// <summary>A line that the player types. Letters that are still being composed (Hangul) show, but don't belong to the value yet.</summary>
public sealed class InputField : Control
{
    private string value = "";
    private float blink;

    /// <summary>What was typed, shown as typed.</summary>
    [Field]
    public string Value
    {
        get => value;
        set
        {
            this.value = value ?? "";
            Caret = this.value.Length;
            Show();
        }
    }

    [Field]
    public Text? Label { get; set; }

    /// <summary>Shown while nothing is typed.</summary>
    [Field]
    public Node? Placeholder { get; set; }

    /// <summary>The body's picture while the player types.</summary>
    [Field]
    public Sprite? FocusSprite { get; set; }

    /// <summary>In UTF-16 units; 0 for no limit.</summary>
    [Field]
    public int MaxLength { get; set; }

    /// <summary>The player ended the editing, by Enter or by going elsewhere.</summary>
    [Field]
    public Signal EndEdit { get; set; } = new();

    public string Composing { get; private set; } = "";

    public bool IsEditing { get; private set; }

    /// <summary>Position in the value where typed text goes.</summary>
    public int Caret { get; private set; }

    private protected override Sprite? StateSprite => IsEditing ? FocusSprite : base.StateSprite;

    internal override void PointerUp(Vector2 point, bool inside)
    {
        base.PointerUp(point, inside);
        if (inside && IsUsable)
        {
            BeginEdit();
        }
    }

    public void BeginEdit()
    {
        if (!IsEditing)
        {
            IsEditing = true;
            Stage.Input.Typing = this;
            ShowState();
            Show();
        }
    }

    public void FinishEdit()
    {
        if (IsEditing)
        {
            IsEditing = false;
            Composing = "";
            if (Stage.Input.Typing == this)
            {
                Stage.Input.Typing = null;
            }

            ShowState();
            Show();
            EndEdit.Raise();
        }
    }

    internal void Compose(string letters)
    {
        Composing = letters;
        Show();
    }

    internal void Type(string letters)
    {
        Composing = "";
        string typed = string.Concat(letters.Where(static letter => !char.IsControl(letter)));
        if (MaxLength > 0 && value.Length + typed.Length > MaxLength)
        {
            typed = typed[..Math.Max(0, MaxLength - value.Length)];
        }

        value = value.Insert(Caret, typed);
        Caret += typed.Length;
        Show();
    }

    internal void Press(EditKey key)
    {
        switch (key)
        {
            case EditKey.Enter:
                FinishEdit();
                break;
            case EditKey.Back when Caret > 0:
                int before = Step(-1);
                value = value.Remove(before, Caret - before);
                Caret = before;
                break;
            case EditKey.Delete when Caret < value.Length:
                value = value.Remove(Caret, Step(1) - Caret);
                break;
            case EditKey.Left:
                Caret = Step(-1);
                break;
            case EditKey.Right:
                Caret = Step(1);
                break;
            case EditKey.Home:
                Caret = 0;
                break;
            case EditKey.End:
                Caret = value.Length;
                break;
        }

        Show();
    }

    protected internal override void OnCreated() => Show();

    protected internal override void OnUpdate()
    {
        if (IsEditing)
        {
            blink += Clock.FrameTime;
            Show();
        }
    }

    protected internal override void OnDisabled()
    {
        FinishEdit();
        base.OnDisabled();
    }

    /// <summary>The next place for the caret; signs outside the basic plane are two units long.</summary>
    private int Step(int way)
    {
        int next = Math.Clamp(Caret + way, 0, value.Length);
        return next > 0 && next < value.Length && char.IsLowSurrogate(value[next]) ? next + way : next;
    }

    private void Show()
    {
        Placeholder?.SetActive(value.Length == 0 && Composing.Length == 0 && !IsEditing);
        if (Label != null)
        {
            string caret = IsEditing && blink % 1 < 0.5f ? "|" : IsEditing ? "\u2009" : "";
            Label.Value = Text.Escape(value[..Caret] + Composing) + caret + Text.Escape(value[Caret..]);
        }
    }
}

/// <summary>Keys that edit a line.</summary>
public enum EditKey
{
    Enter,
    Back,
    Delete,
    Left,
    Right,
    Home,
    End,
}
