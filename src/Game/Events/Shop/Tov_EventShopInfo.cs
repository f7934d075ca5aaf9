using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What the player has bought of the event shop.</summary>
public sealed class Tov_EventShopInfo
{
    public List<Tov_EventShopProduct> eventProduct = [];

    /// <summary>Whether the products say what the player has bought, since the server's answer has come.</summary>
    public bool isKnown;

    /// <summary>Whether goods are sold to players of the present level. The table counts levels from 1.</summary>
    public static bool FitsLevel(EventShopItem.Param goods)
    {
        int level = Tov_UserInfo.Instance.level + 1;
        return level >= goods.minlevel && level <= goods.maxlevel;
    }

    /// <summary>As in "For levels 3 to 20".</summary>
    public static string Levels(EventShopItem.Param goods) =>
        Tov_Language.STR("value_event_levels", Format.Number(goods.minlevel), Format.Number(goods.maxlevel));

    /// <summary>Tells a player of another level for which ones the goods are.</summary>
    public static void TellLevels(EventShopItem.Param goods) =>
        Popups.Message(Tov_Language.STR(MessageKey.NotForThisLevel, Format.Number(goods.minlevel), Format.Number(goods.maxlevel)));

    /// <summary>
    /// The end of a sale, or null for a sale without one, which the table writes as "'0". Every end begins with that apostrophe, so that spreadsheets
    /// don't read the text as a time.
    /// </summary>
    public static DateTime? SaleEnd(EventShopItem.Param goods)
    {
        string end = goods.endtime.TrimStart('\'');
        return end is "" or "0" ? null : Wire.ReadTime(end);
    }

    public static bool HasEnded(EventShopItem.Param goods) => SaleEnd(goods) <= Stage.Current.Clock.Now;

    /// <summary>Whether a row of the event shops has goods on sale that fit the player's level and aren't sold out for the player.</summary>
    public bool IsOnOffer(int shopId) => Tov_EventShopPage.GoodsOf(Tov_Data.Instance.GetEventShopData(shopId))
        .Exists(goods => FitsLevel(goods) && !HasEnded(goods) && GetProduct(goods.id) is { IsSoldOut: false });

    /// <summary>Lists all products as not bought yet.</summary>
    public void SetShopInfo()
    {
        isKnown = false;
        eventProduct =
        [
            .. from row in Tov_Data.Instance.GetEventShopItem()
               select new Tov_EventShopProduct
               {
                   name = Tov_Language.STR_Data(row.name),
                   goodsId = row.id,
                   endTime = Stage.Current.Clock.Now,
                   limitCount = row.limit,
               },
        ];
    }

    /// <summary>Takes over what the server tells of the player's purchases.</summary>
    public void SetPurchases(Tov_NetEventShopInfo.ResultInfo answer)
    {
        SetShopInfo();
        foreach (Tov_NetEventShopInfo.UserEventShopData row in answer.UserEventShop)
        {
            GetProduct(row.idx)?.SetPurchase(row);
        }

        isKnown = true;
    }

    public Tov_EventShopProduct? GetProduct(int id) => eventProduct.Find(product => product.goodsId == id);

    /// <summary>Counts a purchase, so that sold-out goods aren't offered any more.</summary>
    public void CountPurchase(int id)
    {
        if (GetProduct(id) is { } bought)
        {
            bought.buyCount++;
            bought.isPurchased = bought.IsSoldOut;
        }
    }
}

/// <summary>How often the player has bought one of the goods.</summary>
public sealed class Tov_EventShopProduct
{
    public string name = "";
    public int goodsId;

    /// <summary>Whether the goods were sold out for this player when the lobby loaded the purchases, or have been bought up since.</summary>
    public bool isPurchased;

    /// <summary>When goods without a limit can be bought again after a purchase. Only <see cref="SetPurchase"/> reads it, and all goods have a limit.</summary>
    public DateTime endTime;

    public int buyCount;

    /// <summary>How often it can be bought, or 0 for no limit.</summary>
    public int limitCount;

    /// <summary>The level that the server sends with a purchase. Reserved: nothing reads it.</summary>
    public int getItemCount;

    public bool IsSoldOut => isPurchased || (limitCount > 0 && buyCount >= limitCount);

    /// <summary>
    /// Takes over how often the player has bought it. With a limit it is sold out at that limit. Otherwise it counts as bought until its end time or, if it has
    /// none, for good.
    /// </summary>
    public void SetPurchase(Tov_NetEventShopInfo.UserEventShopData row)
    {
        buyCount = row.buy_cnt;
        if (row.buy_limit != 0)
        {
            isPurchased = row.buy_cnt >= row.buy_limit;
            return;
        }

        endTime = Wire.ReadTime(row.end_time);

        // In spite of its name, the field holds a level.
        getItemCount = row.lv;
        isPurchased = string.IsNullOrEmpty(row.end_time) || endTime >= Stage.Current.Clock.Now;
    }
}
