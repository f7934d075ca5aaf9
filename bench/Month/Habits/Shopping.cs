using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Buys the day's elixir with spare gold, and what costs hearts or stamps, except tickets that don't fit. It buys pouches of scraps if there is plenty of
/// gold. If the guide asks for a purchase, the player's savings may go into elixir, and if it asks for equipment, into pouches.
/// </summary>
internal sealed class Shopping(Visit visit) : Habit(visit)
{
    /// <summary>The player buys a pouch only with gold enough for this many.</summary>
    private const int PlentyOfPouches = 3;

    public override GuidePlace Place => GuidePlace.ItemShop;

    public override void Follow()
    {
        Ways.FromLobby<Tov_ShopMenuUI>("shop");
        Tov_ShopPanel_Item shelf = Ways.Open<Tov_ShopPanel_Item>("toItems");
        IEnumerable<Tov_ItemShopItem> cards = shelf.shopItems.Cells<Tov_ItemShopItem>();
        foreach ((ShopData.Param goods, Tov_ItemShopItem card) in Data.GetShopData((int)Tov_ShopType.ItemShop).Zip(cards))
        {
            while (!card.soldOut.ActiveSelf && Wants(goods))
            {
                Hands.Tap(card.buy.Node);
                Hands.Confirm<Tov_Popup_PurchaseItem>();
            }
        }
    }

    /// <summary>Whether the player buys something now. Among the properties, elixir is Upgrade_1 and the stamps are Mileage.</summary>
    private static bool Wants(ShopData.Param goods) => (Tov_Property)goods.costtype switch
    {
        Tov_Property.GoldCoin when goods.itemid == (int)Tov_Property.Upgrade_1 => Company.GoldFor(MissionEvent.ItemBought) >= goods.cost,
        Tov_Property.GoldCoin => Company.GoldFor(MissionEvent.EquipmentMade) >= PlentyOfPouches * goods.cost,
        Tov_Property.Heart or Tov_Property.Mileage => Player.Amount((Tov_Property)goods.costtype) >= goods.cost
            && (goods.itemid != (int)Tov_Property.Ticket || Player.ticket + goods.count <= Player.maxTicket),
        _ => false,
    };
}
