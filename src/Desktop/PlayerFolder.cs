using System.Text.Json;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>The folder of all the player's files. It also keeps the place of the window.</summary>
internal sealed class PlayerFolder(string path)
{
    private string WindowFile => System.IO.Path.Combine(path, "window.json");

    public string Path => path;

    /// <summary>Takes from other users of the machine what rights they have in the folder. Older versions made it with some.</summary>
    public void CloseToOthers()
    {
        try
        {
            if (!OperatingSystem.IsWindows() && Directory.Exists(path))
            {
                File.SetUnixFileMode(path, FolderLock.OwnerOnly);
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"Other users may be able to read {path}: {fault.Message}");
        }
    }

    /// <summary>Tells the console why the game can't be played with this folder. Gives what the player must be told, or null if all is well.</summary>
    /// <param name="folderLock">The lock on this folder, or null if another program has it.</param>
    public Mishap? FindRefusal(FolderLock? folderLock)
    {
        if (folderLock == null)
        {
            return RefuseSecondCopy();
        }

        // If the folder can't be made, the lock is taken all the same, but locks nothing. So the fault is noticed only here.
        if (!Directory.Exists(path))
        {
            Console.Error.WriteLine($"{path} can't be made. With --data the game uses another folder.");
            return new Mishap("mishap_no_folder", path);
        }

        if (SaveFile.FindNewerVersion(path) is { } version)
        {
            Console.Error.WriteLine($"The save in {path} has version {version}, and this game only knows saves up to version {SaveVersion.Current}.");
            return new Mishap("mishap_save_newer", path, Value: $"{version}");
        }

        return SaveFile.IsInUse(path) ? RefuseSecondCopy() : null;
    }

    /// <summary>The window's last place, or the middle of the screen when none is known.</summary>
    public WindowPlace ReadWindow()
    {
        try
        {
            WindowPlace? last = File.Exists(WindowFile) ? JsonSerializer.Deserialize<WindowPlace>(File.ReadAllBytes(WindowFile)) : null;
            return last is { Width: >= WindowPlace.LeastWidth, Height: >= WindowPlace.LeastHeight } ? last : WindowPlace.First;
        }
        catch (Exception fault) when (fault is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{WindowFile} can't be read, so the window opens in the middle: {fault.Message}");
            return WindowPlace.First;
        }
    }

    /// <summary>Remembers where the window is.</summary>
    public void WriteWindow(WindowPlace place)
    {
        try
        {
            SafeFile.Write(WindowFile, JsonSerializer.SerializeToUtf8Bytes(place));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"{WindowFile} can't be written: {fault.Message}");
        }
    }

    private Mishap RefuseSecondCopy()
    {
        Console.Error.WriteLine($"The game or its server is running on {path} already.");
        return new Mishap("mishap_second_copy", path);
    }
}
