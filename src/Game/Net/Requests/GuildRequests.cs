namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for all that the guild hub shows. The answer has no guild for a player who is in none.</summary>
public class Tov_NetGuildInfo() : Tov_NetRequest<Tov_NetGuildInfo.ResultInfo>("user/guild/info")
{
    public class ResultInfo
    {
        public UserGuildData? guild;
        public UserGuildMemberData[] member_list;

        /// <summary>When the raid's season ends.</summary>
        public string end_date;

        /// <summary>Whether the player hasn't seen yet how the last raid season ended; <see cref="raid_season_reward"/> tells it.</summary>
        public int reward;

        /// <summary>Guild coins for today's visit; 0 once they were taken.</summary>
        public int attend_reward;

        public SeasonReward? raid_season_reward;

        /// <summary>Whether the guild can take part in wars.</summary>
        public int guild_war;

        /// <summary>The phase of the present war, as <see cref="Tov_GuildWarManager.WarState"/> numbers it.</summary>
        public int guild_war_status;

        /// <summary>Whether the player has seen how the last war ended: 0 while the result waits, else 1.</summary>
        public int guild_war_reward;

        /// <summary>End and start of the phase.</summary>
        public string guild_war_end_dt, guild_war_start_dt;

        public int guild_war_season_idx;
    }

    /// <summary>The guild's place, the player's own score in hundredths, and the item and count that came by mail.</summary>
    public class SeasonReward { public int old_season_idx, rank, score, type1, cnt1; }
}

/// <summary>Takes the guild coins for today's visit.</summary>
public class Tov_NetGuildRewardDaily() : Tov_NetRequest<Tov_NetGuildRewardDaily.ResultInfo>("user/guild/daily/attend/reward")
{
    public class ResultInfo { public int add_money, now_money; }
}

/// <summary>Asks for a few guilds that would suit the player.</summary>
public class Tov_NetGuildRecommend() : Tov_NetRequest<NoData, Tov_NetGuildRecommend.ResultInfo>("user/guild/recommend")
{
    public class ResultInfo
    {
        public UserGuildData[] guild_list;

        /// <summary>The time from which the player may join or found a guild. It is over for somebody who doesn't have to wait.</summary>
        public string wait_end_dt;
    }
}

/// <summary>Looks for guilds by a part of their name.</summary>
public class Tov_NetGuildSearch() : Tov_NetRequest<Tov_NetGuildSearch.userData, Tov_NetGuildSearch.ResultInfo>("user/guild/search/name")
{
    public class userData { public string name; }
    public class ResultInfo { public UserGuildData[] guild_list; }
}

/// <summary>Asks for one guild and its members.</summary>
public class Tov_NetGuildSearchKey() : Tov_NetRequest<Tov_NetGuildSearchKey.userData, Tov_NetGuildSearchKey.ResultInfo>("user/guild/search/key")
{
    public class userData { public int guild_key; }
    public class ResultInfo { public UserGuildData? guild; public UserGuildMemberData[] member_list; }
}

/// <summary>Joins a guild, or applies where the master wants to be asked.</summary>
public class Tov_NetGuildJoin() : Tov_NetRequest<Tov_NetGuildJoin.userData, NoData>("user/guild/join")
{
    public class userData { public int guild_key; }
}

/// <summary>Founds a guild. <see cref="UserGuildData"/> explains flag, mark and open.</summary>
public class Tov_NetGuildMake() : Tov_NetRequest<Tov_NetGuildMake.userData, Tov_NetGuildMake.ResultInfo>("user/guild/make")
{
    public class userData { public string name; public int flag, mark, open; }
    public class ResultInfo { public UserGuildData? guild; }
}

/// <summary>Changes the guild's pictures and the way in which players join.</summary>
public class Tov_NetGuildEdit() : Tov_NetRequest<Tov_NetGuildEdit.userData, Tov_NetGuildEdit.ResultInfo>("user/guild/info/modify")
{
    public class userData { public int open, flag, mark; }
    public class ResultInfo { public UserGuildData? guild; }
}

