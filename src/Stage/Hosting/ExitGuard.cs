using System.Runtime.InteropServices;

namespace Stagecraft;

/// <summary>Ends a program that can't close its window: a graphics driver may wait there for ever for a thread of its own.</summary>
public static partial class ExitGuard
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    /// <summary>Ends the program in a minute, if it hasn't ended by then. Call it when the game is over and saved.</summary>
    /// <param name="exitCode">Gives the program's exit code. It is asked only when the minute is over.</param>
    public static void Watch(Func<int> exitCode)
    {
        var watch = new Thread(() =>
        {
            Thread.Sleep(Patience);
            Console.Error.WriteLine("The window can't be closed, so the program ends without it.");
            Quit(exitCode());
        });
        watch.IsBackground = true;
        watch.Start();
    }

    private static void Quit(int code)
    {
        if (OperatingSystem.IsWindows())
        {
            // Windows ends all other threads before the driver cleans up, so there is none left to wait for.
            Environment.Exit(code);
        }
        else
        {
            QuitAtOnce(code);
        }
    }

    /// <summary>Ends the process as it is. An ordinary exit lets the driver clean up first, and it would wait again.</summary>
    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void QuitAtOnce(int code);
}
