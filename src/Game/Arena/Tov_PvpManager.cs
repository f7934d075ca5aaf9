namespace Hollin.TovRPG;

/// <summary>
/// The player's standing in one of the two arenas: the regular one, or the limit battle, to which no screen leads. A fight keeps the opponent's in one, too.
/// </summary>
public sealed class Tov_PvpManager
{
    /// <summary>The number of fights that earns the day's reward.</summary>
    public const int FightsForReward = 5;

    /// <summary>The values of <see cref="ticketEventStatus"/>.</summary>
    public const int RewardNotEarned = 0, RewardReady = 1, RewardCollected = 2;

    /// <summary>What the day's reward brings.</summary>
    public const int RewardGems = 20, RewardFame = 10;

    /// <summary>From this tier on the player can't search for another opponent.</summary>
    public const int NoSearchTier = 7;

    /// <summary>The two arenas: the values of <see cref="selectMode"/> and of <see cref="Tov_UserInfo.pvpMode"/>, and the sheets of the arenas' tables.</summary>
    public const int LimitBattle = 0, RegularArena = 1;

    /// <summary>The number of soldiers of each kind that everybody has in the limit battle.</summary>
    public const int LimitBattleSoldiers = 3;

    /// <summary>The number of upgrades, which are the <see cref="ArenaUpgrade"/>s.</summary>
    public const int Upgrades = 12;

    /// <summary>The most tickets that the player can have. Client and server both use it.</summary>
    public const int MostTickets = 10;

    /// <summary>The number of the running season, counted from 1.</summary>
    public int seasonNum;

    /// <summary>The tickets that the player has.</summary>
    public int matchCount;

    /// <summary>The same as <see cref="MostTickets"/>, since the number never changes.</summary>
    public int maxMatchCount = MostTickets;

    /// <summary>The gems that the present fight has cost, or 0 when it took a ticket.</summary>
    public int gemsPaid;

    /// <summary>The number of searches that the player has paid for today. The price of the next one depends on it.</summary>
    public int researchCount;

    /// <summary>Reserved: nothing uses it.</summary>
    public int searchKey;

    /// <summary>Whether the player hasn't yet seen how the last season ended.</summary>
    public bool isSeasonReward;

    /// <summary>The arena to which this standing belongs: <see cref="LimitBattle"/> or <see cref="RegularArena"/>.</summary>
    public int selectMode;

    /// <summary>The fights that the player has fought towards the day's reward.</summary>
    public int ticketEventCount;

    /// <summary>The state of the day's reward. It is -1 until the server has told it.</summary>
    public int ticketEventStatus = -1;

    /// <summary>The player's fame, which pays for upgrades.</summary>
    public int fame;

    public Tov_PvpInfo pvpInfo = new();
    public Tov_PvpUpgradeInfo[] upgradeInfo = FreshUpgrades();

    /// <summary>The next opponent.</summary>
    public Tov_PvpUser? matchPlayer;

    public DateTime seasonEndTime;

    /// <summary>How the last season ended, if the player hadn't seen that when the standing was loaded.</summary>
    public Tov_NetPvpInfo.SeasonNotice? seasonNotice;

    /// <summary>The time at which the next ticket comes.</summary>
    public DateTime TicketTime;

    public bool IsLimitBattle => selectMode == LimitBattle;

    /// <summary>The price of the next search in gold. It rises with each search up to the table's last row.</summary>
    public int SearchPrice => SearchRow.search;

    /// <summary>The price in gems of a fight without a ticket. It is the same in all rows of the table.</summary>
    public int GemPrice => Prices[0].gem;

    /// <summary>
    /// The points that the player loses with a defeat by the present opponent, or by an equal one if there is none. The score never falls below 0.
    /// </summary>
    public int FallByDefeat
    {
        get
        {
            int score = pvpInfo.battlePoint;
            int change = ArenaStake.Of(SearchRow, score, matchPlayer?.battlePoint ?? score, won: false);
            return Math.Min(score, -change);
        }
    }

    /// <summary>The table's row for the searches that the player has paid for today. It has the next price, and what a fight brings and costs.</summary>
    private PvpInfoData.Param SearchRow => Prices[Math.Clamp(researchCount, 0, Prices.Length - 1)];

