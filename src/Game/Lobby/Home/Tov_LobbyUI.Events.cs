using Stagecraft;

namespace Hollin.TovRPG;

// The lobby's buttons for events.
public sealed partial class Tov_LobbyUI
{
    private const int SeasonPass = 1;

    /// <summary>Shows for a moment, once a visit, when the season pass has something to give.</summary>
    public Node seasonPassBanner;

    // Marks of the season pass, the month's attendance, the collecting event and the week's attendance.
    public Node redMark_pass, redMark_attend, redMark_cookie, redMark_weekAttend;

    /// <summary>The button of the event track, and its mark.</summary>
    public Node eventMissionButton, eventMissionRedMark;

    /// <summary>The button of the newcomers' event.</summary>
    public Node? newbieEvent;

    [State]
    public bool viewPassBanner;

    /// <param name="deep">Its page.</param>
    public void OnGameEventOpen(int deep) => Events.OpenEventPopup(Tov_GameEventManager.EventType.Game_Event, deep);

    public void OnNoticeUpdateOpen() => Events.OpenEventPopup(Tov_GameEventManager.EventType.Notice_Update, 0);

    public void OnOpenEventShop(int deep) => Events.OpenEventPopup(Tov_GameEventManager.EventType.Event_Shop, deep);

    public void OnBtnUpdate() => Popups.Open<Tov_Popup_UpdateNews>();

    public void OnBtnAttendance() => OpenAttendance(0);

    /// <param name="reward">Not read: the calendar knows by itself.</param>
    public void OpenAttendance(int reward) => Tov_GameEventManager.OpenTemplate("Evt_Attendance_Popup");

    public void OpenEventSpecialAttendance() => Tov_GameEventManager.OpenTemplate("Evt_Attendance2_Popup");

    public void OpenEventLimitAttendance() => Tov_GameEventManager.OpenTemplate("Evt_Attendance4_Popup_Chuseok");

    public void OpenEventSpecialAttendanceMonth() => Tov_GameEventManager.OpenTemplate("Evt_Attendance3_Popup");

    public void PassBanner()
    {
        if (viewPassBanner)
        {
            return;
        }

        if (seasonPassBanner.Get<Tov_AlarmBanner>() is { } alarm)
        {
            alarm.actionMove = () => OnOpenEventShop(SeasonPass);
        }

        seasonPassBanner.SetActive(true);
        viewPassBanner = true;
    }

    /// <summary>Shows the buttons of the events that are running.</summary>
    public void ShowEventButtons()
    {
        eventMissionButton.SetActive(Player.eventMission.eventEnable);
        newbieEvent?.SetActive(Player.newbieMission.eventEnable);
        CheckEventMissionReward();
    }

    public void CheckEventMission()
    {
        if (Player.eventMission.eventEnable)
        {
            Tov_GameEventManager.OpenTemplate("Evt_ChickenRib_Popup", CheckEventMissionReward);
        }
    }

    public void CheckNewbieMission()
    {
        if (Player.newbieMission.eventEnable)
        {
            Tov_GameEventManager.OpenTemplate("Evt_NewUser_Popup", () => newbieEvent?.Send("CheckEventMissionReward"));
        }
    }

    /// <summary>Claims the day's reward of an attendance that the player has bought.</summary>
    public void CheckAttendanceProduct(int id)
    {
        if (Player.eventShop.GetProduct(id) is not { isPurchased: true } product)
        {
            return;
        }

        this.Ask(
            new Tov_NetEventAttendanceReward { data = new() { idx = id } },
            show: _ => Popups.Message(Tov_Language.STR("MessageBox_20", product.name)),
            busy: false,
            quiet: true);
    }

    /// <summary>Asks what the player has bought of the event shop.</summary>
    public void CheckEventPurchase() => this.Ask(new Tov_NetEventShopInfo(), apply: static answer => Array.ForEach(answer.UserEventShop, SetPurchase), busy: false);

    /// <summary>A limited product is sold out at its limit. Any other counts as bought until its end time.</summary>
    private static void SetPurchase(Tov_NetEventShopInfo.UserEventShopData row)
    {
        if (Player.eventShop.GetProduct(row.idx) is not { } product)
        {
            return;
        }

        product.buyCount = row.buy_cnt;
        if (row.buy_limit != 0)
        {
            product.isPurchased = row.buy_cnt >= row.buy_limit;
            return;
        }

        product.endTime = Wire.ReadTime(row.end_time);
        product.getItemCount = row.lv;
        product.isPurchased = string.IsNullOrEmpty(row.end_time) || product.endTime >= Stage.Current.Clock.Now;
    }

    private void CheckEventMissionReward() => eventMissionRedMark.SetActive(Player.eventMission.HasReward);
}
