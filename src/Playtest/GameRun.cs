using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.Sockets;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Playtest;

/// <summary>
/// The whole game without a window, against the real server in the same process. Everything that is kept lies in one folder, which begins empty.
/// </summary>
internal sealed partial class GameRun : ITourHost, IAsyncDisposable
{
    /// <summary>A Monday morning, at which a run begins unless it is given another time.</summary>
    public static readonly DateTime Start = new(2027, 1, 4, 9, 0, 0);

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly bool downloads;

    /// <summary>The server, or the last one while it is away. Null only before the first start.</summary>
    private LocalServer? server;

    /// <summary>The account that was made by hand, or null for a player who registers.</summary>
    private GrownAccount? account;

    /// <summary>Where the server is. Port 0 lets it choose one, which it keeps from then on.</summary>
    private Uri address = new("http://127.0.0.1:0/");

    /// <summary>Holds the port while the server is away, so that no other program takes it. It doesn't listen, so connections are refused.</summary>
    private Socket? reservation;

    /// <param name="downloads">Fetches all content from the server first, as players do. Otherwise the game takes it from where it was built.</param>
    public GameRun(bool downloads = false) => this.downloads = downloads;

    /// <summary>Whether there is a server now.</summary>
    [MemberNotNullWhen(true, nameof(server))]
    private bool IsServerRunning => server != null && reservation == null;

    /// <summary>The folder for the files of client and server, as in the program.</summary>
    public string Folder => folder;

    public Stage Stage { get; private set; } = null!;

    /// <summary>The stage on which the running server answers.</summary>
    public Stage ServerStage => server!.Game.Do(0, static _ => Stage.Current);

    public Tov_GameManager.Scene Scene => Tov_GameManager.Instance.CurScene();

    /// <summary>The time of client and server. It runs with the frames, and a test may set it.</summary>
    public DateTime Now
    {
        get => Stage?.Clock.Now ?? field;
        set
        {
            field = value;
            Stage?.Clock.Now = value;
        }
    } = Start;

    /// <summary>The seed for the random numbers of client and server.</summary>
    public int Seed { get; set; } = 1;

    /// <summary>Whether the game connects to the chat, from its next start on.</summary>
    public bool Chat { get; set; }

    /// <summary>Whether a player who registers meets the day's popups at every start. For a grown account <see cref="Grown"/> decides that.</summary>
    public bool ShowsDayPopups { get; init; }

    /// <summary>Begins in the lobby of an account that has played for some days, in English. A restart signs in by itself.</summary>
    /// <param name="days">0 is a new account, and after 7 days everything is unlocked.</param>
    /// <param name="prepare">Changes the account before the game loads it; see <see cref="AccountGifts"/>.</param>
    /// <param name="seed">For the chance of client and server.</param>
    /// <param name="popups">Whether every start shows the day's popups.</param>
    /// <param name="start">The time of the first start, if it isn't <see cref="Start"/>.</param>
    public static GameRun Grown(int days = 7, Action<Call>? prepare = null, int seed = 1, bool popups = false, DateTime? start = null)
    {
        var game = new GameRun { account = new GrownAccount(days, prepare) { MeetsPopups = popups }, Seed = seed, Now = start ?? Start };
        return game.After(() =>
        {
            game.StartServer();
            game.Reload();
        });
    }

    /// <summary>Restarts a grown account's game and waits for its lobby.</summary>
    public void Reload()
    {
        Restart("en");
        this.Play(GameStart.LobbySteps);
    }

    /// <summary>A new player who has just come into the lobby, and whom no guide holds there.</summary>
    public static GameRun Join()
    {
        GameRun game = AtOpening();
        return game.After(() =>
        {
            game.SkipOpeningAndTypeName("별담이");

            // The server makes the account when the name is confirmed. Before the lobby loads it, it is changed into one that has finished the main guide. The
            // client would begin that guide for any new account, unless guides are off for the moment.
            Tov_TutorialManager.Instance.tutorialEnable = false;
            game.Play("tap ok\nwait loading");
            game.Change(static call => call.SkipTutorial());
            GrownAccount.SilenceGuides(game.Stage);
            game.Play("gone loading\nwait guideMission");
            Tov_TutorialManager.Instance.tutorialEnable = true;
        });
    }

    /// <summary>A new player whom the main guide is welcoming.</summary>
    public static GameRun Register()
    {
        GameRun game = AtOpening();
        return game.After(() =>
        {
            game.SkipOpeningAndTypeName("별담이");
            game.Play("tap ok\nwait leaveGuide 30\ngone loading");
        });
    }

    /// <summary>A new player at the beginning of the opening.</summary>
    public static GameRun AtOpening(int seed = 1)
    {
        var game = new GameRun { Seed = seed };
        return game.After(() =>
        {
            game.StartServer();
            game.Restart();

            // The Korean button says "Start as a guest".
            game.Play("""
                wait agree
                tap agree
                wait "게스트로 시작"
                tap "게스트로 시작"
                wait skip
                """);
        });
    }

