using Stagecraft;

namespace Hollin.TovRPG;

// The lobby's buttons for events.
public sealed partial class Tov_LobbyUI
{
    /// <summary>The window of the event shop with the passes.</summary>
    private const int Passes = (int)Tov_EventShopWindow.PageType.Pass;

    /// <summary>The banner that shows for a moment, once a visit, when the attendance pass has something to give.</summary>
    public Node seasonPassBanner;

    /// <summary>The red marks of the event shop (its passes and its tour), the month's attendance, the festival's lanterns and the week's attendance.</summary>
    public Node redMark_pass, redMark_attend, redMark_cookie, redMark_weekAttend;

    /// <summary>The button of the festival's track, and its red mark.</summary>
    public Node eventMissionButton, eventMissionRedMark;

    /// <summary>The button of the newcomers' track.</summary>
    public Node newbieEvent;

    /// <summary>Whether the attendance pass's banner has shown in this visit.</summary>
    [State]
    public bool viewPassBanner;

    /// <summary>The lobby of the main scene, whichever menu shows.</summary>
    public static Tov_LobbyUI? InstanceOrNone => Tov_MainUI.InstanceOrNone?.menus.GetValueOrDefault(Tov_MenuType.Lobby) as Tov_LobbyUI;

    /// <summary>Opens the calendar.</summary>
    /// <param name="deep">A <see cref="Tov_GamEventPage.PageType"/>.</param>
    public void OnGameEventOpen(int deep) => Events.OpenEventPopup(Tov_GameEventManager.EventType.Game_Event, deep);

    /// <summary>Opens what the server says about an update. Only the gallery calls it, since that popup opens by itself.</summary>
    public void OnNoticeUpdateOpen() => Events.OpenEventPopup(Tov_GameEventManager.EventType.Notice_Update, deep: 0);

    /// <summary>Opens the event shop.</summary>
    /// <param name="deep">A <see cref="Tov_EventShopWindow.PageType"/>.</param>
    public void OnOpenEventShop(int deep) => Events.OpenEventPopup(Tov_GameEventManager.EventType.Event_Shop, deep);

    /// <summary>Opens the news of this version.</summary>
    public void OnBtnUpdate() => Popups.Open<Tov_Popup_UpdateNews>();

    /// <summary>Hides the marks and the pass's banner, until the events are known.</summary>
    private void HideEventMarks()
    {
        RedMark.Hide(redMark_attend, redMark_pass, redMark_cookie, redMark_weekAttend);
        seasonPassBanner.SetActive(false);
    }

    /// <summary>Lights the marks of the calendar, the passes and the tour, and takes a banner away whose event is over.</summary>
    public void ShowEventMarks()
    {
        redMark_attend.SetActive(EventRedMarks.Waits(Tov_GamEventPage.PageType.MonthAttendent));
        redMark_weekAttend.SetActive(EventRedMarks.Waits(Tov_GamEventPage.PageType.WeekAttendent));
        redMark_cookie.SetActive(EventRedMarks.Waits(Tov_GamEventPage.PageType.CookieEvent));
        redMark_pass.SetActive(EventRedMarks.AnyPassWaits || EventRedMarks.EncoreWaits);
        ShowBanner();
    }

    /// <summary>Shows the attendance pass's banner, unless it has shown in this visit.</summary>
    public void PassBanner()
    {
        if (viewPassBanner)
        {
            return;
        }

        if (seasonPassBanner.Get<Tov_AlarmBanner>() is { } alarm)
        {
            alarm.actionMove = () => OnOpenEventShop(Passes);
        }

        seasonPassBanner.SetActive(true);
        viewPassBanner = true;
    }

    /// <summary>Shows the buttons of the events that are running.</summary>
    public void ShowEventButtons()
    {
        eventMissionButton.SetActive(Player.eventMission.eventEnable);
        newbieEvent.SetActive(Player.newbieMission.eventEnable);
        ShowEventMissionMark();
    }

    /// <summary>Opens the popup of the festival's track, if the festival is running.</summary>
    public void CheckEventMission()
    {
        if (Player.eventMission.eventEnable)
        {
            Popups.OpenEvent<Tov_Event_MissionPopup>(Tov_Event_MissionPopup.TemplateName, popup => popup.actionClose = ShowEventMissionMark);
        }
    }

    /// <summary>Opens the popup of the newcomers' track, if the player is still a newcomer.</summary>
    public void CheckNewbieMission()
    {
        if (Player.newbieMission.eventEnable)
        {
            Popups.OpenEvent<Tov_Event_NewbieMissionPopup>(Tov_Event_NewbieMissionPopup.TemplateName);
        }
    }

    /// <summary>Asks what the player has bought in the event shop.</summary>
    public Wait CheckEventPurchase() => this.Ask(new Tov_NetEventShopInfo(), busy: false, apply: Player.eventShop.SetPurchases);

    /// <summary>Lights the festival's red mark if a reward of its track waits.</summary>
    private void ShowEventMissionMark() => eventMissionRedMark.SetActive(Player.eventMission.HasReward);

    // The rest is reserved: no button leads to it.

    /// <summary>Opens the month's attendance.</summary>
    public void OnBtnAttendance() => OpenAttendance(reward: 0);

    /// <summary>Opens the month's attendance.</summary>
    /// <param name="reward">Isn't used, since the calendar itself knows whether there is a gift.</param>
    public void OpenAttendance(int reward) => OnGameEventOpen((int)Tov_GamEventPage.PageType.MonthAttendent);

    public void OpenEventSpecialAttendance() => Popups.OpenEvent<Tov_Event_Attendance_sp>("Evt_Attendance2_Popup");

    public void OpenEventLimitAttendance() => Popups.OpenEvent<Tov_Event_Attendance_sp>("Evt_Attendance4_Popup_Chuseok");

    public void OpenEventSpecialAttendanceMonth() => Popups.OpenEvent<Tov_Event_Attendance_sp>("Evt_Attendance3_Popup");

    /// <summary>Claims the day's reward of an attendance that the player has bought.</summary>
    public void CheckAttendanceProduct(int id)
    {
        if (Player.eventShop.GetProduct(id) is not { isPurchased: true } product)
        {
            return;
        }

        this.Ask(
            new Tov_NetEventAttendanceReward { data = new() { idx = id } },
            show: _ => Popups.Message(Tov_Language.STR(MessageKey.TodaysReward, product.name)),
            known: Tov_GameManager.TellsNotStored,
            busy: false,
            quiet: true);
    }
}
