using System.Numerics;

namespace Stagecraft;

/// <summary>Pointer, keys and typed text of the current frame. The window feeds it, or a tour, or a test.</summary>
public sealed class Input(Stage stage)
{
    /// <summary>Frames between two looks at what lies under a resting pointer.</summary>
    private const int HoverEvery = 10;

    /// <summary>Frames within which an input method sends letters that a field has taken over already.</summary>
    private const int LateFrames = 30;

    /// <summary>The letter of the key Space.</summary>
    private const string Blank = " ";

    /// <summary>What the outside has told and no frame has taken yet.</summary>
    private readonly Queue<Action> waiting = new();
    private readonly PointerPress press = new(stage);

    // These four keep presses from what has only just come to lie under the hand.
    private readonly DoubleClick doubleClick = new(stage);
    private readonly DoubleKey doubleKey = new(stage);
    private readonly RenewedControls renewed = new(stage);
    private readonly Surprise surprise = new(stage);

    /// <summary>Whether the last press didn't count, so that its release doesn't either.</summary>
    private bool ignoresPress;

    /// <summary>Whether the rest of what the outside has told waits for the next frame.</summary>
    private bool frameIsFull;

    /// <summary>
    /// Letters that mean nothing any more, and the last frame in which they may still come: a field has taken them over from the input method, or Space has
    /// pressed something.
    /// </summary>
    private (string Letters, long Until) takenOver = ("", 0);

    /// <summary>The pointer's place on the screen, in units of a window that is 720 high, counted from below.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>The pointer in the world, as the main camera sees it.</summary>
    public Vector2 PointerInWorld => stage.Screen.MainCamera?.ScreenToWorld(Pointer) ?? Vector2.Zero;

    /// <summary>The way of the pointer in this frame, in screen units.</summary>
    public Vector2 Moved { get; private set; }

    public bool WentDown { get; private set; }

    public bool IsHeld { get; private set; }

    public bool WentUp { get; private set; }

    /// <summary>How far two fingers were drawn apart or, below 0, together. On a desktop it is the wheel.</summary>
    public float Zoom { get; private set; }

    /// <summary>Whether the back key (Escape) went down in this frame, and neither a button nor a field took it.</summary>
    public bool Back { get; private set; }

    /// <summary>Whether Space or Enter went down in this frame, and neither a button nor a field took it.</summary>
    public bool GoOn { get; private set; }

    /// <summary>The control that a click would press now. Null if there is none, or if no mouse is over the screen.</summary>
    public Control? Hovered { get; private set; }

    /// <summary>Whether a mouse is over the screen, so that the pointer means something also while it isn't pressed.</summary>
    public bool IsPointing { get; set; }

    /// <summary>The widget on which the pointer last went down, or null if it met none.</summary>
    public Node? Selected { get; set; }

    /// <summary>Whether the pointer went down on a widget, so that the world has nothing to do with it.</summary>
    public bool IsOnWidget => press.Target != null;

    /// <summary>The frame in which the pointer was last pressed, whether that counted or not.</summary>
    public long LastPointerPress { get; private set; }

    /// <summary>The distance after which a press becomes a drag, in screen units.</summary>
    public float DragThreshold { get; set; } = 12;

    /// <summary>Whether a tour is pressing something, so that the pointer is the tour's and not the mouse's.</summary>
    internal bool IsTourPressing { get; set; }

    /// <summary>The field in which the player types, if any.</summary>
    internal InputField? Typing { get; set; }

    public bool IsTyping => Typing != null;

    /// <summary>Raised when the input method is to forget what it is putting together.</summary>
    internal event Action? ComposingTaken;

    /// <summary>The names of the keys that are down, which only the developer scenes read.</summary>
    public HashSet<string> Keys { get; } = [];

    // What the outside tells

