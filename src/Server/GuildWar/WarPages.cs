/*
 * Answers the game's requests about the guild war by turning the state of the war, the guild and
 * the player into the rows that the client shows. Both maps go through MyWar, which lets a request
 * on only in the war phase, while the result page works only outside that phase. The other pages
 * start from the guild or from the player alone. Captain links the pages: confirmations and the
 * push switch write flags there, which the standby and map answers read back. Once the end of a
 * war is confirmed, the result page refuses that war.
 */
namespace Hollin.TovRPG.Server;

/// <summary>What all pages of the war on the map ask first.</summary>
internal static class WarCall
{
    /// <summary>
    /// Finds the guild first and then its war, so a caller gets both or a refusal and needs no null
    /// check.
    /// </summary>
    public static (Guild Guild, War War) MyWar(this Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        // The phase is tested first, so a war that is still stored after its end doesn't count
        // here. A guild without a war in the war phase gets the same refusal.
        return WarClock.Now(call).Phase == Tov_GuildWarManager.WarState.war && WarOffice.Of(guild, call) is { } war
            ? (guild, war)
            : throw new Refusal(Tov_NetErrorCode.PVP_SEASON_END, "there is no war now");
    }
}

/// <summary>Who is ready, before the war.</summary>
[Page("user/guild_war/standby_info")]
internal sealed class WarStandby : Handler<NoData, Tov_NetGuildWarMatchInfo.ResultInfo>
{
    /// <summary>
    /// A squad is ready only when exactly this many of its places hold a key above 0. With four
    /// heroes and one empty place the count is 4, and is_slot stays 0.
    /// </summary>
    private const int SquadSize = 5;

    /// <summary>
    /// Works in every phase, because it asks for the guild and not for a war. The match row
    /// therefore describes the player's own guild only.
    /// </summary>
    protected override Tov_NetGuildWarMatchInfo.ResultInfo Answer(NoData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.MyGuild();
        // One clock serves the season, the phase and both times, so that they belong together in
        // the answer.
        var clock = WarClock.Now(call);
        return new()
        {
            match = new() { idx = clock.Season, season_idx = clock.Season, my_guild_key = guild.key, my_name = guild.name, my_lv = guild.Level(call), my_flag = guild.flag, my_mark = guild.mark },
            member_list = [.. hall.Members(guild, call).Select(member => new Tov_NetGuildWarMatchInfo.MemberData
            {
                user_key = member.user_key,
                name = member.name,
                lv = member.lv,
                is_slot = Town.IsResident(member.user_key) || call.Of<SquadBook>(member.user_key).Of(SquadBook.GuildWar).Count(static key => key > 0) == SquadSize ? 1 : 0,
            })],
            guild_war_status = (int)clock.Phase,
            guild_war_start_dt = Wire.WriteTime(clock.Start),
            guild_war_end_dt = Wire.WriteTime(clock.End),
            pop_confirm1 = Captain.Of(clock.Season, call).sawReady ? 1 : 0,
        };
    }
}

