using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The title without the part that asks servers: pages show what it would.</summary>
internal abstract class TitlePage(string name) : GalleryPage
{
    public override string Name => "title-" + name;

    /// <summary>The curtain opens, and the cast comes in.</summary>
    public override float Settles => 3;

    public sealed override void Show(Stage stage)
    {
        Tov_TitleUI title = Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "TitleScene")!.GetBelow<Tov_TitleUI>()!;
        foreach (Node part in (Node[])[title.loginButton, title.btnAppleLogin, title.patchGameUI.Node, title.noticePopup.Node, title.msg.Node])
        {
            part.SetActive(false);
        }

        title.Destroy();
        Show(title);
    }

    protected abstract void Show(Tov_TitleUI title);
}

internal sealed class LoginGalleryPage() : TitlePage("login")
{
    protected override void Show(Tov_TitleUI title) => title.loginButton.SetActive(true);
}

internal sealed class TitleGameGalleryPage() : TitlePage("game")
{
    protected override void Show(Tov_TitleUI title) => title.game.Open();
}

/// <summary>Whoever has been here before.</summary>
internal sealed class TouchGalleryPage() : TitlePage("touch")
{
    protected override void Show(Tov_TitleUI title)
    {
        title.msg.Value = Tov_Language.STR("value_title_touch");
        title.msg.Node.SetActive(true);
    }
}

internal sealed class DownloadGalleryPage() : TitlePage("download")
{
    protected override void Show(Tov_TitleUI title)
    {
        Tov_UpdateDownloadUI view = title.patchGameUI.downloadUI;
        title.patchGameUI.Node.SetActive(true);
        view.downloadInfo!.Value = Tov_Language.STR("title_download", "1.0.0");
        view.fileProgress!.Value = Tov_Language.STR("value_menu_filedownload_0", "12/41", "62.5");
        view.gauge!.Fill = 0.625f;
    }
}

internal sealed class OfferGalleryPage() : TitlePage("offer")
{
    protected override void Show(Tov_TitleUI title) => title.downloadPopup.SetPopup(38.4f);
}

internal sealed class TitleNoticeGalleryPage() : TitlePage("notice")
{
    protected override void Show(Tov_TitleUI title) => title.noticePopup.SetNotice(Tov_Language.STR("MessageBox_12"), 2);
}

internal sealed class TitleFaultGalleryPage() : TitlePage("fault")
{
    protected override void Show(Tov_TitleUI title) => title.noticePopup.SetNotice(Tov_Language.STR("SystemMessage_9"), 1);
}

internal sealed class NicknameGalleryPage() : TitlePage("nickname")
{
    protected override void Show(Tov_TitleUI title) => title.nickNamePopup.Node.SetActive(true);
}

internal sealed class ConsentGalleryPage() : TitlePage("consent")
{
    protected override void Show(Tov_TitleUI title) => ConsentWindow.Open(static _ => { });
}

/// <summary>The longest of the mishaps, and one without a file or an address.</summary>
internal sealed class MishapGalleryPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new Page("mishap-save", new Mishap("mishap_save_restored", "/home/sorrel/.local/share/Tov/server.db.damaged-1")),
        new Page("mishap-package", new Mishap("mishap_package")),
    ];

    private sealed class Page(string name, Mishap mishap) : TitlePage(name)
    {
        protected override void Show(Tov_TitleUI title)
        {
            MishapWindow.Put(Stage.Current);
            mishap.Tell(Stage.Current);
        }
    }
}

internal sealed class LoadingGalleryPage : GalleryPage
{
    public override string Name => "loading";

    public override void Show(Stage stage)
    {
        stage.Create("Camera").Add<Camera>();
        Tov_LoadingUI loading = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "LoadingUI")!.Get<Tov_LoadingUI>()!;
        loading.SetTip();
        loading.gauge.Fill = 0.6f;
    }
}
