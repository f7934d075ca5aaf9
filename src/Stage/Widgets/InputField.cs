using System.Numerics;
using System.Text;

namespace Stagecraft;

/// <summary>A line that the player types. Letters that are still being composed (Hangul) show, but don't belong to the value yet.</summary>
public sealed partial class InputField : Control
{
    /// <summary>The limit of a field that names none, since a paste can be of any length.</summary>
    private const int LongestLine = 200;

    /// <summary>Frames within which a second press at the same place marks the word.</summary>
    private const int DoubleClickWithin = 24;

    /// <summary>Frames between two steps of a text that moves on because the mouse is held beside the field.</summary>
    private const int StepEvery = 4;

    /// <summary>The number of values that Ctrl+Z can bring back.</summary>
    private const int MostUndone = 50;

    private readonly List<(string Value, int Caret)> earlier = [];
    private string value = "";

    /// <summary>The index from which letters are marked up to the caret.</summary>
    private int anchor;

    /// <summary>
    /// Whether the letters that are being composed replace something that was marked, so that one Ctrl+Z takes both back. This holds until they are typed, or
    /// until the player gives them up and does something else.
    /// </summary>
    private bool composesOver;

    /// <summary>
    /// Whether the value has done its work, such as a name that was searched, and hasn't been touched since. The next press marks all of it, so that typing
    /// replaces it.
    /// </summary>
    private bool isUsedUp;

    private (Vector2 Point, long Frame) lastPress = (default, -DoubleClickWithin);

    /// <summary>The text that was typed. It shows as it was typed, without marks for colours.</summary>
    [Field]
    public string Value
    {
        get => value;
        set
        {
            this.value = value ?? "";
            isUsedUp = false;
            Caret = anchor = this.value.Length;
            earlier.Clear();
            Show();
        }
    }

    [Field]
    public Text? Label { get; set; }

    /// <summary>The object that shows while nothing is typed.</summary>
    [Field]
    public Node? Placeholder { get; set; }

    /// <summary>The ground behind the letters that are marked. Its parent is as wide as the label.</summary>
    [Field]
    public Node? MarkedGround { get; set; }

    /// <summary>The body's picture while the player types.</summary>
    [Field]
    public Sprite? FocusSprite { get; set; }

    /// <summary>The greatest length in UTF-16 units. With 0 it is <see cref="LongestLine"/>.</summary>
    [Field]
    public int MaxLength { get; set; }

    /// <summary>Raised when the editing ends: by Enter or the back key, by a press elsewhere, or because the field is hidden.</summary>
    [Field]
    public Signal EndEdit { get; set; } = new();

    /// <summary>Runs when letters were typed or pasted for which the value has no room left.</summary>
    public Action? Full { get; set; }

    public string Composing { get; private set; } = "";

    public bool IsEditing { get; private set; }

    /// <summary>The index in the value at which typed text goes in.</summary>
    public int Caret { get; private set; }

    /// <summary>Whether the player has changed the value since the field took the caret.</summary>
    internal bool HasChanged { get; private set; }

    /// <summary>The marked part of the value.</summary>
    internal string Marked => value[MarkedFrom..MarkedTo];

    private protected override Sprite? StateSprite => IsEditing ? FocusSprite : base.StateSprite;

    private bool HasMarked => anchor != Caret;

    private int MarkedFrom => Math.Min(anchor, Caret);

    private int MarkedTo => Math.Max(anchor, Caret);

