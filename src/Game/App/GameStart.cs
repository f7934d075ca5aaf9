using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The settings of the game, such as the address of its server. Everything may be left out.</summary>
public sealed record GameSettings
{
    /// <summary>The address below which the game server's endpoints lie. It ends with a slash.</summary>
    public string? ServerAddress { get; init; }

    /// <summary>The client's user name and password for the server; see <see cref="Tov_Network.credential"/>.</summary>
    public string? Credential { get; init; }

    /// <summary>The content server's address, until the game server names another.</summary>
    public string? ContentAddress { get; init; }

    /// <summary>Where the publisher remembers everything, or null for a game that keeps nothing.</summary>
    public IPublisherSave? PublisherSave { get; init; }

    /// <summary>
    /// Whether the game downloads its packages from the content server. If it doesn't, or has no folder to keep them in, it plays with those that came
    /// with the program.
    /// </summary>
    public bool Downloads { get; init; } = true;

    /// <summary>
    /// Whether the game connects to the chat server. Chat lines arrive by the real clock, so tours and tests about other things leave it off.
    /// </summary>
    public bool Chat { get; init; } = true;

    /// <summary>Whether the game agrees to the terms and signs in as a guest without asking, which saves a developer time.</summary>
    public bool SignsInAsGuest { get; init; }

    /// <summary>Whether the day's popups open at the first visit of the lobby. Developers can turn them off.</summary>
    public bool ShowsDayPopups { get; init; } = true;
}

/// <summary>Turns an empty stage into the game.</summary>
public static class GameStart
{
    /// <summary>The lines of a tour that wait until the lobby takes presses. The gallery's pages and many tests begin with them.</summary>
    public const string LobbySteps = "wait MenuUI 30\ngone loading\nwait guideMission";

    /// <summary>Connects the device with the game and puts the first templates on the stage. "Boot" has the services, which open the title.</summary>
    public static void Furnish(Stage stage, GameSettings settings)
    {
        stage.Service<DesktopPublisher>().UseSave(settings.PublisherSave);

        // A developer who is signed in at once needn't agree to the publisher's terms.
        if (!settings.SignsInAsGuest)
        {
            stage.Service<DesktopPublisher>().AskConsent = ConsentWindow.Open;
        }

        stage.Service<DesktopPublisher>().AskPurchase = StoreWindow.Open;
        stage.Device.Network = static () => Web.ReachOf(Tov_Network.Instance.serverURL);

        // A battle that would be lost asks the player before the window closes.
        stage.Device.MayClose = static () => Tov_SceneController.InstanceOrNone?.gameUI is not PausableUI battle || battle.TryClose();
        stage.Device.AddressFailed += address => new Mishap("mishap_address", address).Tell(stage);
        MishapWindow.Put(stage);
        if (stage.Preferences.DamagedFile is { } damaged)
        {
            new Mishap("mishap_settings", damaged).Tell(stage);
        }

        Put(stage, "Splash");

        // Without a folder there is no place for downloads.
        bool downloads = settings.Downloads && stage.Setup.DataFolder != null;
        Put(stage, "Boot", boot => Configure(boot, settings with { Downloads = downloads }));
    }

    /// <param name="stage">The stage.</param>
    /// <param name="name">The template's name.</param>
    /// <param name="before">Gets the copy before its components start.</param>
    private static void Put(Stage stage, string name, Action<Node>? before = null)
    {
        if (stage.Packages.Open("scenes")?.Get<Node>(name) is { } template)
        {
            stage.Copy(template, before: before);
        }
        else
        {
            Log.Error($"scenes/{name} is missing from the program's content.");
        }
    }

    /// <summary>Hands the settings to the services.</summary>
    private static void Configure(Node boot, GameSettings settings)
    {
        var network = boot.Get<Tov_Network>()!;
        network.developmentURL = settings.ServerAddress ?? network.developmentURL;
        network.credential = settings.Credential ?? network.credential;
        var patch = boot.Get<Tov_PatchManager>()!;
        patch.url = settings.ContentAddress ?? patch.url;
        boot.Get<Tov_AssetLoader>()!.downloadAsset = settings.Downloads;

        // The template can keep the chat off too.
        boot.Get<Tov_ChatSystem>()!.serverEnable &= settings.Chat;
        boot.Get<Tov_GameManager>()!.signsInAsGuest = settings.SignsInAsGuest;
        boot.Get<Tov_GameManager>()!.showsDayPopups = settings.ShowsDayPopups;
    }
}
