using System.Text.Json;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A record in a file of the player's folder. Without a folder, or if the file can't be read, it lives only in memory. A damaged file is set aside, never
/// written over.
/// </summary>
internal sealed class PlayerFile<T>
    where T : new()
{
    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true, RespectNullableAnnotations = true };

    /// <summary>Null while the record lives in memory only.</summary>
    private readonly string? path;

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
            path = null;
        }
    }

    public T Content { get; } = new();

    /// <summary>
    /// Writes the record. Returns false if that isn't possible, and then the old file is still there. A record that lives only in memory needs no writing, so
    /// the answer is true.
    /// </summary>
    public bool Save()
    {
        if (path == null)
        {
            return true;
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
