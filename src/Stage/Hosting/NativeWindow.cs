using System.Drawing;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Stagecraft;

/// <summary>What the window library can do and the framework doesn't offer.</summary>
internal static partial class NativeWindow
{
    private const string Library = "SDL2";

    // The library's own figures.
    private const uint Minimised = 0x40;
    private const uint Focused = 0x200;
    private const int OverridingHint = 2;
    private const uint ErrorBox = 0x10;
    private const int FlashUntilFocused = 2;

    /// <summary>Pixels whose bytes are red, green, blue and alpha.</summary>
    private const uint RgbaBytes = 0x16762004;

    static NativeWindow() => NativeLibrary.SetDllImportResolver(typeof(NativeWindow).Assembly, Find);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int EventWatch(nint data, nint happened);

    /// <summary>Whether the library has found a display. Without one it draws into the void.</summary>
    public static bool HasDisplay => Marshal.PtrToStringUTF8(GetVideoDriver()) is not (null or "offscreen" or "dummy");

    public static bool IsMinimised(nint window) => window != 0 && (GetWindowFlags(window) & Minimised) != 0;

    public static bool HasFocus(nint window) => (GetWindowFlags(window) & Focused) != 0;

    public static WindowStates StatesOf(nint window) => (WindowStates)GetWindowFlags(window) & (WindowStates.FullScreen | WindowStates.Maximised);

    /// <summary>The window's area without the title bar and the edges.</summary>
    public static Rectangle AreaOf(nint window)
    {
        GetPosition(window, out int x, out int y);
        GetSize(window, out int width, out int height);
        return new Rectangle(x, y, width, height);
    }

    /// <summary>The areas that the desktop's own bars leave free on the screens, the main one first.</summary>
    public static unsafe List<Rectangle> Screens()
    {
        var screens = new List<Rectangle>();
        for (int i = 0; i < CountScreens(); i++)
        {
            Rectangle area;
            if (GetUsableArea(i, &area) == 0)
            {
                screens.Add(area);
            }
        }

        return screens;
    }

    /// <summary>Takes the whole screen on which the window stands, or gives it back.</summary>
    public static void SetFullScreen(nint window, bool full) => _ = FillScreen(window, full ? (uint)WindowStates.FullScreen : 0);

    /// <summary>Brings the window to the front, for something that the player has to answer.</summary>
    public static void BringUp(nint window)
    {
        if (IsMinimised(window))
        {
            Restore(window);
        }

        Raise(window);
    }

    /// <summary>Lets drawing wait for the monitor's next picture, or not.</summary>
    public static void SetVerticalSync(bool wait) => _ = SetSwapInterval(wait ? 1 : 0);

    /// <summary>Shows a box of the system, which needs no graphics card.</summary>
    public static void ShowMessage(string title, string message) => _ = ShowBox(ErrorBox, title, message, window: 0);

    /// <summary>
    /// Chooses what the library draws with. Must come before the first window. The library doesn't see the variables that .NET sets in the environment, so
    /// those wouldn't do.
    /// </summary>
    public static void UseDriver(string name) => SetHint("SDL_VIDEODRIVER", name, OverridingHint);

    /// <summary>
    /// Keeps the driver of gamepads out, since the game takes none. On Windows the window library would unload it at the end, which crashes the
    /// program if the driver is still at work. Must come before the first window.
    /// </summary>
    public static void LeaveGamepadsAlone() => SetHint("SDL_XINPUT_ENABLED", "0", OverridingHint);

    /// <summary>Lets a press that brings the window to the front also press what lies under the pointer. Must come before the first window.</summary>
    public static void HearFirstPress() => SetHint("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1", OverridingHint);

    /// <summary>Sets the name by which a Linux desktop's task bar knows the program. A user's own setting holds.</summary>
    public static void NameProgram(string name)
    {
        SetVariable("SDL_VIDEO_X11_WMCLASS", name, overwrite: 0);
        SetVariable("SDL_VIDEO_WAYLAND_WMCLASS", name, overwrite: 0);
    }

    /// <summary>Waits until all that was handed to the graphics card is painted.</summary>
    public static unsafe void FinishDrawing() => ((delegate* unmanaged<void>)GetGraphicsFunction("glFinish"))();

    public static void AskForAttention(nint window) => _ = Flash(window, FlashUntilFocused);

    public static string KeyName(int key) => Marshal.PtrToStringUTF8(GetKeyName(key)) ?? "";

    /// <summary>Lets the window library ask no input method, because we do. Must come before the first window.</summary>
    public static void LeaveInputMethodAlone()
    {
        // The library supports several input methods. This chooses ibus, whose address it then looks for in an empty file, so it finds none.
        SetVariable("IBUS_ADDRESS", "/dev/null", overwrite: 1);
        SetVariable("SDL_IM_MODULE", "ibus", overwrite: 1);
    }

    /// <summary>Passes on the messages of the window system too. Each comes before the event that the library makes of it.</summary>
    public static void ShowSystemMessages() => _ = SetEventState((uint)WindowEvent.Kinds.System, state: 1);

    public static string Clipboard() => Take(GetClipboardText(), Marshal.PtrToStringUTF8) ?? "";

    public static void SetClipboard(string text) => _ = SetClipboardText(text);

    /// <summary>The language that the user has put first in the system's settings, if any.</summary>
    public static string? PreferredLanguage() => Take(GetPreferredLocales(), static list => Marshal.PtrToStringUTF8(Marshal.ReadIntPtr(list)));

