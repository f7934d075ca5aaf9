namespace Stagecraft;

/// <summary>How a server can be reached: not at all, by a mobile network that costs money, or by any other.</summary>
public enum Reach
{
    None,

    /// <summary>Reserved: on a computer no network counts as this one.</summary>
    Mobile,

    Unmetered,
}

/// <summary>The machine around the game, with what it offers.</summary>
public sealed class Device
{
    internal Device(Stage stage) => Alarms = new Alarms(stage);

    /// <summary>Raised when the game asks for a short shake of the window.</summary>
    public event Action? Vibrated;

    public event Action? QuitAsked;

    /// <summary>Raised when an address is to be shown in a browser, which is up to the program around the stage.</summary>
    public event Action<string>? AddressOpened;

    /// <summary>Raised when no browser has taken an address.</summary>
    public event Action<string>? AddressFailed;

    /// <summary>Decides whether the window closes when the player wants that. If it returns false, the game has a question first.</summary>
    public Func<bool> MayClose { get; set; } = static () => true;

    /// <summary>The number of frames that are drawn in a second: 60, or 20 to save power.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>Whether drawing waits for the monitor.</summary>
    public bool VerticalSync { get; set; } = true;

    /// <summary>The player's language in two letters, such as "ko" or "en".</summary>
    public string Language { get; set; } = SystemLanguage();

    /// <summary>Tells how the game's server can be reached. A game that has a server asks <see cref="Web.ReachOf"/> here.</summary>
    public Func<Reach> Network { get; set; } = static () => Reach.Unmetered;

    public Alarms Alarms { get; }

    public void Vibrate() => Vibrated?.Invoke();

    public void Quit() => QuitAsked?.Invoke();

    /// <summary>Opens an address in the player's browser.</summary>
    public void OpenAddress(string address) => AddressOpened?.Invoke(address);

    /// <summary>Tells the game that no browser has taken an address. Whoever listens to <see cref="AddressOpened"/> calls it, on any thread.</summary>
    public void ReportFailedAddress(string address) => AddressFailed?.Invoke(address);

    /// <summary>
    /// The language of the system's settings. .NET doesn't tell it, since the program is built without language data. On Linux it always stands in
    /// the environment. Elsewhere it may be missing there, but the window library knows it.
    /// </summary>
    private static string SystemLanguage()
    {
        // LC_ALL overrides all others. LC_MESSAGES is the language of texts alone, for those who want other dates or numbers than LANG names.
        string? set = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }
            .Select(Environment.GetEnvironmentVariable)
            .FirstOrDefault(static value => !string.IsNullOrEmpty(value));

        // "ko_KR.UTF-8" begins with a language, and "C.UTF-8" names none.
        string? language = set is [>= 'a' and <= 'z', >= 'a' and <= 'z', ..] ? set[..2] : null;
        if (language == null && !OperatingSystem.IsLinux())
        {
            language = NativeWindow.PreferredLanguage();
        }

        return (language ?? "en").ToLowerInvariant();
    }
}
