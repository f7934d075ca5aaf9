using System.Globalization;
using System.Text;

namespace Stagecraft;

/// <summary>
/// A file with the errors and exceptions of this run, written on any thread. Beside it stays the last file of an earlier run that wasn't left empty.
/// </summary>
public sealed class LogFile : IDisposable
{
    /// <summary>The size from which on the file takes no more errors: 8 MB, so that an error in every frame doesn't fill the disk.</summary>
    private const int MostBytes = 8 << 20;

    private readonly Lock gate = new();
    private readonly FileStream file;

    private LogFile(FileStream file) => this.file = file;

    public string Path => file.Name;

    /// <summary>Whether anything has gone wrong in this run.</summary>
    public bool HasErrors { get; private set; }

    /// <summary>The machine's time with its zone, as in 2026-12-29 15:33:39 +09:00. It can't be read in two ways, and has nothing to do with the game's date.</summary>
    private static string Time => DateTimeOffset.Now.ToString("yyyy-MM-dd HH:mm:ss zzz", CultureInfo.InvariantCulture);

    /// <summary>The path at which the log of an earlier run stays.</summary>
    public static string FormerPath(string path) => System.IO.Path.ChangeExtension(path, ".before.txt");

    /// <summary>Opens the file, or returns null if it can't be written. The game then goes on without it.</summary>
    public static LogFile? Open(string path)
    {
        try
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(System.IO.Path.GetFullPath(path))!);
            if (new FileInfo(path) is { Exists: true, Length: > 0 })
            {
                File.Move(path, FormerPath(path), overwrite: true);
            }

            return new LogFile(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{path} can't be written: {fault.Message}");
            return null;
        }
    }

    /// <param name="endsRun">Whether the program ends because of this. Then even a full file takes it.</param>
    public void Write(LogKind kind, string message, string trace, bool endsRun = false)
    {
        if (kind < LogKind.Error)
        {
            return;
        }

        HasErrors = true;
        Append($"Logged at: {Time} - Log Desc: {message} - Trace: {trace} - Type: {kind}", endsRun ? long.MaxValue : MostBytes);
    }

    /// <summary>Writes a line that is no error. A full file takes it too, since it may say how the run has ended.</summary>
    public void Note(string line) => Append($"{Time} {line}", long.MaxValue);

    /// <summary>Empties the file.</summary>
    public void Clear()
    {
        lock (gate)
        {
            try
            {
                file.SetLength(0);
            }
            catch (IOException)
            {
                // Its drive is gone, and the lines with it.
            }
        }
    }

    public void Dispose() => file.Dispose();

    /// <summary>Writes a line, unless the file has reached a size.</summary>
    private void Append(string line, long mostBytes)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(line + Environment.NewLine);
        lock (gate)
        {
            try
            {
                if (file.Position < mostBytes)
                {
                    file.Write(bytes);
                }
            }
            catch (Exception fault) when (fault is IOException or ObjectDisposedException)
            {
                // The disk is full, or the program is just ending. The line stands on the console too.
            }
        }
    }
}
