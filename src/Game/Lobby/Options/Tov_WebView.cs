using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Opens a web page in the player's browser, and shows a note that says so.</summary>
public sealed class Tov_WebView : Component
{
    /// <summary>To be set right after the view was made.</summary>
    [State]
    public string Url = "";

    public Button closeButton;

    /// <summary>Where the address stands.</summary>
    public Text address;

    /// <summary>Runs when the player closes the note. The opener destroys the view in it.</summary>
    [State]
    public Action? closeView;

    /// <summary>Opens a page above all screens.</summary>
    public static Tov_WebView? Show(string url, Action close)
    {
        Tov_WebView? view = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "WebView", Tov_MessageManager.Instance.PopupRoot)?.Get<Tov_WebView>();
        if (view != null)
        {
            view.Url = url;
            view.closeView = close;
        }

        return view;
    }

    /// <summary>The browser couldn't be started, which may be told on any thread.</summary>
    private volatile bool hasFailed;

    public void CloseView() => closeView?.Invoke();

    /// <summary>Opens the page in the browser. A button does it again for a player who has closed it there.</summary>
    public void Open() => Stage.Device.OpenAddress(Url);

    protected override void OnStarted()
    {
        closeButton.Click.Add(CloseView);
        address.Value = Text.Escape(Url);
        Stage.Device.AddressFailed += NoteFailure;
        Open();
    }

    /// <summary>This window says that the page is open in the browser. When it couldn't be opened, another window tells that, and this one closes.</summary>
    protected override void OnUpdate()
    {
        if (hasFailed)
        {
            hasFailed = false;
            CloseView();
        }
    }

    protected override void OnDestroyed() => Stage.Device.AddressFailed -= NoteFailure;

    private void NoteFailure(string page) => hasFailed |= page == Url;
}
