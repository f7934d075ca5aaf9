using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Opens a web page in the player's browser, and shows a note that says so. Nothing opens it now, since <see cref="Tov_GameManager"/> has no addresses for the
/// forum, the chances and the terms.
/// </summary>
public sealed class Tov_WebView : Component
{
    /// <summary>The page's address. It must be set in the frame in which the view is made.</summary>
    [State]
    public string Url = "";

    public Button closeButton;

    /// <summary>The text that shows the address.</summary>
    public Text address;

    /// <summary>Runs when the player closes the note, and must destroy the view.</summary>
    [State]
    public Action? closeView;

    /// <summary>Whether the browser couldn't be started. It may be set on any thread.</summary>
    private volatile bool hasFailed;

    /// <summary>Opens a page, and shows the note above all screens.</summary>
    public static Tov_WebView? Show(string url, Action close)
    {
        Node? note = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "WebView", Tov_MessageManager.Instance.PopupRoot);
        Tov_WebView? view = note?.Get<Tov_WebView>();
        if (view != null)
        {
            view.Url = url;
            view.closeView = close;
        }

        return view;
    }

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

    /// <summary>
    /// Closes the note if the page couldn't be opened, because the note says that it is open in the browser. Another message tells of the failure.
    /// </summary>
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
