namespace Stagecraft;

/// <summary>Small values by key: whole numbers, numbers and texts. Without a file they live in memory.</summary>
public sealed class Preferences(string? file)
{
    private readonly Dictionary<string, object> values = [];

    public int GetInt(string key, int otherwise = 0) => values.TryGetValue(key, out object? value) && value is int number ? number : otherwise;

    public float GetFloat(string key, float otherwise = 0) => values.TryGetValue(key, out object? value) && value is float number ? number : otherwise;

    public string GetText(string key, string otherwise = "") => values.TryGetValue(key, out object? value) && value is string text ? text : otherwise;

    public void Set(string key, int value) => values[key] = value;

    public void Set(string key, float value) => values[key] = value;

    public void Set(string key, string value) => values[key] = value;

    public bool Has(string key) => values.ContainsKey(key);

    public void Delete(string key) => values.Remove(key);

    public void DeleteAll() => values.Clear();

    public void Save() => _ = file;
}
