namespace Hollin.TovRPG.Server;

// Each handler with two endpoints serves the regular arena by the first one and the limit battle by the second. ArenaMode finds out which was asked.

/// <summary>Tells how the player stands, after settling what has happened since the last visit: a fight that was left, and the attacks of others.</summary>
[Endpoint("user/pvp/info")]
[Endpoint("user/limit/battle")]
internal sealed class ArenaInfo : Handler<NoData, Tov_NetPvpInfo.ResultInfo>
{
    protected override Tov_NetPvpInfo.ResultInfo Answer(NoData body, Call call)
    {
        var mode = ArenaMode.UpToDate(call);
        mode.EndAbandonedFight();
        mode.Defend();
        ArenaStanding standing = mode.Standing;
        return new()
        {
            season_no = standing.season,
            score = standing.score,
            rank = mode.Rank(),
            battle_point = mode.Power,
            tier = standing.tier,
            play_cnt = standing.fights.Today(call),
            ticket = mode.Tickets.Left(call),
            reward = standing.RewardState(call),
            re_find_cnt = standing.searches.Today(call),
            ticket_dt = Wire.WriteTime(mode.Tickets.NextAt(call)),
            end_dt = Wire.WriteTime(ArenaSeasons.SeasonEnd(call.Today)),
            season_notice = standing.notice,
            upgrade_lv = mode.IsLimit ? [] : call.Get<ArenaBook>().upgrades,
            pvp_point = call.Get<ArenaBook>().points,
        };
    }
}

/// <summary>
/// Finds the player an opponent, who stays the same until they have fought, the player has paid for another search, the season ends or the opponent moves away,
/// whatever squad the player has by then.
/// </summary>
[Endpoint("user/pvp/matching")]
[Endpoint("user/limit/battle/matching")]
internal sealed class ArenaMatch : Handler<Tov_NetPvpMatchUser.userData, Tov_NetPvpMatchUser.ResultInfo>
{
    protected override Tov_NetPvpMatchUser.ResultInfo Answer(Tov_NetPvpMatchUser.userData body, Call call)
    {
        var mode = ArenaMode.UpToDate(call);
        ArenaStanding standing = mode.Standing;

        // The limit battle's client doesn't know the season's number.
        if (!mode.IsLimit && body.season_no != standing.season)
        {
            throw new Refusal(Tov_NetErrorCode.PVP_SEASON_END, $"season {body.season_no} is over");
        }

        bool wantsAnother = body.pay_find > 0;
        if (wantsAnother)
        {
            PayForSearch(mode, call);
            standing.passed = [.. standing.passed.Prepend(standing.opponent).Take(ArenaMode.RecentOpponents)];
            standing.opponent = mode.FindOpponent().Key;
        }
        else if (SquadProfile.Of(standing.opponent, mode.FightingSquad, call) == null)
        {
            // The player has no opponent yet, or the last one has moved away.
            standing.opponent = mode.FindOpponent().Key;
        }

        return new()
        {
            target_info = Row(SquadProfile.Of(standing.opponent, mode.FightingSquad, call)!, mode, call),
            re_find_cnt = standing.searches.Today(call),
            now_money = call.Get<Bag>()[Tov_Property.GoldCoin],
        };
    }

    private static void PayForSearch(ArenaMode mode, Call call)
    {
        if (mode.Standing.tier >= Tov_PvpManager.NoSearchTier)
        {
            throw Refusal.NotPossible($"tier {mode.Standing.tier} has no second search");
        }

        call.Get<Bag>().Take(Tov_Property.GoldCoin, mode.Terms.search);
        mode.Standing.searches.Add(1, call);
    }

