using Stagecraft;
using RankRow = Hollin.TovRPG.Tov_NetPvpRankingList.UserBattleRankingData;

namespace Hollin.TovRPG;

/// <summary>The ranking of one tier, from its top or around the player. A row opens that player's squad.</summary>
public class Tov_PvpRankingPage : Tov_PvpPage
{
    /// <summary>The rows of the ranking, and beside them all tiers, with the highest on top.</summary>
    public CellList rankingItems, tierList;

    /// <summary>The player's own standing: score, place, the name of the tier, and the squad's power.</summary>
    public Text battlePoint, ranking, gate, powerPoint;

    public Countdown seasonEndTime;

    /// <summary>The heading above the rows, which names their tier.</summary>
    public Text groupRank;

    /// <summary>The message in place of the rows of a tier that nobody has reached, and the tier's number in it.</summary>
    public Node emptyMessage;
    public Text emptyGate;

    /// <summary>All tiers from the lowest up.</summary>
    [State]
    public Tov_PvpTierInfo[] gateList = [];

    [State]
    public Tov_PvpUser[] rankingList = [];

    /// <summary>The tier whose ranking is on the page.</summary>
    [State]
    public int curTier;

    [State]
    public Tov_Popup_PvpUserInfo? pvpUserInfoPopup;

    private Routine? gliding;

    /// <summary>The player's tier, or the nearest one that the table has.</summary>
    private static int MyTier => ArenaTier.Row(pvpManager.pvpInfo.tier).id;

    public override void Open()
    {
        base.Open();
        SetInfo();
        SetGateInfo();
        RequestRankingList(MyTier);
    }

    public override void SetInfo()
    {
        battlePoint.Value = Format.Number(pvpManager.pvpInfo.battlePoint);
        ranking.Value = Format.Number(pvpManager.pvpInfo.rank);
        powerPoint.Value = Format.Number(MenuUI?.slotBattlePoint ?? 0);
        gate.Value = Tov_Language.STR_C("value_menu_pvp_rank", Ink.OnDark, ArenaTier.Name(MyTier));

        // Both arenas have the same seasons, and the regular one always knows them.
        Tov_PvpManager regularArena = Player.pvpManager;
        seasonEndTime.Run(regularArena.seasonEndTime, Tov_PvpMenuUI.SeasonSentence);
    }

    /// <summary>Fills the list of tiers, which are also called gates, and marks the player's own.</summary>
    public void SetGateInfo()
    {
        PvpTierInfo.Param[] tiers = Tov_Data.Instance.GetPvpTierInfo(pvpManager.selectMode);
        tierList.Show(Enumerable.Reverse(tiers), (Tov_PvpTierInfo item, PvpTierInfo.Param row) =>
        {
            item.SetInfo(row);
            item.actionSelect = SelectGate;
        });

        // There are so few tiers that the list has made all their cells at once.
        gateList = [.. tierList.Cells<Tov_PvpTierInfo>().Reverse()];
        MarkGate(MyTier);
        SetTierScrollPosition(MyTier);
    }

    /// <summary>Scrolls the list of tiers to one of them. The highest tier is its first entry.</summary>
    public void SetTierScrollPosition(int tier) => tierList.ScrollTo(gateList.Length - tier);

    /// <summary>Shows the ranking of a tier.</summary>
    public void SelectGate(int tierId)
    {
        MarkGate(tierId);
        RequestRankingList(tierId);
    }

    /// <summary>Shows the player's own place in the ranking.</summary>
    public void MyPosition()
    {
        MarkGate(MyTier);
        SetTierScrollPosition(MyTier);
        RequestMyRankingList(MyTier);
    }

    public void ScrollTop() => Glide(height: 1);

    public void ScrollBottom() => Glide(height: 0);

    public void OnBtnRecord() => MenuUI?.ChangePage(Tov_PvpPageType.RankerRecord);

