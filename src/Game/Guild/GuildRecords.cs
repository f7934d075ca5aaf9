namespace Hollin.TovRPG;

/// <summary>One guild.</summary>
public sealed class Tov_GuildInfo
{
    /// <summary>Above 0 for a real guild.</summary>
    public int guildId;

    public int flag;
    public int emblem;
    public string guildName = "";

    /// <summary>0 asks the leaders first, 1 lets anybody in.</summary>
    public int joinType;

    public string explain = "";

    /// <summary>From 1.</summary>
    public int level;

    public int guildPoint;
    public int battlePoint;

    /// <summary>In hundredths.</summary>
    public int guildScore;

    public int masterUser;
    public int memberCount = 1;
    public int maxMemberCount;
    public int ranking;
    public bool isGuildWar;
    public DateTime createDate;
}

public sealed class Tov_GuildMember
{
    public int userKey;
    public int profile;
    public string nickName = "";

    /// <summary>From 0.</summary>
    public int level;

    /// <summary>0 master, 1 deputy, 2 member.</summary>
    public int guildGrade;

    public int guildPoint;
    public int battlePoint;

    /// <summary>In hundredths.</summary>
    public int guildScore;

    public bool isOnline;

    /// <summary>The squad, once somebody has asked for it.</summary>
    public Tov_InvenHeroData[]? heroDatas;

    public bool IsMaster => guildGrade == 0;

    public bool IsSubMaster => guildGrade == 1;

    public bool IsLeader => guildGrade < 2;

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
}

/// <summary>What a guild can give its members for a while.</summary>
public static class Tov_GuildBuff
{
    public enum GUILDBUFF
    {
        Blood_Health = 0,
        Gold_gold = 1,
        Power_attack = 2,
        Expert_exp = 3,
    }
}

public sealed class Tov_GuildMission
{
    public int id;
    public int curCount;
    public GuildMissionData.Param? missionData;
    public TimeSpan remainTime;
    public DateTime endTime;
}