    public void PointerDown(Vector2 point) => waiting.Enqueue(() =>
    {
        MoveTo(point);
        frameIsFull = true;
        LastPointerPress = stage.Clock.Frame;
        ignoresPress = IsSettling(point);
        if (ignoresPress)
        {
            surprise.NotePress();
            doubleClick.NoteIgnoredPress();
            return;
        }

        doubleClick.NotePress(point);
        WentDown = IsHeld = true;
        press.Down(point);
    });

    public void PointerMove(Vector2 point) => waiting.Enqueue(() => MoveTo(point));

    public void PointerUp(Vector2 point) => waiting.Enqueue(() =>
    {
        MoveTo(point);
        frameIsFull = true;
        if (ignoresPress)
        {
            ignoresPress = false;
            return;
        }

        WentUp = true;
        IsHeld = false;

        // The control may stand for something else since it was pressed.
        press.Up(point, clicks: !renewed.HasOneAt(point));
    });

    /// <summary>Ends a press because the window has lost the focus. Whatever was dragged stays where it is, and nothing is clicked.</summary>
    public void PointerLost() => waiting.Enqueue(() =>
    {
        frameIsFull = true;
        IsHeld = false;
        press.End();
    });

    public void Wheel(float turns) => waiting.Enqueue(() =>
    {
        Zoom += turns;
        doubleClick.Forget();
        press.Wheel(Pointer, turns);
    });

    public void PressBack() => waiting.Enqueue(() =>
    {
        if (surprise.IsOn)
        {
            surprise.NotePress();
            return;
        }

        if (WidgetFinder.ButtonFor(stage, static keys => keys.HasFlag(ButtonKeys.Back)) is { } button)
        {
            frameIsFull = true;
            button.Press();
            return;
        }

        // When somebody has typed something, the key only ends that.
        bool endsTyping = Typing is { HasChanged: true, Value.Length: > 0 };
        Back = frameIsFull = !endsTyping;
        Typing?.FinishEdit();
    });

    public void Type(string letters) => waiting.Enqueue(() =>
    {
        if (letters == takenOver.Letters && stage.Clock.Frame <= takenOver.Until)
        {
            takenOver = ("", 0);
            return;
        }

        // Whoever still goes on with Space when a screen with a field comes up by itself doesn't mean to write.
        if (letters != Blank || !surprise.IsOn)
        {
            Typing?.Type(letters);
        }
    });

    /// <summary>Shows the letters that an input method is still putting together. An empty text ends that.</summary>
    public void Compose(string letters) => waiting.Enqueue(() => Typing?.Compose(letters));

    /// <summary>Hands over what is marked in the field, and takes it away there if it was cut.</summary>
    public void Copy(Action<string> keep, bool cuts) => waiting.Enqueue(() =>
    {
        if (Typing?.Marked is { Length: > 0 } marked)
        {
            keep(marked);
            if (cuts)
            {
                Typing.Press(EditKey.Delete);
            }
        }
    });

    /// <summary>
    /// A key that edits the field in which the player types. Enter also presses the button that confirms, and where nobody types, Space goes on and the
    /// arrows press what listens to them; see <see cref="Button.Keys"/>.
    /// </summary>
    public void Press(EditKey key, bool byWord = false, bool marks = false) => waiting.Enqueue(() =>
    {
        bool wasTyping = Typing != null;
        bool goesOn = key == EditKey.Enter || (key == EditKey.Space && !wasTyping);
        if (goesOn && surprise.IsOn)
        {
            // The player hasn't seen the new screen yet, so the key doesn't end the typing in one of its fields either.
            surprise.NotePress();
            return;
        }

        Typing?.Press(key, byWord, marks);
        if (goesOn)
        {
            frameIsFull = true;
            if (key == EditKey.Space)
            {
                // The letter of this key comes next. A field that the press opens mustn't get it.
                takenOver = (Blank, stage.Clock.Frame + LateFrames);
            }

            ButtonKeys pressed = key == EditKey.Enter ? ButtonKeys.Enter : ButtonKeys.Space;
            Button? button = WidgetFinder.ButtonFor(stage, keys => keys.HasFlag(pressed), harmless: true);
            if (!doubleKey.TryTake(key, button))
            {
                return;
            }

            GoOn = button == null && !wasTyping;
            button?.Press();
        }
        else if (!wasTyping && key is EditKey.Left or EditKey.Right)
        {
            // These buttons are meant to be pressed quickly, so no press is taken for half of a double one.
            ButtonKeys arrow = key == EditKey.Left ? ButtonKeys.Left : ButtonKeys.Right;
            WidgetFinder.ButtonFor(stage, keys => keys.HasFlag(arrow))?.Press();
        }
    });

