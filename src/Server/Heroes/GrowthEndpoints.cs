/*
 * Spends a player's goods on one hero: for experience, the next grade or an overpower step. Each
 * handler finds the hero through HeroBook.Require, makes its checks, takes the price from the Bag,
 * changes the HeroCopy and counts a mission event. The answer is built last, so its row and counts
 * show the state after payment. A refusal halfway undoes what was already taken.
 */
namespace Hollin.TovRPG.Server;

/// <summary>Gives a hero experience. Each point costs a drop of elixir and a piece of gold.</summary>
[Endpoint("user/general/level/up")]
internal sealed class HeroLevelUp : Handler<Tov_NetLevelUp.userData, Tov_NetLevelUp.ResultInfo>
{
    protected override Tov_NetLevelUp.ResultInfo Answer(Tov_NetLevelUp.userData body, Call call)
    {
        HeroCopy hero = call.Get<HeroBook>().Require(body.general_idx);
        // The hero takes no more than the cap leaves: asked for 500 with 120 to go, the player
        // pays 120 of each material.
        int amount = Math.Min(body.material_cnt, hero.Growth(call).ExpToCap);
        // Catches a full hero and also a request for 0 or less, so Take and GainExp get only
        // positive amounts.
        if (amount <= 0)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_LV, $"hero {hero.key} takes no {body.material_cnt}");
        }

        Bag bag = call.Get<Bag>();
        bag.Take(Tov_Property.Upgrade_1, amount);
        bag.Take(Tov_Property.GoldCoin, amount);
        int levels = hero.GainExp(amount, call);
        call.Count(MissionEvent.HeroLevelGained, levels);
        return new() { general_info = HeroBook.Row(hero, call), now_money = bag[Tov_Property.GoldCoin], item_cnt = bag[Tov_Property.Upgrade_1] };
    }
}

/// <summary>Promotes a hero who has reached the highest level of the present grade.</summary>
[Endpoint("user/general/grade/up")]
internal sealed class HeroPromotion : Handler<Tov_NetGradeUp.userData, Tov_NetGradeUp.ResultInfo>
{
    protected override Tov_NetGradeUp.ResultInfo Answer(Tov_NetGradeUp.userData body, Call call)
    {
        HeroCopy hero = call.Get<HeroBook>().Require(body.general_idx);
        GradeUpMaterial.Param? prices = call.Data.GetGradeUpParam(HeroBook.WorthOf(hero, call));
        if (!hero.Growth(call).CanBePromoted || prices == null)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_LEVEL, $"hero {hero.key} is not at the end of grade {hero.grade}");
        }

        Tov_Property stone = HeroBook.StoneOf(hero, call);
        // Only the kind of stone is compared here; how many are taken comes from the price row.
        if (body.material_list.Any(row => row.item_key != (int)stone))
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_MATERIALS, $"hero {hero.key} wants {stone}");
        }

        Bag bag = call.Get<Bag>();
        // Prices are indexed by the grade being left, so they are read before the grade goes up:
        // leaving grade 0 costs mcount[0] and cost[0].
        bag.Take(stone, prices.mcount[hero.grade]);
        bag.Take(Tov_Property.GoldCoin, prices.cost[hero.grade]);
        hero.grade++;
        call.Count(MissionEvent.HeroPromoted);
        return new()
        {
            general_info = HeroBook.Row(hero, call),
            item_list = [new() { item_key = (int)stone, item_count = bag[stone] }],
            now_money = bag[Tov_Property.GoldCoin],
        };
    }
}

/// <summary>Overpowers a hero by one step. This takes stones and another copy of the hero, overpowered as often.</summary>
[Endpoint("user/general/limit/up")]
internal sealed class HeroOverpower : Handler<Tov_NetOverPowerUp.userData, Tov_NetOverPowerUp.ResultInfo>
{
    protected override Tov_NetOverPowerUp.ResultInfo Answer(Tov_NetOverPowerUp.userData body, Call call)
    {
        HeroBook book = call.Get<HeroBook>();
        HeroCopy hero = book.Require(body.general_idx);
        // The number of steps taken is the index of the next one: after 2 steps, entry 2 is read.
        // No entry means that no step is left.
        if (call.Data.GetOverPowerParam(hero.hero, hero.overpower) is not { } step)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_LV, $"hero {hero.key} is overpowered all the way");
        }

        if (body.idx_list is not [var otherKey] || !IsCopy(book.Require(otherKey), hero))
        {
            throw new Refusal(Tov_NetErrorCode.MISMATCH_GRADE, $"{string.Join(' ', body.idx_list)} is no copy of hero {hero.key}");
        }

        Tov_Property stone = HeroBook.StoneOf(hero, call);
        call.Get<Bag>().Take(stone, step.cost);
        // This can't be PartWith, which turns away overpowered heroes, while this copy must have
        // as many steps as the hero. Spend still refuses a locked or busy copy.
        int[] unworn = book.Spend(body.idx_list, call);
        hero.overpower++;
        call.Count(MissionEvent.HeroOverpowered);
        return new()
        {
            general_info = HeroBook.Row(hero, call),
            unmount_equip_list = unworn,
            now_item_cnt = call.Get<Bag>()[stone],
            sub_item_type = (int)stone,
        };
    }

    /// <summary>
    /// Both come from the same list, so comparing references keeps a hero from being used up as its
    /// own copy. Level and grade may differ.
    /// </summary>
    private static bool IsCopy(HeroCopy other, HeroCopy hero) => other != hero && other.hero == hero.hero && other.overpower == hero.overpower;
}
