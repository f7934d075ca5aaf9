namespace Hollin.TovRPG.Server;

/// <summary>Prepares an account for the guild war, for tests, tours and gallery pages.</summary>
internal static class WarGifts
{
    /// <summary>The middle of the open water between the two harbours.</summary>
    private static readonly Cell OpenWater = new(19, 20);

    /// <summary>
    /// Joins a guild and lays out its coming war for a short visit. The weakest enemy waits one cell to the right of the player's ship, and card 1
    /// floats one cell below that enemy. Nobody attacks the player.
    /// </summary>
    /// <param name="fullFleets">Whether both sides are filled up with residents.</param>
    public static (War War, Ship Mine, Ship Enemy) JoinWar(this Call call, bool fullFleets = false)
    {
        Guild guild = call.JoinGuild();
        War war = War.UpToDate(guild, call) ?? throw new InvalidOperationException("No war is coming at this time.");
        if (!war.HasSailed)
        {
            WarMatching.Launch(war, guild, call);
        }

        Ship mine = war.ours.Find(call.UserKey) ?? WarMatching.Enlist(war, guild, call);
        Ship enemy = war.theirs.ships.MinBy(static ship => ship.power)!;

        // The war may have begun hours ago. Then the enemy may be sailing, fighting or sunk.
        war.ours.ships.Find(other => other.target == enemy.key)?.Stop(call.Now);
        enemy.Stop(call.Now);
        enemy.fallen.Clear();

        Cell berth = FreeBerth(war, call);
        mine.cell = berth;
        enemy.cell = berth with { X = berth.X + 1 };
        war.floating.RemoveAll(card => new Cell(card.x, card.y).DistanceTo(berth) <= 1);
        war.floating.Insert(0, new() { x = berth.X + 1, y = berth.Y + 1, tid = 1 });

        // Nobody may attack the player before the war is over, and the enemy stays where it is until then.
        mine.spared = war.ends;
        enemy.until = war.ends;
        if (fullFleets)
        {
            FillUp(war, war.ours, call);
            FillUp(war, war.theirs, call);
        }

        return (war, mine, enemy);
    }

    /// <summary>The cell for the player's ship: the one nearest to the open water that leaves room for the enemy and the card too.</summary>
    private static Cell FreeBerth(War war, Call call)
    {
        var sea = new Sea(war, call);
        IEnumerable<Cell> berths =
            from y in Enumerable.Range(0, Cell.Size)
            from x in Enumerable.Range(0, Cell.Size)
            where sea.IsFree(new Cell(x, y)) && sea.IsFree(new Cell(x + 1, y)) && sea.IsFree(new Cell(x + 1, y + 1))
            select new Cell(x, y);
        return berths.MinBy(static cell => Sea.SquaredDistance(cell, OpenWater));
    }

    /// <summary>
    /// Adds doubles of a fleet's last resident, under keys that no other ship has. They take over who it is, but not what it has done in the war.
    /// </summary>
    private static void FillUp(War war, Fleet fleet, Call call)
    {
        Ship model = fleet.ships.FindLast(static ship => !ship.IsReal)!;
        while (fleet.ships.Count < Guild.MostMembers)
        {
            var ship = new Ship
            {
                key = war.Ships().Max(static other => other.key) + 1,
                name = model.name,
                level = model.level,
                power = model.power,
                resident = model.resident,
                rest = model.rest,
                cell = new Sea(war, call).FreeNear(OpenWater),
            };

            // Each double first sets out at a time of its own.
            ship.Stop(war.begins, ship.rest * war.Roll());
            fleet.ships.Add(ship);
        }
    }
}
