namespace Stagecraft;

/// <summary>Keys that edit a line.</summary>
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

    /// <summary>The key alone; in a field its letter comes as typed text.</summary>
    Space,
}
