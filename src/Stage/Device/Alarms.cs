using System.Text.Json;

namespace Stagecraft;

/// <summary>A reminder that the player gets at a set time or, if the game is closed then, at its next start.</summary>
/// <param name="Number">The number by which the alarm is known. Setting another one of the same number replaces it.</param>
public readonly record struct Alarm(int Number, DateTime Time, string Title, string Text);

/// <summary>What becomes of an alarm whose time has come.</summary>
public enum AlarmFate
{
    Rings,
    Waits,
    IsDropped,
}

/// <summary>Reminders by number, kept in the player's folder until their time.</summary>
public sealed class Alarms
{
    /// <summary>The seconds between two looks at the clock.</summary>
    private const float LookEvery = 1;

    private readonly Stage stage;

    /// <summary>The path of the file, or null if the alarms live in memory only.</summary>
    private readonly string? file;
    private readonly Dictionary<int, Alarm> alarms = [];
    private double nextLook;

    internal Alarms(Stage stage)
    {
        this.stage = stage;
        file = stage.Setup.DataFolder is { } folder ? Path.Combine(folder, "alarms.json") : null;

        // A file that can't be read now must not be written over, so the alarms of this run live in memory only.
        if (file != null && File.Exists(file) && !Load(file))
        {
            file = null;
        }
    }

    /// <summary>Raised when an alarm's time has come while the program runs. The desktop shows it if it can.</summary>
    public event Action<Alarm>? Rang;

    /// <summary>Says what becomes of the alarms whose time has come. It is asked only then, so that the player's last choice holds for all of them.</summary>
    public Func<AlarmFate> Decide { get; set; } = static () => AlarmFate.Rings;

    public IReadOnlyCollection<Alarm> All => alarms.Values;

    public void Set(Alarm alarm)
    {
        alarms[alarm.Number] = alarm;
        Save();
    }

    public void Cancel(int number)
    {
        if (alarms.Remove(number))
        {
            Save();
        }
    }

    public void CancelAll()
    {
        if (alarms.Count > 0)
        {
            alarms.Clear();
            Save();
        }
    }

    internal void Advance()
    {
        if (alarms.Count == 0 || stage.Clock.RealTime < nextLook)
        {
            return;
        }

        nextLook = stage.Clock.RealTime + LookEvery;
        Alarm[] due = [.. alarms.Values.Where(alarm => alarm.Time <= stage.Clock.Now)];
        if (due.Length == 0)
        {
            return;
        }

        AlarmFate fate = Decide();
        if (fate == AlarmFate.Waits)
        {
            return;
        }

        foreach (Alarm alarm in due)
        {
            Cancel(alarm.Number);
            if (fate == AlarmFate.Rings)
            {
                Rang?.Invoke(alarm);
            }
        }
    }

    /// <summary>Reads the file. Returns false if the file must stay as it is. A damaged one is set aside, which counts as read.</summary>
    private bool Load(string path)
    {
        try
        {
            foreach (Alarm alarm in ReadOrSetAside(path))
            {
                alarms[alarm.Number] = alarm;
            }

            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Alarms in {path} can't be read and stay as they are; those of this run aren't stored: {fault.Message}");
            return false;
        }
    }

    private static Alarm[] ReadOrSetAside(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<Alarm[]>(File.ReadAllBytes(path)) ?? [];
        }
        catch (JsonException fault)
        {
            Log.Error($"Alarms in {path} are damaged and were set aside as {SafeFile.SetAside(path)}: {fault.Message}");
            return [];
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
            SafeFile.Write(file, JsonSerializer.SerializeToUtf8Bytes(alarms.Values));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Alarms can't be written to {file}: {fault.Message}");
        }
    }
}
