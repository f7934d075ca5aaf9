namespace Hollin.TovRPG.Server;

/// <summary>
/// Tells before the war which members have a full squad. Members without one come first, and among equals the player. In all answers of the war
/// players' levels count from 0, while those of heroes and guilds count from 1.
/// </summary>
[Endpoint("user/guild_war/standby_info")]
internal sealed class WarStandby : Handler<NoData, Tov_NetGuildWarMatchInfo.ResultInfo>
{
    protected override Tov_NetGuildWarMatchInfo.ResultInfo Answer(NoData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.MyGuild();
        var clock = WarClock.Of(guild, call);

        // Clients ask only before a war. There is none if the town has no other guild, and the answer then names no enemy.
        War war = War.UpToDate(guild, call) ?? new War { season = clock.Season, ours = Fleet.Of(guild, call) };

        // Before the fleets set sail, they are told as they would be today.
        List<Ship> ours = war.HasSailed ? war.ours.ships : [.. guild.members.Select(member => WarMatching.ShipOf(member.key, call)).OfType<Ship>()];
        List<Ship> theirs = war.HasSailed ? war.theirs.ships : new EnemyFleet(ours, hall.Find(war.theirs.key), call).Man();
        MatchData match = war.Row(call);
        match.my_bp = ours.Sum(static ship => ship.power);
        match.enemy_bp = theirs.Sum(static ship => ship.power);
        IEnumerable<Tov_NetGuildWarMatchInfo.MemberData> members = hall.Members(guild, call).Select(member => new Tov_NetGuildWarMatchInfo.MemberData
        {
            user_key = member.user_key,
            name = member.name,
            lv = member.lv - 1,
            is_slot = IsReady(member.user_key, call) ? 1 : 0,
        });
        return new()
        {
            match = match,
            enemy_cnt = theirs.Count,
            member_list = [.. members.OrderBy(static row => row.is_slot).ThenByDescending(row => row.user_key == call.UserKey)],
            guild_war_status = (int)clock.Phase,
            guild_war_start_dt = Wire.WriteTime(clock.Start),
            guild_war_end_dt = Wire.WriteTime(clock.End),
            pop_confirm1 = Captain.Of(clock.Season, call).sawReady ? 1 : 0,
        };
    }

    private static bool IsReady(int member, Call call) =>
        Town.IsResident(member) || call.Of<SquadBook>(member).Of(SquadNumber.GuildWar).Count(static key => key > 0) == SquadRules.Size;
}

/// <summary>Tells the war squad of a member of the player's guild.</summary>
[Endpoint("user/guild_war/player/info")]
internal sealed class WarPlayerInfo : Handler<Tov_NetGuildWarPlayerInfo.userData, Tov_NetGuildWarPlayerInfo.ResultInfo>
{
    protected override Tov_NetGuildWarPlayerInfo.ResultInfo Answer(Tov_NetGuildWarPlayerInfo.userData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();

        // Before the fleet sets sail, the guild's members have no ships yet.
        War? war = War.UpToDate(guild, call);
        Ship? atSea = war?.ours.Find(body.target_user_key);
        Ship? ship = atSea ?? (guild.Find(body.target_user_key) == null ? null : WarMatching.ShipOf(body.target_user_key, call));
        if (ship?.Defender(call) is not { } defender)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_GUILD_MEMBER, $"{body.target_user_key} is no member");
        }

        return new()
        {
            user_key = defender.Key,
            name = defender.Name,
            profile = defender.Picture,
            lv = defender.Level - 1,
            battle_point = atSea?.Strength(war!, call) ?? defender.Power,
            general_list = defender.Rows(call),
            equip_list = defender.Pieces,
        };
    }
}

/// <summary>Notes that the player has seen an announcement.</summary>
[Endpoint("user/guild_war/popup/confirm")]
internal sealed class WarSeen : Handler<Tov_NetGuildWarPopupConfirm.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildWarPopupConfirm.userData body, Call call)
    {
        var captain = Captain.Of(WarClock.Now(call).Season, call);
        switch ((WarNotice)body.type)
        {
            case WarNotice.Ready:
                captain.sawReady = true;
                break;
            case WarNotice.Start:
                captain.sawStart = true;
                break;
            case WarNotice.Result:
                captain.result = null;
                break;
            case WarNotice.Find:
                captain.find = 0;
                break;
        }

        return new();
    }
}

/// <summary>Turns the reminders of the war off if they are on, and on if they are off. The request itself doesn't say which.</summary>
[Endpoint("user/guild_war/push/onoff")]
internal sealed class WarPushes : Handler<Tov_NetGuildWarPushOnOff.userData, Tov_NetGuildWarPushOnOff.ResultInfo>
{
    protected override Tov_NetGuildWarPushOnOff.ResultInfo Answer(Tov_NetGuildWarPushOnOff.userData body, Call call)
    {
        Captain captain = call.Get<Captain>();
        captain.pushes = !captain.pushes;
        return new() { push_notice = captain.pushes ? 1 : 0 };
    }
}
