namespace Hollin.TovRPG.Server;

/// <summary>
/// Raises one of the arena's upgrades by a level. They make the player's formation there stronger: the squad and the soldiers beside it.
/// </summary>
[Endpoint("user/battle/formation/up")]
internal sealed class FormationUp : Handler<Tov_NetPvpFormationUP.userData, Tov_NetPvpFormationUP.ResultInfo>
{
    protected override Tov_NetPvpFormationUP.ResultInfo Answer(Tov_NetPvpFormationUP.userData body, Call call)
    {
        ArenaBook book = call.Get<ArenaBook>();
        PvpUpData.Param upgrade = Require(body.pvp_formation_key, call);
        int level = book.upgrades[upgrade.id - 1];

        // The client names the level that it asks for. If that isn't the next one, the request has come twice.
        if (level >= upgrade.maxlevel || body.pvp_formation_lv != level + 1)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_LV, $"upgrade {upgrade.id} is at {level}");
        }

        int price = upgrade.point[level + 1];
        if (book.points < price)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, $"{book.points} fame, {price} wanted");
        }

        book.points -= price;
        book.upgrades[upgrade.id - 1]++;
        return new() { use_point = price, pvp_formation_key = upgrade.id, pvp_formation_lv = level + 1 };
    }

    /// <summary>
    /// The row with an upgrade's prices. An upgrade with several values has a row for each, and all of them have the same prices. The request is refused if there
    /// is no such upgrade.
    /// </summary>
    public static PvpUpData.Param Require(int id, Call call) =>
        call.Data.GetPvpUpData(id, index: 0) ?? throw Refusal.NotPossible($"there is no upgrade {id}");
}

/// <summary>Resets an upgrade for gems, and gives back the fame that it has cost.</summary>
[Endpoint("user/battle/formation/reset")]
internal sealed class FormationReset : Handler<Tov_NetPvpFormationReset.userData, Tov_NetPvpFormationReset.ResultInfo>
{
    protected override Tov_NetPvpFormationReset.ResultInfo Answer(Tov_NetPvpFormationReset.userData body, Call call)
    {
        ArenaBook book = call.Get<ArenaBook>();
        PvpUpData.Param upgrade = FormationUp.Require(body.pvp_formation_key, call);
        int level = book.upgrades[upgrade.id - 1];
        if (level == 0)
        {
            throw Refusal.NotPossible($"upgrade {upgrade.id} is at its beginning");
        }

        call.Get<Bag>().Take(Tov_Property.Gem, upgrade.reset);

        // The first entry is that of level 0, which costs nothing.
        book.points += upgrade.point.Take(level + 1).Sum();
        book.upgrades[upgrade.id - 1] = 0;
        return new() { cash_count = call.Get<Bag>()[Tov_Property.Gem], pvp_point = book.points, pvp_formation_key = upgrade.id };
    }
}
