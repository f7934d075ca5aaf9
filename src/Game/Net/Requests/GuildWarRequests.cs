namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.
// Here players' levels count from 0, but those of heroes and guilds from 1, as everywhere else. Two enumerations are called WarState: Tov_GuildWarManager has
// that of a war's phases, and Tov_GuildWarUser that of a ship.

/// <summary>Asks for the coming war: who the enemy is, and which members are ready.</summary>
public class Tov_NetGuildWarMatchInfo() : Tov_NetRequest<Tov_NetGuildWarMatchInfo.ResultInfo>("user/guild_war/standby_info")
{
    public class ResultInfo
    {
        public MatchData? match;
        public MemberData[] member_list;

        /// <summary>How many ships the enemy has.</summary>
        public int enemy_cnt;

        /// <summary>The phase, as <see cref="Tov_GuildWarManager.WarState"/> numbers it.</summary>
        public int guild_war_status;

        /// <summary>Whether the player has seen the announcement of this war.</summary>
        public int pop_confirm1;

        /// <summary>Start and end of the phase.</summary>
        public string guild_war_start_dt, guild_war_end_dt;
    }

    /// <summary><c>is_slot</c> says whether the member's war squad is full.</summary>
    public class MemberData { public int user_key; public string name; public int lv, is_slot; }
}

/// <summary>Asks how the last war ended, until the player has seen it.</summary>
public class Tov_NetGuildWarEndResult() : Tov_NetRequest<Tov_NetGuildWarEndResult.ResultInfo>("user/guild_war/season/result")
{
    public class ResultInfo
    {
        public MatchData? match;
        public string mvp_nick_name;

        /// <summary>What the best player of the guild got, and who it is.</summary>
        public int mvp_reward_type, mvp_reward_cnt, mvp_user_key;

        /// <summary>The points that the player has scored for the guild.</summary>
        public int my_point;

        /// <summary>Ships that each side has sunk and lost.</summary>
        public int my_kill_cnt, my_defeat_cnt, enemy_kill_cnt, enemy_defeat_cnt;

        /// <summary>What the player got, with the counts at the end. It came by mail.</summary>
        public int reward_type_1, reward_type_2, reward_type_3, reward_cnt_1, reward_cnt_2, reward_cnt_3;
    }
}

/// <summary>Asks for a member of the player's guild, with the member's war squad.</summary>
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

/// <summary>Says that the player has seen a notice. The <c>type</c> is a <see cref="WarNotice"/>.</summary>
public class Tov_NetGuildWarPopupConfirm() : Tov_NetRequest<Tov_NetGuildWarPopupConfirm.userData, NoData>("user/guild_war/popup/confirm")
{
    public class userData { public int season_idx, guild_key, type; }
}

/// <summary>Asks for everything that the war's map shows. The map asks every few seconds.</summary>
public class Tov_NetGuildWarFieldInfo() : Tov_NetRequest<Tov_NetGuildWarFieldInfo.ResultInfo>("user/guild_war/field_info")
{
    public class ResultInfo
    {
        public MatchData? match;
        public EnemyData[] enemy_list;
        public PlayerData[] player_list;

        /// <summary>The cards that float on the sea.</summary>
        public EventData[] event_pos_list;

        /// <summary>The newest line first.</summary>
        public LogData[] log_list;

        /// <summary>Whether the player has seen that the war has begun.</summary>
        public int pop_confirm2;

        /// <summary>The cards that help the player, by their ids in table GuildWarEventData.</summary>
        public int[] my_event_list;

        /// <summary>
        /// What the player's last move has found, as a row of table GuildWarMoveEventData, whose row 1 means nothing. It is 0 after a move to a card, and once
        /// the player has seen the find.
        /// </summary>
        public int item_event_tid;

        /// <summary>When the war ends.</summary>
        public string end_date;

        /// <summary>How often the player has paid gems to end a repair and to end a move.</summary>
        public int revival_use_cnt, move_use_cnt;

        /// <summary>Fuel: what there is, what there can be, and how often the player has bought it.</summary>
        public int ticket_cnt, max_ticket, ticket_use_cnt;

        /// <summary>When the next fuel comes.</summary>
        public string ticket_dt;
    }

    /// <summary>A ship of the other side, on the cell where it is now.</summary>
    public class EnemyData
    {
        public string name;
        public int user_key, lv, battle_point, pos_x, pos_y;

        /// <summary>What the ship does, as <see cref="Tov_GuildWarUser.WarState"/> numbers it.</summary>
        public int state;

        /// <summary>How often it was sunk, and how many heroes of its squad have fallen.</summary>
        public int die_cnt, die_slot_cnt;
    }

    /// <summary>A ship of the player's side.</summary>
    public class PlayerData
    {
        public int user_key;
        public string name;
        public int lv, battle_point;

        /// <summary>The cell where the ship lies, or from which it has set out, and the cell to which it sails.</summary>
        public int pos_x, pos_y, move_x, move_y;

        /// <summary>The cells through which it sails, without the first one.</summary>
        public PathData[]? move_path;

        public int score;

        /// <summary>What the ship does, as <see cref="Tov_GuildWarUser.WarState"/> numbers it.</summary>
        public int action_state;

        /// <summary>The player whom it attacks; 0 for nobody.</summary>
        public int battle_user_key;

        public string action_start_dt, action_end_dt;

        /// <summary>Whether the player wants to be reminded when the ship is repaired. Only the row of the player who asks tells it.</summary>
        public int push_notice;
    }

