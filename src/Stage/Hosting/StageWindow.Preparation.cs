namespace Stagecraft;

// What concerns the window library as a whole and not a single window. Most of it must happen before the window is made.
public sealed partial class StageWindow
{
    /// <summary>What <see cref="FindInputMethod"/> has found, if anything. The window's input takes it over.</summary>
    private static InputMethod? inputMethod;

    /// <summary>Whether there is a display for the window. The library only looks for one when the window is made, so ask after that.</summary>
    public static bool HasDisplay => NativeWindow.HasDisplay;

    /// <summary>
    /// Lets the graphics library draw without any display. Call before the window is made. Only Linux can do that; elsewhere an offscreen window is
    /// an ordinary one that is hidden.
    /// </summary>
    public static void UseOffscreenDriver()
    {
        if (OperatingSystem.IsLinux())
        {
            NativeWindow.UseDriver("offscreen");
        }
    }

    /// <summary>Tells the window library what every window of the game wants. Call before the window is made.</summary>
    /// <param name="name">The name by which a Linux desktop's task bar knows the program.</param>
    public static void Prepare(string name)
    {
        NativeWindow.NameProgram(name);
        NativeWindow.LeaveGamepadsAlone();
        NativeWindow.HearFirstPress();
    }

    /// <summary>
    /// Begins to look for the input method of a Linux desktop. If there is one, the game talks to it directly, and the window library leaves it alone. On
    /// other systems that is the library's task. Call before the window is made.
    /// </summary>
    public static void FindInputMethod()
    {
        bool isOnXServer = Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }
            && Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is null or "" or "x11";
        if (OperatingSystem.IsLinux() && isOnXServer)
        {
            inputMethod = InputMethod.Connect();
            if (inputMethod != null)
            {
                NativeWindow.LeaveInputMethodAlone();
            }
        }
    }

    /// <summary>Shows a box of the system until the player has read it. It needs no graphics card, and nothing to draw with.</summary>
    public static void ShowMessage(string title, string message) => NativeWindow.ShowMessage(title, message);
}
