namespace Hollin.TovRPG;

/// <summary>The player's guild and place in it. Whether there is one says <see cref="isGuild"/>; the guild's record outlives the membership.</summary>
public sealed class Tov_GuildManager
{
    public const int MaxMemberCount = 30;

    /// <summary>Gold for founding a guild.</summary>
    public const int GuildMakeCost = 30000;

    public const int LongestName = 7;

    public Tov_GuildInfo guildInfo = new();
    public Tov_GuildMember[] members = [];
    public Tov_GuildMember myInfo = new();
    public int guildCoin;
    public bool isGuild;

    /// <summary>By <see cref="Tov_GuildBuff.GUILDBUFF"/>.</summary>
    public bool[] guildBuff = new bool[4];

    /// <summary>The result of a raid season waits to be seen.</summary>
    public bool isSeasonReward;

    /// <summary>Somebody wants to join.</summary>
    public bool isJoinList;

    public DateTime guildBuffEndTime;
    public Tov_GuildMission[] missionInfo = [new(), new()];
    public Tov_GuildBattleManager battleManager = new();
    public DateTime weekEndTime;

    public int SubMasterCount => members.Count(static member => member.IsSubMaster);

    public void Init()
    {
        isGuild = false;
        guildInfo = new Tov_GuildInfo();
        myInfo = new Tov_GuildMember();
    }

    /// <summary>The player has left the guild or was removed from it.</summary>
    public void Leave()
    {
        guildInfo.guildId = -1;
        isGuild = isJoinList = false;
        Array.Clear(guildBuff);
    }

    /// <summary>The player's guild, or none.</summary>
    public void SetGuild(UserGuildData? guild)
    {
        isGuild = guild != null;
        if (guild == null)
        {
            return;
        }

        guildInfo.guildId = guild.guild_key;
        guildInfo.level = guild.lv;
        guildInfo.guildName = guild.name;
        guildInfo.flag = guild.flag;
        guildInfo.emblem = guild.mark;
        guildInfo.guildPoint = guild.exp;
        guildInfo.joinType = guild.open;
        guildInfo.explain = guild.msg;
    }

    /// <summary>The one buff that runs, counted from 1; any other number is none.</summary>
    public void SetBuff(int number, string end)
    {
        guildBuff = new bool[4];
        if (number >= 1 && number <= guildBuff.Length)
        {
            guildBuff[number - 1] = true;
            guildBuffEndTime = Wire.ReadTime(end);
        }
    }

    public void SetShop(Tov_NetGuildShopInfo.ResultInfo answer)
    {
        (guildCoin, guildInfo.level) = (answer.guild_money, answer.guild_lv);
        SetBuff(answer.buff_tid, answer.buff_end_dt);
    }

    /// <summary>Takes over all that the guild hub has asked for, except the war.</summary>
    public void SetInfo(Tov_NetGuildInfo.ResultInfo answer)
    {
        SetGuild(answer.guild);
        if (answer.guild is not { } guild)
        {
            return;
        }

        guildInfo.battlePoint = guild.battle_point;
        guildInfo.guildScore = guild.total_score;
        guildInfo.ranking = guild.rank;
        guildInfo.masterUser = guild.master_user_key;
        guildInfo.memberCount = answer.member_list.Length;
        guildInfo.isGuildWar = answer.guild_war > 0;
        weekEndTime = Wire.ReadTime(answer.end_date);
        isSeasonReward = answer.reward == 1;
        SetMembers(answer.member_list);
    }

    /// <summary>Replaces all members; what was loaded of their squads goes with them.</summary>
    public void SetMembers(IEnumerable<UserGuildMemberData> rows)
    {
        members = [.. rows.Select(Tov_GuildMember.From)];
        myInfo = Array.Find(members, static member => member.userKey == Tov_UserInfo.Instance.userKey) ?? myInfo;
    }
}
