namespace Hollin.TovRPG.Server;

/// <summary>What all endpoints of the war on the map ask first.</summary>
internal static class WarCall
{
    public static (Guild Guild, War War) MyWar(this Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        return WarClock.Now(call).Phase == Tov_GuildWarManager.WarState.war && WarOffice.Of(guild, call) is { } war
            ? (guild, war)
            : throw new Refusal(Tov_NetErrorCode.PVP_SEASON_END, "there is no war now");
    }
}

/// <summary>The map, asked every few seconds.</summary>
[Endpoint("user/guild_war/field_info")]
internal sealed class WarField : Handler<NoData, Tov_NetGuildWarFieldInfo.ResultInfo>
{
    public static Tov_NetGuildWarFieldInfo.PlayerData Player(Ship ship, bool isOurs, War war, Call call)
    {
        PublicProfile? person = PublicProfile.Of(ship.key, call);
        (int x, int y) = ship.Place(war.Hours(call), isOurs, call);
        bool isHidden = ship.key == call.UserKey && call.Get<Captain>().hidden > call.Now;
        return new()
        {
            user_key = ship.key,
            name = person?.Name ?? "",
            lv = person?.Level ?? 1,
            battle_point = GuildHall.PowerOf(ship.key, call),
            pos_x = x,
            pos_y = y,
            move_x = x,
            move_y = y,
            move_path = [],
            score = ship.Score(war.Hours(call), call),
            action_state = (int)(isHidden && !ship.IsSunk(call) ? Tov_GuildWarUser.WarState.unknown : ship.State(call)),
            action_start_dt = Wire.WriteTime(call.Now),
            action_end_dt = Wire.WriteTime(ship.IsSunk(call) ? ship.repaired : call.Now),
            push_notice = ship.key == call.UserKey && call.Get<Captain>().pushes ? 1 : 0,
        };
    }

    public static Tov_NetGuildWarFieldInfo.EnemyData Enemy(Ship ship, bool isOurs, War war, Call call)
    {
        Tov_NetGuildWarFieldInfo.PlayerData row = Player(ship, isOurs, war, call);
        return new()
        {
            user_key = row.user_key,
            name = row.name,
            lv = row.lv,
            battle_point = row.battle_point,
            pos_x = row.pos_x,
            pos_y = row.pos_y,
            state = (int)ship.State(call),
            die_cnt = ship.defeats,
            die_slot_cnt = ship.fallen.Count,
        };
    }

    protected override Tov_NetGuildWarFieldInfo.ResultInfo Answer(NoData body, Call call)
    {
        (Guild guild, War war) = call.MyWar();
        war.Mine(call);
        Captain captain = Captain.Of(war.season, call);
        Fuel fuel = call.Get<Fuel>();
        return new()
        {
            match = war.Row(guild, call),
            player_list = [.. war.ours.Select(ship => Player(ship, true, war, call))],
            enemy_list = [.. war.theirs.Select(ship => Enemy(ship, false, war, call))],
            event_pos_list = [],
            log_list = [.. war.log],
            pop_confirm2 = captain.sawStart ? 1 : 0,
            my_event_list = [.. captain.cards],
            item_event_tid = captain.find,
            end_date = Wire.WriteTime(WarClock.Now(call).End),
            revival_use_cnt = captain.repairs,
            ticket_cnt = fuel.Now(call),
            max_ticket = Fuel.Most,
            ticket_use_cnt = captain.refuels,
            ticket_dt = Wire.WriteTime(fuel.Next(call)),
        };
    }
}

/// <summary>The same map from the other side.</summary>
[Endpoint("user/guild_war/enemy/field_info")]
internal sealed class WarEnemyField : Handler<NoData, Tov_NetGuildWarEnemyFieldInfo.ResultInfo>
{
    protected override Tov_NetGuildWarEnemyFieldInfo.ResultInfo Answer(NoData body, Call call)
    {
        (Guild guild, War war) = call.MyWar();
        return new()
        {
            match = war.Row(guild, call),
            player_list = [.. war.theirs.Select(ship => WarField.Player(ship, false, war, call))],
            enemy_list = [.. war.ours.Select(ship => WarField.Enemy(ship, true, war, call))],
            event_pos_list = [],
            end_date = Wire.WriteTime(WarClock.Now(call).End),
        };
    }
}
