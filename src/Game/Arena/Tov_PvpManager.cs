namespace Hollin.TovRPG;

/// <summary>The player's standing in one of the two arenas.</summary>
public sealed class Tov_PvpManager
{
    /// <summary>The fights that earn the day's reward, and the states of that reward after 0.</summary>
    public const int FightsForReward = 5, RewardReady = 1, RewardCollected = 2;

    /// <summary>The day's reward.</summary>
    public const int RewardGems = 20, RewardFame = 10;

    /// <summary>From this tier on the player has to take the opponent who comes.</summary>
    public const int NoSearchTier = 7;

    private const int Upgrades = 12;

    public int seasonNum;

    /// <summary>Tickets.</summary>
    public int matchCount;

    public int maxMatchCount = 10;

    /// <summary>What the fight that runs has cost; 0 when it took a ticket.</summary>
    public int gemsPaid;

    /// <summary>Searches that were paid for; the next one's price depends on it.</summary>
    public int researchCount;

    public int searchKey;

    /// <summary>The result of a season waits to be seen.</summary>
    public bool isSeasonReward;

    /// <summary>1 the arena, 0 the limit battle.</summary>
    public int selectMode;

    /// <summary>Battles towards the day's reward.</summary>
    public int ticketEventCount;

    /// <summary>0 on the way, 1 ready, anything else taken.</summary>
    public int ticketEventStatus = -1;

    /// <summary>The points that pay for upgrades.</summary>
    public int fame;

    public Tov_PvpInfo pvpInfo = new();
    public Tov_PvpUpgradeInfo[] upgradeInfo = FreshUpgrades();

    /// <summary>Who is fought next.</summary>
    public Tov_PvpUser? matchPlayer;

    public DateTime seasonEndTime;
    public Tov_NetPvpInfo.SeasonNotice? seasonNotice;

    /// <summary>When the next ticket comes.</summary>
    public DateTime TicketTime;

    /// <summary>Gold for the next search. The last price stays.</summary>
    public int SearchPrice => SearchRow.search;

    /// <summary>Gems for a fight without a ticket.</summary>
    public int GemPrice => Prices[0].gem;

    /// <summary>How far the score falls with a defeat by the opponent.</summary>
    public int FallByDefeat => Math.Min(pvpInfo.battlePoint, -ArenaStake.Of(SearchRow, pvpInfo.battlePoint, matchPlayer?.battlePoint ?? pvpInfo.battlePoint, won: false));

    private PvpInfoData.Param SearchRow => Prices[Math.Clamp(researchCount, 0, Prices.Length - 1)];

    private PvpInfoData.Param[] Prices => Tov_Data.Instance.GetPvpInfoData(selectMode);

    public void Init()
    {
        pvpInfo = new Tov_PvpInfo();
        upgradeInfo = FreshUpgrades();
    }

    /// <summary>Works out what the upgrades give at their levels. The limit battle has none and gives everybody the same.</summary>
    public void SetData()
    {
        if (selectMode < 1)
        {
            pvpInfo.leaderSlot = 1;
            pvpInfo.soldierCount = [3, 3, 3];
            return;
        }

        foreach (PvpUpData.Param row in Tov_Data.Instance.GetPvpUpData())
        {
            Tov_PvpUpgradeInfo upgrade = upgradeInfo[row.id - 1];
            upgrade.value[row.index] = row.value[upgrade.level];
            upgrade.maxLevel = row.maxlevel;
        }

        SetSolder();
    }

    /// <summary>Soldiers and leaders as the upgrades say.</summary>
    public void SetSolder()
    {
        if (selectMode >= 1)
        {
            pvpInfo.leaderSlot = Value(ArenaUpgrade.Leaders);
            pvpInfo.soldierCount = [Value(ArenaUpgrade.Swordsmen), Value(ArenaUpgrade.Spearmen), Value(ArenaUpgrade.Archers)];
        }
    }

    /// <param name="levels">Of the twelve upgrades; those that are missing stay as they are.</param>
    public void SetUpgrades(int[] levels)
    {
        foreach ((Tov_PvpUpgradeInfo upgrade, int level) in upgradeInfo.Zip(levels))
        {
            upgrade.level = level;
        }

        SetData();
    }

    public void SetInfo(Tov_NetPvpInfo.ResultInfo answer)
    {
        SetUpgrades(answer.upgrade_lv);
        seasonEndTime = Wire.ReadTime(answer.end_dt);
        pvpInfo.tier = answer.tier;
        pvpInfo.battlePoint = answer.score;
        pvpInfo.rank = answer.rank;
        pvpInfo.powerScore = answer.battle_point;
        seasonNum = answer.season_no;
        matchCount = answer.ticket;
        maxMatchCount = 10;
        researchCount = answer.re_find_cnt;
        isSeasonReward = answer.season_notice != null;
        seasonNotice = answer.season_notice;
        ticketEventCount = answer.play_cnt;
        ticketEventStatus = answer.reward;
        TicketTime = Wire.ReadTime(answer.ticket_dt);
        fame = answer.pvp_point;
    }

    /// <summary>The request for an opponent. Unless it is paid for, the server names the one whom it has named before.</summary>
    public Tov_NetPvpMatchUser MatchRequest(bool paid = false)
    {
        Tov_NetPvpMatchUser request = selectMode > 0 ? new Tov_NetPvpMatchUser() : new Tov_NetPvp2MatchUser();
        request.data = new() { season_no = seasonNum, pay_find = paid ? 1 : 0 };
        return request;
    }

    private static Tov_PvpUpgradeInfo[] FreshUpgrades() =>
        [.. Enumerable.Range(1, Upgrades).Select(static id => new Tov_PvpUpgradeInfo { id = id })];

    private int Value(ArenaUpgrade upgrade) => (int)upgradeInfo.Of(upgrade)[0];
}

public sealed class Tov_PvpInfo
{
    /// <summary>From 1.</summary>
    public int tier;

    /// <summary>The score.</summary>
    public int battlePoint;

    public int rank;

    /// <summary>How strong the squad is.</summary>
    public int powerScore;

    public int leaderSlot;

    /// <summary>Swords, spears, rangers.</summary>
    public int[] soldierCount = new int[3];
}
