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
    private readonly ConcurrentQueue<WindowEvent> events = new();

    /// <summary>Kept here so that it lives as long as the library calls it.</summary>
    private readonly NativeWindow.EventWatch watch;
    private InputField? typing;
    private bool isHeld;
    private bool showsHand;

    public WindowInput(StageWindow window)
    {
        this.window = window;
        watch = (_, happened) =>
        {
            events.Enqueue(WindowEvent.At(happened));
            return 1;
        };
        NativeWindow.AddEventWatch(Marshal.GetFunctionPointerForDelegate(watch), 0);
    }

    public void Read(Stage stage)
    {
        while (events.TryDequeue(out WindowEvent happened))
        {
            Pass(happened, stage);
        }

        if (typing != stage.Input.Typing)
        {
            if (typing != null)
            {
                NativeWindow.EndComposing();
            }

            typing = stage.Input.Typing;
        }

        if (showsHand != (stage.Input.Hovered != null))
        {
            showsHand = !showsHand;
            Mouse.SetCursor(showsHand ? MouseCursor.Hand : MouseCursor.Arrow);
        }
    }

    public void Dispose() => NativeWindow.RemoveEventWatch(Marshal.GetFunctionPointerForDelegate(watch), 0);

    private void Pass(WindowEvent happened, Stage stage)
    {
        Input input = stage.Input;
        Vector2 point = window.ToScreen(happened.X, happened.Y);
        bool isOnScreen = new Box(Vector2.Zero, stage.Screen.Size).Contains(point);
        switch (happened.Kind)
        {
            case WindowEvent.Kinds.PointerMoved:
                input.IsPointing = isOnScreen;
                input.PointerMove(point);
                break;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.PointerLeft:
                input.IsPointing = false;
                break;
            case WindowEvent.Kinds.ButtonDown when happened.Button == WindowEvent.LeftButton && isOnScreen:
                isHeld = true;
                input.PointerDown(point);
                break;
            case WindowEvent.Kinds.ButtonUp when happened.Button == WindowEvent.LeftButton && isHeld:
                isHeld = false;
                input.PointerUp(point);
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
        switch (key)
        {
            case "Escape" when isFirst:
                input.PressBack();
                break;
            case "F11" when isFirst:
                window.ToggleFullScreen();
                break;
            case "Return" or "Keypad Enter" when isFirst:
                input.Press(EditKey.Enter);
                break;
            case "Space" when isFirst:
                input.Press(EditKey.Space);
                break;
            case "V" when happened.IsCommand:
                input.Type(NativeWindow.Clipboard().Trim());
                break;
            case "A" when happened.IsCommand:
                input.Press(EditKey.SelectAll);
                break;
            case "Backspace":
                input.Press(EditKey.Back);
                break;
            case "Delete" or "Left" or "Right" or "Home" or "End":
                input.Press(Enum.Parse<EditKey>(key));
                break;
        }

        if (isFirst)
        {
            input.KeyDown(key);
        }
    }
}