/// <summary>The map, asked every few seconds.</summary>
[Page("user/guild_war/field_info")]
internal sealed class WarField : Handler<NoData, Tov_NetGuildWarFieldInfo.ResultInfo>
{
    /// <summary>
    /// Builds a ship's full row. isOurs tells which fleet the ship belongs to, not which side of
    /// the map is being shown, and its place is worked out from that.
    /// </summary>
    public static Tov_NetGuildWarFieldInfo.PlayerData Player(Ship ship, bool isOurs, War war, Call call)
    {
        // Somebody who can't be found still gets a row, with an empty name and level 1, so the
        // fleet keeps its full number of ships.
        Passerby? person = Passerby.Of(ship.key, call);
        (int x, int y) = ship.Place(war.Hours(call), isOurs, call);
        // Only the player who asks can see his own ship as hidden here. For any other ship this is
        // false, even if its owner is hiding.
        bool isHidden = ship.key == call.UserKey && call.Get<Captain>().hidden > call.Now;
        // The target equals the position and the path is empty, so the client has no voyage to
        // play. A sunk ship shows its state even while hidden, and its action ends with the
        // repair. For the others the action starts and ends now.
        return new()
        {
            user_key = ship.key,
            name = person?.Name ?? "",
            lv = person?.Level ?? 1,
            battle_point = GuildHall.PowerOf(new GuildMember { key = ship.key }, call),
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

    /// <summary>
    /// The shorter row for the opposing list. It adds the defeats and the number of fallen heroes,
    /// which the full row lacks.
    /// </summary>
    public static Tov_NetGuildWarFieldInfo.EnemyData Enemy(Ship ship, bool isOurs, War war, Call call)
    {
        // Taking the shared values from Player keeps both lists alike in name, level, power and
        // place. The state is read from the ship again below, so hiding doesn't change it here.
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

    /// <summary>
    /// Puts the war's ships together with what Captain and Fuel hold for the player who asks. Both
    /// fleets come from the same war, each with its own value of isOurs.
    /// </summary>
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
[Page("user/guild_war/enemy/field_info")]
internal sealed class WarEnemyField : Handler<NoData, Tov_NetGuildWarEnemyFieldInfo.ResultInfo>
{
    /// <summary>
    /// Swaps the lists but not the sides: their ships become player_list and still pass false, ours
    /// become enemy_list and pass true. Each ship is thus placed by the same side as on the
    /// player's own map. The match row isn't swapped.
    /// </summary>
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

/// <summary>A member of the player's guild with his war squad.</summary>
[Page("user/guild_war/player/info")]
internal sealed class WarPlayerInfo : Handler<Tov_NetGuildWarPlayerInfo.userData, Tov_NetGuildWarPlayerInfo.ResultInfo>
{
    protected override Tov_NetGuildWarPlayerInfo.ResultInfo Answer(Tov_NetGuildWarPlayerInfo.userData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        // Membership is checked before the portrait is made, so the key in the request can't open
        // the squad of somebody outside the guild. A member for whom there is no portrait is
        // refused in the same way.
        if (guild.Find(body.target_user_key) == null || Portrait.Of(body.target_user_key, SquadBook.GuildWar, call) is not { } portrait)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_GUILD_MEMBER, $"{body.target_user_key} is no member");
        }

        return new()
        {
            user_key = portrait.Key,
            name = portrait.Name,
            profile = portrait.Profile,
            lv = portrait.Level,
            battle_point = portrait.Power,
            general_list = portrait.Rows(call),
            equip_list = portrait.Pieces,
        };
    }
}

/// <summary>How the last war ended. Its rewards come by mail.</summary>
[Page("user/guild_war/season/result")]
internal sealed class WarResult : Handler<NoData, Tov_NetGuildWarEndResult.ResultInfo>
{
    /// <summary>
    /// Comes on top of the side's rewards, in a letter of its own. The best player of a winning
    /// fleet gets 60 and 50 gems separately.
    /// </summary>
    private const int BestPlayersGems = 50;

    /// <summary>
    /// The order matters, since the answer reads the rewards by index into its three places.
    /// </summary>
    private static readonly (Tov_Property Item, int Count)[] Won = [(Tov_Property.Gem, 60), (Tov_Property.GuildPoint, 200), (Tov_Property.Equip_Material_4, 5)];
    /// <summary>
    /// There is no third reward, so the third place in the answer gets the default item and the
    /// count 0.
    /// </summary>
    private static readonly (Tov_Property Item, int Count)[] Lost = [(Tov_Property.Gem, 20), (Tov_Property.GuildPoint, 80)];

    /// <summary>The war that is over and that the player fought in, if there is one he hasn't seen the end of.</summary>
    public static War? Unseen(Guild guild, Call call) =>
        WarClock.Now(call).Phase != Tov_GuildWarManager.WarState.war && WarOffice.Of(guild, call) is { } war
        && war.season > call.Get<Captain>().seen && war.ours.Exists(ship => ship.key == call.UserKey) ? war : null;

    /// <summary>
    /// Sends the rewards on the first request after a war and only shows them on later ones. It can
    /// be asked again until WarSeen confirms the end.
    /// </summary>
    protected override Tov_NetGuildWarEndResult.ResultInfo Answer(NoData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        War war = Unseen(guild, call) ?? throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "no war has ended");
        (Tov_Property Item, int Count)[] rewards = war.IsWon(call) ? Won : Lost;
        // Can't be null, since Unseen has found the player's own ship in this fleet. If several
        // ships share the highest score, the first in the list is chosen.
        Ship best = war.ours.MaxBy(ship => ship.Score(war.Hours(call), call))!;
        Captain captain = call.Get<Captain>();
        // Keeps a repeated request from paying twice. With paid at 7 and a war of season 8, the
        // letters go out and paid becomes 8; the next request finds 8 < 8 false and skips them.
        if (captain.paid < war.season)
        {
            captain.paid = war.season;
            // A loser gets two letters and a winner three, and the best player of either side one
            // more.
            foreach ((Tov_Property item, int count) in best.key == call.UserKey ? [.. rewards, (Tov_Property.Gem, BestPlayersGems)] : rewards)
            {
                call.Get<Mailbox>().Send("letter_war", item, count, call);
            }
        }

        // Built from the war and not from what was sent just now, so a repeated request still
        // shows the rewards. The best player's gems are shown to everyone, also to those who
        // didn't get them.
        return new()
        {
            match = war.Row(guild, call),
            mvp_user_key = best.key,
            mvp_nick_name = Passerby.Of(best.key, call)?.Name ?? "",
            mvp_reward_type = (int)Tov_Property.Gem,
            mvp_reward_cnt = BestPlayersGems,
            my_kill_cnt = war.ours.Sum(static ship => ship.kills),
            my_defeat_cnt = war.ours.Sum(static ship => ship.defeats),
            enemy_kill_cnt = war.theirs.Sum(static ship => ship.kills),
            enemy_defeat_cnt = war.theirs.Sum(static ship => ship.defeats),
            reward_type_1 = (int)rewards[0].Item,
            reward_cnt_1 = rewards[0].Count,
            reward_type_2 = (int)rewards[1].Item,
            reward_cnt_2 = rewards[1].Count,
            reward_type_3 = (int)rewards.ElementAtOrDefault(2).Item,
            reward_cnt_3 = rewards.ElementAtOrDefault(2).Count,
        };
    }
}

/// <summary>The player has seen an announcement.</summary>
[Page("user/guild_war/popup/confirm")]
internal sealed class WarSeen : Handler<Tov_NetGuildWarPopupConfirm.userData, NoData>
{
    /// <summary>
    /// Notes what the player has seen. A type without a case changes nothing and gets the same
    /// empty answer.
    /// </summary>
    protected override NoData Answer(Tov_NetGuildWarPopupConfirm.userData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        var captain = Captain.Of(WarClock.Now(call).Season, call);
        switch (body.type)
        {
            // Comes back as pop_confirm1 on the standby page.
            case 1:
                captain.sawReady = true;
                break;
            // Comes back as pop_confirm2 on the map.
            case 2:
                captain.sawStart = true;
                break;
            // Moves on only if an ended war is waiting to be seen, and otherwise keeps the old
            // season. After this, Unseen no longer returns that war, so its result can't be asked
            // for again.
            case 3:
                captain.seen = WarResult.Unseen(guild, call)?.season ?? captain.seen;
                break;
            // Clears the find that the map sends as item_event_tid.
            case 5:
                captain.find = 0;
                break;
        }

        return new();
    }
}

/// <summary>
/// Switches the player's push notices over and tells the new setting.
/// </summary>
[Page("user/guild_war/push/onoff")]
internal sealed class WarPushes : Handler<Tov_NetGuildWarPushOnOff.userData, Tov_NetGuildWarPushOnOff.ResultInfo>
{
    protected override Tov_NetGuildWarPushOnOff.ResultInfo Answer(Tov_NetGuildWarPushOnOff.userData body, Call call)
    {
        Captain captain = call.Get<Captain>();
        // Flips the stored value without reading the request, so sending it twice restores the old
        // setting.
        captain.pushes = !captain.pushes;
        return new() { push_notice = captain.pushes ? 1 : 0 };
    }
}
