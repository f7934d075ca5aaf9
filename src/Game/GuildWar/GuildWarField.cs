namespace Hollin.TovRPG;

/// <summary>A map of the war, with both sides and the cards on the sea.</summary>
public abstract class GuildWarField
{
    /// <summary>The guild from whose side the map is seen. In the enemy's view (<see cref="Tov_GuildWarEnemyField"/>) it is the enemy's.</summary>
    public Tov_GuildWarGuild ourGuild = new();

    /// <summary>The guild that fights against <see cref="ourGuild"/>.</summary>
    public Tov_GuildWarGuild enemyGuild = new();

    /// <summary>The cards on the sea, and those that members hold.</summary>
    public Tov_GuildWarEvent[] eventList = [];

    /// <summary>The number of the war.</summary>
    public int seasonIndex;

    /// <summary>The server's number of the match in the war. Reserved: nothing reads it.</summary>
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
            enemyGuild.SetEnemy(match);
            ourGuild.SetOwn(match);
        }

        enemyGuild.SetMembers(enemies, static row => row.user_key, static (member, row) => member.SetEnemyShip(row));
        ourGuild.SetMembers(players, static row => row.user_key, (member, row) => member.SetAllyShip(row, isComplete: withRoutes));
    }
}
