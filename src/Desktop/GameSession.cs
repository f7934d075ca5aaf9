using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using Hollin.TovRPG.Desktop.Gallery;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>One life of the game: its local server and the stage that plays against it. A restart begins another on the same files.</summary>
internal sealed class GameSession(PlayerFolder folder, Options options) : IDisposable
{
    /// <summary>Made for this run: whatever else runs on the machine can reach the server's port, but not the player's account.</summary>
    private readonly string credential = Convert.ToBase64String(Encoding.ASCII.GetBytes($"client:{RandomNumberGenerator.GetHexString(32)}"));

    private LocalServer? server;
    private Func<DateTime> calendar = static () => DateTime.Now;

    /// <summary>Where the built packages lie.</summary>
    private static string ContentFolder => AppContext.GetData("ContentFolder") as string ?? Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Only the stage itself, for pages that need no game around them.</summary>
    private bool IsBare => options.Gallery != null || options.Page != null || options.Battle != null;

    public Stage Open()
    {
        var stage = new Stage(new StageSetup
        {
            ContentFolder = ContentFolder,
            IsScripted = options.IsScripted,
            DataFolder = IsBare ? null : folder.Path,
            Seed = options.Battle?.Seed ?? (options.Tour != null || IsBare ? 1 : null),
        });
        stage.Device.Language = options.Language ?? stage.Device.Language;
        if (options.Tour != null)
        {
            // Frames may come faster than real ones. For the server, too, a battle takes as long as it looks.
            DateTime begun = calendar();
            stage.Clock.Calendar = calendar = () => begun.AddSeconds(stage.Clock.Frame * Clock.FrameTime);
        }

        stage.Sound.IsOn = !options.IsHeadless && (!IsBare || options.Battle != null);
        if (!IsBare)
        {
            stage.Device.AddressOpened += OpenAddress;
            server ??= StartServer();
            GameStart.Furnish(stage, new GameSettings { ServerAddress = server?.BaseAddress, Credential = credential });
        }

        if (options.Page is { } page)
        {
            GalleryPage.Use(stage.Device.Language);
            GalleryPage.All([page]).First().Show(stage);
        }

        if (options.Battle is { } battle)
        {
            GalleryPage.Use(stage.Device.Language);
            battle.Begin();
        }

        return stage;
    }

    /// <summary>Ends the server too, so that the next stage finds what was really stored.</summary>
    public void Restart() => Dispose();

    public void Dispose()
    {
        server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
        server = null;
    }

    private LocalServer? StartServer()
    {
        try
        {
            var setup = new ServerSetup { DataFolder = folder.Path, ContentFolder = ContentFolder, Credential = credential, Calendar = calendar };
            return LocalServer.Start(setup).GetAwaiter().GetResult();
        }
        catch (IOException fault)
        {
            // The title tells the player that no server answers, and tries again.
            Log.Error($"The local server doesn't start: {fault.Message}");
            return null;
        }
    }

    /// <summary>A page of the web, or one that the game has written itself.</summary>
    private bool IsPage(Uri target) => target.Scheme == Uri.UriSchemeHttps || target.Scheme == Uri.UriSchemeHttp
        || (target is { IsFile: true, IsUnc: false }
            && Path.GetExtension(target.LocalPath) == ".html"
            && Path.GetFullPath(target.LocalPath).StartsWith(Path.GetFullPath(folder.Path) + Path.DirectorySeparatorChar, StringComparison.Ordinal));

    private void OpenAddress(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? target) || !IsPage(target))
        {
            Log.Warn($"{address} is no page that the game may open.");
            return;
        }

        try
        {
            Process.Start(new ProcessStartInfo(target.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Exception fault) when (fault is System.ComponentModel.Win32Exception or FileNotFoundException)
        {
            Log.Warn($"{address} can't be opened: {fault.Message}");
        }
    }
}
