using System.Numerics;

namespace Stagecraft;

/// <summary>A line that the player types. Letters that are still being composed (Hangul) show, but don't belong to the value yet.</summary>
public sealed class InputField : Control
{
    /// <summary>The limit of a field that names none, since a paste can be of any length.</summary>
    private const int LongestLine = 200;

    private const string SelectedColour = "#2F7FD6";

    private string value = "";
    private bool isAllSelected;

    /// <summary>Where the part of a long value begins that the label has room for.</summary>
    private int firstShown;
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
            isAllSelected = false;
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

    /// <summary>In UTF-16 units; 0 takes a limit that no line of a player reaches.</summary>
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

    private bool ShowsCaret => blink % 1 < 0.5f;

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
            Stage.Input.Typing?.FinishEdit();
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
            IsEditing = isAllSelected = false;
            if (Composing.Length > 0)
            {
                // Whoever presses OK means the last syllable too.
                Stage.Input.TakeOver(Composing);
                Type(Composing);
            }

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
        if (letters.Length > 0)
        {
            RemoveSelected();
        }

        Composing = Fitting(letters);
        Show();
    }

    internal void Type(string letters)
    {
        Composing = "";
        RemoveSelected();
        string typed = Fitting(string.Concat(letters.Where(static letter => !char.IsControl(letter))));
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
            case EditKey.Back or EditKey.Delete when isAllSelected:
                RemoveSelected();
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
            case EditKey.End or EditKey.SelectAll:
                Caret = value.Length;
                break;
        }

        isAllSelected = key == EditKey.SelectAll || (isAllSelected && key == EditKey.Space);
        Show();
    }

    protected internal override void OnCreated() => Show();

    protected internal override void OnUpdate()
    {
        if (IsEditing)
        {
            bool showedCaret = ShowsCaret;
            blink += Clock.FrameTime;
            if (ShowsCaret != showedCaret)
            {
                Show();
            }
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

    /// <summary>As many of the letters as the value has room for.</summary>
    private string Fitting(string letters)
    {
        int room = Math.Clamp((MaxLength > 0 ? MaxLength : LongestLine) - value.Length, 0, letters.Length);
        return letters[..(room > 0 && char.IsHighSurrogate(letters[room - 1]) ? room - 1 : room)];
    }

    private void RemoveSelected()
    {
        if (isAllSelected)
        {
            Value = "";
        }
    }

    /// <summary>Of a value that is too long for the label, the beginning shows, or the part around the caret while it is edited.</summary>
    private void Show()
    {
        Placeholder?.SetActive(value.Length == 0 && Composing.Length == 0);
        if (Label == null)
        {
            return;
        }

        int around = IsEditing ? Caret : 0;
        string before = value[..around] + Composing;
        string after = value[around..];
        firstShown = value.Length == 0 || Fits(before + after) ? 0 : Math.Min(firstShown, before.Length);
        while (firstShown < before.Length && (char.IsLowSurrogate(before[firstShown]) || !Fits(before[firstShown..])))
        {
            firstShown++;
        }

        before = before[firstShown..];
        int shown = 0;
        while (shown < after.Length && Fits(before + after[..(shown + 1)]))
        {
            shown++;
        }

        after = after[..(shown > 0 && char.IsHighSurrogate(after[shown - 1]) ? shown - 1 : shown)];
        string line = Text.Escape(before) + (!IsEditing ? "" : ShowsCaret ? "|" : "\u2009") + Text.Escape(after);
        Label.Value = isAllSelected ? $"<color={SelectedColour}>{line}</color>" : line;
    }

    /// <summary>Whether the label has room for the letters and the caret. A template isn't measured.</summary>
    private bool Fits(string letters) =>
        Node?.Stage == null || Label!.Node.Place is not { ActualSize.X: > 0 and float width } || Label.WidthOf(Text.Escape(letters) + "|") <= width;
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
    SelectAll,

    /// <summary>The key alone; in a field its letter comes as typed text.</summary>
    Space,
}
