using Stagecraft;

/// <summary>Writes errors and exceptions of this run to a file in the player's folder, unless the desktop program keeps such a file already.</summary>
public sealed class kErrorLogger : Component
{
    public string logFileName = "log.txt";

    private LogFile? file;

    protected override void OnStarted()
    {
        Node.Root.SurvivesScenes = true;
        if (Log.File == null && Stage.Setup.DataFolder is { } folder)
        {
            file = LogFile.Open(Path.Combine(folder, logFileName));
        }

        if ((Log.File ?? file) is { } open)
        {
            Log.Info(open.Path);
        }
    }

    protected override void OnEnabled() => Stage.Logged += Write;

    protected override void OnDisabled() => Stage.Logged -= Write;

    protected override void OnDestroyed() => file?.Dispose();

    /// <summary>Gets every line of the log. The file takes only errors and exceptions.</summary>
    private void Write(LogKind kind, string message, string trace) => file?.Write(kind, message, trace);
}
