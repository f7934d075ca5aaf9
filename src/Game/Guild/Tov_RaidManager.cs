namespace Hollin.TovRPG;

/// <summary>The running season of the guild raid. Scores are in hundredths of a point.</summary>
public sealed class Tov_RaidManager
{
    /// <summary>The score that players see as one point.</summary>
    public const int ScorePerPoint = 100;

    /// <summary>The player's tickets for the raid.</summary>
    public int battleCount;

    /// <summary>The guild's score of the season.</summary>
    public int rankScore;

    /// <summary>The score of the player's best raid in the season.</summary>
    public int myRankScore;

    /// <summary>The time at which the next ticket comes.</summary>
    public DateTime ticketTime;

    /// <summary>The end of the season.</summary>
    public DateTime endTime;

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

    // Reserved: nothing reads these three.

    /// <summary>The guild's place among all guilds, counted from 1.</summary>
    public int rank;

    /// <summary>The player's place within the guild, counted from 1.</summary>
    public int myRank;

    /// <summary>Meant to say that the player hasn't seen yet how the last season ended. It stays false, since the server tells that with the guild.</summary>
    public bool isSeasonReward;
}
