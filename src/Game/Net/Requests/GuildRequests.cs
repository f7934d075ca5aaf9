namespace Hollin.TovRPG;

/// <summary>Asks for all that the guild hub shows. The answer has no guild for a player who is in none.</summary>
public class Tov_NetGuildInfo() : Tov_NetRequest<Tov_NetGuildInfo.ResultInfo>("user/guild/info")
{
    public class ResultInfo
    {
        public UserGuildData? guild;
        public UserGuildMemberData[] member_list;
        public string end_date;
        public int reward, attend_reward;
        public SeasonReward? raid_season_reward;
        public int guild_war, guild_war_status, guild_war_reward;
        public string guild_war_end_dt, guild_war_start_dt;
        public int guild_war_season_idx;
    }

    public class SeasonReward { public int old_season_idx, rank, score, type1, cnt1; }
}

/// <summary>Takes the day's guild coins.</summary>
public class Tov_NetGuildRewardDaily() : Tov_NetRequest<Tov_NetGuildRewardDaily.ResultInfo>("user/guild/daily/attend/reward")
{
    public class ResultInfo { public int add_money, now_money; }
}

/// <summary>Asks for guilds that the player could join.</summary>
public class Tov_NetGuildRecommend() : Tov_NetRequest<NoData, Tov_NetGuildRecommend.ResultInfo>("user/guild/recommend")
{
    public class ResultInfo { public UserGuildData[] guild_list; }
}

/// <summary>Searches guilds by a part of their names.</summary>
public class Tov_NetGuildSearch() : Tov_NetRequest<Tov_NetGuildSearch.userData, Tov_NetGuildSearch.ResultInfo>("user/guild/search/name")
{
    public class userData { public string name; }
    public class ResultInfo { public UserGuildData[] guild_list; }
}

/// <summary>Asks for one guild with its members.</summary>
public class Tov_NetGuildSearchKey() : Tov_NetRequest<Tov_NetGuildSearchKey.userData, Tov_NetGuildSearchKey.ResultInfo>("user/guild/search/key")
{
    public class userData { public int guild_key; }
    public class ResultInfo { public UserGuildData? guild; public UserGuildMemberData[] member_list; }
}

/// <summary>Joins an open guild, or asks a closed one to be let in.</summary>
public class Tov_NetGuildJoin() : Tov_NetRequest<Tov_NetGuildJoin.userData, NoData>("user/guild/join")
{
    public class userData { public int guild_key; }
}

/// <summary>Founds a guild.</summary>
public class Tov_NetGuildMake() : Tov_NetRequest<Tov_NetGuildMake.userData, Tov_NetGuildMake.ResultInfo>("user/guild/make")
{
    public class userData { public string name; public int flag, mark, open; }
    public class ResultInfo { public UserGuildData? guild; }
}

/// <summary>Changes the guild's banner, and whether it is open to everybody.</summary>
public class Tov_NetGuildEdit() : Tov_NetRequest<Tov_NetGuildEdit.userData, Tov_NetGuildEdit.ResultInfo>("user/guild/info/modify")
{
    public class userData { public int open, flag, mark; }
    public class ResultInfo { public UserGuildData? guild; }
}

/// <summary>Changes what the guild's page tells all members.</summary>
public class Tov_NetGuildNotice() : Tov_NetRequest<Tov_NetGuildNotice.userData, NoData>("user/guild/notice/modify")
{
    public class userData { public string msg; }
}

/// <summary>Leaves the guild.</summary>
public class Tov_NetGuildWithdraw() : Tov_NetRequest<NoData>("user/guild/out");

/// <summary>Asks for the players who want to join.</summary>
public class Tov_NetGuildMemberWait() : Tov_NetRequest<Tov_NetGuildMemberWait.ResultInfo>("user/guild/member/standby")
{
    public class ResultInfo { public MemberData[] standby_list; }
    public class MemberData { public int user_key, guild_key, lv; public string name; }
}

/// <summary>Asks for the members.</summary>
public class Tov_NetGuildMemberList() : Tov_NetRequest<Tov_NetGuildMemberList.ResultInfo>("user/guild/member/list")
{
    public class ResultInfo { public UserGuildMemberData[] member_list; }
}

/// <summary>Asks for one member with the squad.</summary>
public class Tov_NetGuildMemberIfno() : Tov_NetRequest<Tov_NetGuildMemberIfno.userData, Tov_NetGuildMemberIfno.ResultInfo>("user/guild/member/info")
{
    public class userData { public int target; }
    public class ResultInfo { public UserGeneralData[] general_list; public UserGuildMemberData? member_info; }
}

/// <summary>Changes a member's grade: 0 hands the guild over, 1 makes a deputy, 2 a plain member.</summary>
public class Tov_NetGuildMemberGrade()
    : Tov_NetRequest<Tov_NetGuildMemberGrade.userData, Tov_NetGuildMemberGrade.ResultInfo>("user/guild/member/modify")
{
    public class userData { public int target_user_key, grade; }
    public class ResultInfo { public int user_key, grade; }
}

/// <summary>Removes a member.</summary>
public class Tov_NetGuildKick() : Tov_NetRequest<Tov_NetGuildKick.userData, NoData>("user/guild/kick")
{
    public class userData { public int target_user_key; }
}

/// <summary>Lets somebody in who wants to join.</summary>
public class Tov_NetGuildAccept() : Tov_NetRequest<Tov_NetGuildAccept.userData, NoData>("user/guild/accept")
{
    public class userData { public int target_user_key; }
}

/// <summary>Refuses somebody who wants to join.</summary>
public class Tov_NetGuildReject() : Tov_NetRequest<Tov_NetGuildReject.userData, NoData>("user/guild/refuse")
{
    public class userData { public int target_user_key; }
}

/// <summary>Asks for a page of the ranking of all guilds. Pages count from 1.</summary>
public class Tov_NetGuildRanking() : Tov_NetRequest<Tov_NetGuildRanking.userData, Tov_NetGuildRanking.ResultInfo>("user/guild/rank")
{
    public class userData { public int page; }
    public class ResultInfo { public int page; public UserGuildData[] rank_list; }
}

/// <summary>Invites a player.</summary>
public class Tov_NetGuildInvite() : Tov_NetRequest<Tov_NetGuildInvite.userData, NoData>("user/guild/invite")
{
    public class userData { public int guild_key, invite_key; }
}
