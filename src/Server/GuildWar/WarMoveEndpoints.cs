namespace Hollin.TovRPG.Server;

/// <summary>Sails a few cells and arrives at once.</summary>
[Endpoint("user/guild_war/move")]
internal sealed class WarMove : Handler<Tov_NetGuildWarMove2.userData, Tov_NetGuildWarMove2.ResultInfo>
{
    private const int NoFuel = -567;
    private const int Refused = -561;
    private const int Farthest = 3;

    protected override Tov_NetGuildWarMove2.ResultInfo Answer(Tov_NetGuildWarMove2.userData body, Call call)
    {
        (_, War war) = call.MyWar();
        Ship ship = war.Mine(call);
        int cells = Math.Max(Math.Abs(body.target_x - ship.x), Math.Abs(body.target_y - ship.y));
        if (ship.IsSunk(call) || cells is 0 or > Farthest || body.target_x is < 0 or >= War.Size || body.target_y is < 0 or >= War.Size
            || war.IsTaken(body.target_x, body.target_y, call))
        {
            throw new Refusal(Refused, $"the ship can't sail to {body.target_x}, {body.target_y}");
        }

        Fuel fuel = call.Get<Fuel>();
        int price = cells + 1;
        if (fuel.Now(call) < price)
        {
            throw new Refusal(NoFuel, $"{price} of fuel wanted");
        }

        fuel.Take(price, call);
        (ship.x, ship.y) = (body.target_x, body.target_y);
        var captain = Captain.Of(war.season, call);
        int card = captain.Search(call);
        if (card > 0)
        {
            war.Note(Tov_GuildWarLog.ActionType.get_event_private, "", card, call);
        }

        return new()
        {
            now_ticket = fuel.Now(call),
            sub_ticket = price,
            move_x = ship.x,
            move_y = ship.y,
            card_event_tid = card,
            item_event_tid = card > 0 ? 0 : captain.find,
            item_event_find_cnt = card > 0 ? 0 : 1,
        };
    }
}

/// <summary>Gems repair the ship or fill its tank. Moves need no haste.</summary>
[Endpoint("user/guild_war/cash")]
internal sealed class WarHaste : Handler<Tov_NetGuildWarReduceItem.userData, Tov_NetGuildWarReduceItem.ResultInfo>
{
    private const int Repair = 2;
    private const int Refuel = 3;

    protected override Tov_NetGuildWarReduceItem.ResultInfo Answer(Tov_NetGuildWarReduceItem.userData body, Call call)
    {
        (_, War war) = call.MyWar();
        Ship ship = war.Mine(call);
        var captain = Captain.Of(war.season, call);
        Fuel fuel = call.Get<Fuel>();
        int bought = body.type == Repair ? captain.repairs : captain.refuels;
        if (body.type is not (Repair or Refuel) || (body.type == Repair && !ship.IsSunk(call))
            || call.Data.GetWarReduceItemData(body.type - 1, bought) is not { } price)
        {
            throw Refusal.NotPossible($"haste {body.type} is not needed");
        }

        call.Get<Bag>().Take(Tov_Property.Gem, price.value);
        if (body.type == Repair)
        {
            ship.repaired = call.Now;
            captain.repairs++;
            war.Note(Tov_GuildWarLog.ActionType.revive, "", 0, call);
        }
        else
        {
            fuel.FillUp(call);
            captain.refuels++;
        }

        return new()
        {
            action_start_dt = Wire.WriteTime(call.Now),
            action_end_dt = Wire.WriteTime(ship.IsSunk(call) ? ship.repaired : call.Now),
            type_money = (int)Tov_Property.Gem,
            need_money = price.value,
            now_money = call.Get<Bag>()[Tov_Property.Gem],
            revival_use_cnt = captain.repairs,
            now_ticket = fuel.Now(call),
            ticket_use_cnt = captain.refuels,
        };
    }
}