    /// <summary>
    /// A press puts the caret there, dragging marks from there on, and a second press marks the word. The first press on a value that is used up marks all of it.
    /// </summary>
    internal override void PointerDown(Vector2 point)
    {
        base.PointerDown(point);
        KeepComposing();

        // The index is read first, since another part of a long text may show once the editing has begun.
        int index = IndexAt(point);
        BeginEdit();
        if (isUsedUp)
        {
            Press(EditKey.SelectAll);
            return;
        }

        MoveCaret(index, marks: false);
        long now = Stage.Clock.Frame;
        if (now - lastPress.Frame < DoubleClickWithin && Vector2.Distance(point, lastPress.Point) < Stage.Input.DragThreshold)
        {
            // The word under the pointer reaches up to the next one.
            bool isAtWordStart = Caret < value.Length && IsWordStart(Caret);
            anchor = isAtWordStart ? Caret : Next(-1, byWord: true);
            MoveCaret(Next(1, byWord: true), marks: true);
        }

        lastPress = (point, now);
    }

    internal override bool FollowsDrag(Vector2 way) => IsEditing && way.Length() >= Stage.Input.DragThreshold;

    internal override void PointerMoved(Vector2 point, Vector2 change) => MoveCaret(IndexAt(point), marks: true);

    public void BeginEdit()
    {
        if (!IsEditing)
        {
            Stage.Input.Typing?.FinishEdit();
            IsEditing = true;
            HasChanged = false;
            Stage.Input.Typing = this;
            ShowState();
            Show();
        }
    }

    /// <summary>Gives the player another go: what stands there can be typed over, or changed.</summary>
    public void EditAgain()
    {
        BeginEdit();
        Press(EditKey.SelectAll);
    }

    /// <summary>Lets the player type something new in place of a value that has done its work, also after a press into the field.</summary>
    public void EditAnew()
    {
        EditAgain();
        isUsedUp = true;
    }

    public void FinishEdit()
    {
        if (IsEditing)
        {
            IsEditing = false;
            KeepComposing();
            anchor = Caret;
            if (Stage.Input.Typing == this)
            {
                Stage.Input.Typing = null;
            }

            ShowState();
            Show();
            EndEdit.Raise();
        }
    }

    /// <summary>Shows letters that are being composed, in the place of what was marked. Without letters nothing is composed any more.</summary>
    internal void Compose(string letters)
    {
        if (letters.Length > 0 && HasMarked)
        {
            Replace("");
            composesOver = true;
        }

        Composing = Fitting(letters);
        Show();
    }

    /// <summary>
    /// Writes letters from the keys, an input method or the clipboard. A line break becomes a space, and signs that couldn't be shown are refused.
    /// </summary>
    internal void Type(string letters)
    {
        Composing = "";
        bool CanShow(Rune sign) => !Rune.IsControl(sign) && Label?.CanShow(sign) != false;
        string given = letters.ReplaceLineEndings(" ").Replace('\t', ' ');
        string line = string.Concat(given.EnumerateRunes().Where(CanShow));
        if (line.Length < given.Length)
        {
            // Of the two blanks around a refused sign one is enough.
            line = line.Replace("  ", " ");
        }

        if (line.Length > 0)
        {
            Replace(line, canUndo: !composesOver);
        }

        composesOver = false;
        Show();
    }

    /// <param name="key">What it does to the line.</param>
    /// <param name="byWord">As with Control: over a whole word.</param>
    /// <param name="marks">As with Shift: marks what the caret passes.</param>
    internal void Press(EditKey key, bool byWord = false, bool marks = false)
    {
        if (Composing.Length > 0 && key is (EditKey.Backspace or EditKey.Delete))
        {
            // Some systems show us this key although it belongs to the input method.
            return;
        }

        KeepComposing();
        switch (key)
        {
            case EditKey.Enter:
                FinishEdit();
                break;
            case EditKey.Backspace or EditKey.Delete:
                // If nothing is marked, what stands beside the caret goes.
                anchor = HasMarked ? anchor : Next(key == EditKey.Backspace ? -1 : 1, byWord);
                Replace("");
                break;

            // An arrow that doesn't mark leaves what is marked at its left or right end.
            case EditKey.Left:
                MoveCaret(marks || !HasMarked ? Next(-1, byWord) : MarkedFrom, marks);
                break;
            case EditKey.Right:
                MoveCaret(marks || !HasMarked ? Next(1, byWord) : MarkedTo, marks);
                break;
            case EditKey.Home:
                MoveCaret(0, marks);
                break;
            case EditKey.End:
                MoveCaret(value.Length, marks);
                break;
            case EditKey.SelectAll:
                anchor = 0;
                MoveCaret(value.Length, marks: true);
                break;
            case EditKey.Undo when earlier.Count > 0:
                isUsedUp = false;
                HasChanged = true;
                (value, Caret) = earlier[^1];
                anchor = Caret;
                earlier.RemoveAt(earlier.Count - 1);
                break;
        }

        Show();
    }

