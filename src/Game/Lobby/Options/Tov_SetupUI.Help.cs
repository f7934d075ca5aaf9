using Stagecraft;

namespace Hollin.TovRPG;

// Coupons, downloading the content again, web pages and quitting.
public sealed partial class Tov_SetupUI
{
    /// <summary>The kind of page at which the publisher's customer centre opens, in the publisher's own code.</summary>
    private const string HelpType = "b";

    /// <summary>The seconds before the program ends, in which the player can read why.</summary>
    private const float QuitDelay = 3;

    private Tov_Popup_Message? messagePopup;
    private Tov_Popup_EnterCoupon? couponPopup;
    private Tov_Popup_DataRecovery? dataRecoveryPopup;
    private Tov_WebView? webView;

    public void OnCoupon() => couponPopup = Popups.Open<Tov_Popup_EnterCoupon>();

    /// <summary>Closes the popup for coupons. Nothing calls it at present.</summary>
    public void CloseCouponPopup() => couponPopup?.Close();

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

    /// <summary>Closes the panel. A popup above it has already taken the key.</summary>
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

    /// <summary>Ends the program. If the device refuses that, the game goes back to the title.</summary>
    public void ApplicationQuit() => Manager.StartRoutine(Quit());

    private IEnumerator<Wait> Quit()
    {
        // The busy sign keeps touches off. When the account was deleted, the farewell does so already, and the sign would cover it.
        if (Player.userKey > 0)
        {
            Tov_MainUI.Instance.ShowIndicator();
        }

        yield return Wait.Seconds(QuitDelay);
        Stage.Preferences.Save();
        Stage.Device.Quit();
        yield return Wait.Frame;
        Manager.SetToTitle();
    }
}
