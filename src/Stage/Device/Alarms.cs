using System.Text.Json;

namespace Stagecraft;

/// <summary>A reminder that the player gets at a time, also from a game that was closed in between.</summary>
/// <param name="Number">The number by which the alarm is known. Setting another one of the same number replaces it.</param>
public readonly record struct Alarm(int Number, DateTime Time, string Title, string Text);

/// <summary>Reminders by number, kept in the player's folder until their time.</summary>
public sealed class Alarms
{
    /// <summary>The seconds between two looks at the clock.</summary>
    private const float LookEvery = 1;

    private readonly Stage stage;
    private readonly string? file;
    private readonly Dictionary<int, Alarm> set = [];
    private double nextLook;

    internal Alarms(Stage stage)
    {
        this.stage = stage;
        file = stage.Setup.DataFolder is { } folder ? Path.Combine(folder, "alarms.json") : null;
        Load();
    }

    /// <summary>Raised when an alarm's time has come while the program runs. The desktop shows it if it can.</summary>
    public event Action<Alarm>? Rang;

    public IReadOnlyCollection<Alarm> All => set.Values;

    public void Set(Alarm alarm)
    {
        set[alarm.Number] = alarm;
        Save();
    }

    public void Cancel(int number)
    {
        if (set.Remove(number))
        {
            Save();
        }
    }

    internal void Advance()
    {
        if (set.Count == 0 || stage.Clock.RealTime < nextLook)
        {
            return;
        }

        nextLook = stage.Clock.RealTime + LookEvery;
        foreach (Alarm alarm in set.Values.Where(alarm => alarm.Time <= stage.Clock.Now).ToArray())
        {
            Cancel(alarm.Number);
            Rang?.Invoke(alarm);
        }
    }

    private void Load()
    {
        if (file == null || !File.Exists(file))
        {
            return;
        }

        try
        {
            foreach (Alarm alarm in JsonSerializer.Deserialize<Alarm[]>(File.ReadAllBytes(file)) ?? [])
            {
                set[alarm.Number] = alarm;
            }
        }
        catch (JsonException fault)
        {
            Log.Error($"Alarms in {file} are damaged and were set aside as {SafeFile.SetAside(file)}: {fault.Message}");
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Alarms in {file} can't be read: {fault.Message}");
        }
    }

    private void Save()
    {
        if (file == null)
        {
            return;
        }

        try
        {
            SafeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(set.Values));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Alarms can't be written to {file}: {fault.Message}");
        }
    }
}
