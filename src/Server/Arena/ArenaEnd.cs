namespace Hollin.TovRPG.Server;

/// <summary>Takes the report of a fight in the arena or the limit battle, changes the player's score there, and pays.</summary>
/// <param name="start">The endpoint on which such fights begin.</param>
internal abstract class ArenaReport(string start) : BattleReport<Tov_NetPvpGameEnd.userData, Tov_NetPvpGameEnd.ResultInfo>(start)
{
    private const int MostStars = 3;
    private const int GoldPerLevel = 60;
    private const int GuildCoinsForWin = 3;

    /// <summary>Whether the opponent is the right one. The arena's battles have the opponent's key for their place.</summary>
    protected override bool IsAbout(Battle battle, Tov_NetPvpGameEnd.userData body) => battle.place == body.target;

    protected override Tov_NetPvpGameEnd.ResultInfo Take(Tov_NetPvpGameEnd.userData body, Battle battle, Call call)
    {
        // The call's endpoint tells whether it is the arena or the limit battle.
        var mode = ArenaMode.UpToDate(call);
        if (body.star is < 0 or > MostStars || mode.Standing.fighting == null)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"there are no {body.star} stars, or the fight was abandoned");
        }

        PlayerProgress progress = call.Get<PlayerProgress>();
        int gold = 0, coins = 0;
        if (body.star > 0)
        {
            battle.CheckVictory(body.code, call);
            gold = GoldPerLevel * progress.ShownLevel;
            coins = GuildHall.OwnGuild(call) == null ? 0 : GuildCoinsForWin;
            Rewards.Give(Tov_Property.GoldCoin, gold, call);
            Rewards.Give(Tov_Property.GuildPoint, coins, call);
            call.Count(MissionEvent.ArenaWon);
        }

        // If the season has ended during the fight, it counts for the new one.
        mode.TakePart();
        (int change, int fame) = mode.EndFight(body.star);
        int heroesBeaten = MissionBook.Reported(body.mission, MissionEvent.HeroBeaten, call);
        call.Count(MissionEvent.HeroBeaten, Math.Clamp(heroesBeaten, 0, SquadRules.Size));
        return new()
        {
            total = mode.Standing.score,
            score = mode.Standing.score,
            point = change,
            tier = mode.Standing.tier,
            char_lv = progress.ShownLevel,
            char_exp = (int)progress.exp,
            add_money = gold,
            reward_guild_pt = coins,
            add_pvp_point = fame,
            now_money = call.Get<Bag>()[Tov_Property.GoldCoin],
            mission = MissionBook.UpToDate(call).CountsOf(body.mission, call),
            pvp_ticket = mode.Tickets.Left(call),
            ticket_dt = Wire.WriteTime(mode.Tickets.NextAt(call)),
        };
    }
}

[Endpoint("user/pvp/end")]
internal sealed class ArenaEnd() : ArenaReport(ArenaStart.Arena);

[Endpoint("user/limit/battle/end")]
internal sealed class LimitEnd() : ArenaReport(ArenaStart.Limit);
