namespace Hollin.TovRPG;

/// <summary>Asks how the next war stands before it begins.</summary>
public class Tov_NetGuildWarMatchInfo() : Tov_NetRequest<Tov_NetGuildWarMatchInfo.ResultInfo>("user/guild_war/standby_info")
{
    public class ResultInfo
    {
        public MatchData? match;
        public MemberData[] member_list;
        public int enemy_cnt, guild_war_status, pop_confirm1;
        public string guild_war_start_dt, guild_war_end_dt;
    }

    public class MemberData { public int user_key; public string name; public int lv, is_slot; }
}

/// <summary>Asks how the last war ended, and what it brought.</summary>
public class Tov_NetGuildWarEndResult() : Tov_NetRequest<Tov_NetGuildWarEndResult.ResultInfo>("user/guild_war/season/result")
{
    public class ResultInfo
    {
        public MatchData? match;
        public string mvp_nick_name;
        public int mvp_reward_type, mvp_reward_cnt, mvp_user_key, my_kill_cnt, my_defeat_cnt, enemy_kill_cnt, enemy_defeat_cnt,
            reward_type_1, reward_type_2, reward_type_3, reward_cnt_1, reward_cnt_2, reward_cnt_3;
    }
}

/// <summary>Asks for the squad with which a member goes to war.</summary>
public class Tov_NetGuildWarPlayerInfo()
    : Tov_NetRequest<Tov_NetGuildWarPlayerInfo.userData, Tov_NetGuildWarPlayerInfo.ResultInfo>("user/guild_war/player/info")
{
    public class userData { public int target_user_key; }

    public class ResultInfo
    {
        public string name;
        public int profile;
        public UserGeneralData[] general_list;
        public UserEquipData[] equip_list;
        public int lv, user_key, battle_point;
    }
}

/// <summary>Says that the player has seen a notice: 1 that the war is near, 2 its start, 3 the result of the season, 4 an event card, 5 a field event.</summary>
public class Tov_NetGuildWarPopupConfirm() : Tov_NetRequest<Tov_NetGuildWarPopupConfirm.userData, NoData>("user/guild_war/popup/confirm")
{
    public class userData { public int season_idx, guild_key, type; }
}

/// <summary>Asks for everything on the sea.</summary>
public class Tov_NetGuildWarFieldInfo() : Tov_NetRequest<Tov_NetGuildWarFieldInfo.ResultInfo>("user/guild_war/field_info")
{
    public class ResultInfo
    {
        public MatchData? match;
        public EnemyData[] enemy_list;
        public PlayerData[] player_list;
        public EventData[] event_pos_list;
        public LogData[] log_list;
        public int pop_confirm2;
        public int[] my_event_list;
        public int item_event_tid;
        public string end_date;
        public int revival_use_cnt, move_use_cnt, ticket_cnt, max_ticket, ticket_use_cnt;
        public string ticket_dt;
    }

    /// <summary><c>die_cnt</c> says how often the ship was sunk, and <c>die_slot_cnt</c> how many of its heroes have fallen.</summary>
    public class EnemyData { public string name; public int user_key, lv, battle_point, pos_x, pos_y, state, die_cnt, die_slot_cnt; }

    public class PlayerData
    {
        public int user_key;
        public string name;
        public int lv, battle_point, pos_x, pos_y, move_x, move_y;
        public PathData[]? move_path;
        public int score, action_state, battle_user_key;
        public string action_start_dt, action_end_dt;
        public int push_notice;
    }

    public class EventData { public int x, y, tid, user_key; }

    public class LogData
    {
        public int action_type, act_user_key;
        public string act_user_name, target_user_name;
        public int action_param;
        public string create_date;
    }

    public class PathData { public int x, y; }
}

/// <summary>Asks for the sea as the enemy sees it, with their ships as the players.</summary>
public class Tov_NetGuildWarEnemyFieldInfo() : Tov_NetRequest<Tov_NetGuildWarEnemyFieldInfo.ResultInfo>("user/guild_war/enemy/field_info")
{
    public class ResultInfo
    {
        public MatchData? match;
        public Tov_NetGuildWarFieldInfo.EnemyData[] enemy_list;
        public Tov_NetGuildWarFieldInfo.PlayerData[] player_list;
        public Tov_NetGuildWarFieldInfo.EventData[] event_pos_list;
        public string end_date;
    }
}

/// <summary>Sends the player's ship to a cell. The answer tells what it will find there.</summary>
public class Tov_NetGuildWarMove2() : Tov_NetRequest<Tov_NetGuildWarMove2.userData, Tov_NetGuildWarMove2.ResultInfo>("user/guild_war/move")
{
    public class userData { public int target_x, target_y; }
    /// <summary>Tickets are the ship's fuel. <c>item_event_tid</c> is what drifts there, and <c>card_event_tid</c> the card.</summary>
    public class ResultInfo { public int now_ticket, sub_ticket, item_event_find_cnt, item_event_tid, card_event_tid, move_x, move_y; }
}

/// <summary>Asks for the squad on an enemy's ship.</summary>
public class Tov_NetGuildWarUserInfo()
    : Tov_NetRequest<Tov_NetGuildWarUserInfo.userData, Tov_NetGuildWarUserInfo.ResultInfo>("user/guild_war/enemy/info")
{
    public class userData { public int target_user_key; }
    public class ResultInfo { public InfoData? enemy; }

    public class InfoData
    {
        public int user_key;
        public string name;
        public int profile, state, is_dead_slot_1, is_dead_slot_2, is_dead_slot_3, is_dead_slot_4, is_dead_slot_5;
        public UserGeneralData[] general_list;
        public UserEquipData[] equip_list;
        public int fire_point, light_point, water_point, dark_point;
    }
}

/// <summary>Buys a shortcut for gems: 1 shortens the move, 2 shortens the repair, 3 buys fuel.</summary>
public class Tov_NetGuildWarReduceItem()
    : Tov_NetRequest<Tov_NetGuildWarReduceItem.userData, Tov_NetGuildWarReduceItem.ResultInfo>("user/guild_war/cash")
{
    public class userData { public int type; }

    public class ResultInfo
    {
        public string action_end_dt, action_start_dt;
        public int type_money, need_money, now_money, revival_use_cnt, move_use_cnt, now_ticket, ticket_use_cnt;
    }
}

/// <summary>Switches the message on or off that comes when the player's sunk ship is repaired.</summary>
public class Tov_NetGuildWarPushOnOff()
    : Tov_NetRequest<Tov_NetGuildWarPushOnOff.userData, Tov_NetGuildWarPushOnOff.ResultInfo>("user/guild_war/push/onoff")
{
    public class userData { public int type; }
    public class ResultInfo { public int push_notice; }
}

/// <summary>Attacks a ship.</summary>
public class Tov_NetGuildWarBattleStart() : Tov_NetRequest<Tov_NetGuildWarBattleStart.userData, NoData>("user/guild_war/attack/start")
{
    public class userData { public int target_user_key; }
}

/// <summary>Reports the end of an attack. It names the fallen enemies by their slots, counted from 1.</summary>
public class Tov_NetGuildWarBattleEnd()
    : Tov_NetRequest<Tov_NetGuildWarBattleEnd.userData, Tov_NetGuildWarBattleEnd.ResultInfo>("user/guild_war/attack/end")
{
    public class userData { public int star, code; public int[] die_slot_list; }
    /// <summary><c>hit_cnt</c> counts the victories in a row, and <c>event_apply</c> the cards that have helped.</summary>
    public class ResultInfo { public int state, total, add_point, win_point, hit_cnt, event_apply; }
}
