namespace Hollin.TovRPG;

/// <summary>One side of the war.</summary>
public sealed class Tov_GuildWarGuild
{
    public Tov_GuildInfo guildInfo = new();
    public Tov_GuildWarUser[] members = [];

    /// <summary>The power of all members' squads together, which the screen before the war shows. During the war it isn't kept up to date.</summary>
    public int battlePoint;

    /// <summary>The points that the guild has won in this war.</summary>
    public int warScore;

    /// <summary>The number of members, which the screen before the war shows.</summary>
    public int remainMeber;

    /// <summary>Takes over the guild that the match calls "my".</summary>
    public void SetOwn(MatchData match)
    {
        guildInfo.guildId = match.my_guild_key;
        guildInfo.guildName = match.my_name;
        guildInfo.level = match.my_lv;
        guildInfo.flag = match.my_flag;
        guildInfo.emblem = match.my_mark;
        warScore = match.my_score;
    }

    /// <summary>Takes over the guild that the match calls "enemy".</summary>
    public void SetEnemy(MatchData match)
    {
        guildInfo.guildId = match.enemy_guild_key;
        guildInfo.guildName = match.enemy_name;
        guildInfo.level = match.enemy_lv;
        guildInfo.flag = match.enemy_flag;
        guildInfo.emblem = match.enemy_mark;
        warScore = match.enemy_score;
    }

    /// <summary>Puts the members in the order of the rows. Members who were there before keep their record, since the map refers to it.</summary>
    /// <param name="rows">A row for each member.</param>
    /// <param name="key">Reads a member's key from a row.</param>
    /// <param name="set">Takes over a row into a member's record.</param>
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