    private PvpInfoData.Param[] Prices => Tov_Data.Instance.GetPvpInfoData(selectMode);

    /// <summary>Forgets the score and all upgrades.</summary>
    public void Init()
    {
        pvpInfo = new Tov_PvpInfo();
        upgradeInfo = FreshUpgrades();
    }

    /// <summary>
    /// Works out what the upgrades give at their levels. The limit battle has none, and gives everybody one leader and three soldiers of each kind.
    /// </summary>
    public void SetData()
    {
        if (IsLimitBattle)
        {
            pvpInfo.leaderSlot = 1;
            pvpInfo.soldierCount = [LimitBattleSoldiers, LimitBattleSoldiers, LimitBattleSoldiers];
            return;
        }

        // The table has a row for each value of an upgrade.
        foreach (PvpUpData.Param row in Tov_Data.Instance.GetPvpUpData())
        {
            Tov_PvpUpgradeInfo upgrade = upgradeInfo[row.id - 1];
            upgrade.value[row.index] = row.value[upgrade.level];
            upgrade.maxLevel = row.maxlevel;
        }

        SetSolder();
    }

    /// <summary>Sets the numbers of soldiers and leaders to what the upgrades give. In the limit battle they stay as they are.</summary>
    public void SetSolder()
    {
        if (!IsLimitBattle)
        {
            pvpInfo.leaderSlot = NumberOf(ArenaUpgrade.Leaders);
            pvpInfo.soldierCount = [NumberOf(ArenaUpgrade.Swordsmen), NumberOf(ArenaUpgrade.Spearmen), NumberOf(ArenaUpgrade.Archers)];
        }
    }

    /// <param name="levels">The levels of the twelve upgrades. If there are fewer, the other upgrades stay as they are.</param>
    public void SetUpgrades(int[] levels)
    {
        foreach ((Tov_PvpUpgradeInfo upgrade, int level) in upgradeInfo.Zip(levels))
        {
            upgrade.level = level;
        }

        SetData();
    }

    /// <summary>Takes over the standing as the server has it.</summary>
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
        researchCount = answer.re_find_cnt;
        isSeasonReward = answer.season_notice != null;
        seasonNotice = answer.season_notice;
        ticketEventCount = answer.play_cnt;
        ticketEventStatus = answer.reward;
        TicketTime = Wire.ReadTime(answer.ticket_dt);
        fame = answer.pvp_point;
    }

    /// <summary>The request for an opponent. Until the player has fought the one who was found last, only a paid request brings another.</summary>
    public Tov_NetPvpMatchUser MatchRequest(bool paid = false)
    {
        Tov_NetPvpMatchUser request = IsLimitBattle ? new Tov_NetPvp2MatchUser() : new Tov_NetPvpMatchUser();
        request.data = new() { season_no = seasonNum, pay_find = paid ? 1 : 0 };
        return request;
    }

    private static Tov_PvpUpgradeInfo[] FreshUpgrades() =>
        [.. Enumerable.Range(1, Upgrades).Select(static id => new Tov_PvpUpgradeInfo { id = id })];

    /// <summary>How many leaders or soldiers an upgrade gives.</summary>
    private int NumberOf(ArenaUpgrade upgrade) => (int)upgradeInfo.ValueOf(upgrade);
}

/// <summary>The player's score in an arena, and the sizes of the squad and its troop.</summary>
public sealed class Tov_PvpInfo
{
    /// <summary>The places of <see cref="soldierCount"/>.</summary>
    public const int Swordsmen = 0, Spearmen = 1, Archers = 2;

    /// <summary>The tier, counted from 1.</summary>
    public int tier;

    /// <summary>The player's score in the arena.</summary>
    public int battlePoint;

    /// <summary>The place in the ranking, counted from 1.</summary>
    public int rank;

    /// <summary>The squad's power.</summary>
    public int powerScore;

    /// <summary>The number of heroes, counted from the first, whose leader skills count.</summary>
    public int leaderSlot;

    /// <summary>The number of soldiers of each kind.</summary>
    public int[] soldierCount = new int[3];
}
