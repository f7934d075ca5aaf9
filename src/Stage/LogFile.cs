using System.Text;

namespace Stagecraft;

/// <summary>A file with the errors and exceptions of this run, written on any thread. Beside it stays the file of the last run that had errors.</summary>
public sealed class LogFile : IDisposable
{
    /// <summary>The greatest size of the file: 8 MB, so that an error in every frame doesn't fill the disk.</summary>
    private const int MostBytes = 8 << 20;

    private readonly Lock gate = new();
    private readonly FileStream file;

    private LogFile(FileStream file) => this.file = file;

    public string Path => file.Name;

    /// <summary>Opens the file, or returns null if it can't be written. The game then goes on without it.</summary>
    public static LogFile? Open(string path)
    {
        try
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(System.IO.Path.GetFullPath(path))!);
            if (new FileInfo(path) is { Exists: true, Length: > 0 })
            {
                File.Move(path, System.IO.Path.ChangeExtension(path, ".before.txt"), overwrite: true);
            }

            return new LogFile(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} can't be written: {fault.Message}");
            return null;
        }
    }

    public void Write(LogKind kind, string message, string trace)
    {
        if (kind < LogKind.Error)
        {
            return;
        }

        DateTime time = Stage.CurrentOrNone?.Clock.Now ?? DateTime.Now;
        byte[] line = Encoding.UTF8.GetBytes($"Logged at: {time} - Log Desc: {message} - Trace: {trace} - Type: {kind}{Environment.NewLine}");
        lock (gate)
        {
            try
            {
                if (file.Position < MostBytes)
                {
                    file.Write(line);
                }
            }
            catch (Exception fault) when (fault is IOException or ObjectDisposedException)
            {
                // The disk is full, or the program is just ending. The line stands on the console too.
            }
        }
    }

    public void Dispose() => file.Dispose();
}
