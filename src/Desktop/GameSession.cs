using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Hollin.TovRPG.Desktop.Gallery;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>One life of the game: its local server and the stage that plays against it. A restart begins another on the same files.</summary>
internal sealed class GameSession(PlayerFolder folder, Options options) : IDisposable
{
    /// <summary>
    /// The seconds that the first answer of the local server may take. On a slow machine it can take more than the usual five, because the title is being built at
    /// the same time.
    /// </summary>
    private const float FirstTimeOut = 30;

    /// <summary>The seconds within which the second press of a double click comes, even from a slow hand.</summary>
    private const float DoubleClickTime = 0.5f;

    /// <summary>A Monday morning. Tours begin at it, and so does each <see cref="GamePage"/> of the gallery, so that every run sees the same day.</summary>
    private static readonly DateTime ScriptedStart = new(2027, 1, 4, 9, 0, 0);

    /// <summary>
    /// What the client proves itself with to the server. It is made for this run, so whatever else runs on the machine can reach the server's port, but
    /// not the player's account.
    /// </summary>
    private readonly string credential = Convert.ToBase64String(Encoding.ASCII.GetBytes($"client:{RandomNumberGenerator.GetHexString(32)}"));

    private LocalServer? server;

    /// <summary>The clock of the newest stage. The server reads it too, so both move together.</summary>
    private Clock? clock;

    /// <summary>The gallery page that the next stage is opened for.</summary>
    public GalleryPage? Page { get; set; } = options.Page;

    /// <summary>The language of the next stage, or null for that of the system.</summary>
    public string? Language { get; set; } = options.Language;

    /// <summary>
    /// Whether the program shows pages of the gallery or a single battle in place of the player's own game. Then it touches none of the player's files but the
    /// one with the window's place. A <see cref="GamePage"/> plays with an account that is made for it.
    /// </summary>
    public bool IsBare => options.Gallery != null || options.Page != null || options.Battle != null;

    /// <summary>Whether the time is that of a script, which every run repeats: a tour's or a gallery page's.</summary>
    private bool HasScriptedTime => options.Tour != null || Page is GamePage;

    /// <summary>
    /// Opens the next stage, with the game or whatever else the options ask for. For the gallery it is empty, until that shows its pages on it.
    /// </summary>
    public Stage Open()
    {
        Stage stage = MakeStage();
        if (!IsBare)
        {
            OpenOwnGame(stage);
        }
        else if (options.Battle is { } battle)
        {
            GalleryPage.UseLanguage(stage.Device.Language);
            battle.Begin();
        }
        else if (Page is GamePage page)
        {
            StartGame(stage, page.Account);
        }
        else if (Page is SamplePage sample)
        {
            GalleryPage.UseLanguage(stage.Device.Language);
            sample.Show(stage);
        }

        return stage;
    }

    /// <summary>Opens a stage that only says why the game can't be played with its folder, and then ends the program.</summary>
    public Stage OpenRefusal(Mishap reason)
    {
        var stage = new Stage(new StageSetup { ContentFolder = GameFiles.ContentFolder });
        GalleryPage.UseLanguage(Language ?? stage.Device.Language);
        MishapWindow.Put(stage);
        (reason with { OnRead = Close }).Tell(stage);
        return stage;

        // The window stays for a moment, so that the second press of a double click doesn't reach what lies behind it.
        void Close() => stage.Find<MishapWindow>()!.After(DoubleClickTime, stage.Device.Quit);
    }