    protected internal override void OnCreated() => Show();

    protected internal override void OnUpdate()
    {
        if (IsEditing)
        {
            Blink();
            if (IsPressed && Stage.Clock.Frame % StepEvery == 0 && !WidgetFinder.Covers(Node, Stage.Input.Pointer))
            {
                MoveCaret(IndexAt(Stage.Input.Pointer), marks: true);
            }
        }
    }

    protected internal override void OnDisabled()
    {
        FinishEdit();
        base.OnDisabled();
    }

    /// <summary>Takes letters that are still being composed into the value. Who presses OK, or puts the caret elsewhere, means them too.</summary>
    private void KeepComposing()
    {
        if (Composing.Length > 0)
        {
            Stage.Input.TakeOver(Composing);
            Type(Composing);
        }

        composesOver = false;
    }

    private void MoveCaret(int index, bool marks)
    {
        isUsedUp = false;
        Caret = index;
        anchor = marks ? anchor : index;
        blink = 0;
        Show();
    }

    /// <summary>The next index for the caret. A sign outside the basic plane is two units long.</summary>
    /// <param name="way">1 to the right, -1 to the left.</param>
    /// <param name="byWord">Whether it goes on to the beginning of a word.</param>
    private int Next(int way, bool byWord)
    {
        int next = Caret;
        do
        {
            next = Math.Clamp(next + way, 0, value.Length);
        }
        while (next > 0 && next < value.Length && IsWithin(next));
        return next;

        // Whether an index lies within a sign or, for a step by words, within a word.
        bool IsWithin(int index) => char.IsLowSurrogate(value[index]) || (byWord && !IsWordStart(index));
    }

    private bool IsWordStart(int index) => index == 0 || (index < value.Length && value[index - 1] == ' ' && value[index] != ' ');

    /// <summary>Puts letters in the place of what is marked.</summary>
    /// <param name="letters">As many as there is room for.</param>
    /// <param name="canUndo">False for the second half of a change.</param>
    private void Replace(string letters, bool canUndo = true)
    {
        isUsedUp = false;
        (string Value, int Caret) before = (value, Caret);
        int from = MarkedFrom;
        value = value.Remove(from, MarkedTo - from);
        string fitting = Fitting(letters);
        value = value.Insert(from, fitting);
        Caret = anchor = from + fitting.Length;
        HasChanged |= value != before.Value;
        if (canUndo && value != before.Value)
        {
            earlier.Add(before);
            earlier.RemoveRange(0, Math.Max(0, earlier.Count - MostUndone));
        }

        if (fitting.Length < letters.Length)
        {
            Full?.Invoke();
        }
    }

    /// <summary>The letters for which the value still has room.</summary>
    private string Fitting(string letters)
    {
        int longest = MaxLength > 0 ? MaxLength : LongestLine;
        return FirstWholeSigns(letters, Math.Clamp(longest - value.Length, 0, letters.Length));
    }

    /// <summary>As many of the first letters, or one less if the last one would be half of a sign outside the basic plane.</summary>
    private static string FirstWholeSigns(string letters, int count)
    {
        bool cutsSign = count > 0 && char.IsHighSurrogate(letters[count - 1]);
        return letters[..(cutsSign ? count - 1 : count)];
    }
}
