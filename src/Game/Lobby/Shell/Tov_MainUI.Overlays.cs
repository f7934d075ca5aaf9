using Stagecraft;

namespace Hollin.TovRPG;

// What the main scene lays over its menus: the page of the draws' chances, and the notice of a shortage.
public sealed partial class Tov_MainUI
{
    /// <summary>A notice for <see cref="ShortageClose"/> to close. Those of <see cref="Popups.Shortage"/> close by themselves.</summary>
    [State]
    public Tov_Popup_Shortage? popup;

    private Tov_WebView? webView;

    /// <summary>Opens the page that lists the chances of the draws.</summary>
    public void ViewChance()
    {
        if (!webView.Exists())
        {
            webView = Tov_WebView.Show(Tov_GameManager.Instance.chanceURL, CloseWebView);
        }
    }

    public void CloseWebView()
    {
        webView?.Node.Destroy();
        webView = null;
    }

    public void ShortageClose()
    {
        popup?.Close();
        popup = null;
    }

    public void ShortageCloseToShop()
    {
        if (popup is { shortageType: int tab })
        {
            ShortageClose();
            ShopMenu(tab);
        }
    }
}
