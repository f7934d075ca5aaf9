using Stagecraft;

namespace Hollin.TovRPG;

// The limit battle plays on the arena's templates ("PVP2") with endpoints of its own. Reserved: no screen leads to it.

/// <summary>The menu of the limit battle.</summary>
public sealed class Tov_Pvp2MenuUI : Tov_PvpMenuUI
{
    public override void Init()
    {
        base.Init();
        pvpManager = Tov_UserInfo.Instance.pvp2Manager;
    }

    public override void SeasonEndEffect() => ShowSeasonEnd("PvpSeasonEnd_Effect_2nd");

    /// <summary>Sends an empty request, which changes nothing. The squad can't be edited here, but the menu saves it before each search.</summary>
    public override void SaveSlot() => this.Ask(new Tov_NetPvp2SlotSetting());

    public override void RequestTicketReward() => Collect(new Tov_NetPvp2TicketReward());

    public override void OnBtnSeasonInfo() => seasonInfoPopup = Popups.Open<Tov_Popup_PvpSeasonInfo>(Tov_PopupType.Popup_PvpSeasonInfo_2nd);
}

/// <summary>Shows the squad without editing it, and counts its heroes of the rarities B and A.</summary>
public sealed class Tov_Pvp2FormationPage : Tov_PvpFormationPage
{
    /// <summary>The rarities whose heroes are counted: B (2) and A (3). The number of them has no limit.</summary>
    private static readonly int[] CountedRarities = [2, 3];

    /// <summary>The places of the squad's figures, on the stage beside the list.</summary>
    public Node[] heroPos = [];

    /// <summary>The panel with the counts.</summary>
    public Node gradeObject;

    /// <summary>The numbers of heroes, in the order of <see cref="CountedRarities"/>.</summary>
    public Text[] worthCntText = [];

    [State]
    public int[] worthCount = new int[CountedRarities.Length];

    public override void SetInven()
    {
        editor.tapRemoves = false;
        editor.refusal = static _ => Tov_Language.STR("value_pvp2_fixed_squad");
        editor.fixedHint = Tov_Language.STR("value_pvp2_hint");
        base.SetInven();
        foreach ((Tov_InvenHeroData? hero, Node place) in editor.Squad.Heroes.Zip(heroPos))
        {
            HeroPortrait.Replace(hero?.heroId ?? 0, place, "idle");
        }

        gradeObject.SetActive(true);
        foreach ((int i, int worth) in CountedRarities.Index())
        {
            worthCount[i] = editor.Squad.Heroes.Count(hero => hero?.worth == worth);
            worthCntText[i].Value = Format.Number(worthCount[i]);
        }
    }

    /// <summary>Only highlights the hero in the slot. Reserved, as in the base class: the editor does the same at a press.</summary>
    public override void UnsetHeroSlot(int index) => editor.SelectSlot(index);
}

/// <summary>The search for an opponent in the limit battle.</summary>
public sealed class Tov_Pvp2MatchPage : Tov_PvpMatchPage
{
    /// <summary>Shows the same opponent again, because the limit battle has no second search.</summary>
    public override void RequestSearchUser() => SetMatchInfo();
}

/// <summary>The ranking of the limit battle.</summary>
public sealed class Tov_Pvp2RangkingPage : Tov_PvpRankingPage
{
    public override void RequestRankingList(int tier) => AskTier(new Tov_NetPvp2RankingList(), tier);

    public override void RequestMyRankingList(int tier) => AskAround(new Tov_NetPvp2MyRankingList(), tier);

    public override void RequestUserSlotInfo(int index) => AskSquad(new Tov_NetPvp2InfoSearch(), index);
}

/// <summary>The player's last fights in the limit battle.</summary>
public sealed class Tov_Pvp2MyRecordPage : Tov_PvpMyRecordPage
{
    public override void RequestRecordList() => this.Ask(new Tov_NetPvp2RecordList(), show: ResultRecordList);
}

/// <summary>The best players of the limit battle's past seasons.</summary>
public sealed class Tov_Pvp2RankRecordPage : Tov_PvpRankRecordPage
{
    public override void RequestSeasonRecordData(int season) => AskSeason(new Tov_NetPvp2SeasonRanking(), season);

    protected override Tov_NetPvpInfoSearch SquadRequest() => new Tov_NetPvp2InfoSearch();
}
