namespace Stagecraft;

/// <summary>Keeps the second half of a double press of a key from a button that only the first half has brought up.</summary>
internal sealed class DoubleKey(Stage stage)
{
    private EditKey key;

    /// <summary>The button for which the last press was meant, or null if it pressed none.</summary>
    private Button? button;

    /// <summary>The frame of the last press, or null before the first one.</summary>
    private long? pressedAt;

    /// <summary>Whether a key was pressed so lately that the next press may be the other half of a double one.</summary>
    public bool IsFresh => pressedAt is { } press && stage.Clock.Frame - press < DoubleClick.FramesToIgnore;

    /// <summary>Notes the press of a key. Returns false if it follows the last one too soon to be meant for the button that it would press now.</summary>
    /// <param name="pressed">The key.</param>
    /// <param name="target">The button that the key would press, or null if there is none.</param>
    public bool TryTake(EditKey pressed, Button? target)
    {
        bool isSecondHalf = pressed == key && IsFresh && target != button;

        // If a third press follows, it is compared with the button that the first one was meant for.
        (key, button, pressedAt) = (pressed, isSecondHalf ? button : target, stage.Clock.Frame);
        return !isSecondHalf;
    }
}
