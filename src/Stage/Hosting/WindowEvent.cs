using System.Runtime.InteropServices;

namespace Stagecraft;

/// <summary>
/// An event of the window library as it lies in memory. <see cref="NativeWindow"/> names the library. The event's kind says which of the overlapping fields
/// count.
/// </summary>
[StructLayout(LayoutKind.Explicit, Size = 56)]
internal unsafe struct WindowEvent
{
    // What Button can be.
    public const byte LeftButton = 1;
    public const byte BackButton = 4;

    // What Change can be.
    public const byte PointerGone = 11;
    public const byte FocusGained = 12;
    public const byte FocusLost = 13;
    public const byte CloseAsked = 14;

    // The bits of Modifiers, which tell what is held while another key is pressed.
    private const int Shift = 0x0003, Control = 0x00C0, LeftAlt = 0x0100, Alt = 0x0300, MacCommand = 0x0C00;

    [FieldOffset(0)]
    public Kinds Kind;

    /// <summary>What has happened to the window.</summary>
    [FieldOffset(12)]
    public byte Change;

    /// <summary>Above 0 when the key is only being held.</summary>
    [FieldOffset(13)]
    public byte Repeats;

    /// <summary>Where the message of the window system lies.</summary>
    [FieldOffset(8)]
    public nint Message;

    [FieldOffset(16)]
    public byte Button;

    [FieldOffset(20)]
    public int Key;

    [FieldOffset(24)]
    public ushort Modifiers;

    [FieldOffset(20)]
    public int X;

    [FieldOffset(24)]
    public int Y;

    [FieldOffset(20)]
    public int WheelTurns;

    [FieldOffset(12)]
    private fixed byte letters[32];

    public enum Kinds : uint
    {
        Window = 0x200,
        System = 0x201,
        KeyDown = 0x300,
        KeyUp = 0x301,
        Composing = 0x302,
        Typed = 0x303,
        PointerMoved = 0x400,
        ButtonDown = 0x401,
        ButtonUp = 0x402,
        Wheel = 0x403,
    }

    /// <summary>Whether Control is held, or the command key of a Mac. With Alt beside it the key types a sign on many keyboards.</summary>
    public readonly bool IsCommand => (Modifiers & (Control | MacCommand)) != 0 && (Modifiers & Alt) == 0;

    public readonly bool IsShift => (Modifiers & Shift) != 0;

    /// <summary>Whether the left Alt is held. The right one types signs on many keyboards.</summary>
    public readonly bool IsAlt => (Modifiers & LeftAlt) != 0;

    /// <summary>What was typed, or is still being composed.</summary>
    public string Letters
    {
        get
        {
            fixed (byte* text = letters)
            {
                return Marshal.PtrToStringUTF8((nint)text) ?? "";
            }
        }
    }

    public static WindowEvent At(nint address) => *(WindowEvent*)address;
}
