using LogKind = Hollin.TovRPG.Tov_GuildWarLog.ActionType;

namespace Hollin.TovRPG.Server;

/// <summary>The rules of a war's cards: where they float, and what they do for the ship that finds one.</summary>
internal static class WarCards
{
    /// <summary>The sheets of <see cref="WarWeight"/>: the cards, and the things that a ship finds where no card floats.</summary>
    public const int Cards = 0, Finds = 1;

    /// <summary>The ids of three cards that are played as soon as they are found. The others stay with the ship or the guild.</summary>
    private const int Tailwind = 16, GluePot = 17, FalseFlag = 18;

    /// <summary>How many cards float at a time.</summary>
    private const int Afloat = 10;

    /// <summary>The greatest distance of a card from the middle of the sea, in cells.</summary>
    private const int Spread = 10;

    /// <summary>Picks a card or a find by its weight, and returns its id.</summary>
    /// <param name="sheet"><see cref="Cards"/> or <see cref="Finds"/>.</param>
    /// <param name="roll">A random number from 0 to below 1.</param>
    public static int Pick(int sheet, double roll, Call call)
    {
        List<WarWeight.Param> rows = call.Table<WarWeight>().Rows(sheet);
        double left = roll * rows.Sum(static row => row.weight);
        foreach (WarWeight.Param row in rows)
        {
            left -= row.weight;
            if (left < 0)
            {
                return row.id;
            }
        }

        return rows[^1].id;
    }

    /// <summary>Puts a new card on the sea, in place of one that was taken. While all are still there, it does nothing.</summary>
    public static void Drop(War war, Call call)
    {
        int taken = war.floating.FindIndex(static card => card.user_key > 0);
        if (taken < 0 && war.floating.Count >= Afloat)
        {
            return;
        }

        var sea = new Sea(war, call);
        Cell cell;
        do
        {
            cell = new Cell(RandomCoordinate(), RandomCoordinate());
        }
        while (!sea.IsFree(cell) || At(war, cell) != null);

        if (taken >= 0)
        {
            war.floating.RemoveAt(taken);
        }

        war.floating.Add(new() { x = cell.X, y = cell.Y, tid = Pick(Cards, war.Roll(), call) });

        int RandomCoordinate() => (Cell.Size / 2) - Spread + (int)(war.Roll() * 2 * Spread);
    }

    /// <summary>Puts the first cards on the sea.</summary>
    public static void Scatter(War war, Call call)
    {
        while (war.floating.Count < Afloat)
        {
            Drop(war, call);
        }
    }

    /// <summary>Takes the card that floats where a player's ship has arrived.</summary>
    /// <returns>The card, or 0.</returns>
    public static int Collect(War war, Ship ship, DateTime now, Call call)
    {
        if (At(war, ship.cell) is not { } card)
        {
            return 0;
        }

        card.user_key = ship.key;
        Give(war, ship, card.tid, now, call);
        return card.tid;
    }

    /// <summary>Gives a card to a player's ship or, if it is for everybody, to the player's guild.</summary>
    public static void Give(War war, Ship ship, int id, DateTime now, Call call)
    {
        GuildWarEventData.Param card = call.Data.GetGuildWarEventData(id) ?? throw new InvalidDataException($"There is no war card {id}.");
        bool isForGuild = card.target == 0;
        List<int> hand = isForGuild ? war.FleetOf(ship).cards : ship.cards;
        switch (id)
        {
            case Tailwind:
                call.Of<Fuel>(ship.key).Add((int)card.value, call);
                break;
            case GluePot:
                // The ship's next repair takes half the time, whatever the card's value is.
                ship.hasGlue = true;
                break;
            case FalseFlag:
                ship.hidden = now.AddHours(card.value);
                break;
            default:
                // Two cards of the same kind help no more than one.
                if (!hand.Contains(id))
                {
                    hand.Add(id);
                }

                break;
        }

        war.Note(isForGuild ? LogKind.get_event_all : LogKind.get_event_private, ship, now, id);
    }

    /// <summary>A ship's own cards and its guild's. The other side has none, since its residents leave all cards to the players.</summary>
    public static int[] Of(War war, Ship ship) => war.FleetOf(ship) == war.ours ? [.. ship.cards, .. war.ours.cards] : [];

    /// <summary>The cards that a player sees as their own: those that help in fights, and those that were played at once as long as they work.</summary>
    public static int[] Shown(War war, Ship ship, DateTime now)
    {
        int[] glue = ship.hasGlue ? [GluePot] : [], flag = ship.hidden > now ? [FalseFlag] : [];
        return [.. Of(war, ship), .. glue, .. flag];
    }

    private static Tov_NetGuildWarFieldInfo.EventData? At(War war, Cell cell) =>
        war.floating.Find(card => card.user_key == 0 && new Cell(card.x, card.y) == cell);
}
