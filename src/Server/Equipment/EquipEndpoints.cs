/*
 * Answers the client's requests to wear, lock, sell and look at equipment and to widen its room.
 * The handlers keep no state of their own: they change the player's EquipBook, and those that move
 * gear, gold or room answer with the resulting values. A request that names a piece goes through
 * the book's Require or Spend, which refuse unknown keys before anything changes.
 */
namespace Hollin.TovRPG.Server;

/// <summary>Puts a piece on a hero in place of the one that the hero wore there, or takes it off.</summary>
[Endpoint("user/equip/equip")]
internal sealed class Equip : Handler<Tov_NetEquipmentEquip.userData, Tov_NetEquipmentEquip.ResultInfo>
{
    protected override Tov_NetEquipmentEquip.ResultInfo Answer(Tov_NetEquipmentEquip.userData body, Call call)
    {
        HeroCopy hero = call.Get<HeroBook>().Require(body.user_general_idx);
        EquipBook book = call.Get<EquipBook>();
        (UserEquipData piece, TreasureData.Param row) = book.Require(body.idx, call);
        // A row with hero 0 fits everybody. Otherwise it is compared with hero.hero, while wearing
        // goes by hero.key: a piece for hero 12 is refused to a copy whose hero is 7.
        bool isForAnother = row.hero > 0 && row.hero != hero.hero;
        // A piece that this hero wears already passes, or it could never be taken off.
        bool isWornByAnother = EquipBook.Wearer(piece) > 0 && EquipBook.Wearer(piece) != hero.key;
        if (row.type != body.slot || isForAnother || isWornByAnother)
        {
            throw Refusal.NotPossible($"hero {hero.key} can't wear {body.idx} in place {body.slot}");
        }

        // This clears the named piece too if the hero wears it, so is_slot has to be set after the
        // loop. It keeps one piece of each type on a hero.
        foreach (UserEquipData worn in book.list.Where(other => EquipBook.Wearer(other) == hero.key))
        {
            if (call.Data.GetTreasureData(worn.equip_tid)?.type == row.type)
            {
                worn.is_slot = 0;
            }
        }

        // In this field the piece keeps the key of the hero who wears it.
        bool takesOff = body.release > 0;
        piece.is_slot = takesOff ? 0 : hero.key;
        // Worked out after the change, so that the calculator starts from the new equipment.
        int power = PowerCalculator.Of(call.UserKey, call).Power(hero);
        return new() { idx = piece.idx, slot = body.slot, user_general_idx = hero.key, battle_point = power };
    }
}

/// <summary>
/// Takes everything off one hero. A hero who wears nothing is not refused.
/// </summary>
[Endpoint("user/equip/all_unmount")]
internal sealed class Undress : Handler<Tov_NetEquipAllRelease.userData, Tov_NetEquipAllRelease.ResultInfo>
{
    protected override Tov_NetEquipAllRelease.ResultInfo Answer(Tov_NetEquipAllRelease.userData body, Call call)
    {
        HeroCopy hero = call.Get<HeroBook>().Require(body.user_general_idx);
        call.Get<EquipBook>().TakeOff(hero.key);
        return new() { user_general_idx = hero.key, battle_point = PowerCalculator.Of(call.UserKey, call).Power(hero) };
    }
}

[Endpoint("user/equip/lock")]
internal sealed class EquipLock : Handler<Tov_NetEquipLock.userData, NoData>
{
    protected override NoData Answer(Tov_NetEquipLock.userData body, Call call)
    {
        // Any positive number is stored as 1. Spend refuses locked pieces, so they can't be sold
        // or used up.
        call.Get<EquipBook>().Require(body.idx, call).Piece.is_lock = body.is_lock > 0 ? 1 : 0;
        return new();
    }
}

/// <summary>Notes that the player has looked at a new piece.</summary>
[Endpoint("user/equip/confirm")]
internal sealed class EquipConfirm : Handler<Tov_NetEquipConfirm.userData, NoData>
{
    protected override NoData Answer(Tov_NetEquipConfirm.userData body, Call call)
    {
        call.Get<EquipBook>().Require(body.idx, call).Piece.is_new = 0;
        return new();
    }
}

[Endpoint("user/equip/confirm/all")]
internal sealed class EquipConfirmAll : Handler<NoData, NoData>
{
    protected override NoData Answer(NoData body, Call call)
    {
        call.Get<EquipBook>().list.ForEach(static piece => piece.is_new = 0);
        return new();
    }
}

[Endpoint("user/equip/sell")]
internal sealed class EquipSell : Handler<Tov_NetEquipSell.userData, Tov_NetEquipSell.ResultInfo>
{
    protected override Tov_NetEquipSell.ResultInfo Answer(Tov_NetEquipSell.userData body, Call call)
    {
        // Spend refuses the whole sale if the list is empty or has a worn, locked or repeated
        // piece. A grade without a price row adds 0 gold.
        int gold = call.Get<EquipBook>().Spend(body.equip_idx_list, call).Sum(sold => call.Data.GetTreasureUp(sold.Row.grade)?.sellCost ?? 0);
        call.Get<Bag>().Add(Tov_Property.GoldCoin, gold);
        return new() { now_money = call.Get<Bag>()[Tov_Property.GoldCoin] };
    }
}

[Endpoint("user/treasure/iven/upgrade")]
internal sealed class EquipRoom : Handler<Tov_NetTreasureInvenUpgrade.userData, Tov_NetTreasureInvenUpgrade.ResultInfo>
{
    protected override Tov_NetTreasureInvenUpgrade.ResultInfo Answer(Tov_NetTreasureInvenUpgrade.userData body, Call call)
    {
        EquipBook book = call.Get<EquipBook>();
        // The room becomes what BuyMore returns, not the number that the client sent.
        book.room = InventoryCapacity.BuyMore(InventoryExpansion.Equipment, book.room, body.max_treasure_inven, call);
        return new() { cash_count = call.Get<Bag>()[Tov_Property.Gem], max_treasure_inven = book.room };
    }
}
