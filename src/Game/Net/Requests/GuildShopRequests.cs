namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks what the player has bought in the guild shop. Products are named by their place in the shop, counted from 1.</summary>
public class Tov_NetGuildShopInfo() : Tov_NetRequest<Tov_NetGuildShopInfo.ResultInfo>("user/guild/shop/info")
{
    public class ResultInfo
    {
        /// <summary>The player's guild coins.</summary>
        public int guild_money;

        public int guild_lv;

        /// <summary>How often the player has bought each product, as the count of an item whose key is the product's place.</summary>
        public UserItemData[] limit_list;

        /// <summary>The buff that the guild has now; 0 for none.</summary>
        public int buff_tid;

        public string buff_end_dt;
    }
}

/// <summary>
/// Buys an item. The answer has the player's guild coins as <c>now_money</c>. It also says how often the player has bought it, and whether a gift for the
/// day's first purchase has come by mail.
/// </summary>
public class Tov_NetGuildShopPurchaseItem()
    : Tov_NetRequest<Tov_NetGuildShopPurchaseItem.userData, Tov_NetGuildShopPurchaseItem.ResultInfo>("user/guild/shop/purchase/product")
{
    public class userData { public int tid; }
    public class ResultInfo { public int shop_tid, now_money, limit_cnt, daily_reward_cnt; }
}

/// <summary>Buys a buff for the whole guild. The answer has the player's guild coins as <c>now_money</c>.</summary>
public class Tov_NetGuildShopPurchaseBuff()
    : Tov_NetRequest<Tov_NetGuildShopPurchaseBuff.userData, Tov_NetGuildShopPurchaseBuff.ResultInfo>("user/guild/shop/purchase/buff")
{
    public class userData { public int tid; }
    public class ResultInfo { public int shop_tid, now_money; public string end_dt; public int daily_reward_cnt; }
}

/// <summary>A purchase in the members' shop, which no screen opens. The answer has all coins of the guild as <c>guild_coin</c>.</summary>
public class Tov_NetGuildUserShopBuy() : Tov_NetRequest<Tov_NetGuildUserShopBuy.userData, Tov_NetGuildUserShopBuy.ResultInfo>("guild/store/buy")
{
    public class userData { public int idx, guild_key; }
    public class ResultInfo { public int guild_coin, cash_count, money_count, buy_cnt; public BuyHistoryData[] UserGuildShopBuyHistory; }
}

/// <summary>A purchase in the members' shop, and the coins that it has brought the guild.</summary>
public class BuyHistoryData { public string nickname; public int shop_key, guild_coin; public string time; }
