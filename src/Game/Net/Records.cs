namespace Hollin.TovRPG;

// Records that several answers share. The rules for their fields stand at Tov_NetRequest. Levels of players and heroes count from 1 here, while the client
// counts them from 0. Where something counts otherwise, its field says so.

/// <summary>One copy of a hero, the player's or another one's.</summary>
public record UserGeneralData
{
    /// <summary>The hero's id in the tables.</summary>
    public int general_key;

    /// <summary>The key of this copy.</summary>
    public int user_general_idx;

    /// <summary>Rarity, from 0.</summary>
    public int user_general_rare;

    /// <summary>The stars, counted from 0.</summary>
    public int user_general_grade;

    /// <summary>The level, and all experience since the first one.</summary>
    public int user_general_lv, user_general_lv_exp;

    /// <summary>Nothing fills or reads these two.</summary>
    public int user_general_reinforce, user_general_reinforce_exp;

    /// <summary>The level of the hero's own skill. It is the same as the grade, so it counts from 0.</summary>
    public int user_general_skill_lv;

    /// <summary>Nothing fills or reads it.</summary>
    public int user_general_skill_lv_exp;

    /// <summary>Always 1, and nothing uses it: in battle the grade is the level of the passive skills too.</summary>
    public int user_general_passive_lv;

    /// <summary>The overpower steps taken.</summary>
    public int user_general_overpower;

    public int is_lock, is_new;

    /// <summary>Whether the hero is so rare that it makes an entrance of its own when the player gets it.</summary>
    public int is_hot;

    /// <summary>Whether the hero stands in a squad of the campaign; the next ones say the same of the other modes.</summary>
    public int is_slot;

    public int is_pvp_slot, is_top_slot, is_top_fire_slot, is_top_light_slot, is_top_water_slot, is_top_dark_slot;
    public int is_daily_dungeon_slot, is_force_dungeon_slot, is_limit_pvp_slot;

    /// <summary>Whether the hero is away on an expedition.</summary>
    public int is_explore;

    public int is_guild_war_slot;

    /// <summary>Keys of the equipment worn; 0 or less is nothing.</summary>
    public int item_slot_01, item_slot_02, item_slot_03, item_slot_04;

    /// <summary>The hero's strength with all equipment and bonuses.</summary>
    public int battle_point;

    /// <summary>Nothing fills or reads it.</summary>
    public float top_health;

    /// <summary>
    /// When a captured hero is free again. Any text, even an empty one, makes the hero a prisoner. No hero is one, so the server leaves it out.
    /// </summary>
    public string? prison_release_date;

    /// <summary>
    /// The level band of each of the hero's old friends, or -1 where the player has no such friend. Only heroes of other players have it.
    /// </summary>
    public int[] relation;
}

/// <summary>One piece of equipment.</summary>
public record UserEquipData
{
    /// <summary>The key of this piece.</summary>
    public int idx;

    public int user_key;

    /// <summary>The id of its kind in the tables.</summary>
    public int equip_tid;

    /// <summary>The element: 0 fire, 1 light, 2 water, 3 dark.</summary>
    public int element;

    public int is_lock;

    /// <summary>The key of the hero who wears it, or 0 if nobody does.</summary>
    public int is_slot;

    /// <summary>The level. It counts from 0 here too.</summary>
    public int reinforce;

    /// <summary>The base options, and then the values of up to five extra ones.</summary>
    public float option_basic, option_basic2, option_01, option_02, option_03, option_04, option_05;
    public int is_new;
}

/// <summary>An item by its id, and how many.</summary>
public class UserItemData { public int item_key, item_count; }

// Two older forms of materials and equipment. The lists that could hold them are always empty.
public class UserMaterialData { public int piece_key, piece_count; }

public class UserTreasureData
{
    public int treasure_key, idx, reinforce, is_lock, is_slot;
    public float option_basic, option_01, option_02, option_03, option_04, option_05;
    public int is_new;
}

/// <summary>One squad.</summary>
public class UserGeneralSlotData
{
    /// <summary>A <see cref="SquadNumber"/>.</summary>
    public int group_no;

    /// <summary>Keys of heroes; below 0 is an empty slot.</summary>
    public int slot_1, slot_2, slot_3, slot_4, slot_5;

    public int battle_point;
}

/// <summary>A squad to save. An empty slot is 0 here.</summary>
public class SlotGroupData { public int slot_1, slot_2, slot_3, slot_4, slot_5, group_no; }

/// <summary>The player's standing in the arena, as the wire describes it. No answer has it, and nothing reads it.</summary>
public class UserBattleData
{
    public int user_key;
    public string nickname;
    public int battle_count, battle_max_count, pvp_point, search_count, search_key, season_reward, total, win, lose, score, tier, rank, last_rank, guild_key;
    public string guild_name;
    public int ticket_event, ticket_event_status_01, ticket_event_status_02;
}

