namespace Hollin.TovRPG.Server;

/// <summary>Tells how the last war has ended. Its rewards were sent by mail when it ended.</summary>
[Endpoint("user/guild_war/season/result")]
internal sealed class WarResult : Handler<NoData, Tov_NetGuildWarEndResult.ResultInfo>
{
    // The text "Text_war_rules" tells the gems and coins of both sides.
    private static readonly Gift BestPlayer = new(Tov_Property.Gem, 50);
    private static readonly Gift[] Won = [new(Tov_Property.Gem, 60), new(Tov_Property.GuildPoint, 200), new(Tov_Property.Equip_Material_4, 5)];
    private static readonly Gift[] Lost = [new(Tov_Property.Gem, 20), new(Tov_Property.GuildPoint, 80)];

    /// <summary>Leaves the result for every real player of the fleet, and pays those who have scored.</summary>
    public static void Pay(War war, Call call)
    {
        Ship? best = war.ours.ships.Where(static ship => ship.score > 0).MaxBy(static ship => ship.score);
        foreach (Ship ship in war.ours.ships.Where(ship => ship.IsReal && call.Accounts.Of(ship.key) != null))
        {
            Gift[] earned = war.IsWon ? Won : Lost;
            Gift[] rewards = ship.score > 0 ? earned : [];
            Gift[] sent = ship == best ? [.. rewards, BestPlayer] : rewards;
            foreach (Gift gift in sent)
            {
                call.Of<Mailbox>(ship.key).Send("letter_war", gift.Item, gift.Count, call);
            }

            Captain captain = call.Of<Captain>(ship.key);
            captain.result = Row(war, ship, best, rewards, call);

            // The ship is gone with the war. WarBulletin still tells the player who has attacked it.
            captain.visits.AddRange(ship.visits);
        }
    }

    protected override Tov_NetGuildWarEndResult.ResultInfo Answer(NoData body, Call call)
    {
        // If the war has just ended, this writes its result down.
        War.UpToDate(call.MyGuild().Guild, call);
        return call.Get<Captain>().result ?? throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "no war has ended");
    }

    private static Tov_NetGuildWarEndResult.ResultInfo Row(War war, Ship own, Ship? best, Gift[] rewards, Call call)
    {
        // The answer has places for three rewards, and the empty ones get zeros.
        var nothing = new Gift(default, 0);
        Gift[] places = [.. rewards, nothing, nothing, nothing];
        return new()
        {
            match = war.Row(call),
            mvp_user_key = best?.key ?? 0,
            mvp_nick_name = best?.name ?? "",
            mvp_reward_type = (int)BestPlayer.Item,
            mvp_reward_cnt = BestPlayer.Count,
            my_point = own.score,
            my_kill_cnt = war.ours.kills,
            my_defeat_cnt = war.theirs.kills,
            enemy_kill_cnt = war.theirs.kills,
            enemy_defeat_cnt = war.ours.kills,
            reward_type_1 = (int)places[0].Item,
            reward_cnt_1 = places[0].Count,
            reward_type_2 = (int)places[1].Item,
            reward_cnt_2 = places[1].Count,
            reward_type_3 = (int)places[2].Item,
            reward_cnt_3 = places[2].Count,
        };
    }
}
