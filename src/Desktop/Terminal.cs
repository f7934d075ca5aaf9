using System.Runtime.InteropServices;

namespace Hollin.TovRPG.Desktop;

/// <summary>The terminal that the program was started from.</summary>
internal static partial class Terminal
{
    private const int Output = -11;
    private const int Parent = -1;

    /// <summary>Windows gives a program with a window no way to write into its terminal, unless it asks. Call before the first line is written.</summary>
    public static void Find()
    {
        if (OperatingSystem.IsWindows() && GetStandardHandle(Output) is 0 or -1)
        {
            // There may be none, when the player has opened the program with the mouse.
            _ = Attach(Parent);
        }
    }

    [LibraryImport("kernel32", EntryPoint = "GetStdHandle")]
    private static partial nint GetStandardHandle(int which);

    [LibraryImport("kernel32", EntryPoint = "AttachConsole")]
    private static partial int Attach(int process);
}
