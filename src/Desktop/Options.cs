using Hollin.TovRPG.Desktop.Gallery;
using Hollin.TovRPG.DevScenes;

namespace Hollin.TovRPG.Desktop;

/// <summary>How the program runs. Without any change it is the game as a player starts it; <see cref="CommandLine"/> reads the changes and explains them.</summary>
internal sealed record Options
{
    /// <summary>The usual folder of the player's files. It isn't made here, since whoever names another may have no home to make it in.</summary>
    private static readonly string UsualData = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Tov");

    /// <summary>The folder of the player's files.</summary>
    public string Data { get; init; } = UsualData;

    /// <summary>Whether the player's files lie in their usual folder, which nothing else uses.</summary>
    public bool HasUsualData => Data == UsualData;

    /// <summary>Whether the data folder was made for this run and is deleted after it.</summary>
    public bool IsDataTemporary { get; init; }

    public int? Days { get; init; }

    public bool Popups { get; init; }

    public bool Full { get; init; }

    public DateTime? Clock { get; init; }

    public int? Seed { get; init; }

    public bool IsHeadless { get; init; }

    /// <summary>"all", "no-pixels", or null for a run without a window that draws only when a picture is taken.</summary>
    public string? Draw { get; init; }

    public bool IsRealTime { get; init; }

    /// <summary>Whether a tour connects to the chat too. The player's own game always does.</summary>
    public bool Chat { get; init; }

    public bool InGuild { get; init; }

    public bool AtWar { get; init; }

    public int Speed { get; init; } = 1;

    public string? Tour { get; init; }

    public string? Gallery { get; init; }

    public GalleryPage? Page { get; init; }

    public BattleTrial? Battle { get; init; }

    public DevScene? Scene { get; init; }

    public string? Language { get; init; }

    public IReadOnlyList<string> GalleryNames { get; init; } = [];

    /// <summary>Which share of the gallery's pages this run takes, counted from 1, so that several runs can work side by side.</summary>
    public (int Number, int Count) Share { get; init; } = (1, 1);

    /// <summary>Whether a tour or the gallery plays. Then any logged error fails the run.</summary>
    public bool IsScripted => Tour != null || Gallery != null;
}
