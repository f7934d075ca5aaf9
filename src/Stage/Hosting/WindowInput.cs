using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Input;

namespace Stagecraft;

/// <summary>
/// Takes mouse and keys from the window to the stage's input. It listens to every event, in their order: the framework only tells how things stand
/// at each frame, which loses a tap that is shorter than one.
/// </summary>
internal sealed class WindowInput : IDisposable
{
    private readonly StageWindow window;

    /// <summary>The system's input method, or null where the window library asks it.</summary>
    private readonly InputMethod? method;
    private readonly ConcurrentQueue<(WindowEvent Event, NativeKey Key)> events = new();

    /// <summary>Kept here so that it lives as long as the library calls it.</summary>
    private readonly NativeWindow.EventWatch watch;
    private InputField? typing;

    /// <summary>The key of the last message of the window system, whose event comes next.</summary>
    private NativeKey nextKey;

    /// <summary>Whether the input method has used the last key. The letter that the library makes of it then means nothing.</summary>
    private bool isKeyTaken;

    /// <summary>Whether the left button went down on the screen and hasn't come up since.</summary>
    private bool isHeld;

    /// <summary>
    /// Whether the window has gone while the button was held. If the library hasn't heard of its release, it won't tell of the next press either.
    /// </summary>
    private bool isHoldLost;
    private bool showsHand;
    private bool wasClosed;

    public WindowInput(StageWindow window, InputMethod? method)
    {
        this.window = window;
        this.method = method;
        watch = (_, happened) =>
        {
            Collect(WindowEvent.At(happened));
            return 1; // The library makes nothing of the answer.
        };
        NativeWindow.AddEventWatch(Marshal.GetFunctionPointerForDelegate(watch), 0);

        // The library begins with keys that write text, but no field wants any yet.
        NativeWindow.StopTextInput();
        if (method != null)
        {
            NativeWindow.ShowSystemMessages();
        }
    }

    /// <summary>Tells the stage what has happened since the last frame.</summary>
    public void Read(Stage stage)
    {
        if (typing != stage.Input.Typing)
        {
            EndTyping();
            typing = stage.Input.Typing;
            if (typing != null)
            {
                NativeWindow.StartTextInput();
                method?.Begin();
            }
        }

        // What the input method has sent since the last frame comes before the new keys.
        PassComposed(stage.Input);
        while (events.TryDequeue(out (WindowEvent Event, NativeKey Key) next))
        {
            if (!OfferToMethod(next.Event, next.Key, stage.Input))
            {
                Pass(next.Event, stage);
            }
        }

        if (showsHand != (stage.Input.Hovered != null))
        {
            showsHand = !showsHand;
            Mouse.SetCursor(showsHand ? MouseCursor.Hand : MouseCursor.Arrow);
        }
    }

    /// <summary>Whether it is the player who has just closed the window, and not the game or the system.</summary>
    public bool TakeClosing()
    {
        bool closed = wasClosed;
        wasClosed = false;
        return closed;
    }

    /// <summary>Drops the letters that are being put together, because a field has taken them over.</summary>
    public void ForgetComposing()
    {
        method?.Forget();
        NativeWindow.StopTextInput();
        NativeWindow.StartTextInput();
    }

    public void Dispose()
    {
        NativeWindow.RemoveEventWatch(Marshal.GetFunctionPointerForDelegate(watch), 0);
        method?.Dispose();
    }

    /// <summary>Keeps an event until the next frame. The message of a key comes before the event that the library makes of it.</summary>
    private void Collect(WindowEvent happened)
    {
        if (happened.Kind == WindowEvent.Kinds.System)
        {
            nextKey = NativeKey.In(happened.Message);
            return;
        }

        wasClosed |= happened is { Kind: WindowEvent.Kinds.Window, Change: WindowEvent.CloseAsked };
        events.Enqueue((happened, nextKey));
        if (happened.Kind is WindowEvent.Kinds.KeyDown or WindowEvent.Kinds.KeyUp)
        {
            nextKey = default;
        }
    }

    private void EndTyping()
    {
        if (typing != null)
        {
            method?.Forget();
            method?.Pause();
            NativeWindow.StopTextInput();
        }
    }

