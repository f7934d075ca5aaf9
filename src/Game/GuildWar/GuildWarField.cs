namespace Hollin.TovRPG;

/// <summary>A map of the war: two sides and what lies between them.</summary>
public abstract class GuildWarField
{
    public Tov_GuildWarGuild ourGuild = new();
    public Tov_GuildWarGuild enemyGuild = new();
    public Tov_GuildWarEvent[] eventList = [];
    public int seasonIndex;
    public int matchIndex;

    public virtual void SetEventData(IEnumerable<Tov_NetGuildWarFieldInfo.EventData> rows) =>
        eventList = [.. rows.Select(Tov_GuildWarEvent.From).OfType<Tov_GuildWarEvent>()];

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

        enemyGuild.SetMembers(enemies, static row => row.user_key, static (member, row) => member.Set(row));
        ourGuild.SetMembers(players, static row => row.user_key, (member, row) => member.Set(row, withRoutes));
    }
}

/// <summary>One side of the war.</summary>
public sealed class Tov_GuildWarGuild
{
    public Tov_GuildInfo guildInfo = new();
    public Tov_GuildWarUser[] members = [];
    public int battlePoint;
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
