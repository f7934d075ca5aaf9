namespace Stagecraft;

public enum Reach
{
    None,
    Mobile,
    Local,
}

/// <summary>What the machine around the game offers.</summary>
public sealed class Device
{
    internal Device(Stage stage) => Alarms = new Alarms(stage);

    /// <summary>A short shake of the window was asked for.</summary>
    public event Action? Vibrated;

    public event Action? QuitAsked;

    public event Action<string>? AddressOpened;

    /// <summary>Frames drawn a second: 60, or 20 to save power.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>Whether drawing waits for the monitor.</summary>
    public bool VerticalSync { get; set; } = true;

    /// <summary>Two letters, as "ko" or "en".</summary>
    public string Language { get; set; } = SystemLanguage();

    /// <summary>Whether the network can be reached; tests put their own here.</summary>
    public Func<Reach> Network { get; set; } = static () =>
        System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable() ? Reach.Local : Reach.None;

    public Alarms Alarms { get; }

    public void Vibrate() => Vibrated?.Invoke();

    public void Quit() => QuitAsked?.Invoke();

    /// <summary>Opens an address in the player's browser.</summary>
    public void OpenAddress(string address) => AddressOpened?.Invoke(address);

    /// <summary>The program runs without language data of its own, so the system's settings are read.</summary>
    private static string SystemLanguage()
    {
        string set = Environment.GetEnvironmentVariable("LC_ALL") is { Length: > 0 } all ? all : Environment.GetEnvironmentVariable("LANG") ?? "";
        string language = set.Length >= 2 ? set[..2] : System.Globalization.CultureInfo.InstalledUICulture.TwoLetterISOLanguageName;
        return language.ToLowerInvariant();
    }
}
