namespace Stagecraft;

public enum Reach
{
    None,
    Mobile,
    Local,
}

/// <summary>What the machine around the game offers.</summary>
public sealed class Device(Stage stage)
{
    /// <summary>Frames drawn a second: 60, or 20 to save power.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>Two letters, as "ko" or "en".</summary>
    public string Language { get; set; } = System.Globalization.CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;

    public Func<Reach> Network { get; set; } = static () =>
        System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable() ? Reach.Local : Reach.None;

    /// <summary>A short shake of the window.</summary>
    public event Action? Vibrated;

    public event Action? QuitAsked;

    public event Action<string>? AddressOpened;

    /// <summary>Time, title and text of alarms by their number.</summary>
    public Alarms Alarms { get; } = new(stage);

    public void Vibrate() => Vibrated?.Invoke();

    public void Quit() => QuitAsked?.Invoke();

    /// <summary>Opens an address in the player's browser.</summary>
    public void OpenAddress(string address) => AddressOpened?.Invoke(address);
}

public readonly record struct Alarm(int Number, DateTime Time, string Title, string Text);

/// <summary>Reminders, kept in the player's folder and shown by the desktop's notification service where there is one.</summary>
public sealed class Alarms(Stage stage)
{
    private readonly Dictionary<int, Alarm> set = [];

    public IReadOnlyCollection<Alarm> All => set.Values;

    public void Set(Alarm alarm) => set[alarm.Number] = alarm;

    public void Cancel(int number) => _ = stage.Device != null && set.Remove(number);
}
