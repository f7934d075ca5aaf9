using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>
/// The log of a run of the game: when it began, the errors of client and server, and how it ended. A run without errors that was closed properly leaves it
/// empty. So the next start can tell whether this one was cut off.
/// </summary>
internal sealed class RunLog : IDisposable
{
    private const string Begun = "The game begins.", Closed = "The game was closed.";

    private readonly LogFile? file;

    /// <summary>Where the log of the run before lies, if that run was cut off by an error or from outside and the player hasn't been told.</summary>
    private string? formerLog;

    public RunLog(string folder)
    {
        string path = Path.Combine(folder, "log.txt");
        formerLog = WasCutOff(path) ? LogFile.FormerPath(path) : null;
        file = LogFile.Open(path);
        file?.Note(Begun);
        Log.File = file;
        AppDomain.CurrentDomain.UnhandledException += static (_, end) =>
            Log.File?.Write(LogKind.Exception, "The program ends because of this.", end.ExceptionObject.ToString() ?? "", endsRun: true);
    }

    /// <summary>Tells the player if the run before was cut off. Only the first call does.</summary>
    public void TellOfFormerRun(Stage stage)
    {
        if (formerLog != null)
        {
            new Mishap("mishap_cut_off", formerLog).Tell(stage);
            formerLog = null;
        }
    }

    /// <summary>Notes that the game was closed and has stored everything.</summary>
    public void End()
    {
        if (file is { HasErrors: true })
        {
            file.Note(Closed);
        }
        else
        {
            file?.Clear();
        }
    }

    public void Dispose() => file?.Dispose();

    /// <summary>Whether a run has begun a log and never ended it.</summary>
    private static bool WasCutOff(string path)
    {
        try
        {
            string[] lines = File.Exists(path) ? File.ReadAllLines(path) : [];
            return lines is [var first, ..] && first.EndsWith(Begun, StringComparison.Ordinal)
                && !lines.Any(static line => line.EndsWith(Closed, StringComparison.Ordinal));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
