namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>
/// Asks for the cleared stages. They come without gaps, so the one after the last entry is next. A stage's id is its index in the campaign plus 1.
/// </summary>
public class Tov_NetStageList() : Tov_NetRequest<NoData, Tov_NetStageList.ResultInfo>("user/stage/list")
{
    public class ResultInfo
    {
        /// <summary>The stage that was played last.</summary>
        public int last_stage_tid;

        public StagData[] stage_list;

        /// <summary>Nothing fills or reads these four.</summary>
        public int daily_reward_cnt, daily_reward, play_cnt, max_play;

        /// <summary>The player's stars, those that the next box needs, and whether it can be opened.</summary>
        public int total_star, reward_max_star, is_reward;
    }

    /// <summary>A cleared stage with its best stars, up to 3. Nothing reads the other two fields.</summary>
    public class StagData { public int stage_tid, clear_cnt, clear_star, clear_time; }
}

/// <summary>Starts a stage. Squads count from 1, and the time comes as seconds since 1970, written as text.</summary>
public class Tov_NetStageStart() : Tov_NetRequest<Tov_NetStageStart.userData, Tov_NetStageStart.ResultInfo>("user/stage/start")
{
    public class userData { public int stage_tid, slot; }
    public class ResultInfo { public int user_ticket; public string time; }
}

/// <summary>Reports the end of a stage. Despite its name, <c>time</c> is the <see cref="VictoryProof"/> of a won battle, and 0 for a lost one.</summary>
public class Tov_NetStageEnd() : Tov_NetRequest<Tov_NetStageEnd.userData, Tov_NetStageEnd.ResultInfo>("user/stage/end")
{
    public class userData
    {
        public int stage_tid, time;

        /// <summary>The gold that was picked up. <see cref="item"/> has the other things.</summary>
        public int gold;

        /// <summary>The squad, from 1.</summary>
        public int slot;

        /// <summary>The stars of a victory; 0 for a defeat.</summary>
        public int clear_status;

        public ItemData[] item;
        public Mission[] mission;
    }

    public class ResultInfo
    {
        /// <summary>The player's new level, and all experience since the first one.</summary>
        public int char_lv;

        public long char_exp;

        /// <summary>The number of tickets up to which they come back by themselves.</summary>
        public int max_ticket;

        /// <summary>What was earned: experience of the player and of each hero, gold, guild coins and elixir.</summary>
        public int reward_char_exp, reward_general_exp, reward_gold, reward_guild_pt, reward_stone;

        /// <summary>The present for the first victory; 0 for none.</summary>
        public int first_type, first_cnt;

        /// <summary>The lanterns that the victory has brought for the festival.</summary>
        public int collect_event_cnt;

        public Mission[] mission_list;
    }

    public class ItemData { public int type, cnt; }
}

/// <summary>Opens the box that the player's stars have earned. The answer has its gems, and the stars as in <see cref="Tov_NetStageList"/>.</summary>
public class Tov_NetStageStarReward() : Tov_NetRequest<Tov_NetStageStarReward.ResultInfo>("user/stage/reward")
{
    public class ResultInfo { public int reward_cnt, total_star, reward_max_star, is_reward; }
}

/// <summary>
/// Plays the same stage again from the result screen. Chapters and stages count from 1, stages over the whole campaign. The server reads nothing else.
/// </summary>
public class Tov_GameStart() : Tov_NetRequest<Tov_GameStart.userData, Tov_GameStart.ResultInfo>("user/scenario/start", OnFailure.Nothing)
{
    public class userData { public int chapter_no, stage_no, mode, friend_key; }
    public class ResultInfo { public int ticket_count; public string time; }
}

/// <summary>Asks for the campaign's tickets, and when the last one came back.</summary>
public class Tov_NetTicketCheck() : Tov_NetRequest<NoData, Tov_NetTicketCheck.ResultInfo>("user/ticket/check", OnFailure.Nothing)
{
    public class ResultInfo { public int ticket_count, ticket_max_count; public string ticket_last_time, ticket_current_time; }
}

/// <summary>Asks for what the world menu shows beside each mode.</summary>
public class Tov_NetTicketTotal() : Tov_NetRequest<Tov_NetTicketTotal.ResultInfo>("user/ticket/total")
{
    public class ResultInfo
    {
        /// <summary>Tickets of the campaign, the week dungeons and the arena; plays of the first tower and of the others; tickets of the raid.</summary>
        public int stage, daily_dungeon, pvp, top_normal, top_element, raid;

        /// <summary>The player's place in the arena, and that of the player's guild in the raid.</summary>
        public int pvp_rank, raid_rank;

        /// <summary>
        /// Whether the arena and the raid are open: 0 while the player has no way into it yet. Clients also understand it as a pause between two seasons, but the
        /// game's own server makes none.
        /// </summary>
        public int pvp_open, raid_open;
    }
}

/// <summary>Takes the campaign's reward of the day. There is none, so the server refuses it.</summary>
public class Tov_NetDailyScenarioReward() : Tov_NetRequest<Tov_NetDailyScenarioReward.ResultInfo>("user/scenario/daily/reward")
{
    public class ResultInfo { public RewardData[] reward_list; }
}