    private static Tov_NetPvpMatchUser.UserEnemyData Row(SquadProfile opponent, ArenaMode mode, Call call)
    {
        RankedPlayer[] ranking = mode.Ranking();
        Guild? guild = GuildHall.UpToDate(call).GuildOf(opponent.Key);
        int place = Array.FindIndex(ranking, row => row.Key == opponent.Key);
        return new()
        {
            user_key = opponent.Key,
            name = opponent.Name,
            rank = place + 1,
            score = ranking[place].Score,
            tier = mode.TierOf(ranking[place].Score),
            best_tier = mode.BestTierOf(opponent.Key),
            guild = guild?.name ?? "",
            guild_buff_tid = guild?.RunningBuff(call) ?? 0,
            star = mode.StrengthStars(opponent.Power * opponent.DuelFactor),
            battle_point = opponent.Power,
            general_list = opponent.Rows(call),
            equip_list = opponent.Pieces,
            fire_point = opponent.LanternLevels[0],
            light_point = opponent.LanternLevels[1],
            water_point = opponent.LanternLevels[2],
            dark_point = opponent.LanternLevels[3],
        };
    }
}

/// <summary>Begins the fight against the opponent who was found. It costs a ticket, or gems if the player has none and agrees.</summary>
[Endpoint(ArenaStart.Arena)]
[Endpoint(ArenaStart.Limit)]
internal sealed class ArenaStart : Handler<Tov_NetPvpGameStart.userData, Tov_NetPvpGameStart.ResultInfo>
{
    public const string Arena = "user/pvp/start";
    public const string Limit = "user/limit/battle/start";

    protected override Tov_NetPvpGameStart.ResultInfo Answer(Tov_NetPvpGameStart.userData body, Call call)
    {
        var mode = ArenaMode.UpToDate(call);

        // If the answer to an earlier start was lost, the client asks again, and this brings the first price back.
        mode.EndAbandonedFight();
        if (call.Get<CampaignBook>().Won < UnlockStage.Arena)
        {
            throw Refusal.NotPossible("the arena is still locked");
        }

        if (Array.Find(mode.Ranking(), row => row.Key == mode.Standing.opponent) is not { } rival)
        {
            throw Refusal.NotPossible("there is nobody to fight");
        }

        int gems = PayForFight(mode, agreesToGems: body.cash > 0, call);
        Battle battle = Battle.Begin(call.Endpoint, rival.Key, mode.FightingSquad, call);
        battle.gems = gems;
        mode.TakePart();
        mode.Standing.fighting = rival;
        return new() { time = battle.time, battle_count = mode.Tickets.Left(call), cash_count = call.Get<Bag>()[Tov_Property.Gem] };
    }

    /// <summary>Takes a ticket, or gems if there is none.</summary>
    /// <returns>The gems that it took.</returns>
    private static int PayForFight(ArenaMode mode, bool agreesToGems, Call call)
    {
        if (mode.Tickets.Left(call) > 0)
        {
            mode.Tickets.Take(1, call);
            return 0;
        }

        if (!agreesToGems)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_TICKET);
        }

        int gems = mode.Terms.gem;
        call.Get<Bag>().Take(Tov_Property.Gem, gems);
        return gems;
    }
}

/// <summary>Pays the reward of the day's fights.</summary>
[Endpoint("user/pvp/daily/reward")]
[Endpoint("user/limit/battle/ticket/reward")]
internal sealed class ArenaDailyReward : Handler<NoData, NoData>
{
    protected override NoData Answer(NoData body, Call call)
    {
        var mode = ArenaMode.UpToDate(call);
        if (mode.Standing.RewardState(call) != Tov_PvpManager.RewardReady)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "today's fights aren't all done, or their reward was taken");
        }

        mode.PayDay();
        return new();
    }
}

/// <summary>Notes that the player has seen how the season ended.</summary>
[Endpoint("user/pvp/season_confirm")]
[Endpoint("user/limit/battle/season/reward/history")]
internal sealed class ArenaSeasonSeen : Handler<NoData, NoData>
{
    protected override NoData Answer(NoData body, Call call)
    {
        ArenaMode.UpToDate(call).Standing.notice = null;
        return new();
    }
}
