using Stagecraft;

namespace Hollin.TovRPG;

// Coupons, content anew, pages of the web, and the ways out.
public sealed partial class Tov_SetupUI
{
    /// <summary>Seconds in which the player reads what happened.</summary>
    private const float QuitDelay = 3;

    private Tov_Popup_Message? messagePopup;
    private Tov_Popup_EnterCoupon? couponPopup;
    private Tov_Popup_DataRecovery? dataRecoveryPopup;
    private Tov_WebView? webView;

    public void OnCoupon()
    {
        if (Messages.SetPopup(Tov_PopupType.Popup_EnterCoupon, null) is Tov_Popup_EnterCoupon popup)
        {
            couponPopup = popup;
            popup.actionOk = CloseCouponPopup;
            popup.SetPopup();
        }
    }

    public void CloseCouponPopup() => Messages.ClosePopup(couponPopup);

    public void OnDataRecovery()
    {
        if (Messages.SetPopup(Tov_PopupType.Popup_DataRecovery, null) is Tov_Popup_DataRecovery popup)
        {
            dataRecoveryPopup = popup;
            popup.actionCancel = CloseDataPopup;
            popup.actionClose = DataRecoveryDone;
            popup.SetPopup();
        }
    }

    public void CloseDataPopup() => Messages.ClosePopup(dataRecoveryPopup);

    /// <summary>What is open already is the old content.</summary>
    public void DataRecoveryDone()
    {
        CloseDataPopup();
        ApplicationQuit();
    }

    public void OnCafeView()
    {
        webView = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "WebView", Messages.PopupRoot)?.Get<Tov_WebView>();
        if (webView != null)
        {
            webView.closeView = CloseCafeView;
            webView.Url = Manager.cafeURL;
        }
    }

    public void CloseCafeView()
    {
        webView?.Node.Destroy();
        webView = null;
    }

    public void OnCustomerCenter() => Manager.ZPSDK.OpenCustomerCenter(Player.language == Tov_UserInfo.Korean ? "KO" : "EN", "b");

    public void OnUpdateMarket() => Stage.Device.OpenAddress(Manager.MarketURL);

    /// <summary>Popups are closed by the message service before the key comes here.</summary>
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

    /// <summary>Ends the program, or at least this player's stay.</summary>
    public void ApplicationQuit() => Manager.StartRoutine(Quit());

    private IEnumerator<Wait> Quit()
    {
        Tov_MainUI.Instance.ShowIndicator();
        yield return Wait.Seconds(QuitDelay);
        Stage.Preferences.Save();
        Stage.Device.Quit();
        yield return Wait.Frame;
        Manager.SetToTitle();
    }
}