    /// <summary>
    /// Puts a key into <see cref="Keys"/>. It stays there for at least a frame, however short the press, unless somebody types: letters can come faster.
    /// </summary>
    public void KeyDown(string key) => waiting.Enqueue(() =>
    {
        bool isNew = Keys.Add(key);
        frameIsFull = isNew && Typing == null;
    });

    public void KeyUp(string key) => waiting.Enqueue(() => Keys.Remove(key));

    /// <summary>The widget that takes the pointer at a point of the screen, or null.</summary>
    public Graphic? WidgetAt(Vector2 point) => WidgetFinder.At(stage, point);

    /// <summary>The control that a click at the point would press. Grounds that fill most of the screen don't count.</summary>
    public Control? PressableAt(Vector2 point) => WidgetFinder.PressableAt(stage, point);

    /// <summary>Whether letters lie over the screen at a point, other than those of one object.</summary>
    public bool HasWordsAt(Vector2 point, Node except) => WordFinder.HasWordsAt(stage, point, except);

    /// <summary>Whether a press there wouldn't count yet, because it would be meant for something that is gone.</summary>
    public bool IsSettling(Vector2 point) => doubleClick.IsSecondHalf(point) || surprise.IsOn || renewed.HasOneAt(point);

    /// <summary>Whether a press of Enter or Space wouldn't count yet, because it would be meant for something that is gone.</summary>
    public bool IsKeySettling => doubleKey.IsFresh || surprise.IsOn;

    /// <summary>To be called when the controls of a node now stand for something else, such as the next row of a list.</summary>
    public void Renew(Node node) => renewed.Add(node);

    /// <summary>To be called when the screen has changed under the hand, at the place that was pressed last.</summary>
    public void NoteChange() => doubleClick.NoteChange();

    /// <summary>
    /// To be called when a screen comes up by itself, in the middle of what the player was doing. No press counts until it has moved in, which is to take
    /// <see cref="SurpriseLeft"/>.
    /// </summary>
    public void TakeBySurprise() => surprise.Begin();

    /// <summary>The seconds that a screen which is coming up by itself still needs to move in. 0 if there is none.</summary>
    public float SurpriseLeft => surprise.TimeLeft;

    public void EndTyping() => Typing?.FinishEdit();

    /// <summary>Keeps letters from being written twice: a field has ended while they were still being put together, and has kept them.</summary>
    internal void TakeOver(string letters)
    {
        takenOver = (letters, stage.Clock.Frame + LateFrames);
        ComposingTaken?.Invoke();
    }

    /// <summary>Hands events to the widgets. A press and its release never fall into one frame, so that everybody sees both.</summary>
    internal void Dispatch()
    {
        doubleClick.Watch();
        while (!frameIsFull && waiting.TryDequeue(out Action? happen))
        {
            happen();
        }

        if (!IsPointing)
        {
            Hovered = null;
        }
        else if (Moved != Vector2.Zero || stage.Clock.Frame % HoverEvery == 0)
        {
            Hovered = WidgetFinder.PressableAt(stage, Pointer);
        }
    }

    internal void EndFrame()
    {
        WentDown = WentUp = Back = GoOn = frameIsFull = false;
        Moved = Vector2.Zero;
        Zoom = 0;
    }

    private void MoveTo(Vector2 point)
    {
        Vector2 change = point - Pointer;
        Moved += change;
        Pointer = point;
        doubleClick.NoteMove(point);
        if (IsHeld && change != Vector2.Zero)
        {
            press.Move(point, change);
        }
    }
}
