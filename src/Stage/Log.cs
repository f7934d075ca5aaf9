namespace Stagecraft;

public enum LogKind
{
    Info,
    Warning,
    Error,
    Exception,
}

/// <summary>
/// The program's log. Lines go to the console and to the hook of the stage on whose thread they are written. Errors fail tests, tours and the gallery:
/// see <see cref="LogWatch"/>.
/// </summary>
public static class Log
{
    private static readonly Lock Gate = new();

    /// <summary>The lowest kind of line that goes to the console.</summary>
    public static LogKind ConsoleFrom { get; set; } = LogKind.Warning;

    /// <summary>The file that takes the errors of the whole program, if there is one.</summary>
    public static LogFile? File { get; set; }

    public static void Info(string message) => Write(LogKind.Info, message, "");

    public static void Warn(string message) => Write(LogKind.Warning, message, "");

    public static void Error(string message) => Write(LogKind.Error, message, "");

    public static void Exception(string message, Exception fault) => Write(LogKind.Exception, message, fault.ToString());

    public static void Write(LogKind kind, string message, string trace)
    {
        if (kind >= LogKind.Error && LogWatch.Current is { } watch)
        {
            // An error that a test expects needn't show. Any other fails the test or the tour, which then tells it.
            watch.Note(kind, message, trace);
        }
        else if (kind >= ConsoleFrom)
        {
            lock (Gate)
            {
                Console.Error.WriteLine(trace.Length == 0 ? $"{kind}: {message}" : $"{kind}: {message}\n{trace}");
            }
        }

        File?.Write(kind, message, trace);
        Stage.CurrentOrNone?.RaiseLogged(kind, message, trace);
    }
}