/// <summary>Changes the guild's notice.</summary>
public class Tov_NetGuildNotice() : Tov_NetRequest<Tov_NetGuildNotice.userData, NoData>("user/guild/notice/modify")
{
    public class userData { public string msg; }
}

/// <summary>Leaves the guild.</summary>
public class Tov_NetGuildWithdraw() : Tov_NetRequest<NoData>("user/guild/out");

/// <summary>Asks who has applied to the player's guild.</summary>
public class Tov_NetGuildMemberWait() : Tov_NetRequest<Tov_NetGuildMemberWait.ResultInfo>("user/guild/member/standby")
{
    public class ResultInfo { public MemberData[] standby_list; }
    public class MemberData { public int user_key, guild_key, lv; public string name; }
}

/// <summary>Asks for the members of the player's guild.</summary>
public class Tov_NetGuildMemberList() : Tov_NetRequest<Tov_NetGuildMemberList.ResultInfo>("user/guild/member/list")
{
    public class ResultInfo { public UserGuildMemberData[] member_list; }
}

/// <summary>Asks for a member of the player's guild, with the squad that defends the member in the arena.</summary>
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

/// <summary>Lets an applicant in.</summary>
public class Tov_NetGuildAccept() : Tov_NetRequest<Tov_NetGuildAccept.userData, NoData>("user/guild/accept")
{
    public class userData { public int target_user_key; }
}

/// <summary>Refuses an applicant.</summary>
public class Tov_NetGuildReject() : Tov_NetRequest<Tov_NetGuildReject.userData, NoData>("user/guild/refuse")
{
    public class userData { public int target_user_key; }
}

/// <summary>Asks for a page of all guilds, the best raiders first. Pages count from 1.</summary>
public class Tov_NetGuildRanking() : Tov_NetRequest<Tov_NetGuildRanking.userData, Tov_NetGuildRanking.ResultInfo>("user/guild/rank")
{
    public class userData { public int page; }
    public class ResultInfo { public int page; public UserGuildData[] rank_list; }
}

/// <summary>Invites a player to the guild. <c>invite_key</c> is the player's key.</summary>
public class Tov_NetGuildInvite() : Tov_NetRequest<Tov_NetGuildInvite.userData, NoData>("user/guild/invite")
{
    public class userData { public int guild_key, invite_key; }
}

/// <summary>Asks for invitations and news for the player.</summary>
public class Tov_NetGuildInviteMessage() : Tov_NetRequest<Tov_NetGuildInviteMessage.userData, Tov_NetGuildInviteMessage.ResultInfo>("user/guild/msg")
{
    /// <summary>If this is the key of the player's guild, the answer has the invitations that the guild has sent and nobody has read yet.</summary>
    public class userData { public int guild_key; }

    public class ResultInfo { public GuildMessageData[] Msg; }

    /// <summary><c>msg_type</c> is a <see cref="GuildMessage"/>.</summary>
    public class GuildMessageData { public int user_key, guild_key; public string guild_name; public int guild_lv, msg_type; }
}

/// <summary>Says that all messages were seen, whatever guild the request names.</summary>
public class Tov_NetGuildInviteGetMessage() : Tov_NetRequest<Tov_NetGuildInviteGetMessage.userData, NoData>("user/guild/invite/response")
{
    public class userData { public int guild_key; }
}

/// <summary>
/// Asks for the history of the player's guild, in the order in which its lines were written. A line can be about something earlier than the one before it.
/// </summary>
public class Tov_NetGuildNoticeList() : Tov_NetRequest<Tov_NetGuildNoticeList.ResultInfo>("user/guild/history")
{
    public class ResultInfo { public LogData[] log_list; }

    public class LogData
    {
        /// <summary>What happened, as a <see cref="GuildNews"/>.</summary>
        public int type;

        /// <summary>Who did it.</summary>
        public int act_user_key;

        public string act_user_name;

        /// <summary>The player to whom it was done; 0 for nobody.</summary>
        public int target_user_key;

        public string target_user_name;

        /// <summary>A member's grade before and after a change. The server fills only the second one.</summary>
        public int old_grade, next_grade;

        /// <summary>The name of a guild that was founded.</summary>
        public string param_name;

        public string time;
    }
}
