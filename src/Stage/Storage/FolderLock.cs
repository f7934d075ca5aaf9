using System.Diagnostics;

namespace Stagecraft;

/// <summary>Keeps a second program out of a data folder. The system lets go of it when the program ends, however it ends.</summary>
public sealed class FolderLock : IDisposable
{
    /// <summary>The error numbers of Linux, macOS and Windows for a file that somebody else holds.</summary>
    private static readonly int[] InUse = [11, 35, unchecked((int)0x80070020)];

    /// <summary>The milliseconds between two attempts to take a folder.</summary>
    private const int Pause = 100;

    /// <summary>The rights of a folder that only its owner can open.</summary>
    public const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private readonly FileStream? file;

    private FolderLock(FileStream? file) => this.file = file;

    /// <summary>
    /// Takes a folder for this program, or returns null if another program has it. A folder in which nobody can write isn't locked, and needs no lock.
    /// </summary>
    /// <param name="folder">The folder. If it isn't there, it is made for its owner alone.</param>
    /// <param name="patience">How long another program may take to let go of it, as one does that is just ending.</param>
    public static FolderLock? Take(string folder, TimeSpan patience = default)
    {
        long begun = Stopwatch.GetTimestamp();
        FolderLock? taken = TryTake(folder);
        while (taken == null && Stopwatch.GetElapsedTime(begun) < patience)
        {
            Thread.Sleep(Pause);
            taken = TryTake(folder);
        }

        return taken;
    }

    public void Dispose() => file?.Dispose();

    private static FolderLock? TryTake(string folder)
    {
        try
        {
            Make(folder);
            return new FolderLock(new FileStream(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.Read, FileShare.None));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return InUse.Contains(fault.HResult) ? null : new FolderLock(null);
        }
    }

    private static void Make(string folder)
    {
        if (OperatingSystem.IsWindows())
        {
            // The folders of a Windows user are closed to others already.
            Directory.CreateDirectory(folder);
        }
        else
        {
            Directory.CreateDirectory(folder, OwnerOnly);
        }
    }
}