    /// <summary>Opens the player of a row. Their squad is fetched the first time and then stays with the row.</summary>
    public void ShowInfo(int index)
    {
        if (rankingList[index].heroDatas.Length > 0)
        {
            UserInfoPopup(index);
        }
        else
        {
            RequestUserSlotInfo(index);
        }
    }

    public void UserInfoPopup(int index) => pvpUserInfoPopup = Popups.Open<Tov_Popup_PvpUserInfo>(popup => popup.pvpUser = rankingList[index]);

    public void CloseInfoPopup() => pvpUserInfoPopup?.Close();

    /// <summary>Closes the page, and with it its popup, since the end of a season may close the page while the popup is open.</summary>
    public override void Close()
    {
        CloseInfoPopup();
        base.Close();
    }

    public virtual void RequestRankingList(int tier) => AskTier(new Tov_NetPvpRankingList(), tier);

    public virtual void RequestMyRankingList(int tier) => AskAround(new Tov_NetPvpMyRankingList(), tier);

    public virtual void RequestUserSlotInfo(int index) => AskSquad(new Tov_NetPvpInfoSearch(), index);

    public void SetRankingList(int tier, RankRow[] rows)
    {
        curTier = tier;
        rankingList = [.. rows.Select(Tov_PvpUser.From)];
        emptyMessage.SetActive(rows.Length == 0);
        emptyGate.Value = ArenaTier.Gate(tier);
        groupRank.Node.SetActive(rows.Length > 0);
        groupRank.Value = Tov_Language.STR("pvp_group_rank", ArenaTier.Name(tier));
        rankingItems.Show(
            Enumerable.Range(0, rows.Length),
            (Tov_PvpRankingItem item, int index) =>
            {
                Tov_PvpUser user = rankingList[index];
                item.SetRankInfo(user, index, isMine: user.userKey == Player.userKey);
            },
            onTap: ShowInfo);
    }

    protected void AskTier(Tov_NetPvpRankingList request, int tier)
    {
        request.data = new() { tier = tier };
        this.Ask(request, failed: _ => ShowFailure(), show: answer =>
        {
            SetRankingList(tier, answer.rank_list);
            rankingItems.ScrollTo(0);
        });
    }

    protected void AskAround(Tov_NetPvpMyRankingList request, int tier) => this.Ask(request, failed: _ => ShowFailure(), show: answer =>
    {
        SetRankingList(tier, answer.rank_list);
        rankingItems.ScrollTo(Array.FindIndex(rankingList, static user => user.userKey == Player.userKey));
    });

    protected void AskSquad(Tov_NetPvpInfoSearch request, int index)
    {
        Tov_PvpUser user = rankingList[index];
        request.data = new() { target = user.userKey };
        Dictionary<int, Action> known = new() { [Tov_NetErrorCode.EXIST_NOT_USER] = static () => Popups.Refuse(Tov_Language.STR("value_player_gone")) };
        this.Ask(request, known: known, show: answer =>
        {
            user.SetSquad(new OtherSquad(answer.target_info?.general_list ?? [], answer.target_info?.equip_list));
            if (bOpen && rankingList.ElementAtOrDefault(index) == user)
            {
                UserInfoPopup(index);
            }
        });
    }

    /// <summary>
    /// Says that the ranking couldn't be loaded. The old rows go, since they may be those of another tier. No tier stays marked: a press on the marked one does
    /// nothing, and the player may want to try the same tier again.
    /// </summary>
    private void ShowFailure()
    {
        UnmarkGates();
        SetRankingList(curTier, []);
        emptyMessage.SetActive(false);
        groupRank.Node.SetActive(true);
        groupRank.Value = Tov_Language.STR("Text_ranking_failed");
    }

    private void MarkGate(int tier)
    {
        UnmarkGates();
        gateList[tier - 1].Select();
    }

    private void UnmarkGates() => Array.ForEach(gateList, static item => item.UnSelect());

    /// <param name="height">The place in the ranking's list, from 0 at the bottom to 1 at the top.</param>
    private void Glide(float height)
    {
        gliding?.Stop();
        gliding = StartRoutine(rankingItems.view!.GlideTo(height));
    }
}
