using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Where the player types a coupon. It stays open for another one.</summary>
public sealed class Tov_Popup_EnterCoupon : Tov_Popup
{
    /// <summary>Seconds between an answer and the next coupon.</summary>
    private const float Pause = 1;

    public InputField couponInput;

    [State]
    public Tov_NetEventCoupon? eventCoupon;

    private Routine? asking;

    public void OnInpuCoupon()
    {
        if (asking is not { IsDone: false })
        {
            asking = StartRoutine(Ask());
        }
    }

    public void ResultCoupon(bool success)
    {
        string key = eventCoupon!.ResultCode switch
        {
            Tov_NetErrorCode.SUCCESS => "COUPON_SUCCESS",
            Tov_NetErrorCode.ALREADY_USE_COUPON => "ALREADY_USE_COUPON",
            Tov_NetErrorCode.NOT_EXIST_COUPON => "NOT_EXIST_COUPON",
            _ => "ERROR_COUPON",
        };
        eventCoupon = null;
        Tov_MessageManager.Instance.SetMessagePopup(Tov_Language.STR(key));
    }

    private IEnumerator<Wait> Ask()
    {
        eventCoupon = new Tov_NetEventCoupon { data = new Tov_NetEventCoupon.userData { coupon_name = couponInput.Value } };
        eventCoupon.ResultEvent(ResultCoupon);
        eventCoupon.Request(Tov_UserInfo.Instance.userKey);
        yield return Wait.Until(() => eventCoupon == null);
        yield return Wait.Seconds(Pause);
    }
}

/// <summary>Asks whether the account shall really go.</summary>
public sealed class Tov_Popup_Unsubscribe : Tov_Popup;
