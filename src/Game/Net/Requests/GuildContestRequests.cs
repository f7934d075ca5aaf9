namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for the contest between the guilds, in which two guilds' raid scores are weighed against each other.</summary>
public class Tov_NetGuildBattleInfo()
    : Tov_NetRequest<Tov_NetGuildBattleInfo.userData, Tov_NetGuildBattleInfo.ResultInfo>("user/guild/competition/info")
{
    public class userData { public int guild_key; }

    public class ResultInfo
    {
        public GuildMatchData? my_guild_match;

        /// <summary>The matches of the first field. <see cref="Tov_NetGuildBattleMatchList"/> asks for those of another.</summary>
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

    /// <summary>A match of two guilds. Side a is the asking player's guild, if it takes part. Nothing fills or reads the guilds' ranks.</summary>
    public class GuildMatchData
    {
        /// <summary>The value of <see cref="win_type"/> once the match is decided. Until then it is lower.</summary>
        public const int Decided = 2;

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
