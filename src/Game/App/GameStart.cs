using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Where the game finds its server. Everything may be left out.</summary>
public sealed record GameSettings
{
    /// <summary>Below it lie the game server's pages; ends with a slash.</summary>
    public string? ServerAddress { get; init; }

    /// <summary>The client's name and word for the server.</summary>
    public string? Credential { get; init; }

    /// <summary>The content server's address, until the game server names another.</summary>
    public string? ContentAddress { get; init; }

    /// <summary>Plays with the packages that the content server sends. Otherwise with those that came with the program.</summary>
    public bool Downloads { get; init; } = true;
}

/// <summary>Turns an empty stage into the game.</summary>
public static class GameStart
{
    private const string Package = "scenes";

    /// <summary>The scenes by their numbers. What stands on the stage when one opens is the template of its name.</summary>
    private static readonly string[] Scenes =
        ["Boot", "IntroScene", "TitleScene", "MenuScene", "Stage", "PvpScene", "Dungeon", "Raid", "Tower", "GuildWarMap", "WarBattleScene"];

    public static void Furnish(Stage stage, GameSettings settings)
    {
        for (int i = 1; i < Scenes.Length; i++)
        {
            string name = Scenes[i];
            stage.Scenes.Add(i, name, name == "TitleScene" ? CopyBuiltIn : CopyDownloaded);

            void CopyBuiltIn(Stage _) => Copy(stage, name);

            void CopyDownloaded(Stage _) => Tov_AssetLoader.Instance.InstantiateFromFile(Package, name);
        }

        stage.Service<DesktopPublisher>().AskConsent = ConsentWindow.Open;
        Copy(stage, "Splash");
        Copy(stage, Scenes[0], boot => Set(boot, settings));
    }

    /// <summary>The title stands before anything is downloaded.</summary>
    private static void Copy(Stage stage, string name, Action<Node>? before = null)
    {
        if (stage.Packages.Open(Package)?.Get<Node>(name) is { } template)
        {
            stage.Copy(template, before: before);
        }
        else
        {
            Log.Error($"{Package}/{name} is missing from the program's content.");
        }
    }

    private static void Set(Node boot, GameSettings settings)
    {
        if (boot.GetBelow<Tov_Network>() is { } network)
        {
            network.developmentURL = settings.ServerAddress ?? network.developmentURL;
            network.credential = settings.Credential ?? network.credential;
        }

        if (boot.GetBelow<Tov_PatchManager>() is { } patch)
        {
            patch.url = settings.ContentAddress ?? patch.url;
        }

        if (boot.GetBelow<Tov_AssetLoader>() is { } loader)
        {
            loader.downloadAsset = settings.Downloads;
        }
    }
}
