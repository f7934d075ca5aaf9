using System.Text.Json;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>The folder of all the player's files, and the place of the window, which is kept there.</summary>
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
}
