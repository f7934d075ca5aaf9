using System.Diagnostics;

namespace Stagecraft;

/// <summary>Collects the errors and exceptions that are logged during a test, a tour or the gallery, so that they fail it. They stay off the console.</summary>
public sealed class LogWatch
{
    /// <summary>Lines of a stack trace that are kept for each fault.</summary>
    private const int TraceLines = 6;

    private readonly Lock gate = new();
    private readonly List<string> allowed = [];
    private readonly List<string> awaited = [];
    private readonly OrderedDictionary<string, string> faults = [];

    /// <summary>Finds the watch for the code that is running. A player's game has none.</summary>
    public static Func<LogWatch?> Finder { get; set; } = static () => null;

    /// <summary>
    /// The watch for the running code. A server answers on threads of its own, for which <see cref="Finder"/> knows no test. But its stage has noted the watch
    /// of the test that started it.
    /// </summary>
    public static LogWatch? Current => Finder() ?? Stage.CurrentOrNone?.Watch;

    /// <summary>From now on, errors that contain this text are no faults, and at least one must come.</summary>
    public void Expect(string text)
    {
        lock (gate)
        {
            allowed.Add(text);
            awaited.Add(text);
        }
    }

    /// <summary>From now on, errors that contain this text are no faults, whether they come or not.</summary>
    public void Allow(string text)
    {
        lock (gate)
        {
            allowed.Add(text);
        }
    }

    /// <summary>The unexpected errors since the last call, each once and with the place that logged it.</summary>
    public string[] TakeFaults()
    {
        lock (gate)
        {
            string[] taken = [.. faults.Select(static fault => $"{fault.Key}\n{fault.Value}")];
            faults.Clear();
            return taken;
        }
    }

    /// <summary>The remaining faults, and a line for each expected error that never came.</summary>
    public string[] Finish()
    {
        lock (gate)
        {
            string[] all = [.. TakeFaults(), .. awaited.Select(static text => $"The expected error \"{text}\" was never logged.")];
            awaited.Clear();
            return all;
        }
    }

    internal void Note(LogKind kind, string message, string trace)
    {
        bool Fits(string text) => message.Contains(text, StringComparison.Ordinal);
        lock (gate)
        {
            awaited.RemoveAll(Fits);
            string line = $"{kind}: {message}";
            if (!allowed.Exists(Fits) && !faults.ContainsKey(line))
            {
                faults[line] = Shorten(trace.Length > 0 ? trace : new StackTrace(fNeedFileInfo: true).ToString());
            }
        }
    }

    private static string Shorten(string trace) => string.Join('\n', trace.Split('\n', StringSplitOptions.RemoveEmptyEntries)
        .Where(static line => !line.Contains($"at {typeof(Log).FullName}", StringComparison.Ordinal))
        .Take(TraceLines));
}
