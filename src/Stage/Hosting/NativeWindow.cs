using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Stagecraft;

/// <summary>The two things of the window library that the framework doesn't tell: a minimised window and letters in composition.</summary>
internal static partial class NativeWindow
{
    private const string Library = "SDL2";
    private const uint Minimised = 0x40;

    static NativeWindow() => NativeLibrary.SetDllImportResolver(typeof(NativeWindow).Assembly, Find);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int EventWatch(nint data, nint happened);

    public static bool IsMinimised(nint window)
    {
        try
        {
            return window != 0 && (GetWindowFlags(window) & Minimised) != 0;
        }
        catch (Exception fault) when (fault is DllNotFoundException or EntryPointNotFoundException)
        {
            return false;
        }
    }

    [LibraryImport(Library, EntryPoint = "SDL_AddEventWatch")]
    public static partial void AddEventWatch(nint watch, nint data);

    [LibraryImport(Library, EntryPoint = "SDL_DelEventWatch")]
    public static partial void RemoveEventWatch(nint watch, nint data);

    [LibraryImport(Library, EntryPoint = "SDL_GetWindowFlags")]
    private static partial uint GetWindowFlags(nint window);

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

/// <summary>Listens to an input method that is putting letters together, as for Hangul.</summary>
internal sealed class CompositionWatch : IDisposable
{
    private const uint TextEditing = 0x302;
    private const int TextOffset = 12;

    private readonly ConcurrentQueue<string> heard = new();
    private readonly NativeWindow.EventWatch watch;
    private readonly nint pointer;
    private readonly bool isOn;

    public CompositionWatch()
    {
        watch = Hear;
        pointer = Marshal.GetFunctionPointerForDelegate(watch);
        try
        {
            NativeWindow.AddEventWatch(pointer, 0);
            isOn = true;
        }
        catch (Exception fault) when (fault is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Warn($"Letters in composition won't show: {fault.Message}");
        }
    }

    public bool TryTake([NotNullWhen(true)] out string? letters) => heard.TryDequeue(out letters);

    public void Dispose()
    {
        if (isOn)
        {
            NativeWindow.RemoveEventWatch(pointer, 0);
        }
    }

    private int Hear(nint data, nint happened)
    {
        if ((uint)Marshal.ReadInt32(happened) == TextEditing)
        {
            heard.Enqueue(Marshal.PtrToStringUTF8(happened + TextOffset) ?? "");
        }

        return 1;
    }
}
