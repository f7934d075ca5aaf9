using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The menu of the weekday dungeons. Every day can be looked at; only today's dungeons can be entered.</summary>
public sealed partial class Tov_WeekDungeonUI : Tov_MenuUI
{
    public Button formationButton;
    public Tov_WD_FormationPanel formationPanel;
    public Tov_WD_FormationPage formationPage;
    public Text ticketCount;

    /// <summary>The countdown to the end of the day, and the one to the next ticket.</summary>
    public Countdown remainTime, ticketTimeText;

    /// <summary>The banner of the first visit.</summary>
    public Node contentsUnlock;

    /// <summary>The number of today, counted from 1 for Monday.</summary>
    [State]
    public int curWeek = 1;

    [State]
    public Tov_Popup_WeekDungeonInfo? weekDungeonInfoPopup;

    private int DayNumber => DateOnly.FromDateTime(Stage.Clock.Now).DayNumber;

    private static Tov_WeekDungeonManager Dungeons => Tov_UserInfo.Instance.weekDungeonManager;

    public override void Init()
    {
        base.Init();
        contentsUnlock.SetActive(false);
        days.Changed = OnChangeWeekTap;
    }

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        formationPage.Node.SetActive(false);
        if (PlayerSquad.WeekDungeon.FillFromCampaign())
        {
            RequestSlotSetting();
        }

