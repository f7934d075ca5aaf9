using System.Runtime.InteropServices;

namespace Stagecraft;

/// <summary>A key of the X server, as input methods want to be told of it. The default value stands for no key.</summary>
/// <param name="Symbol">What is on the key, with the layout and Shift.</param>
/// <param name="Code">Where it is on the keyboard, as the kernel counts.</param>
/// <param name="State">Shift, Control and their like, and whether the key goes up.</param>
internal readonly partial record struct NativeKey(uint Symbol, uint Code, uint State)
{
    private const int Press = 2, Release = 3;
    private const uint GoesUp = 1 << 30;

    /// <summary>The number from which the X server counts keys.</summary>
    private const uint FirstCode = 8;

    /// <param name="message">A message of the window system, as the window library hands it on: first its version and kind, and then the event.</param>
    public static unsafe NativeKey In(nint message)
    {
        const int VersionAndKind = 8;
        var key = (KeyEvent*)(message + VersionAndKind);
        if (key->Kind is not (Press or Release))
        {
            return default;
        }

        _ = LookUp(key, letters: 0, room: 0, out nuint symbol, composing: 0);
        return new NativeKey((uint)symbol, key->Code - FirstCode, key->State | (key->Kind == Release ? GoesUp : 0));
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XLookupString")]
    private static unsafe partial int LookUp(KeyEvent* key, nint letters, int room, out nuint symbol, nint composing);

    /// <summary>The event as it lies in memory on a 64-bit system. Only what is needed of it has a name.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 96)]
    private struct KeyEvent
    {
        [FieldOffset(0)]
        public int Kind;

        [FieldOffset(80)]
        public uint State;

        [FieldOffset(84)]
        public uint Code;
    }
}
