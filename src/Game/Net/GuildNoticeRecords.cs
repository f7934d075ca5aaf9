namespace Hollin.TovRPG;

// Records of the wire for a guild village's notices, and for a second way to found a guild and to remove a member. Nothing sends or reads them, but what
// has a name on the wire keeps it. The numbers v0 to v20 are spare.

public class Tov_GuildMsgData { public int code; }

public class Tov_GuildMsgData_Join : Tov_GuildMsgData
{
    public int user_key;
    public string nickname;
    public int level, house_position, house_state, house_level;
}

public class Tov_GuildMsgData_Withdraw : Tov_GuildMsgData { public int user_key; public string nickname; public int level, house_position; }

public class Tov_GuildMsgData_Kickout : Tov_GuildMsgData_Withdraw;

public class Tov_GuildMsgData_Apoint : Tov_GuildMsgData { public int user_key; public string nickname; public int level; }

public class Tov_GuildMsgData_Dismiss : Tov_GuildMsgData_Apoint;

public class Tov_GuildMsgData_Build : Tov_GuildMsgData { public int user_key, house_position, house_state, house_level; }

public class Tov_GuildMsgData_BuildComplete : Tov_GuildMsgData_Build;

public class Tov_GuildMsgData_Instance : Tov_GuildMsgData_Build;

public class Tov_GuildMsgData_Expand : Tov_GuildMsgData_Build { public int guild_coin; }

public class Tov_GuildMsgData_Purchase : Tov_GuildMsgData { public int user_key; public string nickname; public int item_key, guild_coin; }

public class Tov_GuildMsgData_Buff : Tov_GuildMsgData { public int user_key, buff_type; public string end_time; public int guild_coin; }

public class Tov_GuildMsgData_BuffComp : Tov_GuildMsgData { public int user_key, buff_type, end_time, guild_coin; }

public class Tov_GuildMsgData_Levelup : Tov_GuildMsgData { public int guild_level; }

public class GuildData
{
    public int guild_key;
    public string guild_name;
    public int join_term, mark_num, flag_num;
    public string guild_explain;
    public int guild_lv, guild_coin, total_exp, weekly_exp, master_key, member_count_now, member_count_max;
    public string village, create_dt;
    public int last_rank, v0, v1, v2, v3, v4, v5, v6, v7, v8, v9, v10, v11, v12, v13, v14, v15, v16, v17, v18, v19, v20;
}

public class GuildMemberData
{
    public int guild_key, user_key;
    public string nickname;
    public int user_grade, user_exp, user_weekly_exp, today_gift_get, can_weekly_reward, building_pos, building_lv, building_status;
    public string building_last_time, building_reward_last_time;
    public int profile_general, profile_num, lv;
}