    /// <summary>A text for a box of the system. The plain letters that Linux writes there have no Hangul.</summary>
    public string ReadForBox(string key)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = GameFiles.ContentFolder });
        GalleryPage.UseLanguage(OperatingSystem.IsLinux() ? "en" : Language ?? stage.Device.Language);
        return Tov_Language.STR(key);
    }

    /// <summary>Prepares for another stage. The server ends too, so that the next stage finds what was really stored.</summary>
    public void Restart() => Dispose();

    public void Dispose()
    {
        server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
        server = null;
    }

    /// <summary>Makes an empty stage with the time, the chance, the language and the sound that the options ask for.</summary>
    private Stage MakeStage()
    {
        // Tours, pages and single battles have the same chance in each run.
        int? usualSeed = options.Tour != null || IsBare ? 1 : null;
        var stage = new Stage(new StageSetup
        {
            ContentFolder = GameFiles.ContentFolder,
            IsScripted = options.IsScripted,
            FirstTimeOut = FirstTimeOut,
            DataFolder = IsBare ? null : folder.Path,
            Seed = options.Seed ?? options.Battle?.Seed ?? usualSeed,
        });
        stage.Device.Language = Language ?? stage.Device.Language;
        SetClock(stage.Clock);

        // Without a window there is sound only for measurements, and pages of the gallery are silent.
        bool isHeard = !options.IsHeadless || options.Draw != null;
        bool isPage = IsBare && options.Battle == null;
        if (isHeard && !isPage)
        {
            stage.Sound.SwitchOn();
        }

        return stage;
    }

    /// <summary>Starts the game of the player's own files, or that of a grown account if the options ask for one.</summary>
    private void OpenOwnGame(Stage stage)
    {
        stage.Device.AddressOpened += address => DesktopServices.OpenPage(address, folder.Path, stage.Device);
        StartGame(stage, options.Days is { } days ? new GrownAccount(days, GiveGifts) { MeetsPopups = options.Popups } : null);
        options.Scene?.Open();
    }

    /// <summary>Sets the time at which the next stage begins, and makes it the time of the server.</summary>
    private void SetClock(Clock stageClock)
    {
        // This clock is only there for the date, which the stage's clock reads from it. It goes as fast as the machine's unless a script plays.
        var date = new Clock();
        DateTime? start = FindStart(date.Now);
        if (HasScriptedTime)
        {
            // The frames of a script may come faster than real ones. Its date goes on with them, so for the server, too, a battle takes as long as it looks.
            date.Calendar = () => ScriptedStart.AddSeconds(stageClock.Frame * Clock.FrameTime);
        }

        if (start is { } time)
        {
            // The date goes on from there, at the same pace.
            date.Now = time;
        }

        // The player's own game has a calendar that doubts sudden jumps: a machine's clock that is wrong for once must neither end seasons nor hold days back.
        stageClock.Calendar = IsBare ? () => date.Now : new GameCalendar(folder.Path, () => date.Now).Read;
        clock = stageClock;
    }

    /// <summary>The time at which the next stage begins, or null for the machine's own.</summary>
    private DateTime? FindStart(DateTime now)
    {
        bool hasOwnTime = HasScriptedTime || options.Clock != null || options.AtWar;
        if (!hasOwnTime)
        {
            return null;
        }

        // After a restart the time goes on. Only the gallery's pages begin anew.
        if (clock != null && Page is not GamePage)
        {
            return clock.Now;
        }

        return options.Clock ?? (HasScriptedTime ? ScriptedStart : NextWar(now));
    }

    /// <summary>The morning of the next war, or null while the present one can still be fought.</summary>
    private static DateTime? NextWar(DateTime now)
    {
        var war = WarClock.At(now);
        return now < war.WarEnds ? null : war.NextBegins.AddHours(ScriptedStart.Hour);
    }

    /// <summary>Gives a grown account what the options ask for.</summary>
    private void GiveGifts(Call call)
    {
        if (options.Full)
        {
            call.FillInventories();
        }

        if (options.AtWar)
        {
            call.JoinWar(fullFleets: options.Full);
        }
        else if (options.InGuild)
        {
            call.JoinGuild();
        }
    }

    /// <param name="account">An account that was made by hand, or null for the player's own.</param>
    private void StartGame(Stage stage, GrownAccount? account)
    {
        server = StartServer(stage);
        var settings = new GameSettings
        {
            ServerAddress = server?.BaseAddress,
            Credential = credential,
            PublisherSave = server?.PublisherSave,
            Chat = !options.IsScripted || options.Chat,
        };
        if (account != null && server != null)
        {
            account.Enter(stage, server, settings);
        }
        else
        {
            GameStart.Furnish(stage, settings);
        }
    }

    private LocalServer? StartServer(Stage client)
    {
        try
        {
            var setup = new ServerSetup
            {
                DataFolder = client.Setup.DataFolder,
                ContentFolder = GameFiles.ContentFolder,
                Credential = credential,
                Calendar = () => clock!.Now,
                Seed = client.Setup.Seed,
                Tell = mishap => mishap.Tell(client),
            };
            return LocalServer.Start(setup).GetAwaiter().GetResult();
        }
        catch (Exception fault) when (fault is IOException or SocketException)
        {
            // A security program may refuse the port. The title only says that no server answers, and would ask again for ever.
            Log.Error($"The local server doesn't start: {fault.Message}");
            new Mishap("mishap_no_server").Tell(client);
            return null;
        }
    }
}
