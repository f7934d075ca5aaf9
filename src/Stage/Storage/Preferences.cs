using System.Text.Json;

namespace Stagecraft;

/// <summary>Small values by key: whole numbers, numbers and texts. Without a file they live in memory.</summary>
public sealed class Preferences
{
    /// <summary>How the file is written. There is one for all, because the serialiser is slow with new options.</summary>
    private static readonly JsonSerializerOptions Json = new() { WriteIndented = true };

    /// <summary>The path of the file, or null if the preferences live in memory only.</summary>
    private readonly string? file;
    private readonly Dictionary<string, object> values = [];
    private bool isChanged;

    public Preferences(string? file)
    {
        this.file = file;

        // A file that can't be read now must not be written over, so the preferences of this run live in memory only.
        if (file != null && File.Exists(file) && !Load(file))
        {
            this.file = null;
        }
    }

    /// <summary>Whether there was no file to read, or none that could be read.</summary>
    public bool IsNew { get; private set; } = true;

    /// <summary>The path to which a damaged file was moved, if there was one.</summary>
    public string? DamagedFile { get; private set; }

    public int GetInt(string key, int otherwise = 0) => values.GetValueOrDefault(key) switch
    {
        int whole => whole,
        float number => (int)number,
        _ => otherwise,
    };

    public float GetFloat(string key, float otherwise = 0) => values.GetValueOrDefault(key) switch
    {
        float number => number,
        int whole => whole,
        _ => otherwise,
    };

    public string GetText(string key) => values.GetValueOrDefault(key) as string ?? "";

    public void Set(string key, int value) => Put(key, value);

    public void Set(string key, float value) => Put(key, value);

    public void Set(string key, string value) => Put(key, value);

    public bool Has(string key) => values.ContainsKey(key);

    public void Delete(string key) => isChanged |= values.Remove(key);

    /// <summary>Gives values other keys. One that had the new key before is replaced.</summary>
    /// <param name="rename">Gives a key's new name, or the old one.</param>
    public void Rename(Func<string, string> rename)
    {
        foreach ((string key, object value) in values.ToArray())
        {
            string name = rename(key);
            if (name != key)
            {
                Delete(key);
                Put(name, value);
            }
        }
    }

    /// <param name="isKept">Whether the value of a key stays.</param>
    public void DeleteAllBut(Func<string, bool> isKept)
    {
        foreach (string key in values.Keys.ToArray())
        {
            if (!isKept(key))
            {
                Delete(key);
            }
        }
    }

    /// <summary>Writes a new file and swaps it in, so that there is always a whole one. Happens by itself when the stage ends and now and then before.</summary>
    public void Save()
    {
        // A file that somebody has deleted during play is written again.
        if (file == null || (!isChanged && (values.Count == 0 || File.Exists(file))))
        {
            return;
        }

        try
        {
            SafeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(new SortedDictionary<string, object>(values), Json));
            isChanged = false;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Preferences can't be written to {file}: {fault.Message}");
        }
    }

    private void Put(string key, object value)
    {
        isChanged |= !values.TryGetValue(key, out object? old) || !old.Equals(value);
        values[key] = value;
    }

    /// <summary>Reads the file. Returns false if it must stay as it is, since it can't be read now. A damaged one is set aside to make room for a new one.</summary>
    private bool Load(string path)
    {
        try
        {
            using JsonDocument json = JsonDocument.Parse(File.ReadAllBytes(path));
            foreach (JsonProperty entry in json.RootElement.EnumerateObject())
            {
                values[entry.Name] = Read(entry.Value);
            }

            IsNew = false;
            return true;
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or FormatException)
        {
            values.Clear();
            return TrySetFileAside(path, fault.Message);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Preferences in {path} can't be read and stay as they are; those of this run aren't stored: {fault.Message}");
            return false;
        }
    }

    /// <summary>Reads a text or a number. A number is an int if it is written without a point and an exponent and fits into one, and else a float.</summary>
    private static object Read(JsonElement value)
    {
        if (value.ValueKind == JsonValueKind.String)
        {
            return value.GetString()!;
        }

        bool isWrittenAsWhole = !value.GetRawText().AsSpan().ContainsAny('.', 'E', 'e');
        return isWrittenAsWhole && value.TryGetInt32(out int whole) ? whole : value.GetSingle();
    }

    private bool TrySetFileAside(string path, string finding)
    {
        try
        {
            DamagedFile = Path.Combine(Path.GetDirectoryName(path)!, SafeFile.SetAside(path));
            Log.Error($"Preferences in {path} are damaged and were set aside as {DamagedFile}: {finding}");
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Preferences in {path} are damaged and can't be set aside, so those of this run aren't stored: {finding} {fault.Message}");
            return false;
        }
    }
}
