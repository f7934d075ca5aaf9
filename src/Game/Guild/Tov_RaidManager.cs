namespace Hollin.TovRPG;

/// <summary>The running season of the guild raid. Scores are in hundredths.</summary>
public sealed class Tov_RaidManager
{
    /// <summary>What one point that players see counts in a score.</summary>
    public const int ScorePerPoint = 100;

    /// <summary>The player's tickets for the raid.</summary>
    public int battleCount;

    /// <summary>The guild's score.</summary>
    public int rankScore;

    public int rank;
    public int myRankScore;
    public int myRank;

    /// <summary>The time at which the next ticket comes.</summary>
    public DateTime ticketTime;

    public DateTime endTime;
    public bool isSeasonReward;

    public void SetInfo(Tov_NetGuildRaidInfo.ResultInfo answer)
    {
        rank = answer.guild_rank;
        rankScore = answer.guild_score;
        myRank = answer.my_rank;
        myRankScore = answer.my_score;
        battleCount = answer.ticket;
        ticketTime = Wire.ReadTime(answer.ticket_dt);
        endTime = Wire.ReadTime(answer.season_end_dt);
        isSeasonReward = answer.old_season_reward != null;
    }

    /// <summary>A row of the members' ranking.</summary>
    public sealed record RankUser(int rank, int score, string name);
}
