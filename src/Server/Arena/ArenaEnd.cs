namespace Hollin.TovRPG.Server;

/// <summary>Changes the score by how the two stood to each other, and pays.</summary>
internal abstract class ArenaReport(string start) : BattleReport<Tov_NetPvpGameEnd.userData, Tov_NetPvpGameEnd.ResultInfo>(start)
{
    private const int MostStars = 3;
    private const int PointsForWin = 5;
    private const int PointsForLoss = 2;
    private const int GoldALevel = 30;

    protected override bool IsAbout(Battle battle, Tov_NetPvpGameEnd.userData body) => battle.place == body.target;

    protected override Tov_NetPvpGameEnd.ResultInfo Take(Tov_NetPvpGameEnd.userData body, Battle battle, Call call)
    {
        if (body.star is < 0 or > MostStars)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"there are no {body.star} stars");
        }

        var mode = new ArenaMode(call);
        PlayerProgress progress = call.Get<PlayerProgress>();
        bool isWon = body.star > 0;
        PublicProfile? other = PublicProfile.Of(battle.place, call);
        int ahead = Town.Of(call).Find(battle.place) is { } resident ? (resident.Score(call) - mode.Standing.score) / 20 : 0;
        int before = mode.Standing.score;
        int gold = 0;
        if (isWon)
        {
            battle.CheckVictory(body.code, call);
            gold = GoldALevel * (progress.level + 1);
            Rewards.Give(Tov_Property.GoldCoin, gold, call);
            call.Count(MissionEvent.ArenaWon);
        }

        mode.Standing.Gain(isWon ? Math.Clamp(24 + ahead, 12, 36) + (2 * body.star) : -Math.Clamp(12 - ahead, 4, 20), mode.Sheet, call);
        call.Get<ArenaBook>().points += isWon ? PointsForWin : PointsForLoss;
        mode.Standing.Note(new()
        {
            atk_user_key = call.UserKey,
            def_user_key = battle.place,
            atk_nick_name = call.Account.Nickname,
            def_nick_name = other?.Name ?? "",
            atk_tier = mode.Standing.tier,
            def_tier = mode.TierOf(before + (ahead * 20)),
            atk_point = mode.Standing.score - before,
            def_point = before - mode.Standing.score,
            result = body.star,
            reg_date = Wire.WriteTime(call.Now),
        });
        return new()
        {
            total = mode.Standing.score,
            score = mode.Standing.score,
            point = mode.Standing.score - before,
            tier = mode.Standing.tier,
            char_lv = progress.level + 1,
            add_money = gold,
            now_money = call.Get<Bag>()[Tov_Property.GoldCoin],
            mission = call.Get<MissionBook>().Credited(body.mission, call),
            pvp_ticket = mode.Tickets.Now(call),
            ticket_dt = Wire.WriteTime(mode.Tickets.Next(call)),
        };
    }
}

[Endpoint("user/pvp/end")]
internal sealed class ArenaEnd() : ArenaReport(ArenaStart.Arena);

[Endpoint("user/limit/battle/end")]
internal sealed class LimitEnd() : ArenaReport(ArenaStart.Limit);