    /// <summary>Skips both parts of the opening, its pictures and its battle, and types a name without confirming it.</summary>
    public void SkipOpeningAndTypeName(string name) => this.Play($"tap skip\ntap skip\nwait inputName\ntap inputName\ntype {name}");

    /// <summary>Starts the server, at the same address as before.</summary>
    public void StartServer() => Finish(async () =>
    {
        reservation?.Dispose();
        reservation = null;
        server = await LocalServer.Start(new ServerSetup
        {
            Port = address.Port,
            ContentFolder = Playing.Content,
            DataFolder = folder,
            Calendar = () => Now,
            Tell = mishap => mishap.Tell(Stage),
            Seed = Seed,
        });
        address = new Uri(server.BaseAddress);
    });

    /// <summary>Ends the server, so that requests fail until it is started again.</summary>
    public void EndServer()
    {
        if (IsServerRunning)
        {
            Finish(() => server.DisposeAsync().AsTask());
            reservation = Reserve(address.Port);
        }
    }

    /// <summary>Changes the player's account behind the client's back.</summary>
    public void Change(Action<Call> change) => server!.Game.Do(Tov_UserInfo.Instance.userKey, change);

    /// <summary>Looks something up in the player's account on the server, whatever the client believes.</summary>
    public T Read<T>(Func<Call, T> read) => server!.Game.Do(Tov_UserInfo.Instance.userKey, read);

    /// <summary>Makes a second real account on the same server and gives its key.</summary>
    /// <param name="nickname">The account's name.</param>
    /// <param name="member">The login that leads to it. Without one, nobody can sign in to it on the title.</param>
    public int AddAccount(string nickname, string? member = null) =>
        new GrownAccount(Days: 7) { Nickname = nickname }.Create(server!.Game, member ?? nickname);

    /// <summary>Starts the program anew, on a Korean device.</summary>
    public void Restart() => Restart("ko");

    /// <summary>Starts the program anew, with the same files.</summary>
    /// <param name="language">The device's language, "ko" or "en".</param>
    public void Restart(string language)
    {
        DateTime begun = Now;
        Stage?.Dispose();
        Stage = new Stage(new StageSetup { ContentFolder = Playing.Content, DataFolder = folder, Seed = Seed, IsScripted = true });
        Clock clock = Stage.Clock;
        clock.Calendar = () => begun.AddSeconds(clock.Frame * Clock.FrameTime);
        Stage.Device.Language = language;
        var settings = new GameSettings
        {
            ServerAddress = address.ToString(),
            PublisherSave = new SaveOfPresentServer(this),
            Downloads = downloads,
            Chat = Chat,
            ShowsDayPopups = ShowsDayPopups,
        };
        if (account == null)
        {
            GameStart.Furnish(Stage, settings);

            // The download then takes the same number of frames on every machine.
            Stage.Find<Tov_PatchManager>()!.filePerFrame = true;
        }
        else
        {
            account.Enter(Stage, server!, settings);
        }
    }

    public void SavePicture(string file)
    {
        // Nothing is drawn, so there is no picture.
    }

    public void Resize(int width, int height) => Stage.Screen.Resize(width, height);

    public ValueTask DisposeAsync()
    {
        Stage?.Dispose();
        if (IsServerRunning)
        {
            Finish(() => server.DisposeAsync().AsTask());
        }

        reservation?.Dispose();
        Directory.Delete(folder, recursive: true);
        return ValueTask.CompletedTask;
    }

    /// <summary>Gives this run after its first steps. If one of them fails, nobody gets the run to end it, so it ends here.</summary>
    private GameRun After(Action steps)
    {
        try
        {
            steps();
            return this;
        }
        catch
        {
            DisposeAsync().AsTask().Wait();
            throw;
        }
    }

    /// <summary>
    /// Takes the port while no server uses it. Another test's request may be using it just then, as its own side of a connection. Then this waits until that
    /// request is over.
    /// </summary>
    private static Socket Reserve(int port)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        var watch = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
                return socket;
            }
            catch (SocketException) when (watch.Elapsed < TimeSpan.FromSeconds(10))
            {
                Thread.Sleep(50);
            }
            catch
            {
                socket.Dispose();
                throw;
            }
        }
    }

    /// <summary>
    /// Waits for work that awaits something. A stage belongs to the thread that made it, and after an await a test might go on in another thread, with
    /// another test's stage or with none.
    /// </summary>
    private static void Finish(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    /// <summary>The save for the client's publisher, which may outlive the server that it has begun with.</summary>
    private sealed class SaveOfPresentServer(GameRun game) : IPublisherSave
    {
        private IPublisherSave Save => game.server!.PublisherSave;

        public PublisherRecord? Read() => Save.Read();

        public bool Write(PublisherRecord record) => Save.Write(record);

        public IReadOnlyList<SavedMember>? MembersOf(Tov_SNS provider) => Save.MembersOf(provider);
    }
}
