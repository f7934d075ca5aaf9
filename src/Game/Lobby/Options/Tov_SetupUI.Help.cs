using Stagecraft;

namespace Hollin.TovRPG;

// Coupons, downloading the content again, and web pages.
public sealed partial class Tov_SetupUI
{
    /// <summary>The kind of page at which the publisher's customer centre opens, in the publisher's own code.</summary>
    private const string HelpType = "b";

    private Tov_Popup_EnterCoupon? couponPopup;
    private Tov_Popup_DataRecovery? dataRecoveryPopup;
    private Tov_WebView? webView;

    public void OnCoupon() => couponPopup = Popups.Open<Tov_Popup_EnterCoupon>();

    /// <summary>Offers to download all content anew. The button that runs <see cref="DataRecoveryDone"/> shows only after the download.</summary>
    public void OnDataRecovery() => dataRecoveryPopup = Popups.Open<Tov_Popup_DataRecovery>(popup => popup.actionClose = DataRecoveryDone);

    public void CloseDataPopup() => dataRecoveryPopup?.Close();

    /// <summary>Quits, because the running program still holds the old content.</summary>
    public void DataRecoveryDone()
    {
        CloseDataPopup();
        ApplicationQuit();
    }

    /// <summary>Opens the players' forum.</summary>
    public void OnCafeView() => webView = Tov_WebView.Show(Manager.cafeURL, CloseCafeView);

    public void CloseCafeView()
    {
        webView?.Node.Destroy();
        webView = null;
    }

    public void OnCustomerCenter() => Manager.ZPSDK.OpenCustomerCenter(Player.language == Tov_UserInfo.Korean ? "KO" : "EN", HelpType);

    /// <summary>Opens the page from which the newest version can be had.</summary>
    public void OnUpdateMarket() => Stage.Device.OpenAddress(Manager.MarketURL);

    /// <summary>
    /// Closes the note that the forum's page is open in the browser, or else the panel. If a popup lies above them, it has already taken the key.
    /// </summary>
    public override void BackButton()
    {
        if (webView.Exists())
        {
            webView.CloseView();
        }
        else
        {
            CloseUI();
        }
    }

    /// <summary>Closes the popup for coupons. Reserved: nothing calls it.</summary>
    public void CloseCouponPopup() => couponPopup?.Close();
}
