namespace Hollin.TovRPG;

/// <summary>A map of the war, with both sides and the cards on the sea.</summary>
public abstract class GuildWarField
{
    public Tov_GuildWarGuild ourGuild = new();
    public Tov_GuildWarGuild enemyGuild = new();

    /// <summary>The cards on the sea, and those that members hold.</summary>
    public Tov_GuildWarEvent[] eventList = [];

    /// <summary>The number of the war.</summary>
    public int seasonIndex;

    /// <summary>The server's number of the match in the war. Nothing reads it at present.</summary>
    public int matchIndex;

    public virtual void SetEventData(IEnumerable<Tov_NetGuildWarFieldInfo.EventData> rows) =>
        eventList = [.. rows.Select(Tov_GuildWarEvent.From).OfType<Tov_GuildWarEvent>()];

    /// <summary>Takes over both guilds and their members.</summary>
    /// <param name="match">The two guilds, or null to keep those that are known.</param>
    /// <param name="enemies">The enemy's members.</param>
    /// <param name="players">The members of the guild from whose side the map is seen.</param>
    /// <param name="afresh">Whether to make new records for all members. Otherwise members keep theirs.</param>
    /// <param name="withRoutes">Whether the players' rows are complete, with the routes of moving ships.</param>
    protected void SetSides(
        MatchData? match,
        Tov_NetGuildWarFieldInfo.EnemyData[] enemies,
        Tov_NetGuildWarFieldInfo.PlayerData[] players,
        bool afresh,
        bool withRoutes)
    {
        if (afresh)
        {
            enemyGuild = new Tov_GuildWarGuild();
            ourGuild = new Tov_GuildWarGuild();
        }

        if (match != null)
        {
            seasonIndex = match.season_idx;
            matchIndex = match.idx;
            enemyGuild.SetGuild(match.enemy_guild_key, match.enemy_name, match.enemy_lv, match.enemy_flag, match.enemy_mark, match.enemy_score);
            ourGuild.SetGuild(match.my_guild_key, match.my_name, match.my_lv, match.my_flag, match.my_mark, match.my_score);
        }

        enemyGuild.SetMembers(enemies, static row => row.user_key, static (member, row) => member.SetEnemyShip(row));
        ourGuild.SetMembers(players, static row => row.user_key, (member, row) => member.SetAllyShip(row, isComplete: withRoutes));
    }
}

/// <summary>One side of the war.</summary>
public sealed class Tov_GuildWarGuild
{
    public Tov_GuildInfo guildInfo = new();
    public Tov_GuildWarUser[] members = [];

    /// <summary>The power of all members' squads together.</summary>
    public int battlePoint;

    /// <summary>The points that the guild has won in this war.</summary>
    public int warScore;

    /// <summary>The number of members, which the screen before the war shows.</summary>
    public int remainMeber;

    public void SetGuild(int key, string name, int level, int flag, int emblem, int score)
    {
        guildInfo.guildId = key;
        guildInfo.guildName = name;
        guildInfo.level = level;
        guildInfo.flag = flag;
        guildInfo.emblem = emblem;
        warScore = score;
    }

    /// <summary>Puts the members in the order of the rows. Members who were there before keep their record, since the map refers to it.</summary>
    public void SetMembers<TRow>(TRow[] rows, Func<TRow, int> key, Action<Tov_GuildWarUser, TRow> set)
    {
        var known = new Dictionary<int, Tov_GuildWarUser>();
        foreach (Tov_GuildWarUser member in members)
        {
            known.TryAdd(member.userKey, member);
        }

        members = new Tov_GuildWarUser[rows.Length];
        for (int i = 0; i < rows.Length; i++)
        {
            members[i] = known.GetValueOrDefault(key(rows[i])) ?? new Tov_GuildWarUser();
            members[i].index = i;
            set(members[i], rows[i]);
        }
    }
}
