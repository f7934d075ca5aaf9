namespace Hollin.TovRPG.Server;

/// <summary>
/// Finds an enemy for a guild and launches both fleets. For each of our residents the enemy has one of about the same power, and for each real player a few
/// rivals who seldom attack (see <see cref="EnemyFleet"/>). So the war is even while the players are away, and what they do can decide it.
/// </summary>
internal static class WarMatching
{
    /// <summary>The mean minutes between two outings of a resident.</summary>
    public const int ResidentRest = 130;

    /// <summary>
    /// The time after a war's start in which nobody attacks real players. Wars start in the afternoon, and so players find their ships afloat in the
    /// evening.
    /// </summary>
    public static readonly TimeSpan FirstEvening = TimeSpan.FromHours(8);

    /// <summary>How many guilds take turns as the enemy: those whose members are nearest in power to ours.</summary>
    private const int Candidates = 2;

    /// <summary>Finds a guild its enemy; null while there is no guild of residents.</summary>
    public static War? Match(Guild guild, WarClock clock, Call call)
    {
        double strength = StrengthOf(guild, call);
        IEnumerable<Guild> others = GuildHall.UpToDate(call).guilds.Where(other => other != guild && Town.IsResident(other.Master.key));
        Guild[] near =
            [.. others.OrderBy(other => Math.Abs(StrengthOf(other, call) - strength)).Take(Candidates).OrderBy(static other => other.key)];
        return near.Length == 0 ? null : new War
        {
            season = clock.Season,
            begins = clock.WarBegins,
            ends = clock.WarEnds,
            nextCard = clock.WarBegins.AddHours(1),
            chance = (ulong)call.Random.NextInt64(),
            ours = Fleet.Of(guild, call),
            theirs = Fleet.Of(near[clock.Season % near.Length], call),
        };
    }

    /// <summary>
    /// Fills both fleets with the present members, and puts them into their harbours. Real players and their rivals lie in front. It is done when
    /// somebody first looks at the war, which may be long after its start.
    /// </summary>
    public static void Launch(War war, Guild guild, Call call)
    {
        war.launched = call.Now;
        war.ours.ships = [.. guild.members.Select(member => ShipOf(member.key, call)).OfType<Ship>().OrderByDescending(static ship => ship.IsReal)];

        // Nobody attacks the players on the first evening, or on the one on which they have joined the guild.
        foreach (Ship ship in war.ours.ships.Where(static ship => ship.IsReal))
        {
            DateTime joined = guild.Find(ship.key)!.joined;
            ship.spared = (joined > war.begins ? joined : war.begins) + FirstEvening;
        }

        war.theirs.ships = new EnemyFleet(war.ours.ships, GuildHall.UpToDate(call).Find(war.theirs.key), call).Man();
        Volunteers.Join(war, call);
        Moor(war.ours, GuildWarMapData.OurHarbour);
        Moor(war.theirs, GuildWarMapData.TheirHarbour);
        WarCards.Scatter(war, call);

        void Moor(Fleet fleet, int harbour)
        {
            foreach ((Ship ship, Cell berth) in fleet.ships.Zip(Berths(harbour, call)))
            {
                ship.cell = berth;

                // The residents' first outings begin at different times.
                ship.Stop(war.begins, ship.rest * war.Roll());
            }
        }
    }

    /// <summary>Gives a ship to a player who joined the guild after its fleet had sailed. In a full fleet it replaces that of a former member.</summary>
    public static Ship Enlist(War war, Guild guild, Call call)
    {
        Ship ship = ShipOf(call.UserKey, call)!;
        if (war.ours.ships.Count >= Guild.MostMembers && war.ours.ships.Find(other => guild.Find(other.key) == null) is { } gone)
        {
            // Whoever was attacking the ship that goes has nobody to fight any more.
            war.theirs.ships.Find(other => other.target == gone.key)?.Stop(call.Now);
            war.ours.ships.Remove(gone);
        }

        ship.cell = new Sea(war, call).FreeNear(Berths(GuildWarMapData.OurHarbour, call).First());
        war.ours.ships.Add(ship);
        return ship;
    }

    /// <summary>
    /// The power of a member's ship. For a real player it is the power of the squad for the war or, if that is empty, of the campaign's first squad.
    /// </summary>
    public static int PowerOf(int player, Call call) =>
        Town.IsResident(player) ? GuildHall.PowerOf(player, call) : SquadProfile.Of(player, SquadNumber.GuildWar, call)?.Power ?? 0;

    /// <summary>A ship for a player or a resident, not yet on the sea; null for somebody who doesn't exist.</summary>
    public static Ship? ShipOf(int player, Call call)
    {
        if (PublicProfile.Of(player, call) is not { } person)
        {
            return null;
        }

        return new Ship
        {
            key = player,
            name = person.Name,
            level = person.Level,
            power = PowerOf(player, call),
            resident = Town.UpToDate(call).Find(player),
            rest = ResidentRest,
        };
    }

    /// <summary>
    /// How strong the members of a guild are on average. The nearer two guilds are in this, the more of the enemy's members can sail themselves, and the fewer
    /// others must join their guild for the war.
    /// </summary>
    private static double StrengthOf(Guild guild, Call call) =>
        guild.members.Average(member => (double)(Town.UpToDate(call).Find(member.key)?.UsualPower(call) ?? PowerOf(member.key, call)));

    /// <summary>
    /// The cells of a harbour on which ships lie. They are a knight's move apart, and those nearest to the middle of the sea come first.
    /// </summary>
    private static IEnumerable<Cell> Berths(int harbour, Call call)
    {
        List<Cell> berths = [];
        foreach ((int y, GuildWarMapData.Param row) in Sea.Chart(call).Rows().Index())
        {
            foreach ((int x, int kind) in row.axis.Index())
            {
                bool isKnightsMoveFromOthers = (x + (2 * y)) % 5 == 0;
                if (kind == harbour && isKnightsMoveFromOthers)
                {
                    berths.Add(new Cell(x, y));
                }
            }
        }

        return berths.OrderBy(static cell => Sea.SquaredDistance(cell, Cell.Middle));
    }
}
