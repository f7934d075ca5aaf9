using System.Runtime.InteropServices;

namespace Hollin.TovRPG.Desktop;

/// <summary>The terminal that the program was started from.</summary>
internal static partial class Terminal
{
    /// <summary>The numbers by which Windows knows a program's standard output, and the process that has started the program.</summary>
    private const int Output = -11, Parent = -1;

    /// <summary>
    /// Lets the program write into its terminal. On Windows a program with a window must ask for that, before it writes its first line.
    /// </summary>
    public static void Connect()
    {
        // A standard output of 0 or -1 leads nowhere yet.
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
