using Stagecraft;

namespace Hollin.TovRPG;

// What the main scene lays over its menus: web pages, and the notice of a shortage.
public sealed partial class Tov_MainUI
{
    /// <summary>The device's numbers of two languages that the game has no texts for.</summary>
    private const int Japanese = 22, TraditionalChinese = 41;

    /// <summary>A notice for <see cref="ShortageClose"/> to close. Those of <see cref="Popups.Shortage"/> close by themselves.</summary>
    [State]
    public Tov_Popup_Shortage? popup;

    private Tov_WebView? webView;

    public bool ShowsWebView => webView.Exists();

    /// <summary>Opens the page that lists the chances of the draws.</summary>
    public void ViewChance() => ViewPage(Tov_GameManager.Instance.chanceURL);

    /// <summary>Opens the terms of purchase for the country of the player's language.</summary>
    public void ViewPurchaseTerms() => ViewPage(Tov_GameManager.Instance.termsURL + Player.language switch
    {
        Tov_UserInfo.Korean => "KR",
        Japanese => "JP",
        TraditionalChinese => "TW",
        _ => "US",
    });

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

    private void ViewPage(string address)
    {
        if (!ShowsWebView)
        {
            webView = Tov_WebView.Show(address, CloseWebView);
        }
    }
}
