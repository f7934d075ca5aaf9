namespace Hollin.TovRPG;

/// <summary>A guild, the player's own or any other.</summary>
public sealed class Tov_GuildInfo
{
    /// <summary>The guild's id. It is above 0 for a real guild.</summary>
    public int guildId;

    public int flag;
    public int emblem;
    public string guildName = "";

    /// <summary>How players join, as a <see cref="GuildJoining"/>.</summary>
    public int joinType;

    /// <summary>The notice that members and visitors read.</summary>
    public string explain = "";

    /// <summary>The guild's level, counted from 1.</summary>
    public int level;

    /// <summary>All points that members have brought the guild. Its level depends on them.</summary>
    public int guildPoint;

    /// <summary>The power of all members' squads together. Reserved: nothing reads it.</summary>
    public int battlePoint;

    /// <summary>The raid's score in hundredths of a point.</summary>
    public int guildScore;

    /// <summary>The master's player key. Reserved: nothing reads it.</summary>
    public int masterUser;

    /// <summary>The number of members. A guild begins with its founder.</summary>
    public int memberCount = 1;

    /// <summary>Reserved: nothing uses it, since all guilds have room for <see cref="Tov_GuildManager.MaxMemberCount"/> members.</summary>
    public int maxMemberCount;

    /// <summary>The guild's place among all guilds, counted from 1.</summary>
    public int ranking;

    /// <summary>Whether the guild can take part in wars. Reserved: nothing reads it.</summary>
    public bool isGuildWar;

    /// <summary>Reserved: nothing uses it.</summary>
    public DateTime createDate;

    /// <summary>Whether players can join at once.</summary>
    public bool IsOpen => joinType != GuildJoining.ByRequest;

    /// <summary>Makes the record of any guild. That of the player's own is filled by <see cref="Tov_GuildManager.SetGuild"/>.</summary>
    public static Tov_GuildInfo From(UserGuildData row) => new()
    {
        guildId = row.guild_key,
        guildName = row.name,
        joinType = row.open,
        flag = row.flag,
        emblem = row.mark,
        explain = row.msg,
        level = row.lv,
        guildPoint = row.exp,
        battlePoint = row.battle_point,
        guildScore = row.total_score,
        memberCount = row.member_cnt,
        ranking = row.rank,
    };
}

/// <summary>The ways in which players join a guild.</summary>
public static class GuildJoining
{
    /// <summary>A leader accepts or refuses each player.</summary>
    public const int ByRequest = 0;

    public const int AtOnce = 1;
}

/// <summary>The grades of a guild's members. A lower number stands above a higher one.</summary>
public static class GuildGrade
{
    public const int Master = 0;
    public const int Deputy = 1;
    public const int Member = 2;
}

/// <summary>
/// Kinds of news that wait for a player in the lobby. The server never sends <see cref="Left"/>, <see cref="Built"/> or <see cref="PrisonerReleased"/>.
/// </summary>
public enum GuildMessage
{
    Invitation = 2,
    Joined = 10,
    Left = 11,
    Removed = 12,
    Appointed = 13,
    Dismissed = 14,
    Built = 15,
    Master = 16,
    Buff = 20,
    PrisonerReleased = 30,
}

/// <summary>A member of a guild, or a player who wants to become one.</summary>
public sealed class Tov_GuildMember
{
    public int userKey;

    /// <summary>The number of the member's portrait.</summary>
    public int profile;

    public string nickName = "";

    /// <summary>The member's level, counted from 0.</summary>
    public int level;

    /// <summary>The member's <see cref="GuildGrade"/>.</summary>
    public int guildGrade;

    /// <summary>The points that the member has brought the guild.</summary>
    public int guildPoint;

    /// <summary>The power of the member's squad.</summary>
    public int battlePoint;

    /// <summary>The raid's score in hundredths of a point.</summary>
    public int guildScore;

    public bool isOnline;

    /// <summary>The member's squad, once it has been asked for.</summary>
    public Tov_InvenHeroData[]? heroDatas;

    public bool IsMaster => guildGrade == GuildGrade.Master;

    public bool IsSubMaster => guildGrade == GuildGrade.Deputy;

    /// <summary>Whether this is the master or the deputy.</summary>
    public bool IsLeader => guildGrade < GuildGrade.Member;

    public static Tov_GuildMember From(UserGuildMemberData row) => new()
    {
        userKey = row.user_key,
        profile = row.profile,
        nickName = row.name,
        level = row.lv - 1,
        guildGrade = row.grade,
        guildPoint = row.point,
        battlePoint = row.battle_point,
        guildScore = row.score,
        isOnline = row.is_connect == 1,
    };

    public void SetSquad(Tov_NetGuildMemberIfno.ResultInfo answer)
    {
        profile = answer.member_info?.profile ?? profile;
        battlePoint = answer.member_info?.battle_point ?? battlePoint;
        heroDatas = [.. answer.general_list.Select(Tov_InvenHeroData.From).OfType<Tov_InvenHeroData>()];
    }
}

/// <summary>The effects that a guild can buy for all its members, one at a time.</summary>
public static class Tov_GuildBuff
{
    /// <summary>The effects in the order of the shop's table, and so in that of <see cref="Tov_GuildManager.guildBuff"/>.</summary>
    public enum GUILDBUFF
    {
        Blood_Health = 0,
        Gold_gold = 1,
        Power_attack = 2,
        Expert_exp = 3,
    }

    /// <summary>Adds a fifth to a reward of the campaign, which is what a buff for such rewards does. Client and server both use it.</summary>
    public static int Raise(int reward) => reward * 6 / 5;
}

/// <summary>A mission of the whole guild. Guilds have none, so nothing fills it.</summary>
public sealed class Tov_GuildMission
{
    public int id;
    public int curCount;
    public GuildMissionData.Param? missionData;
    public TimeSpan remainTime;
    public DateTime endTime;
}
