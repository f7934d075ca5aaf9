using Stagecraft;

namespace Hollin.TovRPG;

// What the main scene lays over its menus: web pages, and the notice of a shortage.
public sealed partial class Tov_MainUI
{
    private Tov_WebView? webView;

    public bool ShowsWebView => webView.Exists();

    /// <summary>The code of the country whose terms of purchase go with the player's language.</summary>
    private static string CountryCode => Tov_UserInfo.Instance.language switch
    {
        Tov_UserInfo.Korean => "KR",
        Tov_UserInfo.Japanese => "JP",
        Tov_UserInfo.TraditionalChinese => "TW",
        _ => "US",
    };

    /// <summary>Shows the chances of the boxes that packages hold: on the web if an address is set, and else in the game.</summary>
    public void ViewChance()
    {
        if (Tov_GameManager.Instance.chanceURL is { Length: > 0 } address)
        {
            ViewPage(address);
        }
        else
        {
            Tov_Popup_GotchaGuide.OpenAtBoxes();
        }
    }

    /// <summary>Shows the terms of purchase: on the web if an address is set, and else in the game.</summary>
    public void ViewPurchaseTerms()
    {
        if (Tov_GameManager.Instance.termsURL is { Length: > 0 } address)
        {
            ViewPage(address + CountryCode);
        }
        else
        {
            Popups.Open<Tov_Popup>("PurchaseTerms");
        }
    }

    public void CloseWebView()
    {
        webView?.Node.Destroy();
        webView = null;
    }

    /// <summary>Opens a web page, unless one is open.</summary>
    private void ViewPage(string address)
    {
        if (!ShowsWebView)
        {
            webView = Tov_WebView.Show(address, CloseWebView);
        }
    }

    // The rest is reserved: nothing uses it.

    /// <summary>The notice that <see cref="ShortageClose"/> closes.</summary>
    [State]
    public Tov_Popup_Shortage? popup;

    /// <summary>Closes the notice of a shortage. Only <see cref="ShortageCloseToShop"/> calls it.</summary>
    public void ShortageClose()
    {
        popup?.Close();
        popup = null;
    }

    /// <summary>Closes the notice of a shortage and goes to the shop.</summary>
    public void ShortageCloseToShop()
    {
        if (popup is { shortageType: int tab })
        {
            ShortageClose();
            ShopMenu(tab);
        }
    }
}
