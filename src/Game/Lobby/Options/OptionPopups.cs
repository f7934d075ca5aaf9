using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Takes a coupon's code from the player. It stays open for another one.</summary>
public sealed class Tov_Popup_EnterCoupon : Tov_Popup
{
    /// <summary>The least number of seconds between an answer and the next coupon.</summary>
    private const float Pause = 1;

    public InputField couponInput;

    private Routine? asking;

    public void OnInpuCoupon()
    {
        if (couponInput.Value.Trim().Length == 0)
        {
            Popups.Toast(Tov_Language.STR("value_coupon_empty"));
        }
        else if (asking is not { IsDone: false })
        {
            asking = StartRoutine(SendCoupon());
        }
    }

    /// <summary>Tells the player what has become of the coupon.</summary>
    /// <param name="key">The key of the text.</param>
    public void ResultCoupon(string key) => Popups.Message(Tov_Language.STR(key))?.closed = couponInput.EditAgain;

    protected override void PressOk() => OnInpuCoupon();

    /// <summary>Sends the code, and tells the player what has become of it.</summary>
    private IEnumerator<Wait> SendCoupon()
    {
        Dictionary<int, Action> known = new(Tov_GameManager.TellsNotStored)
        {
            [Tov_NetErrorCode.ALREADY_USE_COUPON] = () => ResultCoupon("ALREADY_USE_COUPON"),
            [Tov_NetErrorCode.NOT_EXIST_COUPON] = () => ResultCoupon("NOT_EXIST_COUPON"),
            [Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer,
        };
        yield return this.Ask(
            new Tov_NetEventCoupon { data = new() { coupon_name = couponInput.Value } },
            apply: static _ => Tov_MainUI.InstanceOrNone?.CheckNewMaile(),
            show: _ => ResultCoupon("COUPON_SUCCESS"),
            known: known,
            failed: known.IfNotListed(() => ResultCoupon("ERROR_COUPON")),
            quiet: true);
        yield return Wait.Seconds(Pause);
    }
}

/// <summary>Asks whether the account should really be deleted.</summary>
public sealed class Tov_Popup_Unsubscribe : Tov_Popup;

/// <summary>Shows the account that a login already belongs to, and asks whether to play on with that one. Reserved: no screen opens it.</summary>
public sealed class Tov_Popup_AccountMove : Tov_Popup
{
    public Text nickname;

    /// <summary>The question. Its words stand in the template.</summary>
    public Text info;

    /// <summary>The level of the other account, counted from 1.</summary>
    [State]
    public int level;

    /// <summary>The name of its player.</summary>
    [State]
    public string userName = "";

    public override void SetPopup() => nickname.Value = $"{Format.Level(level)} {Text.Escape(userName)}";
}