/// <summary>One expedition.</summary>
public class UserExploreInfo
{
    /// <summary>The expedition's key. It is the chapter's number, since only one expedition at a time goes through each chapter.</summary>
    public int idx;

    /// <summary>The chapter, counted from 1.</summary>
    public int chapter_no;

    /// <summary>Always 1.</summary>
    public int mode;

    /// <summary>Which of the chapter's rows in <see cref="ExploreData"/> it is, from 1.</summary>
    public int type;

    /// <summary>Keys of the player's heroes; 0 for an empty place.</summary>
    public int general_key_1, general_key_2, general_key_3;

    /// <summary>The items that the heroes bring, with their counts below; 0 for none.</summary>
    public int reward_type_1, reward_type_2, reward_type_3, reward_cnt_1, reward_cnt_2, reward_cnt_3;

    /// <summary>When the heroes are back.</summary>
    public string reward_date;

    /// <summary>Where the heroes are: 0 at home, 1 away, 2 back with a reward.</summary>
    public int reward_status;
}

/// <summary>The player's standing in the raid, as the wire describes it. No answer has it, and nothing reads it.</summary>
public class UserForceDungeonData
{
    public int user_key;
    public string nickname;
    public int ticket, ticket_max_count, total, score, rank, current_rank, last_rank;
}

/// <summary>One guild.</summary>
public class UserGuildData
{
    public int guild_key;

    /// <summary>Numbers of the pictures, from 0.</summary>
    public int mark, flag;

    /// <summary>The level, and all points of its members.</summary>
    public int lv, exp;

    /// <summary>The guild's place among all guilds, from 1.</summary>
    public int rank;

    public int member_cnt;

    /// <summary>How players join: 0 asks the master first, any other number lets them in at once.</summary>
    public int open;

    /// <summary>The strength of all members together.</summary>
    public int battle_point;

    /// <summary>The raid score of the season, in hundredths.</summary>
    public int total_score;

    public int master_user_key;

    /// <summary>The guild's name, and its notice.</summary>
    public string name, msg;
}

/// <summary>One member of a guild.</summary>
public class UserGuildMemberData
{
    public string name;
    public int user_key;

    /// <summary>The portrait: a hero's id, or the number of one of the portraits that everybody may choose.</summary>
    public int profile;

    public int lv;

    /// <summary>The rank in the guild: 0 master, 1 deputy, 2 member.</summary>
    public int grade;

    /// <summary>What the member has brought the guild.</summary>
    public int point;

    public int battle_point;

    /// <summary>The member's raid score of the season, in hundredths.</summary>
    public int score;

    /// <summary>Nothing fills or reads it.</summary>
    public int money;

    /// <summary>Whether the member is online now.</summary>
    public int is_connect;

    /// <summary>When the member was last seen.</summary>
    public string recent_time;
}

/// <summary>
/// The two guilds of a war. <c>_lv</c> is a guild's level, counted from 1, and <c>_bp</c> the strength of a whole fleet. <c>winner_guild_key</c> is 0 as long
/// as the war goes on.
/// </summary>
public class MatchData
{
    public int idx, season_idx, match_group_no, enemy_guild_key, enemy_flag, enemy_mark;
    public string enemy_name;
    public int enemy_lv, enemy_score, enemy_bp, my_guild_key, my_flag, my_mark;
    public string my_name;
    public int my_lv, my_score, my_bp, winner_guild_key;
}

/// <summary>A reward: the item's id, and how many of it.</summary>
public class RewardData { public int cnt, type; }

/// <summary>Progress of a mission. A battle's report says what was done in it, and the answer says how the mission stands now.</summary>
public class Mission
{
    /// <summary>The mission's list, a <see cref="MissionType"/>.</summary>
    public int type;

    /// <summary>The mission, from 1.</summary>
    public int idx;

    /// <summary>How often its task was done. For a tower's floor it is the floor's number.</summary>
    public int cnt;

    /// <summary>1 for a tower's floor. The server doesn't read it.</summary>
    public int lap;
}

/// <summary>A notice for all players.</summary>
public class NoticeData
{
    /// <summary>Values of <see cref="msg_type"/>: a line that runs through the lobby, and the news of a version, which open as a popup.</summary>
    public const int Line = 1, Popup = 3;

    public int idx, msg_type;
    public string msg, start_time, end_time;
}

/// <summary>
/// A trophy in the player's cabinet: for a place in a season (type 0 the arena, 4 the limit battle), or for a cleared chapter (type 5). A chapter's trophy has
/// the chapter's number as its season, and its metal as its rank: 1 gold, 2 silver, 3 bronze.
/// </summary>
public class UserTrophyData { public int trophy_type, season, rank; public string reg_time; }

// The player's soldiers, as the wire describes them. No answer has them, and nothing reads them.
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
