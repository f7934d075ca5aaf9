using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The title's parts, and the mishaps that it tells. Pages of the title ask no server: they show by themselves what would come after an answer.</summary>
internal sealed class TitlePages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("login", static title => title.loginButton.SetActive(true)),
        Page("game", static title => title.game.Open()),
        Page("touch", AskForTouch),
        Page("download", ShowDownload),
        Page("offer", static title => title.downloadPopup.SetPopup(downSize: 38.4f)),
        Page("notice", static title => title.AskAgain(MessageKey.UpdateOffered, "Text_option_update", static () => { }, static () => { })),
        Page("fault", static title => title.noticePopup.SetNotice(Tov_Language.STR(MessageKey.ServerOutOfReach), btnCount: 1)),
        Page("account", static title => title.AskForAccount(["Sorrel7", "별담이"], static _ => { })),
        Page("nickname", static title => title.nickNamePopup.Node.SetActive(true)),
        Page("consent", static _ => ConsentWindow.Open(static _ => { })),

        // No other mishap has a longer text, and it comes with a path.
        Page("mishap-save", static _ => Tell(new Mishap("mishap_save_lost", "/home/sorrel/.local/share/Tov/server.db.damaged-1"))),

        // This one names no file and no address, and only happens after the title.
        new GamePage("title-mishap-package") { Open = static () => new Mishap("mishap_package").Tell(Stage.Current) },
        new SamplePage("loading", ShowLoading),
    ];

    /// <param name="name">Follows "title-".</param>
    /// <param name="open">Shows a part of the title. Everything that comes and goes is hidden before.</param>
    private static SamplePage Page(string name, Action<Tov_TitleUI> open) => new($"title-{name}", _ =>
    {
        Tov_TitleUI title = Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "TitleScene")!.GetBelow<Tov_TitleUI>()!;
        foreach (Node part in (Node[])[title.loginButton, title.btnAppleLogin, title.patchGameUI.Node, title.noticePopup.Node, title.msg.Node])
        {
            part.SetActive(false);
        }

        // Only the component goes, which would ask the servers. Its screen stays, and the page can still reach it by the fields.
        title.Destroy();
        open(title);
    })
    {
        // The curtain opens, and the cast comes in.
        Seconds = 3,
    };

    private static void AskForTouch(Tov_TitleUI title)
    {
        title.msg.Value = Tov_Language.STR("value_title_touch");
        title.msg.Node.SetActive(true);
    }

    private static void ShowDownload(Tov_TitleUI title)
    {
        Tov_UpdateDownloadUI view = title.patchGameUI.downloadUI;
        title.patchGameUI.Node.SetActive(true);
        view.downloadInfo!.Value = Tov_Language.STR("title_download", "1.0.0");
        view.fileProgress!.Value = Tov_Language.STR("value_menu_filedownload_0", "12/41", "62.5");
        view.gauge!.Fill = 0.625f;
    }

    private static void Tell(Mishap mishap)
    {
        MishapWindow.Put(Stage.Current);
        mishap.Tell(Stage.Current);
    }

    private static void ShowLoading(Stage stage)
    {
        stage.Create("Camera").Add<Camera>();
        Tov_LoadingUI loading = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "LoadingUI")!.Get<Tov_LoadingUI>()!;
        loading.SetTip();
        loading.gauge.Fill = 0.6f;
    }
}
