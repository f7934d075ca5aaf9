namespace Hollin.TovRPG;

/// <summary>Asks for the contest between the guilds, in which two guilds' raid scores are weighed against each other.</summary>
public class Tov_NetGuildBattleInfo()
    : Tov_NetRequest<Tov_NetGuildBattleInfo.userData, Tov_NetGuildBattleInfo.ResultInfo>("user/guild/competition/info")
{
    public class userData { public int guild_key; }

    public class ResultInfo
    {
        public GuildMatchData? my_guild_match;

        /// <summary>The matches of the first field.</summary>
        public GuildMatchData[] match_list;

        /// <summary>What each member of the player's guild has scored.</summary>
        public BattleMember[] member_list;

        /// <summary>When the contest ends.</summary>
        public string competition_date;

        public int competition_key;

        /// <summary>How the contest stands: a <see cref="ContestStatus"/>.</summary>
        public int competition_status;

        /// <summary>Nothing fills or reads these two: <see cref="Tov_NetGuildBattleReward"/> has the rewards.</summary>
        public int reward_cash, reward_gold;
    }

    /// <summary>A match of two guilds. Side a is the asking player's guild, if it takes part.</summary>
    public class GuildMatchData
    {
        /// <summary>Above 1 once the match is decided.</summary>
        public int win_type;

        /// <summary>The guild that has won; -1 until the match is decided.</summary>
        public int winner_guild_key;

        /// <summary>The field: a few matches that are shown on one page. From 1.</summary>
        public int match_group_no;

        /// <summary>
        /// The guild on side a. Its health and its shield have the same size on both sides. The raid points of the other guild wear down the shield and
        /// then the health.
        /// </summary>
        public int guild_key_a;

        public string guild_name_a;
        public int guild_lv_a, guild_max_hp_a, guild_now_hp_a, guild_max_shield_a, guild_now_shield_a, guild_rank_a, guild_flag_num_a, guild_mark_num_a;

        /// <summary>The guild on side b, with the same fields.</summary>
        public int guild_key_b;

        public string guild_name_b;
        public int guild_lv_b, guild_max_hp_b, guild_now_hp_b, guild_max_shield_b, guild_now_shield_b, guild_rank_b, guild_flag_num_b,
            guild_mark_num_b;
    }

    /// <summary><c>hit_point</c> is the member's raid score of the season, in whole points.</summary>
    public class BattleMember { public int user_key; public string nickname; public int hit_point; }
}

/// <summary>Asks for the matches of a field, which <c>page</c> names. An answer without a list means that there is no such field.</summary>
public class Tov_NetGuildBattleMatchList()
    : Tov_NetRequest<Tov_NetGuildBattleMatchList.userData, Tov_NetGuildBattleMatchList.ResultInfo>("user/guild/competition/match_list")
{
    public class userData { public int guild_key, competition_key, page; }
    public class ResultInfo { public Tov_NetGuildBattleInfo.GuildMatchData[]? match_list; }
}

/// <summary>Asks for the result of a contest that is over, which is shown once. Its rewards have come by mail.</summary>
public class Tov_NetGuildBattleReward()
    : Tov_NetRequest<Tov_NetGuildBattleReward.userData, Tov_NetGuildBattleReward.ResultInfo>("user/guild/competition/reward")
{
    public class userData { public int competition_key; }

    public class ResultInfo
    {
        public Tov_NetGuildBattleInfo.GuildMatchData? my_guild_match;

        /// <summary>Gold and gems for the player.</summary>
        public int reward_gold, reward_cash;

        /// <summary>Who has scored most on each side.</summary>
        public int mvp_point_a;
        public string mvp_name_a;
        public int mvp_point_b;
        public string mvp_name_b;
    }
}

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
