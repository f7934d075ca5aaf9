using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets the player choose between the limit battle and the arena. All its lists have an entry for each, in this order. Reserved: no screen opens it.
/// </summary>
public sealed class Tov_Popup_PvpModeSelect : Tov_Popup
{
    private const int Limit = Tov_PvpManager.LimitBattle, Arena = Tov_PvpManager.RegularArena;

    public Text[] ticketUseNum = [], rankText = [];
    public Picture[] ticketUseGauge = [];
    public Node[] ticketUseReward = [], ticketUseEnd = [];
    public Button[] enterButton = [];
    public Colour rankColor = Colour.Parse(Ink.OnDark), noRankColor = new(0.8f, 0.8f, 0.8f, 1);

    [State]
    public Action?[] actionModeEnter = new Action?[2];

    /// <summary>The player's places in the rankings, or 0 for none.</summary>
    [State]
    public int[] rank = new int[2];

    /// <summary>The player's standings, as soon as they have been loaded.</summary>
    private readonly Tov_NetPvpInfo.ResultInfo?[] standings = new Tov_NetPvpInfo.ResultInfo?[2];

    public override void SetPopup()
    {
        Tov_TutorialManager.Instance.OfferContentsGuide(TutorialType.Pvp);
        foreach ((int mode, Text text) in rankText.Index())
        {
            bool isRanked = rank[mode] > 0;
            text.Value = isRanked ? Tov_Language.STR("value_menu_cur_rank", Format.Number(rank[mode])) : Tov_Language.STR("value_menu_no_rank");
            text.Colour = isRanked ? rankColor : noRankColor;
        }

        this.Ask(new Tov_NetPvp2Info(), show: answer => ShowFights(Limit, answer));
        this.Ask(new Tov_NetPvpInfo(), show: answer => ShowFights(Arena, answer));
    }

    /// <summary>Takes the arena's reward.</summary>
    public void OnBtnTicketUseReward() => Collect(Arena, new Tov_NetPvpTicketReward());

    /// <summary>Takes the reward of the limit battle.</summary>
    public void OnBtnTicketUseReward2() => Collect(Limit, new Tov_NetPvp2TicketReward());

    protected override void OnCreated()
    {
        foreach ((int mode, Button button) in enterButton.Index())
        {
            button.Click.Add(() => actionModeEnter[mode]?.Invoke());
        }
    }

    private void ShowFights(int mode, Tov_NetPvpInfo.ResultInfo standing)
    {
        standings[mode] = standing;
        int fights = Math.Min(standing.play_cnt, Tov_PvpManager.FightsForReward);
        ticketUseNum[mode].Value = Format.Fraction(fights, Tov_PvpManager.FightsForReward);
        ticketUseGauge[mode].Fill = (float)fights / Tov_PvpManager.FightsForReward;
        ticketUseReward[mode].SetActive(standing.reward == Tov_PvpManager.RewardReady);
        ticketUseEnd[mode].SetActive(standing.reward == Tov_PvpManager.RewardCollected);
    }

    private void Collect(int mode, Tov_NetPvpTicketReward request)
    {
        if (standings[mode] is { } standing)
        {
            this.Ask(request, show: _ =>
            {
                standing.reward = Tov_PvpManager.RewardCollected;
                ShowFights(mode, standing);
                Popups.Message(Tov_Language.STR(MessageKey.RewardIsInMailbox));
            });
        }
    }
}
