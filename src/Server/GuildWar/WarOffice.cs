namespace Hollin.TovRPG.Server;

/// <summary>The wars of the guilds that have real players, by guild, from their matching until they are paid.</summary>
[Stored("wars")]
internal sealed class WarOffice
{
    /// <summary>A battle that isn't reported within this time is lost. The end of a war waits for it. The player's text about that names the hour.</summary>
    public static readonly TimeSpan LongestBattle = TimeSpan.FromHours(1);

    public Dictionary<int, War> wars = [];

    /// <summary>The latest war for which each guild was matched. If the clock is set back, no war comes twice.</summary>
    public Dictionary<int, int> seasons = [];

    /// <summary>Whether a guild fights in this season. One that was founded after the ships had set sail waits for the next.</summary>
    public static bool TakesPart(Guild guild, WarClock clock, Call call)
    {
        // Earlier versions matched such a guild at once. Its war goes on.
        bool isMatched = call.Shared<WarOffice>().seasons.GetValueOrDefault(guild.key) == clock.Season;
        return isMatched || guild.founded <= clock.WarBegins;
    }

    /// <summary>Whether a guild's war of this season is over and paid.</summary>
    public static bool HasFought(Guild guild, WarClock clock, Call call)
    {
        WarOffice office = call.Shared<WarOffice>();
        return office.seasons.GetValueOrDefault(guild.key) == clock.Season && !office.wars.ContainsKey(guild.key);
    }

    /// <summary>All wars, brought up to date. Those that are over are paid and taken off the list.</summary>
    public static WarOffice UpToDate(Call call)
    {
        WarOffice office = call.Shared<WarOffice>();
        if (office.wars.Count == 0)
        {
            // Every player's way into the lobby leads here, and most of the time there is no war. Then the guilds needn't be read either.
            return office;
        }

        // A new week of the guilds' raids looks at the wars too, and must not do so while they are being played.
        GuildHall.UpToDate(call);
        foreach (War war in office.wars.Values.Where(war => war.begins <= call.Now).ToArray())
        {
            if (!war.HasSailed && GuildHall.UpToDate(call).Find(war.ours.key) is { } guild)
            {
                WarMatching.Launch(war, guild, call);
                if (call.Now < war.ends)
                {
                    Announce(GuildNews.WarHasBegun, guild, call);
                }
            }

            // If no fleet has sailed even now, the guild is gone.
            if (!war.HasSailed || Advance(war, call))
            {
                office.wars.Remove(war.ours.key);
            }
        }

        return office;
    }

    /// <summary>
    /// The time at which a resident's last voyage or attack in a war ends, which may lie ahead. For somebody without one it is the default. What happened before
    /// the war's launch doesn't count. It was made up only then, when players may already have read that the resident was last online earlier.
    /// </summary>
    public static DateTime LastAct(int resident, Call call) => call.Shared<WarOffice>().wars.Values
        .Select(war => war.Ships().FirstOrDefault(ship => ship.key == resident) is { } ship ? LastAct(ship, war) : default)
        .DefaultIfEmpty()
        .Max();

    /// <summary>Whether a resident has a ship in a war that isn't over.</summary>
    public static bool IsAtSea(int resident, Call call) =>
        call.Shared<WarOffice>().wars.Values.Any(war => war.Ships().Any(ship => ship.key == resident));

    /// <summary>Ends a real player's battle that was never reported. It counts as lost, and the repair as begun when the battle did.</summary>
    public static void Forfeit(War war, Ship ship, DateTime now)
    {
        TimeSpan sinceStart = now - ship.since;
        war.Decide(ship, war.theirs.Find(ship.target)!, felled: [], won: false, now);
        DateTime repaired = ship.until - sinceStart;
        ship.until = repaired > now ? repaired : now;
    }

    /// <summary>The war in which the player who asks has begun a battle and not reported it, and the player's ship.</summary>
    public (War War, Ship Ship)? OpenBattle(Call call)
    {
        foreach (War war in wars.Values)
        {
            if (war.ours.Find(call.UserKey) is { target: not 0 } ship)
            {
                return (war, ship);
            }
        }

        return null;
    }

    /// <summary>Writes the guild's history, from which the chat takes its news. It must be stored together with the war, so that the line comes once.</summary>
    public static void Announce(GuildNews news, Guild guild, Call call)
    {
        guild.Note(news, actor: 0, target: 0, call);
        call.MustStore();
    }

    private static DateTime LastAct(Ship ship, War war) => ship.busyUntil > war.launched ? ship.busyUntil : default;

    /// <summary>Brings a war up to date, and pays it when it is over.</summary>
    /// <returns>Whether it is over and paid.</returns>
    private static bool Advance(War war, Call call)
    {
        // This changes the ships, so every one of them must be asked. "Any" would stop at the first that follows.
        int following = war.Ships().Count(ship => ship.FollowClock(call.Now));
        if (following > 0)
        {
            call.MustStore();
        }

        new WarSimulation(war, call).RunUntil(call.Now);
        bool isBattleOpen = war.ours.ships.Exists(ship => ship is { IsReal: true, target: not 0 } && ship.until > call.Now);
        if (call.Now < war.ends || isBattleOpen)
        {
            return false;
        }

        // Even a request that only reads must store this. Otherwise the war could be paid twice.
        call.MustStore();
        WarResult.Pay(war, call);
        Volunteers.GoHome(war, call);
        foreach (Ship ship in war.Ships())
        {
            if (Town.UpToDate(call).Find(ship.key) is { } resident)
            {
                // The resident may have sailed in another war too.
                resident.sailed = new[] { resident.sailed, LastAct(ship, war) }.Max();
            }
        }

        return true;
    }
}