    /// <summary>
    /// A card on the sea. <c>tid</c> is its id in table GuildWarEventData, and <c>user_key</c> whoever has found it, or 0 while it floats.
    /// </summary>
    public class EventData { public int x, y, tid, user_key; }

    public class LogData
    {
        /// <summary>A <see cref="Tov_GuildWarLog.ActionType"/>.</summary>
        public int action_type;

        public int act_user_key;
        public string act_user_name, target_user_name;

        /// <summary>The points of a fight, or the id of a card.</summary>
        public int action_param;

        public string create_date;
    }

    public class PathData { public int x, y; }
}

/// <summary>
/// Asks for the same sea as the other side sees it: <c>player_list</c> has the enemy's ships, and <c>enemy_list</c> ours. Here every ship stands on the cell
/// where it is now, even if it sails.
/// </summary>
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

/// <summary>Sails the player's ship to another cell.</summary>
public class Tov_NetGuildWarMove2() : Tov_NetRequest<Tov_NetGuildWarMove2.userData, Tov_NetGuildWarMove2.ResultInfo>("user/guild_war/move")
{
    public class userData { public int target_x, target_y; }

    public class ResultInfo
    {
        /// <summary>The fuel that is left, and what the move took.</summary>
        public int now_ticket, sub_ticket;

        /// <summary>
        /// A move finds either a card or some other thing. For a thing the first number is 1, and the second its row in table GuildWarMoveEventData, whose row
        /// 1 means nothing. For a card both are 0.
        /// </summary>
        public int item_event_find_cnt, item_event_tid;

        /// <summary>The id of a card that was found; 0 for none.</summary>
        public int card_event_tid;

        public int move_x, move_y;
    }
}

/// <summary>Asks for an enemy and the squad that defends the ship.</summary>
public class Tov_NetGuildWarUserInfo()
    : Tov_NetRequest<Tov_NetGuildWarUserInfo.userData, Tov_NetGuildWarUserInfo.ResultInfo>("user/guild_war/enemy/info")
{
    public class userData { public int target_user_key; }
    public class ResultInfo { public InfoData? enemy; }

    public class InfoData
    {
        public int user_key;
        public string name;
        public int profile;

        /// <summary>What the ship does, as <see cref="Tov_GuildWarUser.WarState"/> numbers it.</summary>
        public int state;

        /// <summary>Whether the hero in each place of the squad has fallen, and fights no more until the ship is repaired.</summary>
        public int is_dead_slot_1, is_dead_slot_2, is_dead_slot_3, is_dead_slot_4, is_dead_slot_5;

        public UserGeneralData[] general_list;
        public UserEquipData[] equip_list;

        /// <summary>The levels of the player's lanterns.</summary>
        public int fire_point, light_point, water_point, dark_point;
    }
}

/// <summary>Buys a shortcut for gems.</summary>
public class Tov_NetGuildWarReduceItem()
    : Tov_NetRequest<Tov_NetGuildWarReduceItem.userData, Tov_NetGuildWarReduceItem.ResultInfo>("user/guild_war/cash")
{
    public class userData
    {
        /// <summary>A <see cref="WarShortcut"/>, but counted from 1.</summary>
        public int type;
    }

    public class ResultInfo
    {
        public string action_end_dt, action_start_dt;

        /// <summary>The item that paid, the price, and what is left.</summary>
        public int type_money, need_money, now_money;

        /// <summary>The fuel that is left is <c>now_ticket</c>. The others are the numbers of <see cref="Tov_NetGuildWarFieldInfo"/>.</summary>
        public int revival_use_cnt, move_use_cnt, now_ticket, ticket_use_cnt;
    }
}

/// <summary>Turns the reminder of a finished repair on, or off if it was on. The server doesn't read the <c>type</c>.</summary>
public class Tov_NetGuildWarPushOnOff()
    : Tov_NetRequest<Tov_NetGuildWarPushOnOff.userData, Tov_NetGuildWarPushOnOff.ResultInfo>("user/guild_war/push/onoff")
{
    public class userData { public int type; }
    public class ResultInfo { public int push_notice; }
}

/// <summary>Attacks an enemy's ship that lies beside the player's.</summary>
public class Tov_NetGuildWarBattleStart() : Tov_NetRequest<Tov_NetGuildWarBattleStart.userData, NoData>("user/guild_war/attack/start")
{
    public class userData { public int target_user_key; }
}

/// <summary>
/// Reports the end of an attack. Stars above 0 are a victory, and <c>code</c> is its <see cref="VictoryProof"/>. The fallen enemies are named by their
/// slots, from 1.
/// </summary>
public class Tov_NetGuildWarBattleEnd()
    : Tov_NetRequest<Tov_NetGuildWarBattleEnd.userData, Tov_NetGuildWarBattleEnd.ResultInfo>("user/guild_war/attack/end")
{
    public class userData { public int star, code; public int[] die_slot_list; }

    public class ResultInfo
    {
        /// <summary>What the player's ship does now: it stands, or it is sunk.</summary>
        public int state;

        /// <summary>The guild's score.</summary>
        public int total;

        /// <summary>Points for heroes and ship, and a bonus for victories in a row.</summary>
        public int add_point, win_point;

        /// <summary>Victories in a row.</summary>
        public int hit_cnt;

        /// <summary>How many cards helped.</summary>
        public int event_apply;
    }
}
