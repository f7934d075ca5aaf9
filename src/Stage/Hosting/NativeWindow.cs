using System.Reflection;
using System.Runtime.InteropServices;

namespace Stagecraft;

/// <summary>What the window library can do and the framework doesn't offer.</summary>
internal static partial class NativeWindow
{
    private const string Library = "SDL2";
    private const uint Minimised = 0x40;
    private const int OverridingHint = 2;
    private const int FlashUntilFocused = 2;

    /// <summary>Pixels whose bytes are red, green, blue and alpha.</summary>
    private const uint RgbaBytes = 0x16762004;

    static NativeWindow() => NativeLibrary.SetDllImportResolver(typeof(NativeWindow).Assembly, Find);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int EventWatch(nint data, nint happened);

    /// <summary>False when the library has found no display and draws into the void.</summary>
    public static bool HasDisplay => Marshal.PtrToStringUTF8(GetVideoDriver()) is not (null or "offscreen" or "dummy");

    public static bool IsMinimised(nint window) => window != 0 && (GetWindowFlags(window) & Minimised) != 0;

    /// <summary>Must come before the first window. The library doesn't see variables that this process sets in its environment.</summary>
    public static void UseDriver(string name) => SetHint("SDL_VIDEODRIVER", name, OverridingHint);

    public static void NameProgram(string name)
    {
        SetVariable("SDL_VIDEO_X11_WMCLASS", name, overwrite: 0);
        SetVariable("SDL_VIDEO_WAYLAND_WMCLASS", name, overwrite: 0);
    }

    /// <summary>Waits until all that was handed to the graphics card is painted.</summary>
    public static unsafe void FinishDrawing() => ((delegate* unmanaged<void>)GetGraphicsFunction("glFinish"))();

    public static void AskForAttention(nint window) => _ = Flash(window, FlashUntilFocused);

    public static string KeyName(int key) => Marshal.PtrToStringUTF8(GetKeyName(key)) ?? "";

    /// <summary>Lets the input method forget letters that it is still putting together, so that they don't turn up in the next field.</summary>
    public static void EndComposing()
    {
        StopTextInput();
        StartTextInput();
    }

    public static string Clipboard() => Take(GetClipboardText(), Marshal.PtrToStringUTF8) ?? "";

    /// <summary>The language that the user has put first in the system's settings, if any.</summary>
    public static string? PreferredLanguage() => Take(GetPreferredLocales(), static list => Marshal.PtrToStringUTF8(Marshal.ReadIntPtr(list)));

    public static unsafe void SetIcon(nint window, byte[] pixels, int width, int height)
    {
        fixed (byte* rows = pixels)
        {
            nint surface = CreateSurface(rows, width, height, 32, width * 4, RgbaBytes);
            SetWindowIcon(window, surface);
            FreeSurface(surface);
        }
    }

    [LibraryImport(Library, EntryPoint = "SDL_AddEventWatch")]
    public static partial void AddEventWatch(nint watch, nint data);

    [LibraryImport(Library, EntryPoint = "SDL_DelEventWatch")]
    public static partial void RemoveEventWatch(nint watch, nint data);

    [LibraryImport(Library, EntryPoint = "SDL_SetWindowMinimumSize")]
    public static partial void SetMinimumSize(nint window, int width, int height);

    [LibraryImport(Library, EntryPoint = "SDL_HideWindow")]
    public static partial void Hide(nint window);

    [LibraryImport(Library, EntryPoint = "SDL_GL_GetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint GetGraphicsFunction(string name);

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

    [LibraryImport(Library, EntryPoint = "SDL_StopTextInput")]
    private static partial void StopTextInput();

    [LibraryImport(Library, EntryPoint = "SDL_StartTextInput")]
    private static partial void StartTextInput();

    [LibraryImport(Library, EntryPoint = "SDL_GetClipboardText")]
    private static partial nint GetClipboardText();

    [LibraryImport(Library, EntryPoint = "SDL_GetPreferredLocales")]
    private static partial nint GetPreferredLocales();

    [LibraryImport(Library, EntryPoint = "SDL_CreateRGBSurfaceWithFormatFrom")]
    private static unsafe partial nint CreateSurface(byte* pixels, int width, int height, int depth, int pitch, uint format);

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

    /// <summary>The same file that the framework has loaded, by its name on this system.</summary>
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
