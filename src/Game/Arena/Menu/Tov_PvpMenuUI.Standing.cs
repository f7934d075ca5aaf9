using Stagecraft;

namespace Hollin.TovRPG;

// Tickets, the season's time and the reward for the day's fights.
public partial class Tov_PvpMenuUI
{
    /// <summary>The places in <see cref="ticketUseObject"/>. The sign takes the place of the others once the reward is collected.</summary>
    private const int FightCount = 0, CollectButton = 1, CollectedSign = 2;

    public Text ticketCount;
    public Countdown ticketTimeText, seasonTime;
    public Node tierMarkPos;

    /// <summary>The parts of the panel for the day's reward: <see cref="FightCount"/>, <see cref="CollectButton"/> and <see cref="CollectedSign"/>.</summary>
    public Node[] ticketUseObject = [];

    public Text ticketUseNum, rewardGems, rewardFame;
    public Picture ticketUseGauge;

    /// <summary>Plays when the reward is collected.</summary>
    public Animator missionAnimator;

    /// <summary>The mark of the player's tier. Reserved: nothing reads it.</summary>
    public Node? startTierMark => tierMarkPos.Children.LastOrDefault();

    /// <summary>Tells when a new day has begun, so that the standing must be asked for again.</summary>
    private readonly Renewal renewal = new();

    /// <summary>The number of the season that the menu shows.</summary>
    private int shownSeason;

    /// <summary>The player's standing in the regular arena, even in the menu of the limit battle. Both arenas have the same seasons.</summary>
    private static Tov_PvpManager RegularStanding => Tov_UserInfo.Instance.pvpManager;

    public static string SeasonSentence(string timeLeft) => Tov_Language.STR_C("value_menu_pvp_season", Ink.OnDark, timeLeft);

    /// <summary>Shows the player's standing in the menu and on the open page, and the notices that wait.</summary>
    public void SetPvpData()
    {
        shownSeason = RegularStanding.seasonNum;
        ShowTicketUse();
        SetInfo();
        curPage?.SetInfo();
        seasonTime.Run(RegularStanding.seasonEndTime, SeasonSentence, onEnd: RequestPvpInfo);
        bool lacksTickets = pvpManager.matchCount < pvpManager.maxMatchCount;
        if (lacksTickets && pvpManager.TicketTime > Stage.Clock.Now)
        {
            ticketTimeText.Run(pvpManager.TicketTime, onEnd: RequestPvpInfo);
        }
        else
        {
            ticketTimeText.Stop();
        }

        ShowNotices();
    }

    /// <summary>Shows the tickets and the tier.</summary>
    public void SetInfo()
    {
        ticketCount.Value = Format.Fraction(pvpManager.matchCount, pvpManager.maxMatchCount);
        ArenaTier.ShowMark(tierMarkPos, pvpManager.pvpInfo.tier);
    }

    /// <summary>
    /// Asks the server for the player's standing in the regular arena, even from the menu of the limit battle. It doesn't ask once a fight is starting,
    /// since the server would take that fight as abandoned.
    /// </summary>
    public virtual void RequestPvpInfo()
    {
        renewal.Restart();
        if (Tov_MainUI.InstanceOrNone is not { gameStart: true })
        {
            this.Ask(
                new Tov_NetPvpInfo(),
                apply: RegularStanding.SetInfo,
                show: _ => ResultPvpInfo(),
                known: new() { [Tov_NetErrorCode.PVP_SEASON_END] = LeaveEndedSeason });
        }
    }

    public virtual void ResultPvpInfo()
    {
        // The player may have left the menu meanwhile.
        if (!Node.IsActive)
        {
            return;
        }

        // An opponent of the last season can't be fought any more.
        bool hasNewSeason = RegularStanding.seasonNum != shownSeason;
        if (hasNewSeason && curPageType != Tov_PvpPageType.Formation)
        {
            ChangePage(Tov_PvpPageType.Formation);
        }

        SetPvpData();
    }

    public void OnBtnTicketUseReward()
    {
        if (pvpManager.ticketEventStatus == Tov_PvpManager.RewardReady)
        {
            RequestTicketReward();
        }
    }

    public virtual void RequestTicketReward() => Collect(new Tov_NetPvpTicketReward());

    /// <summary>
    /// Collects the reward for the day's fights. By the rules of the game a failure shows nothing, and the button stays. If the server has sent the reward before
    /// and its answer was lost, the next press shows that.
    /// </summary>
    protected void Collect(Tov_NetPvpTicketReward request) => this.Ask(
        request,
        apply: _ => pvpManager.ticketEventStatus = Tov_PvpManager.RewardCollected,
        show: _ => ResultTicketReward(),
        known: new() { [Tov_NetErrorCode.DO_NOT_REWARD] = RequestPvpInfo },
        quiet: true);

    /// <summary>Asks for the standing at midnight, when the day's fights and the price of a search begin anew.</summary>
    protected override void OnUpdate()
    {
        if (renewal.IsDue)
        {
            RequestPvpInfo();
        }
    }

    /// <summary>
    /// Leaves the menu when the server has no standing for it, since the season is over. The game's own server never does that: it tells the standing in the new
    /// season.
    /// </summary>
    private static void LeaveEndedSeason()
    {
        Popups.Message(Tov_Language.STR("value_popup_Guild_season_end"));
        Tov_MainUI.Instance.BackMenu();
    }

    private void ResultTicketReward()
    {
        ShowTicketUse();
        missionAnimator.Node.SetActive(true);
        After(missionAnimator.ClipLength("play"), () => missionAnimator.Node.SetActive(false));
        Flourish.ToMailbox(missionAnimator.Node, Tov_Property.Gem, Tov_PvpManager.RewardGems);
        string fame = Tov_Language.STR("value_pvp_daily_fame", Format.Number(Tov_PvpManager.RewardFame));
        Popups.Message($"{Tov_Language.STR(MessageKey.RewardIsInMailbox)}\n{fame}");

        // The answer doesn't tell the new fame, so it is asked for.
        RequestPvpInfo();
    }

    private void ShowTicketUse()
    {
        int fights = Math.Min(pvpManager.ticketEventCount, Tov_PvpManager.FightsForReward);
        ticketUseNum.Value = Format.Fraction(fights, Tov_PvpManager.FightsForReward);
        ticketUseGauge.Fill = (float)fights / Tov_PvpManager.FightsForReward;
        rewardGems.Value = Format.Number(Tov_PvpManager.RewardGems);
        rewardFame.Value = Format.Number(Tov_PvpManager.RewardFame);
        bool isReady = pvpManager.ticketEventStatus == Tov_PvpManager.RewardReady;
        bool isUnclaimed = isReady || pvpManager.ticketEventStatus == Tov_PvpManager.RewardNotEarned;
        ticketUseObject[FightCount].SetActive(isUnclaimed);
        ticketUseObject[CollectButton].SetActive(isReady);
        ticketUseObject[CollectedSign].SetActive(!isUnclaimed);
    }
}
