using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Tests.App;

/// <summary>The whole game without a window, against the real server in the same process. Everything that is kept lies in one folder, which begins empty.</summary>
internal sealed class GameRun : ITourHost, IAsyncDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly bool downloads;
    private LocalServer? server;
    private DateTime begun = new(2027, 1, 4, 9, 0, 0);
    private Uri address = new("http://127.0.0.1:0/");

    /// <param name="downloads">Fetches all content from the server first, as players do. Otherwise the game takes it from where it was built.</param>
    public GameRun(bool downloads = false) => this.downloads = downloads;

    public Stage Stage { get; private set; } = null!;

    public Tov_GameManager.Scene Scene => Tov_GameManager.Instance.CurScene();

    /// <summary>Runs with the frames, for client and server alike.</summary>
    private DateTime Now => begun.AddSeconds((Stage?.Clock.Frame ?? 0) * Clock.FrameTime);

    /// <summary>A new player who has just come into the lobby.</summary>
    public static async Task<GameRun> Join(string name = "별담이")
    {
        var game = new GameRun();
        await game.StartServer();
        game.Restart();
        game.Play($"""
            wait agree
            tap agree
            wait "게스트로 시작"
            tap "게스트로 시작"
            wait skip
            tap skip
            wait inputName
            tap inputName
            type {name}
            tap ok
            wait loading
            gone loading
            wait guideMission
            """);
        return game;
    }

    public async Task StartServer()
    {
        server = await LocalServer.Start(new ServerSetup
        {
            Port = address.Port,
            ContentFolder = Playing.Content,
            DataFolder = Path.Combine(folder, "server"),
            Calendar = () => Now,
            Seed = 1,
        });
        address = new Uri(server.BaseAddress);
    }

    public async Task EndServer()
    {
        if (server != null)
        {
            await server.DisposeAsync();
        }
    }

    /// <summary>Changes the player's account behind the client's back.</summary>
    public void Change(Action<Call> change) => server!.Game.Do(Tov_UserInfo.Instance.userKey, call =>
    {
        change(call);
        return true;
    });

    /// <summary>Starts the program anew.</summary>
    public void Restart() => Restart("ko");

    public void Restart(string language)
    {
        begun = Now;
        Stage?.Dispose();
        Stage = new Stage(new StageSetup { ContentFolder = Playing.Content, DataFolder = Path.Combine(folder, "client"), Seed = 1, IsScripted = true });
        Stage.Clock.Calendar = () => Now;
        Stage.Device.Language = language;
        GameStart.Furnish(Stage, new GameSettings { ServerAddress = address.ToString(), Downloads = downloads });
    }

    public void SavePicture(string file)
    {
    }

    public void Resize(int width, int height) => Stage.Screen.Resize(width, height);

    public async ValueTask DisposeAsync()
    {
        Stage?.Dispose();
        await EndServer();
        Directory.Delete(folder, recursive: true);
    }
}
