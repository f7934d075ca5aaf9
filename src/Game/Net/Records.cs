namespace Hollin.TovRPG;

// Records that several answers share. Levels count from 1 here and from 0 in the client. A flag is set if it is above 0.

/// <summary>One copy of a hero, of the player or of somebody else.</summary>
public record UserGeneralData
{
    /// <summary>The hero's id.</summary>
    public int general_key;

    /// <summary>The key of this copy.</summary>
    public int user_general_idx;

    public int user_general_rare, user_general_grade, user_general_lv, user_general_lv_exp, user_general_reinforce, user_general_reinforce_exp;
    public int user_general_skill_lv, user_general_skill_lv_exp, user_general_passive_lv, user_general_overpower;
    public int is_lock, is_new;

    /// <summary>A flag for a hero who gets a special entrance when drawn or combined.</summary>
    public int is_hot;

    public int is_slot, is_pvp_slot, is_top_slot, is_top_fire_slot, is_top_light_slot, is_top_water_slot, is_top_dark_slot;
    public int is_daily_dungeon_slot, is_force_dungeon_slot, is_limit_pvp_slot, is_explore, is_guild_war_slot;

    /// <summary>The keys of the pieces that the hero wears. 0 or less is none.</summary>
    public int item_slot_01, item_slot_02, item_slot_03, item_slot_04;

    public int battle_point;
    public float top_health;

    /// <summary>The date of release of a hero who is a prisoner. Any text, even an empty one, makes the hero one.</summary>
    public string? prison_release_date;

    /// <summary>The level bands of an opponent's old friends, -1 for none. Only opponents have it.</summary>
    public int[] relation;
}

/// <summary>One piece of equipment.</summary>
public record UserEquipData
{
    public int idx, user_key, equip_tid, element, is_lock;

    /// <summary>The key of the hero who wears the piece.</summary>
    public int is_slot;

    /// <summary>The piece's level.</summary>
    public int reinforce;

    public float option_basic, option_basic2, option_01, option_02, option_03, option_04, option_05;
    public int is_new;
}

public class UserItemData { public int item_key, item_count; }

public class UserMaterialData { public int piece_key, piece_count; }

public class UserTreasureData
{
    public int treasure_key, idx, reinforce, is_lock, is_slot;
    public float option_basic, option_01, option_02, option_03, option_04, option_05;
    public int is_new;
}

/// <summary>
/// One squad. Its number tells the mode: 1 to 3 campaign, 10 arena, 11 limit battle, 12 week dungeon, 13 guild raid, 14 to 18 towers, 19 guild war.
/// </summary>
public class UserGeneralSlotData
{
    public int group_no;

    /// <summary>The keys of the heroes. A number below 0 is an empty slot.</summary>
    public int slot_1, slot_2, slot_3, slot_4, slot_5;

    public int battle_point;
}

/// <summary>A squad to save.</summary>
public class SlotGroupData { public int slot_1, slot_2, slot_3, slot_4, slot_5, group_no; }

public class UserBattleData
{
    public int user_key;
    public string nickname;
    public int battle_count, battle_max_count, pvp_point, search_count, search_key, season_reward, total, win, lose, score, tier, rank, last_rank, guild_key;
    public string guild_name;
    public int ticket_event, ticket_event_status_01, ticket_event_status_02;
}

/// <summary>One expedition. Its mode counts from 1.</summary>
public class UserExploreInfo
{
    public int idx, chapter_no, mode, type, general_key_1, general_key_2, general_key_3;
    public int reward_type_1, reward_type_2, reward_type_3, reward_cnt_1, reward_cnt_2, reward_cnt_3;

    /// <summary>The time at which the heroes are back.</summary>
    public string reward_date;

    /// <summary>The expedition's state: 0 at home, 1 away, 2 back with a reward.</summary>
    public int reward_status;
}

public class UserForceDungeonData
{
    public int user_key;
    public string nickname;
    public int ticket, ticket_max_count, total, score, rank, current_rank, last_rank;
}

public class UserGuildData
{
    public int guild_key, mark, flag, lv, exp, rank, member_cnt;

    /// <summary>How players join: 0 after the master has agreed, anything else at once.</summary>
    public int open;

    public int battle_point, total_score, master_user_key;
    public string name, msg;
}

public class UserGuildMemberData
{
    public string name;
    public int user_key, profile, lv;

    /// <summary>The member's place in the guild: 0 master, 1 deputy, 2 member.</summary>
    public int grade;

    public int point, battle_point, score, money, is_connect;
    public string recent_time;
}

/// <summary>The two guilds of a war.</summary>
public class MatchData
{
    public int idx, season_idx, match_group_no, enemy_guild_key, enemy_flag, enemy_mark;
    public string enemy_name;
    public int enemy_lv, enemy_score, enemy_bp, my_guild_key, my_flag, my_mark;
    public string my_name;
    public int my_lv, my_score, my_bp, winner_guild_key;
}

/// <summary>An item's id and its count.</summary>
public class RewardData { public int cnt, type; }

/// <summary>Progress of a mission in a battle. The list is 1 for daily, 2 for weekly and 3 for continuing missions.</summary>
public class Mission { public int type, idx, cnt, lap; }

public class NoticeData { public int idx, msg_type; public string msg, start_time, end_time; }

public class UserTrophyData { public int trophy_type, season, rank; public string reg_time; }

public class SoldierInfoData { public int idx, user_key, type, level, count; }

public class SoldierData
{
    public int fee, lv;
    public Total? total;
    public Options? nextOption;

    public class Total { public int total_atk, total_defence, total_health, total_costume, total_slot; }
    public class Options { public Option? option_01, option_02; }
    public class Option { public int option_type, option_measure; }
}
