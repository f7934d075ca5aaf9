namespace Hollin.TovRPG;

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

/// <summary>Buys an item. The answer says how often the player has bought it, and whether a gift for the day's first purchase has come by mail.</summary>
public class Tov_NetGuildShopPurchaseItem()
    : Tov_NetRequest<Tov_NetGuildShopPurchaseItem.userData, Tov_NetGuildShopPurchaseItem.ResultInfo>("user/guild/shop/purchase/product")
{
    public class userData { public int tid; }
    public class ResultInfo { public int shop_tid, now_money, limit_cnt, daily_reward_cnt; }
}

/// <summary>Buys a buff for the whole guild.</summary>
public class Tov_NetGuildShopPurchaseBuff()
    : Tov_NetRequest<Tov_NetGuildShopPurchaseBuff.userData, Tov_NetGuildShopPurchaseBuff.ResultInfo>("user/guild/shop/purchase/buff")
{
    public class userData { public int tid; }
    public class ResultInfo { public int shop_tid, now_money; public string end_dt; public int daily_reward_cnt; }
}

/// <summary>Asks for invitations and news for the player.</summary>
public class Tov_NetGuildInviteMessage() : Tov_NetRequest<Tov_NetGuildInviteMessage.userData, Tov_NetGuildInviteMessage.ResultInfo>("user/guild/msg")
{
    /// <summary>If this is the key of the player's guild, the answer has the invitations that the guild has sent and nobody has read yet.</summary>
    public class userData { public int guild_key; }

    public class ResultInfo { public GuildMessageData[] Msg; }

    /// <summary><c>msg_type</c> is a <see cref="GuildMessage"/>.</summary>
    public class GuildMessageData { public int user_key, guild_key; public string guild_name; public int guild_lv, msg_type; }
}

/// <summary>Says that the messages were seen, all of them, whatever guild is named.</summary>
public class Tov_NetGuildInviteGetMessage() : Tov_NetRequest<Tov_NetGuildInviteGetMessage.userData, NoData>("user/guild/invite/response")
{
    public class userData { public int guild_key; }
}

/// <summary>Asks for the history of the player's guild, the oldest line first.</summary>
public class Tov_NetGuildNoticeList() : Tov_NetRequest<Tov_NetGuildNoticeList.ResultInfo>("user/guild/history")
{
    public class ResultInfo { public LogData[] log_list; }

    public class LogData
    {
        /// <summary>What happened. The chat has a text for each number, such as 502 for a new member.</summary>
        public int type;

        /// <summary>Who did it.</summary>
        public int act_user_key;

        public string act_user_name;

        /// <summary>The player to whom it was done; 0 for nobody.</summary>
        public int target_user_key;

        public string target_user_name;

        /// <summary>A member's grade before and after a change. The server fills only the second one.</summary>
        public int old_grade, next_grade;

        /// <summary>The name of a guild that was founded.</summary>
        public string param_name;

        public string time;
    }
}

/// <summary>A purchase in the members' shop, which no screen opens.</summary>
public class Tov_NetGuildUserShopBuy() : Tov_NetRequest<Tov_NetGuildUserShopBuy.userData, Tov_NetGuildUserShopBuy.ResultInfo>("guild/store/buy")
{
    public class userData { public int idx, guild_key; }
    public class ResultInfo { public int guild_coin, cash_count, money_count, buy_cnt; public BuyHistoryData[] UserGuildShopBuyHistory; }
}

/// <summary>A purchase in the members' shop, and the coins that it has brought the guild.</summary>
public class BuyHistoryData { public string nickname; public int shop_key, guild_coin; public string time; }
