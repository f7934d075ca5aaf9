/*
 * Takes heroes away from a player and gives something in return: one new hero for those combined,
 * or items for those retired. Both handlers look the copies up first, because HeroBook.PartWith
 * removes them from the list and a later Require would fail; the HeroCopy objects stay readable
 * for their id, rarity and grade. PartWith also refuses an empty list, a key named twice, and
 * heroes who are locked, busy, overpowered or too rare to leave.
 */
namespace Hollin.TovRPG.Server;

/// <summary>Turns five heroes of a rarity into one of the same rarity or the next.</summary>
[Endpoint("user/general/compose")]
internal sealed class HeroComposition : Handler<Tov_NetHeroComposition.userData, Tov_NetHeroComposition.ResultInfo>
{
    protected override Tov_NetHeroComposition.ResultInfo Answer(Tov_NetHeroComposition.userData body, Call call)
    {
        HeroBook book = call.Get<HeroBook>();
        HeroCopy[] used = [.. body.general_list.Select(book.Require)];
        if (Array.Exists(used, copy => HeroBook.WorthOf(copy, call) != body.rare))
        {
            throw new Refusal(Tov_NetErrorCode.MISMATCH_RARE, $"the heroes are not all of rarity {body.rare}");
        }

        Composition composition = call.Get<Composition>();
        // The new rarity is settled before PartWith has checked the heroes. If that refuses, this
        // step is undone with the rest.
        int worth = composition.Combine(CombineChance.Heroes, body.rare, body.general_list.Length, call);
        int[] unworn = book.PartWith(body.general_list, call);

        // None of the five comes back.
        HeroCopy made = RandomRewards.GiveHero(worth, RandomRewards.AnyElement, call, except: [.. used.Select(static copy => copy.hero)]);
        call.Count(MissionEvent.HeroCombined);

        // Clients call the rarities from 0 on D, C, B and A.
        int[] gauge = composition.heroes;
        // Success means a higher rarity: from rarity 2, getting 3 counts and getting 2 again
        // doesn't.
        return new()
        {
            is_success = worth > body.rare,
            general_info = HeroBook.Row(made, call),
            general_compose_d_mileage = gauge[0],
            general_compose_c_mileage = gauge[1],
            general_compose_b_mileage = gauge[2],
            general_compose_a_mileage = gauge[3],
            unmount_equip_list = unworn,
        };
    }
}

/// <summary>Retires heroes, who give back a part of what the player has spent on them.</summary>
[Endpoint("user/general/decomposition")]
internal sealed class HeroDecomposition : Handler<Tov_NetDecomposition.userData, Tov_NetDecomposition.ResultInfo>
{
    protected override Tov_NetDecomposition.ResultInfo Answer(Tov_NetDecomposition.userData body, Call call)
    {
        HeroBook book = call.Get<HeroBook>();
        HeroCopy[] leaving = [.. body.general_key_list.Select(book.Require)];
        int[] unworn = book.PartWith(body.general_key_list, call);
        IEnumerable<(Tov_Property Item, int Count)> gifts = leaving.SelectMany(copy =>
            HeroParting.Gifts(HeroBook.WorthOf(copy, call), copy.grade, HeroBook.StoneOf(copy, call)));
        // Sums by item, so that each one is added to the bag once and has one row in the answer:
        // two heroes who give 3 and 5 of the same stone make a single entry of 8.
        KeyValuePair<Tov_Property, int>[] gained = [.. gifts.AggregateBy(static gift => gift.Item, 0, static (sum, gift) => sum + gift.Count)];
        foreach ((Tov_Property item, int count) in gained)
        {
            call.Get<Bag>().Add(item, count);
        }

        call.Count(MissionEvent.HeroRetired, leaving.Length);
        return new()
        {
            item = [.. gained.Select(static pair => new Tov_NetDecomposition.ItemData { item_key = (int)pair.Key, item_count = pair.Value })],
            unmount_equip_list = unworn,
        };
    }
}