    /// <summary>
    /// Shows the input method what happens while a field is edited. Returns true if the method has used the event, so that it means nothing else.
    /// </summary>
    private bool OfferToMethod(WindowEvent happened, NativeKey key, Input input)
    {
        if (method == null || typing == null)
        {
            return false;
        }

        switch (happened.Kind)
        {
            case WindowEvent.Kinds.KeyDown or WindowEvent.Kinds.KeyUp when key != default:
                // The game must hear of every key that is let go, also of one that the method has used.
                isKeyTaken = method.Offer(key) && happened.Kind == WindowEvent.Kinds.KeyDown;
                PassComposed(input);
                return isKeyTaken;
            case WindowEvent.Kinds.Typed:
                return isKeyTaken;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.FocusGained:
                method.Begin();
                break;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.FocusLost:
                method.Pause();
                break;
        }

        return false;
    }

    private void PassComposed(Input input)
    {
        while (method?.TryRead(out ComposedText text) == true)
        {
            if (text.IsFinished)
            {
                input.Type(text.Letters);
            }
            else
            {
                input.Compose(text.Letters);
            }
        }
    }

    private void Pass(WindowEvent happened, Stage stage)
    {
        Input input = stage.Input;
        Vector2 point = window.ToScreen(happened.X, happened.Y);
        bool isOnScreen = new Box(Vector2.Zero, stage.Screen.Size).Contains(point);
        switch (happened.Kind)
        {
            case WindowEvent.Kinds.PointerMoved when input.IsTourPressing:
                // The mouse only happens to pass over the window, and would drag away what the tour holds.
                break;
            case WindowEvent.Kinds.PointerMoved:
                input.IsPointing = isOnScreen;
                input.PointerMove(point);
                break;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.PointerGone:
                input.IsPointing = false;
                break;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.FocusLost && isHeld:
                // Another window may get the release.
                (isHeld, isHoldLost) = (false, true);
                input.PointerLost();
                break;
            case WindowEvent.Kinds.ButtonDown when happened.Button == WindowEvent.LeftButton && isOnScreen:
                (isHeld, isHoldLost) = (true, false);
                input.PointerDown(point);
                break;
            case WindowEvent.Kinds.ButtonUp when happened.Button == WindowEvent.LeftButton && isHeld:
                isHeld = false;
                input.PointerUp(point);
                break;
            case WindowEvent.Kinds.ButtonUp when happened.Button == WindowEvent.LeftButton && isHoldLost:
                // The end of a click whose press the library has kept back. If the click was meant for this window, it is made up for here.
                isHoldLost = false;
                if (isOnScreen && NativeWindow.HasFocus(window.Window.Handle))
                {
                    input.PointerDown(point);
                    input.PointerUp(point);
                }

                break;
            case WindowEvent.Kinds.ButtonDown when happened.Button == WindowEvent.BackButton:
                input.PressBack();
                break;
            case WindowEvent.Kinds.Wheel:
                input.Wheel(happened.WheelTurns);
                break;
            case WindowEvent.Kinds.Composing:
                input.Compose(happened.Letters);
                break;
            case WindowEvent.Kinds.Typed:
                input.Type(happened.Letters);
                break;
            case WindowEvent.Kinds.KeyDown:
                PressKey(happened, input);
                break;
            case WindowEvent.Kinds.KeyUp:
                input.KeyUp(NativeWindow.KeyName(happened.Key));
                break;
        }
    }

    private void PressKey(WindowEvent happened, Input input)
    {
        string key = NativeWindow.KeyName(happened.Key);
        bool isFirst = happened.Repeats == 0;
        (bool command, bool shift) = (happened.IsCommand, happened.IsShift);
        switch (key)
        {
            case "Escape" when isFirst:
                input.PressBack();
                break;
            case "F11" when isFirst:
            case "Return" when isFirst && happened.IsAlt:
                window.ToggleFullScreen();
                break;
            case "Return" or "Keypad Enter" when isFirst:
                input.Press(EditKey.Enter);
                break;
            case "Space" when isFirst:
                input.Press(EditKey.Space);
                break;
            case "V" when command:
            case "Insert" when shift:
                input.Type(NativeWindow.Clipboard().Trim());
                break;
            case "C" or "X" when command:
            case "Insert" when command:
            case "Delete" when shift:
                input.Copy(NativeWindow.SetClipboard, cuts: key is "X" or "Delete");
                break;
            case "A" when command:
                input.Press(EditKey.SelectAll);
                break;
            case "Z" when command:
                input.Press(EditKey.Undo);
                break;
            case "Backspace":
                input.Press(EditKey.Back, byWord: command);
                break;
            case "Delete" or "Left" or "Right" or "Home" or "End":
                input.Press(Enum.Parse<EditKey>(key), byWord: command, marks: shift);
                break;
        }

        if (isFirst)
        {
            input.KeyDown(key);
        }
    }
}
