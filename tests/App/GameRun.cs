using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Tests.App;

/// <summary>The whole game without a window, against the real server in the same process. Everything that is kept lies in one folder, which begins empty.</summary>
internal sealed class GameRun : ITourHost, IAsyncDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private LocalServer? server;
    private DateTime begun = DateTime.Now;
    private Uri address = new("http://127.0.0.1:0/");

    public Stage Stage { get; private set; } = null!;

    public Tov_GameManager.Scene Scene => Tov_GameManager.Instance.CurScene();

    /// <summary>Runs with the frames, for client and server alike.</summary>
    private DateTime Now => begun.AddSeconds((Stage?.Clock.Frame ?? 0) * Clock.FrameTime);

    public async Task StartServer()
    {
        server = await LocalServer.Start(new ServerSetup
        {
            Port = address.Port,
            ContentFolder = Playing.Content,
            DataFolder = Path.Combine(folder, "server"),
            Calendar = () => Now,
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
        Stage = new Stage(new StageSetup { ContentFolder = Playing.Content, DataFolder = Path.Combine(folder, "client"), Seed = 1 });
        Stage.Clock.Calendar = () => Now;
        Stage.Device.Language = language;
        GameStart.Furnish(Stage, new GameSettings { ServerAddress = address.ToString() });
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