    /// <summary>Sets the window's icon. Each pixel has a byte for red, green, blue and alpha, and the top row comes first.</summary>
    public static unsafe void SetIcon(nint window, byte[] pixels, int width, int height)
    {
        fixed (byte* rows = pixels)
        {
            nint surface = CreateSurface(rows, width, height, bitsPerPixel: 32, bytesPerRow: width * 4, RgbaBytes);
            SetWindowIcon(window, surface);
            FreeSurface(surface);
        }
    }

    [LibraryImport(Library, EntryPoint = "SDL_AddEventWatch")]
    public static partial void AddEventWatch(nint watch, nint data);

    [LibraryImport(Library, EntryPoint = "SDL_DelEventWatch")]
    public static partial void RemoveEventWatch(nint watch, nint data);

    /// <summary>Lets keys write text. Before that they are only keys, and an input method leaves them alone.</summary>
    [LibraryImport(Library, EntryPoint = "SDL_StartTextInput")]
    public static partial void StartTextInput();

    /// <summary>
    /// Makes keys mere keys again. The input method also forgets the letters that it is still putting together, so that they don't turn up in the
    /// next field.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "SDL_StopTextInput")]
    public static partial void StopTextInput();

    [LibraryImport(Library, EntryPoint = "SDL_SetWindowMinimumSize")]
    public static partial void SetMinimumSize(nint window, int width, int height);

    [LibraryImport(Library, EntryPoint = "SDL_MaximizeWindow")]
    public static partial void Maximise(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_SetWindowPosition")]
    public static partial void SetPosition(nint window, int x, int y);

    [LibraryImport(Library, EntryPoint = "SDL_HideWindow")]
    public static partial void Hide(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_GL_GetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetGraphicsFunction(string name);

    [LibraryImport(Library, EntryPoint = "SDL_GetWindowPosition")]
    private static partial void GetPosition(nint window, out int x, out int y);

    [LibraryImport(Library, EntryPoint = "SDL_GetWindowSize")]
    private static partial void GetSize(nint window, out int width, out int height);

    [LibraryImport(Library, EntryPoint = "SDL_GetNumVideoDisplays")]
    private static partial int CountScreens();

    [LibraryImport(Library, EntryPoint = "SDL_GetDisplayUsableBounds")]
    private static unsafe partial int GetUsableArea(int screen, Rectangle* area);

    [LibraryImport(Library, EntryPoint = "SDL_SetWindowFullscreen")]
    private static partial int FillScreen(nint window, uint way);

    [LibraryImport(Library, EntryPoint = "SDL_RestoreWindow")]
    private static partial void Restore(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_RaiseWindow")]
    private static partial void Raise(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_GL_SetSwapInterval")]
    private static partial int SetSwapInterval(int frames);

    [LibraryImport(Library, EntryPoint = "SDL_ShowSimpleMessageBox", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int ShowBox(uint kind, string title, string message, nint window);

    [LibraryImport(Library, EntryPoint = "SDL_GetWindowFlags")]
    private static partial uint GetWindowFlags(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_GetCurrentVideoDriver")]
    private static partial nint GetVideoDriver();

    [LibraryImport(Library, EntryPoint = "SDL_SetHintWithPriority", StringMarshalling = StringMarshalling.Utf8)]
    private static partial void SetHint(string name, string value, int priority);

    [LibraryImport(Library, EntryPoint = "SDL_setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial void SetVariable(string name, string value, int overwrite);

    [LibraryImport(Library, EntryPoint = "SDL_FlashWindow")]
    private static partial int Flash(nint window, int operation);

    [LibraryImport(Library, EntryPoint = "SDL_GetKeyName")]
    private static partial nint GetKeyName(int key);

    [LibraryImport(Library, EntryPoint = "SDL_EventState")]
    private static partial byte SetEventState(uint kind, int state);

    [LibraryImport(Library, EntryPoint = "SDL_GetClipboardText")]
    private static partial nint GetClipboardText();

    [LibraryImport(Library, EntryPoint = "SDL_SetClipboardText", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetClipboardText(string text);

    [LibraryImport(Library, EntryPoint = "SDL_GetPreferredLocales")]
    private static partial nint GetPreferredLocales();

    [LibraryImport(Library, EntryPoint = "SDL_CreateRGBSurfaceWithFormatFrom")]
    private static unsafe partial nint CreateSurface(byte* pixels, int width, int height, int bitsPerPixel, int bytesPerRow, uint format);

    [LibraryImport(Library, EntryPoint = "SDL_SetWindowIcon")]
    private static partial void SetWindowIcon(nint window, nint surface);

    [LibraryImport(Library, EntryPoint = "SDL_FreeSurface")]
    private static partial void FreeSurface(nint surface);

    [LibraryImport(Library, EntryPoint = "SDL_free")]
    private static partial void Free(nint memory);

    /// <summary>Reads what the library has allocated for us, and frees it.</summary>
    private static string? Take(nint memory, Func<nint, string?> read)
    {
        string? text = memory == 0 ? null : read(memory);
        Free(memory);
        return text;
    }

    /// <summary>Finds the library that the framework has loaded, by its file name on this system.</summary>
    private static nint Find(string name, Assembly assembly, DllImportSearchPath? path)
    {
        if (name != Library)
        {
            return 0;
        }

        foreach (string file in new[] { "libSDL2-2.0.so.0", "SDL2.dll", "libSDL2-2.0.0.dylib", "libSDL2.dylib" })
        {
            if (NativeLibrary.TryLoad(file, assembly, path, out nint found))
            {
                return found;
            }
        }

        return 0;
    }
}

/// <summary>How a window fills its screen, in the window library's figures.</summary>
[Flags]
internal enum WindowStates : uint
{
    None = 0,
    Maximised = 0x80,

    /// <summary>The window is as large as the screen, which keeps its resolution.</summary>
    FullScreen = 0x1001,
}
