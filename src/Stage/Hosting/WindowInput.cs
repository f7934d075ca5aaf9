using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Input;

namespace Stagecraft;

/// <summary>
/// Takes mouse and keys from the window to the stage's input. It listens to every event, in their order: the framework only tells how things stand
/// at each frame, which loses a tap that is shorter than one.
/// </summary>
internal sealed partial class WindowInput : IDisposable
{
    /// <summary>What has become of the last press of the left button.</summary>
    private enum Hold
    {
        /// <summary>The button has come up, or went down outside of the screen.</summary>
        None,

        /// <summary>The button went down on the screen and is still held.</summary>
        Held,

        /// <summary>
        /// The window has lost the focus while the button was held, and perhaps another window got the release. Then the library believes that the button is
        /// still down, and doesn't tell of the next press.
        /// </summary>
        Lost,
    }

    private readonly StageWindow window;

    /// <summary>What has happened since the last frame. The library may tell it on any thread. The key counts only for the events of keys.</summary>
    private readonly ConcurrentQueue<(WindowEvent Event, NativeKey Key)> events = new();

    /// <summary>Kept here so that it lives as long as the library calls it.</summary>
    private readonly NativeWindow.EventWatch watch;
    private Hold hold;
    private bool showsHand;
    private bool wasClosed;

    public WindowInput(StageWindow window, InputMethod? inputMethod)
    {
        this.window = window;
        this.inputMethod = inputMethod;
        watch = (_, happened) =>
        {
            Collect(WindowEvent.At(happened));
            return 1; // The library makes nothing of the answer.
        };
        NativeWindow.AddEventWatch(Marshal.GetFunctionPointerForDelegate(watch), 0);

        // The library begins with keys that write text, but no field wants any yet.
        NativeWindow.StopTextInput();
        if (inputMethod != null)
        {
            NativeWindow.ShowSystemMessages();
        }
    }

    /// <summary>Tells the stage what has happened since the last frame.</summary>
    public void Read(Stage stage)
    {
        FollowTyping(stage.Input.Typing);

        // What the input method has sent since the last frame comes before the new keys.
        PassComposed(stage.Input);
        while (events.TryDequeue(out (WindowEvent Event, NativeKey Key) next))
        {
            if (!OfferToInputMethod(next.Event, next.Key, stage.Input))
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

    /// <summary>Whether the player has closed the window since the last call.</summary>
    public bool TakeWasClosed()
    {
        bool closed = wasClosed;
        wasClosed = false;
        return closed;
    }

    public void Dispose()
    {
        NativeWindow.RemoveEventWatch(Marshal.GetFunctionPointerForDelegate(watch), 0);
        inputMethod?.Dispose();
    }

    /// <summary>
    /// Keeps an event until the next frame. For each key the window system's message comes first, and then the event that the library makes of it. So the key
    /// from the message is kept for the event.
    /// </summary>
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

    private void Pass(WindowEvent happened, Stage stage)
    {
        Input input = stage.Input;
        Vector2 point = window.ToScreen(happened.X, happened.Y);
        bool isOnScreen = new Box(Vector2.Zero, stage.Screen.Size).Contains(point);
        switch (happened.Kind)
        {
            case WindowEvent.Kinds.PointerMoved when input.IsTourPressing:
                // A scripted tour holds something with the pointer, and a mouse that happens to pass over the window would drag it away.
                break;
            case WindowEvent.Kinds.PointerMoved:
                input.IsPointing = isOnScreen;
                input.PointerMove(point);
                break;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.PointerGone:
                input.IsPointing = false;
                break;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.FocusLost && hold == Hold.Held:
                // Another window may get the release.
                hold = Hold.Lost;
                input.PointerLost();
                break;
            case WindowEvent.Kinds.ButtonDown when happened.Button == WindowEvent.LeftButton && isOnScreen:
                hold = Hold.Held;
                input.PointerDown(point);
                break;
            case WindowEvent.Kinds.ButtonUp when happened.Button == WindowEvent.LeftButton:
                Release(point, isOnScreen, input);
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

    /// <summary>Ends a press of the mouse, if it began in this window.</summary>
    private void Release(Vector2 point, bool isOnScreen, Input input)
    {
        if (hold == Hold.Held)
        {
            input.PointerUp(point);
        }
        else if (hold == Hold.Lost && isOnScreen && NativeWindow.HasFocus(window.Window.Handle))
        {
            // The library has kept back the press that belongs to this release. The click was meant for this window, so both are passed on now.
            input.PointerDown(point);
            input.PointerUp(point);
        }

        hold = Hold.None;
    }
}
