namespace Stagecraft;

/// <summary>Keys that edit a line. Some of them also press buttons: see <see cref="Input.Press"/>.</summary>
public enum EditKey
{
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Home,
    End,
    SelectAll,
    Undo,

    /// <summary>Only presses buttons. The blank that it writes into a field comes as typed text.</summary>
    Space,
}
