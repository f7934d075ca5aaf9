using State = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG.Server;

/// <summary>What all endpoints of the war's map have in common.</summary>
internal static class WarCall
{
    /// <summary>The time after a move or a battle in which a player counts as present, and residents don't attack the player's ship.</summary>
    public static readonly TimeSpan SafeTime = TimeSpan.FromMinutes(10);

    /// <summary>
    /// The running war of the player's guild and the player's ship. A player who has none yet gets one here. The request is refused if there is no war.
    /// </summary>
    public static (War War, Ship Ship) MyWar(this Call call)
    {
        Guild guild = call.MyGuild().Guild;
        War? war = War.UpToDate(guild, call);
        if (war == null || call.Now < war.begins || call.Now >= war.ends)
        {
            throw new Refusal(Tov_NetErrorCode.PVP_SEASON_END, "there is no war now");
        }

        return (war, war.ours.Find(call.UserKey) ?? Enlist(war, guild, call));
    }

    /// <summary>Gives a ship to a player who has joined during the war, and as long a truce as the others had at its start.</summary>
    private static Ship Enlist(War war, Guild guild, Call call)
    {
        Ship ship = WarMatching.Enlist(war, guild, call);
        ship.SpareUntil(call.Now + WarMatching.FirstEvening);
        return ship;
    }
}

/// <summary>Tells the state of the map. Clients ask for it every few seconds.</summary>
[Endpoint("user/guild_war/field_info")]
internal sealed class WarField : Handler<NoData, Tov_NetGuildWarFieldInfo.ResultInfo>
{
    /// <summary>
    /// The state of a ship as clients see it. A resident under attack counts as fighting, but a real player can still act. To the other side a ship that
    /// sails seems to lie still, and a false flag hides the state.
    /// </summary>
    public static State StateOf(Ship ship, War war, bool asEnemy, Call call)
    {
        if (!ship.IsReal && war.IsFighting(ship))
        {
            return State.battle;
        }

        bool isDisguised = ship.hidden > call.Now && !ship.IsSunk;
        if (asEnemy && isDisguised)
        {
            return State.unknown;
        }

        // Clients write below a ship how often it was sunk, but only if it lies still.
        return asEnemy && ship.state == State.move ? State.stand : ship.state;
    }

    /// <summary>
    /// A ship as its own side sees it. Clients draw its voyage from the cell on which it began. Players' levels count from 0 here.
    /// </summary>
    public static Tov_NetGuildWarFieldInfo.PlayerData Player(Ship ship, War war, Call call)
    {
        // Clients count the time down. For a ship without anything to do, both times are the present one.
        bool isBusy = ship.state != State.stand;
        return new()
        {
            user_key = ship.key,
            name = ship.name,
            lv = ship.level - 1,
            battle_point = ship.Strength(war, call),
            pos_x = ship.cell.X,
            pos_y = ship.cell.Y,
            move_x = ship.Goal.X,
            move_y = ship.Goal.Y,
            move_path = [.. ship.route.Select(static cell => new Tov_NetGuildWarFieldInfo.PathData { x = cell.X, y = cell.Y })],
            score = ship.score,
            action_state = (int)StateOf(ship, war, asEnemy: false, call),
            battle_user_key = ship.target,
            action_start_dt = Wire.WriteTime(isBusy ? ship.since : call.Now),
            action_end_dt = Wire.WriteTime(isBusy ? Wire.WholeSecondAfter(ship.until) : call.Now),
            push_notice = ship.key == call.UserKey && Captain.Of(war.season, call).pushes ? 1 : 0,
        };
    }

    /// <summary>A ship as the other side sees it, which is told no route, but only where the ship is now.</summary>
    public static Tov_NetGuildWarFieldInfo.EnemyData Enemy(Ship ship, War war, Call call) => new()
    {
        user_key = ship.key,
        name = ship.name,
        lv = ship.level - 1,
        battle_point = ship.Strength(war, call),
        pos_x = ship.CellAt(call.Now).X,
        pos_y = ship.CellAt(call.Now).Y,
        state = (int)StateOf(ship, war, asEnemy: true, call),
        die_cnt = ship.defeats,
        die_slot_cnt = ship.fallen.Count,
    };

    protected override Tov_NetGuildWarFieldInfo.ResultInfo Answer(NoData body, Call call)
    {
        (War war, Ship mine) = call.MyWar();
        var captain = Captain.Of(war.season, call);
        Fuel fuel = call.Get<Fuel>();

        // The player and the heroes may have grown since the ship set sail, or others may be in the squad.
        mine.level = PublicProfile.Require(mine.key, call).Level;
        mine.power = WarMatching.PowerOf(mine.key, call);
        return new()
        {
            match = war.Row(call),
            player_list = [.. war.ours.ships.Select(ship => Player(ship, war, call))],
            enemy_list = [.. war.theirs.ships.Select(ship => Enemy(ship, war, call))],
            event_pos_list = [.. war.floating],
            log_list = [.. war.log],
            pop_confirm2 = captain.sawStart ? 1 : 0,
            my_event_list = WarCards.Shown(war, mine, call.Now),
            item_event_tid = captain.find,
            end_date = Wire.WriteTime(war.ends),
            move_use_cnt = captain.moves,
            revival_use_cnt = captain.repairs,
            ticket_cnt = fuel.Left(call),
            max_ticket = Fuel.Most,
            ticket_use_cnt = captain.refuels,
            ticket_dt = Wire.WriteTime(fuel.NextAt(call)),
        };
    }
}

/// <summary>
/// Tells the state of the map as the other side sees it: their ships are the players', and ours are the enemies'. So their false flags hide nothing here.
/// </summary>
[Endpoint("user/guild_war/enemy/field_info")]
internal sealed class WarEnemyField : Handler<NoData, Tov_NetGuildWarEnemyFieldInfo.ResultInfo>
{
    protected override Tov_NetGuildWarEnemyFieldInfo.ResultInfo Answer(NoData body, Call call)
    {
        (War war, _) = call.MyWar();
        Tov_NetGuildWarFieldInfo.PlayerData[] theirs = [.. war.theirs.ships.Select(ship => WarField.Player(ship, war, call))];
        foreach ((Tov_NetGuildWarFieldInfo.PlayerData row, Ship ship) in theirs.Zip(war.theirs.ships))
        {
            // Clients draw no voyages in this view, so each ship stands where it is now.
            (row.pos_x, row.pos_y) = ship.CellAt(call.Now);
        }

        return new()
        {
            match = war.RowForEnemy(call),
            player_list = theirs,
            enemy_list = [.. war.ours.ships.Select(ship => WarField.Enemy(ship, war, call))],
            event_pos_list = [.. war.floating],
            end_date = Wire.WriteTime(war.ends),
        };
    }
}
