namespace Hollin.TovRPG;

/// <summary>Asks what the player has bought in the guild shop. Products are named by their place in the shop, counted from 1.</summary>
public class Tov_NetGuildShopInfo() : Tov_NetRequest<Tov_NetGuildShopInfo.ResultInfo>("user/guild/shop/info")
{
    public class ResultInfo
    {
        public int guild_money, guild_lv;
        public UserItemData[] limit_list;
        public int buff_tid;
        public string buff_end_dt;
    }
}

/// <summary>Buys an item. <c>daily_reward_cnt</c> is 1 when it was the day's first purchase, which brings some gold by mail.</summary>
public class Tov_NetGuildShopPurchaseItem()
    : Tov_NetRequest<Tov_NetGuildShopPurchaseItem.userData, Tov_NetGuildShopPurchaseItem.ResultInfo>("user/guild/shop/purchase/product")
{
    public class userData { public int tid; }
    public class ResultInfo { public int shop_tid, now_money, limit_cnt, daily_reward_cnt; }
}

/// <summary>Buys an effect that helps all members for a day.</summary>
public class Tov_NetGuildShopPurchaseBuff()
    : Tov_NetRequest<Tov_NetGuildShopPurchaseBuff.userData, Tov_NetGuildShopPurchaseBuff.ResultInfo>("user/guild/shop/purchase/buff")
{
    public class userData { public int tid; }
    public class ResultInfo { public int shop_tid, now_money; public string end_dt; public int daily_reward_cnt; }
}

/// <summary>Asks for invitations and news for the player.</summary>
public class Tov_NetGuildInviteMessage() : Tov_NetRequest<Tov_NetGuildInviteMessage.userData, Tov_NetGuildInviteMessage.ResultInfo>("user/guild/msg")
{
    public class userData { public int guild_key; }
    public class ResultInfo { public GuildMessageData[] Msg; }
    public class GuildMessageData { public int user_key, guild_key; public string guild_name; public int guild_lv, msg_type; }
}

/// <summary>Says that the messages were seen.</summary>
public class Tov_NetGuildInviteGetMessage() : Tov_NetRequest<Tov_NetGuildInviteGetMessage.userData, NoData>("user/guild/invite/response")
{
    public class userData { public int guild_key; }
}

/// <summary>Asks for the guild's news.</summary>
public class Tov_NetGuildNoticeList() : Tov_NetRequest<Tov_NetGuildNoticeList.ResultInfo>("user/guild/history")
{
    public class ResultInfo { public LogData[] log_list; }

    public class LogData
    {
        public int type, act_user_key;
        public string act_user_name;
        public int target_user_key;
        public string target_user_name;
        public int old_grade, next_grade;
        public string param_name, time;
    }
}

/// <summary>A purchase in the members' shop, which no screen opens.</summary>
public class Tov_NetGuildUserShopBuy() : Tov_NetRequest<Tov_NetGuildUserShopBuy.userData, Tov_NetGuildUserShopBuy.ResultInfo>("guild/store/buy")
{
    public class userData { public int idx, guild_key; }
    public class ResultInfo { public int guild_coin, cash_count, money_count, buy_cnt; public BuyHistoryData[] UserGuildShopBuyHistory; }
}

public class BuyHistoryData { public string nickname; public int shop_key, guild_coin; public string time; }
