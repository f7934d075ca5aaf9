using System.Text.Json;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A record in a file of the player's folder. Without a folder it lives only in memory. A file that can't be read stays as it is, and a damaged one is
/// set aside.
/// </summary>
internal sealed class PlayerFile<T>
    where T : new()
{
    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true, RespectNullableAnnotations = true };

    /// <summary>The path of the file, or null if there is no folder for it.</summary>
    private readonly string? path;

    /// <summary>Whether the file is there but couldn't be read, so that nothing may be written over it.</summary>
    private readonly bool isUnreadable;

    public PlayerFile(string? folder, string name)
    {
        path = folder == null ? null : Path.Combine(folder, name);
        if (path == null || !File.Exists(path))
        {
            return;
        }

        try
        {
            Content = Read(path);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} can't be read and stays as it is; nothing is kept in this run: {fault.Message}");
            isUnreadable = true;
        }
    }

    public T Content { get; } = new();

    /// <summary>
    /// Writes the record. Returns false if that isn't possible, and then the old file is still there. Without a folder nothing has to be written, so the
    /// answer is true.
    /// </summary>
    public bool Save()
    {
        if (path == null)
        {
            return true;
        }

        if (isUnreadable)
        {
            return false;
        }

        try
        {
            SafeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(Content, Format));
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} can't be written: {fault.Message}");
            return false;
        }
    }

    private static T Read(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(path), Format) ?? throw new JsonException("It is empty.");
        }
        catch (JsonException fault)
        {
            Log.Error($"{path} is damaged and was set aside as {SafeFile.SetAside(path)}: {fault.Message}");
            return new T();
        }
    }
}
