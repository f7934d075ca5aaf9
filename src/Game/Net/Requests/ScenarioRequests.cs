namespace Hollin.TovRPG;

/// <summary>Asks for the cleared stages. They come without gaps, so the one after the last entry is next. A stage's id is its index in the campaign plus 1.</summary>
public class Tov_NetStageList() : Tov_NetRequest<NoData, Tov_NetStageList.ResultInfo>("user/stage/list")
{
    /// <summary><c>reward_max_star</c> is the number of stars for the next box, and <c>is_reward</c> is 1 when it can be opened.</summary>
    public class ResultInfo
    {
        public int last_stage_tid;
        public StagData[] stage_list;
        public int daily_reward_cnt, daily_reward, play_cnt, max_play, total_star, reward_max_star, is_reward;
    }

    public class StagData { public int stage_tid, clear_cnt, clear_star, clear_time; }
}

/// <summary>Starts a stage. Squads count from 1, and the time comes as seconds since 1970, written as text.</summary>
public class Tov_NetStageStart() : Tov_NetRequest<Tov_NetStageStart.userData, Tov_NetStageStart.ResultInfo>("user/stage/start")
{
    public class userData { public int stage_tid, slot; }
    public class ResultInfo { public int user_ticket; public string time; }
}

/// <summary>Reports the end of a stage. The time is the check value of a won battle and 0 for a lost one.</summary>
public class Tov_NetStageEnd() : Tov_NetRequest<Tov_NetStageEnd.userData, Tov_NetStageEnd.ResultInfo>("user/stage/end")
{
    public class userData { public int stage_tid, time, gold, slot, clear_status; public ItemData[] item; public Mission[] mission; }

    public class ResultInfo
    {
        public int char_lv;
        public long char_exp;
        public int max_ticket, reward_char_exp, reward_general_exp, reward_gold, reward_guild_pt, reward_stone, first_type, first_cnt,
            collect_event_cnt;
        public Mission[] mission_list;
    }

    public class ItemData { public int type, cnt; }
}

/// <summary>Opens the box that the player's stars have earned.</summary>
public class Tov_NetStageStarReward() : Tov_NetRequest<Tov_NetStageStarReward.ResultInfo>("user/stage/reward")
{
    public class ResultInfo { public int reward_cnt, total_star, reward_max_star, is_reward; }
}

/// <summary>Plays the same stage again from the result screen.</summary>
public class Tov_GameStart() : Tov_NetRequest<Tov_GameStart.userData, Tov_GameStart.ResultInfo>("user/scenario/start", OnFailure.Nothing)
{
    public class userData { public int chapter_no, stage_no, mode, friend_key; }
    public class ResultInfo { public int ticket_count; public string time; }
}

/// <summary>Asks for the campaign's tickets.</summary>
public class Tov_NetTicketCheck() : Tov_NetRequest<NoData, Tov_NetTicketCheck.ResultInfo>("user/ticket/check", OnFailure.Nothing)
{
    public class ResultInfo { public int ticket_count, ticket_max_count; public string ticket_last_time, ticket_current_time; }
}

/// <summary>Asks for what the world menu shows beside each mode.</summary>
public class Tov_NetTicketTotal() : Tov_NetRequest<Tov_NetTicketTotal.ResultInfo>("user/ticket/total")
{
    /// <summary>The first six are tickets, then come the player's ranks. The last two are 1 when the player can play there.</summary>
    public class ResultInfo
    {
        public int stage, daily_dungeon, pvp, top_normal, top_element, raid, pvp_rank, raid_rank, pvp_open, raid_open;
    }
}

/// <summary>Asks for a daily reward of the campaign. There is none, so the server always refuses.</summary>
public class Tov_NetDailyScenarioReward() : Tov_NetRequest<Tov_NetDailyScenarioReward.ResultInfo>("user/scenario/daily/reward")
{
    public class ResultInfo { public RewardData[] reward_list; }
}

/// <summary>Takes the encore of the tour's stop.</summary>
public class Tov_NetContinueBonusReward() : Tov_NetRequest<Tov_NetContinueBonusReward.ResultInfo>("user/continue/free/reward")
{
    public class ResultInfo { public int now_reward_step, next_step, cash_reward_step; }
}

/// <summary>Asks for the rewards of the newcomers' stars.</summary>
public class Tov_NetNewbieMissionList() : Tov_NetRequest<Tov_NetNewbieMissionList.ResultInfo>("user/scenario/star/event/list")
{
    public class ResultInfo { public StarEventMissionData[] ScenarioStarEvent; }
    public class StarEventMissionData { public int idx, reward; }
}

/// <summary>Takes a reward of the newcomers' stars.</summary>
public class Tov_NetNewbieMissionGetReward() : Tov_NetRequest<Tov_NetNewbieMissionGetReward.userData, NoData>("user/scenario/star/event/reward")
{
    public class userData { public int idx; }
}
