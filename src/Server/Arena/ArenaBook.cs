namespace Hollin.TovRPG.Server;

/// <summary>Seasons of the arena are the same for everybody.</summary>
internal static class ArenaSeason
{
    private const int Days = 14;

    public static int Number(DateTime now) => Cycles.Number(Days, now);

    public static DateTime Begin(int number) => Cycles.Begin(Days, number);

    public static DateTime End(DateTime now) => Begin(Number(now) + 1);
}

[Stored("arena tickets")]
internal sealed class ArenaTickets() : ModeTickets(10, TimeSpan.FromHours(1));

[Stored("limit battle tickets")]
internal sealed class LimitTickets() : ModeTickets(10, TimeSpan.FromHours(1));

/// <summary>The player's standing in one of the two arenas.</summary>
internal sealed class ArenaStanding
{
    private const int LogLength = 20;

    /// <summary>Fights that earn the day's reward.</summary>
    private const int FightsForReward = 5;

    public int season;
    public int score;

    /// <summary>From 1.</summary>
    public int tier = 1;

    public Daily fights = new();

    public Daily rewards = new();

    /// <summary>Searches that were paid for; the next one's price depends on it.</summary>
    public Daily searches = new();

    /// <summary>Who is fought next; 0 for nobody yet.</summary>
    public int opponent;

    /// <summary>The result of a season, until it was seen.</summary>
    public Tov_NetPvpInfo.SeasonNotice? notice;

    /// <summary>The newest first.</summary>
    public List<Tov_NetPvpRecordList.UserBattleRecordData> log = [];

    /// <summary>0 on the way, 1 ready, 2 taken.</summary>
    public int RewardState(Call call) => rewards.Today(call) > 0 ? 2 : fights.Today(call) >= FightsForReward ? 1 : 0;

    /// <summary>Scores and tiers go together, with a little patience on the way down.</summary>
    public void Gain(int points, int mode, Call call)
    {
        score = Math.Max(0, score + points);
        PvpTierInfo.Param[] tiers = call.Data.GetPvpTierInfo(mode);
        while (tier < tiers.Length && score >= tiers[tier - 1].upPoint)
        {
            tier++;
        }

        while (tier > 1 && score < tiers[tier - 1].downPoint)
        {
            tier--;
        }
    }

    public void Note(Tov_NetPvpRecordList.UserBattleRecordData battle)
    {
        log.Insert(0, battle);
        log.RemoveRange(Math.Min(LogLength, log.Count), Math.Max(0, log.Count - LogLength));
    }
}

/// <summary>Everything about the arena and the limit battle, which has no upgrades.</summary>
[Stored("arena")]
internal sealed class ArenaBook : IPlayerState
{
    public ArenaStanding arena = new();

    public ArenaStanding limit = new();

    /// <summary>Levels of the formation's twelve upgrades, and the points for more.</summary>
    public int[] upgrades = new int[12];

    public int points;

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call) => user.pvp_point = points;
}
