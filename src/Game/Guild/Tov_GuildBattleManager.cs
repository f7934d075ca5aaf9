namespace Hollin.TovRPG;

/// <summary>The contest between guilds, which the server runs and the client only shows.</summary>
public sealed class Tov_GuildBattleManager
{
    public int battlekey;

    /// <summary>1 running, 2 over with a result, 4 and 5 no contest.</summary>
    public int battleStatus;

    public Tov_GuildBattleVersus battleInfo = new();

    /// <summary>The matches of the field that is shown.</summary>
    public List<Tov_GuildBattleVersus> battleRank = [];

    public List<Tov_GuildBattleMember> members = [];
    public DateTime endTime;
}

public sealed class Tov_GuildBattleVersus
{
    public Tov_BattleGuild ourGuild = new();
    public Tov_BattleGuild enemyGuild = new();
    public int battleField;
}

public sealed class Tov_BattleGuild
{
    public int guildKey;
    public string guildName = "";
    public int level;
    public int hp;
    public int totalHp;
    public int shield;
    public int totalShield;
    public int emblem;
    public int flag;
    public bool winner;
}

public sealed class Tov_GuildBattleMember
{
    public int userKey;
    public string nickname = "";
    public int point;

    /// <summary>From 0.</summary>
    public int rank;
}

/// <summary>How the contest stands for the player's guild.</summary>
public static class ContestStatus
{
    public const int Running = 1;

    /// <summary>A result waits to be seen.</summary>
    public const int Over = 2;

    public const int NoData = 4;

    /// <summary>The guild was founded after the matches were drawn.</summary>
    public const int NewGuild = 5;
}