        // The device's calendar fills the menu until the server has said which day it is.
        curWeek = Tov_WeekDungeonManager.DayOf(Stage.Clock.Now);
        ShowChoice();
        RequestWeekDungeonInfo();
    }

    public override void BackButton()
    {
        if (formationPage.Node.ActiveSelf)
        {
            OnCloseFormationSet();
        }
        else if (contentsUnlock.ActiveSelf)
        {
            CloseContentsUnlock();
        }
        else
        {
            base.BackButton();
        }
    }

    /// <summary>Leaves the menu. The back key does so too, once nothing lies over the menu.</summary>
    public void OnBtnBack() => base.BackButton();

    /// <summary>
    /// Asks the server for the day and the tickets. If that fails, the menu shows the tickets that the client knows of. The player has to wait for the answer
    /// only if a new day has begun since the last one.
    /// </summary>
    public void RequestWeekDungeonInfo() => this.Ask(
        new Tov_NetWeekDungeonInfo(),
        apply: Dungeons.SetInfo,
        show: ResultWeekDungeonInfo,
        failed: _ => ShowTickets(),
        busy: Dungeons.endtime <= Stage.Clock.Now);

    public void ResultWeekDungeonInfo(Tov_NetWeekDungeonInfo.ResultInfo answer)
    {
        int today = answer.UserDailyDungeon?.today ?? curWeek;
        if (today == curWeek)
        {
            // The menu shows this day already, and the player may have chosen something.
            ShowTickets();
        }
        else
        {
            curWeek = today;
            SetInfo();
        }

        bool isFirstVisit = !Tov_TutorialManager.Instance.CheckContentsTutorial((int)TutorialType.WeekDungeon_End);
        contentsUnlock.SetActive(isFirstVisit);
    }

    /// <summary>Shows the day with its dungeons, and the tickets.</summary>
    public void SetInfo()
    {
        ShowChoice();
        ShowTickets();
    }

    /// <summary>Shows the tickets, and the time that is left of the day. The menu asks the server again when a ticket comes and when the day ends.</summary>
    private void ShowTickets()
    {
        ticketCount.Value = Format.Number(Dungeons.battleCount);
        remainTime.Run(
            Dungeons.endtime,
            static left => $"<color={Ink.OnDark}>{Tov_Language.STR("value_end_Time")}</color> {left}",
            onEnd: RequestWeekDungeonInfo);
        RefreshTicketTime();
    }

    /// <summary>Closes the banner of the first visit. Then the guide begins, which points at what lay under it.</summary>
    public void CloseContentsUnlock()
    {
        contentsUnlock.SetActive(false);

        // The guide is only for players who are new here, so the visit is recorded after it.
        Tov_TutorialManager.Instance.OfferContentsGuide(TutorialType.WeekDungeon);
        Tov_TutorialManager.Instance.IntroduceMode(TutorialType.WeekDungeon_End);
    }

    public void OnBtnDungonInfo() => weekDungeonInfoPopup = Popups.Open<Tov_Popup_WeekDungeonInfo>();

    /// <summary>Closes the rules of the dungeons. Reserved: nothing calls it.</summary>
    public void CloseDungeonInfoPopup() => weekDungeonInfoPopup?.Close();

    public void OnFormationSet()
    {
        formationPage.Node.SetActive(true);
        formationPage.SetPage();
    }

    /// <summary>Closes the page on which the squad is edited, and saves the squad.</summary>
    public void OnCloseFormationSet()
    {
        formationPage.ResetPage();
        formationPage.Node.SetActive(false);
        formationPanel.SetPanel();
        ShowPowerNeeded();
        RequestSlotSetting();
    }

    public void RequestSlotSetting() => this.Ask(PlayerSquad.WeekDungeon.SaveRequest());

    public void OnBtnStartGame()
    {
        bool isStartingAlready = Tov_MainUI.Instance.gameStart;
        if (Tov_UserInfo.Instance.IsEmptyWDHero())
        {
            Popups.Refuse(Tov_Language.STR("value_menu_slot_empty"));
        }
        else if (Dungeons.battleCount < Tov_WeekDungeonManager.TicketPrice(difficulty))
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.NotEnoughDungeonTickets));
        }
        else if (!isStartingAlready)
        {
            // The fight starts at once if the squad has no place that could be filled. Otherwise the player is asked first. If the day ends meanwhile, the
            // menu shows other dungeons, which the player hasn't chosen.
            int day = selectWeek;
            EmptyPlaces.Check(PlayerSquad.WeekDungeon, () =>
            {
                if (day == curWeek)
                {
                    StartFight();
                }
                else
                {
                    Popups.Refuse(ClosedUntil(day));
                }
            });
        }
    }

    /// <summary>Says on which day the dungeons open again that belong to a day, counted from 1.</summary>
    public static string ClosedUntil(int day) => Tov_Language.STR("value_weekdoungeon", Tov_Language.STR($"value_week_{day - 1}"));

    /// <summary>Shows the squad, and today's first dungeon or the one that was fought last.</summary>
    private void ShowChoice()
    {
        ShowToday();
        ShowLastFight();
        formationPanel.SetPanel();
    }

    private void StartFight()
    {
        Dungeons.Choose(weekDungeonData, weekDungeonInfo, difficulty);
        Stage.Preferences.Set(PreferenceKey.DungeonDay, DayNumber);
        Stage.Preferences.Set(PreferenceKey.DungeonId, selectGame);
        Stage.Preferences.Set(PreferenceKey.DungeonDifficulty, difficulty);
        Tov_MainUI.Instance.WeekDungeonStart();
    }

    /// <summary>Counts down to the next ticket. A player who has all tickets gets none, and the server then names a time that has passed.</summary>
    private void RefreshTicketTime()
    {
        if (Dungeons.ticketTime > Stage.Clock.Now)
        {
            ticketTimeText.Run(Dungeons.ticketTime, onEnd: RequestWeekDungeonInfo);
        }
        else
        {
            ticketTimeText.Stop();
        }
    }
}

public static partial class PreferenceKey
{
    /// <summary>The day of the last fight in a weekday dungeon, as a <see cref="DateOnly.DayNumber"/>.</summary>
    public const string DungeonDay = "dungeon_day";

    /// <summary>The dungeon of that fight, by its id in the table.</summary>
    public const string DungeonId = "dungeon_id";

    /// <summary>The difficulty of that fight, counted from 0.</summary>
    public const string DungeonDifficulty = "dungeon_difficulty";
}
