namespace Hollin.TovRPG.Server;

/// <summary>The player's standing in one of the two arenas.</summary>
internal sealed class ArenaStanding
{
    /// <summary>The bounds of the form.</summary>
    public const float LeastForm = 0.8f, MostForm = 1.2f;

    private const int LogLength = 20;

    /// <summary>What a win adds to the form, and what a defeat takes from it. They balance when the player wins five fights in eight.</summary>
    private const float FormForWin = 0.015f, FormForDefeat = 0.025f;

    /// <summary>The season to which all of this belongs; see <see cref="ArenaSeasons"/>.</summary>
    public int season;

    public int score;

    /// <summary>The tier, counted from 1.</summary>
    public int tier = 1;

    /// <summary>
    /// How strong the player has proved to be in fights, as a part of <see cref="ArenaMode.Strength"/>. Opponents are chosen by it. It is null before the first
    /// fight.
    /// </summary>
    public float? duelForm;

    /// <summary>The <see cref="ArenaMode.Strength"/> of the squad in the last fight, or 0 before the first one.</summary>
    public float lastStrength;

    /// <summary>Whether the player takes part in the season, by having begun or ended a fight in it.</summary>
    public bool takesPart;

    /// <summary>The fights that have ended today.</summary>
    public Daily fights = new();

    /// <summary>Whether the reward for the day's fights was taken: then its count is 1.</summary>
    public Daily rewards = new();

    /// <summary>The searches that were paid for today. The price of the next one depends on their number.</summary>
    public Daily searches = new();

    /// <summary>The key of the next opponent, or 0 for none.</summary>
    public int opponent;

    /// <summary>The last <see cref="ArenaMode.RecentOpponents"/> whom the player has paid to be rid of, the latest first.</summary>
    public int[] passed = [];

    /// <summary>The opponent of a fight that has begun but wasn't reported yet.</summary>
    public RankedPlayer? fighting;

    /// <summary>The time up to which the attacks of others are in the log.</summary>
    public DateTime defendedUntil;

    /// <summary>The result of the last season, until the player has seen it.</summary>
    public Tov_NetPvpInfo.SeasonNotice? notice;

    /// <summary>The score at the end of each season in which the player took part.</summary>
    public Dictionary<int, int> finalScores = [];

    /// <summary>The fights, the newest first.</summary>
    public List<Tov_NetPvpRecordList.UserBattleRecordData> log = [];

    /// <summary>The state of the reward for the day's fights, as clients know it; 0 while there are too few.</summary>
    public int RewardState(Call call)
    {
        if (rewards.Today(call) > 0)
        {
            return Tov_PvpManager.RewardCollected;
        }

        return fights.Today(call) >= Tov_PvpManager.FightsForReward ? Tov_PvpManager.RewardReady : 0;
    }

    /// <summary>Adds points to the score, or takes some for a negative number, and moves the player to the tier that goes with it.</summary>
    /// <param name="sheet">The mode's sheet in the tables.</param>
    /// <returns>By how much the score has really changed, since it never falls below 0.</returns>
    public int Gain(int points, int sheet, Call call)
    {
        points = Math.Max(points, -score);
        score += points;
        PvpTierInfo.Param[] tiers = call.Data.GetPvpTierInfo(sheet);
        while (tier < tiers.Length && score >= tiers[tier - 1].upPoint)
        {
            tier++;
        }

        while (tier > 1 && score < tiers[tier - 1].downPoint)
        {
            tier--;
        }

        return points;
    }

    /// <summary>Raises the form after a win and lowers it after a defeat.</summary>
    /// <param name="before">The form with which the opponent was chosen.</param>
    /// <param name="won">Whether the player has won.</param>
    public void LearnFrom(float before, bool won) => duelForm = Math.Clamp(before + (won ? FormForWin : -FormForDefeat), LeastForm, MostForm);

    /// <summary>Adds a fight to the log. A defence is worked out later than it happened, so it may belong behind the player's own fights.</summary>
    public void Note(Tov_NetPvpRecordList.UserBattleRecordData battle) =>
        log = [.. log.Prepend(battle).OrderByDescending(static row => row.reg_date, StringComparer.Ordinal).Take(LogLength)];
}

/// <summary>Somebody in a ranking, with the score of that moment.</summary>
internal sealed record RankedPlayer(int Key, string Name, int Score);
