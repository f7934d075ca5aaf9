namespace Hollin.TovRPG.Server;

/// <summary>
/// Tells the goods of a tab and the state of the draws. Every row also has the number of the player's stamps ("mileage"), since the answer to a draw has
/// no place for it.
/// </summary>
[Endpoint("user/shop/list")]
internal sealed class ShopList : Handler<Tov_NetShopList.userData, Tov_NetShopList.ResultInfo>
{
    protected override Tov_NetShopList.ResultInfo Answer(Tov_NetShopList.userData body, Call call)
    {
        Stock stock = call.Get<Stock>();
        Draws draws = call.Get<Draws>();
        return new()
        {
            Shop = [.. call.Data.GetShopData(body.type).Select((row, place) => new Tov_NetShopList.ShopData
            {
                idx = place,
                type = body.type,
                use_item_type = row.costtype,
                use_item_count = row.cost,
                acquire_item_type = row.itemid,
                acquire_item_count = row.count,
                acquire_plus_count = row.bonus,
                acquire_sale = row.ratio,
                name = row.name,
                mileage = call.Get<Bag>()[Tov_Property.Mileage],
                buy_limit = row.limit,
                buy_cnt = stock.Count(body.type, row.id, call),
            })],
            double_rate_list = [draws.heroes.Row(place: 0), draws.equipment.Row(place: 1)],

            // These aren't stamps, but how far the gauges of the draws are filled.
            general_mileage = draws.heroes.gauge,
            treasure_mileage = draws.equipment.gauge,
            general_reward = draws.heroes.IsFull ? 1 : 0,
            treasure_reward = draws.equipment.IsFull ? 1 : 0,
        };
    }
}

/// <summary>Sells gold, tickets and other items for what the player has in the game, such as gems and hearts, and nothing for real money.</summary>
[Endpoint("user/shop/buy")]
internal sealed class ShopBuy : Handler<Tov_NetShopBuyItem.userData, Tov_NetShopBuyItem.ResultInfo>
{
    protected override Tov_NetShopBuyItem.ResultInfo Answer(Tov_NetShopBuyItem.userData body, Call call)
    {
        bool isServed = (Tov_ShopType)body.type is Tov_ShopType.GoldShop or Tov_ShopType.ItemShop;
        ShopData.Param? goods = isServed ? call.Data.GetShopData(body.type).ElementAtOrDefault(body.idx) : null;
        if (goods is null or { costtype: (int)Tov_Property.Cash })
        {
            throw Refusal.NotPossible($"shop {body.type} has no goods {body.idx}");
        }

        Bag bag = call.Get<Bag>();
        bag.Take((Tov_Property)goods.costtype, goods.cost);
        int bought = call.Get<Stock>().Take(body.type, goods.id, goods.limit, call);
        int amount = goods.count + goods.bonus;
        if (goods.ComesByMail)
        {
            call.Get<Mailbox>().SendBought((Tov_Property)goods.itemid, amount, call);
        }
        else
        {
            Rewards.Give((Tov_Property)goods.itemid, amount, call);
        }

        if (body.type == (int)Tov_ShopType.ItemShop)
        {
            call.Count(MissionEvent.ItemBought);
        }

        return new()
        {
            cash_count = bag[Tov_Property.Gem],
            friendship_point = bag[Tov_Property.Heart],
            money_count = bag[Tov_Property.GoldCoin],
            mileage = bag[Tov_Property.Mileage],
            buy_cnt = bought,
        };
    }
}
