namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks how the raid stands. All scores of raids are in hundredths of a point.</summary>
public class Tov_NetGuildRaidInfo() : Tov_NetRequest<Tov_NetGuildRaidInfo.ResultInfo>("user/guild_raid/info")
{
    public class ResultInfo
    {
        public int season_idx;
        public string ticket_dt;
        public int ticket;

        /// <summary>The server never fills it, since the guild's own answer has it.</summary>
        public SeasonReward? old_season_reward;

        public string season_end_dt;

        /// <summary>The guild's place among all guilds, and the player's within the guild.</summary>
        public int guild_rank, my_rank;

        /// <summary>The guild's score of the season, and the player's best raid.</summary>
        public int guild_score, my_score;
    }

    public class SeasonReward { public int old_season_idx, type1, cnt1, type2, cnt2, type3, cnt3; }
}

/// <summary>Asks what each member of the guild has scored this season.</summary>
public class Tov_NetGuildRaidRank() : Tov_NetRequest<Tov_NetGuildRaidRank.ResultInfo>("user/guild_raid/member/rank")
{
    public class ResultInfo { public int my_rank; public RaidRank[] rank_list; }
    public class RaidRank { public int rank, score; public string name; public int user_key; }
}

/// <summary>Starts a raid.</summary>
public class Tov_NetGuildRaidStart() : Tov_NetRequest<Tov_NetGuildRaidStart.ResultInfo>("user/guild_raid/battle/start")
{
    public class ResultInfo { public int time; }
}

/// <summary>Reports the end of a raid: its score, and how many bosses have fallen. The code is the battle's <see cref="VictoryProof"/>.</summary>
public class Tov_NetGuildRaidEnd() : Tov_NetRequest<Tov_NetGuildRaidEnd.userData, Tov_NetGuildRaidEnd.ResultInfo>("user/guild_raid/battle/end")
{
    public class userData { public int code, score, boss_cnt; public Mission[] mission; }

    public class ResultInfo
    {
        /// <summary>The score of this raid, the player's best one and the guild's score of the season.</summary>
        public int score, best_score, total_score;

        public int ticket;
        public string ticket_dt;

        /// <summary>The two items that the raid has earned, with their counts.</summary>
        public int reward_type1, reward_cnt1, reward_type2, reward_cnt2;

        public Mission[] mission;
    }
}

/// <summary>Says that the season's result was seen.</summary>
public class Tov_NetGuildSeasonReward() : Tov_NetRequest<Tov_NetGuildSeasonReward.userData, NoData>("user/guild_raid/popup/confirm")
{
    public class userData { public int season_idx; }
}
