namespace Stagecraft;

// Keys and letters. While a field is edited, a key first goes to the input method. What that makes of it reaches the field as letters, and what it doesn't
// want acts as a key of the game.
internal sealed partial class WindowInput
{
    /// <summary>The system's input method, or null where the window library asks it.</summary>
    private readonly InputMethod? inputMethod;

    /// <summary>The field that takes what is typed, if there is one.</summary>
    private InputField? typing;

    /// <summary>The key of the last message of the window system, whose event comes next. The default if there was no such message.</summary>
    private NativeKey nextKey;

    /// <summary>Whether the input method has used the last key. The letter that the library makes of it then means nothing.</summary>
    private bool isKeyTaken;

    /// <summary>Drops the letters that are being put together, because a field has taken them over.</summary>
    public void ForgetComposing()
    {
        inputMethod?.Forget();

        // If the window library talks to the input method in our place, it makes that forget the letters whenever the text input stops.
        NativeWindow.StopTextInput();
        NativeWindow.StartTextInput();
    }

    /// <summary>Begins or ends the typing when another field takes what is typed, or none any more.</summary>
    private void FollowTyping(InputField? field)
    {
        if (field == typing)
        {
            return;
        }

        if (typing != null)
        {
            inputMethod?.Forget();
            inputMethod?.Pause();
            NativeWindow.StopTextInput();
        }

        typing = field;
        if (typing != null)
        {
            NativeWindow.StartTextInput();
            inputMethod?.Begin();
        }
    }

    /// <summary>
    /// Shows the input method what happens while a field is edited. Returns true if that has used the event, so that it means nothing else.
    /// </summary>
    private bool OfferToInputMethod(WindowEvent happened, NativeKey key, Input input)
    {
        if (inputMethod == null || typing == null)
        {
            return false;
        }

        switch (happened.Kind)
        {
            case WindowEvent.Kinds.KeyDown or WindowEvent.Kinds.KeyUp when key != default:
                // The game must hear of every key that is let go, also of one that the input method has used.
                isKeyTaken = inputMethod.Offer(key) && happened.Kind == WindowEvent.Kinds.KeyDown;
                PassComposed(input);
                return isKeyTaken;
            case WindowEvent.Kinds.Typed:
                return isKeyTaken;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.FocusGained:
                inputMethod.Begin();
                break;
            case WindowEvent.Kinds.Window when happened.Change == WindowEvent.FocusLost:
                inputMethod.Pause();
                break;
        }

        return false;
    }

    private void PassComposed(Input input)
    {
        while (inputMethod?.TryRead(out ComposedText text) == true)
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
                // This only presses what listens to the key. A field gets its blank as a typed letter.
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
                input.Press(EditKey.Backspace, byWord: command);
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
