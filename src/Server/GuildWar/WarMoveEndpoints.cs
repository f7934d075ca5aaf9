using State = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG.Server;

/// <summary>Sails a few cells in a straight line. The ship holds its new cell at once, and takes orders again after a short while.</summary>
[Endpoint("user/guild_war/move")]
internal sealed class WarMove : Handler<Tov_NetGuildWarMove2.userData, Tov_NetGuildWarMove2.ResultInfo>
{
    /// <summary>The most cells that a ship sails at once. The template <c>warmap/range</c> shows as many.</summary>
    public const int Farthest = 3;

    private const int SecondsForCell = 5;

    /// <summary>The chance that a move finds a card that nobody saw.</summary>
    private const float CardChance = 0.15f;

    protected override Tov_NetGuildWarMove2.ResultInfo Answer(Tov_NetGuildWarMove2.userData body, Call call)
    {
        (War war, Ship ship) = call.MyWar();
        var goal = new Cell(body.target_x, body.target_y);
        int cells = goal.DistanceTo(ship.cell);
        bool isInReach = goal.IsOnMap && cells is > 0 and <= Farthest && Sea.Chart(call).IsClear(ship.cell.X, ship.cell.Y, goal.X, goal.Y);
        if (ship.state != State.stand || !isInReach)
        {
            throw Refusal.NotPossible($"the ship can't sail to {goal.X}, {goal.Y} now");
        }

        // Each cell costs one unit of fuel.
        Fuel fuel = call.Get<Fuel>();
        if (fuel.Left(call) < cells)
        {
            throw new Refusal(WarRequests.NoFuel, $"{cells} of fuel wanted");
        }

        MakeRoom(war, goal, call);
        fuel.Take(cells, call);
        ship.Begin(State.move, call.Now, TimeSpan.FromSeconds(SecondsForCell * cells));
        ship.cell = goal;
        ship.SpareUntil(call.Now + WarCall.SafeTime);
        var captain = Captain.Of(war.season, call);
        int card = TakeCard(war, ship, call);
        captain.find = card > 0 ? 0 : TakeThing(call);
        return new()
        {
            now_ticket = fuel.Left(call),
            sub_ticket = cells,
            move_x = goal.X,
            move_y = goal.Y,
            card_event_tid = card,
            item_event_tid = captain.find,
            item_event_find_cnt = card > 0 ? 0 : 1,
        };
    }

    /// <summary>
    /// Makes sure that a player can sail to every cell that looks empty: a ship that has left it, or is on the way there, stops where it is now, and an
    /// enemy's wreck drifts aside. The request is refused if another ship lies there.
    /// </summary>
    private static void MakeRoom(War war, Cell goal, Call call)
    {
        // There is one at most, since no two ships hold the same cell.
        if (war.Ships().FirstOrDefault(ship => ship.cell == goal || ship.route.Contains(goal)) is not { } other)
        {
            return;
        }

        if (other.IsSunk && war.FleetOf(other) == war.theirs)
        {
            other.cell = new Sea(war, call).FreeNear(goal);
        }
        else if (other.CellAt(call.Now) != goal)
        {
            other.Stop(call.Now);
        }
        else
        {
            throw new Refusal(WarRequests.CellTaken, $"{other.key} lies there");
        }
    }

    /// <summary>Gives the ship the card that floats on its cell, or now and then another one. Returns the card's id, or 0 for none.</summary>
    private static int TakeCard(War war, Ship ship, Call call)
    {
        int card = WarCards.Collect(war, ship, call.Now, call);
        if (card == 0 && call.Random.NextSingle() < CardChance)
        {
            card = WarCards.Pick(WarCards.Cards, call.Random.NextDouble(), call);
            WarCards.Give(war, ship, card, call.Now, call);
        }

        return card;
    }

    /// <summary>Credits something that floats about, and gives its id. The answer has no totals, so the client adds the same.</summary>
    private static int TakeThing(Call call)
    {
        int id = WarCards.Pick(WarCards.Finds, call.Random.NextDouble(), call);
        if (call.Data.GetGuildWarMoveEventData(id) is { type: > 0 } found)
        {
            Rewards.Give((Tov_Property)found.type, (int)found.count, call);
        }

        return id;
    }
}

/// <summary>Ends a move or a repair at once for gems, or refuels the ship. If that has happened by itself meanwhile, it costs nothing.</summary>
[Endpoint("user/guild_war/cash")]
internal sealed class WarShortcutPurchase : Handler<Tov_NetGuildWarReduceItem.userData, Tov_NetGuildWarReduceItem.ResultInfo>
{
    protected override Tov_NetGuildWarReduceItem.ResultInfo Answer(Tov_NetGuildWarReduceItem.userData body, Call call)
    {
        (War war, Ship ship) = call.MyWar();
        var captain = Captain.Of(war.season, call);
        Fuel fuel = call.Get<Fuel>();
        int paid = 0;
        switch ((WarShortcut)(body.type - 1))
        {
            case WarShortcut.Move when ship.state == State.move:
                Pay(boughtBefore: captain.moves);
                captain.moves++;
                ship.Stop(call.Now);
                break;
            case WarShortcut.Repair when ship.IsSunk:
                Pay(boughtBefore: captain.repairs);
                captain.repairs++;
                war.Repair(ship, call.Now);
                break;
            case WarShortcut.Fuel when fuel.Left(call) < Fuel.Most:
                Pay(boughtBefore: captain.refuels);
                captain.refuels++;
                fuel.FillUp(call);
                break;
            case not (WarShortcut.Move or WarShortcut.Repair or WarShortcut.Fuel):
                throw Refusal.NotPossible($"there is no shortcut {body.type}");
        }

        Tov_NetGuildWarFieldInfo.PlayerData row = WarField.Player(ship, war, call);
        return new()
        {
            action_start_dt = row.action_start_dt,
            action_end_dt = row.action_end_dt,
            type_money = (int)Tov_Property.Gem,
            need_money = paid,
            now_money = call.Get<Bag>()[Tov_Property.Gem],
            move_use_cnt = captain.moves,
            revival_use_cnt = captain.repairs,
            now_ticket = fuel.Left(call),
            ticket_use_cnt = captain.refuels,
        };

        void Pay(int boughtBefore)
        {
            paid = call.Data.GetWarReduceItemData(body.type - 1, boughtBefore)?.value
                ?? throw new InvalidDataException("The war's shortcuts have no prices.");
            call.Get<Bag>().Take(Tov_Property.Gem, paid);
        }
    }
}
