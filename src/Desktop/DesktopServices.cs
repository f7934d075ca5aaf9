using System.ComponentModel;
using System.Diagnostics;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>Asks other programs of the desktop to do something for the game: to show a page, and to show a reminder.</summary>
internal static class DesktopServices
{
    /// <summary>Opens a page of the web, or one that the game has written into the player's folder.</summary>
    public static void OpenPage(string address, string folder, Device device)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? target) || !IsPage(target, folder))
        {
            Log.Warn($"{address} is no page that the game may open.");
            return;
        }

        Start(new ProcessStartInfo(target.AbsoluteUri) { UseShellExecute = true }, failed: () => device.ReportFailedAddress(address));
    }

    /// <summary>Shows a reminder among the notifications of the desktop.</summary>
    /// <param name="alarm">What to show.</param>
    /// <param name="failed">Runs, on any thread, where the desktop has no notification service that the game knows.</param>
    public static void Notify(Alarm alarm, Action failed)
    {
        // After "--" no text is taken for an option, whatever it begins with.
        string[] words = ["--", alarm.Title, alarm.Text];
        string[] appleScript = ["-e", "on run a", "-e", "display notification (item 2 of a) with title (item 1 of a)", "-e", "end run"];
        ProcessStartInfo program = OperatingSystem.IsMacOS()
            ? new("osascript", [.. appleScript, .. words])
            : new("notify-send", ["--app-name", DesktopProgram.Title, .. words]);
        Start(program, failed);
    }

    private static bool IsPage(Uri target, string folder)
    {
        bool isOfWeb = target.Scheme == Uri.UriSchemeHttps || target.Scheme == Uri.UriSchemeHttp;
        return isOfWeb || (target is { IsFile: true, IsUnc: false } && IsOwnPage(target.LocalPath, folder));
    }

    private static bool IsOwnPage(string file, string folder) => Path.GetExtension(file) == ".html"
        && Path.GetFullPath(file).StartsWith(Path.GetFullPath(folder) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>Starts a program. It has failed when it doesn't exist, and also when it ends with an error.</summary>
    private static void Start(ProcessStartInfo program, Action failed) => Task.Run(async () =>
    {
        try
        {
            using Process? process = Process.Start(program);
            await (process?.WaitForExitAsync() ?? Task.CompletedTask).ConfigureAwait(false);
            if (process is { ExitCode: not 0 })
            {
                failed();
            }
        }
        catch (Exception fault) when (fault is Win32Exception or FileNotFoundException)
        {
            failed();
        }
    });
}
