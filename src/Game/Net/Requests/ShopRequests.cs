namespace Hollin.TovRPG;

/// <summary>Asks for a shop's list. Type 2 is the item shop with its limits, 3 the draws with their mileage.</summary>
public class Tov_NetShopList() : Tov_NetRequest<Tov_NetShopList.userData, Tov_NetShopList.ResultInfo>("user/shop/list")
{
    public class userData { public int type; }

    public class ResultInfo
    {
        public ShopData[] Shop;
        public DoubleData[] double_rate_list;
        public int general_mileage, treasure_mileage, treasure_reward, general_reward;
    }

    public class ShopData
    {
        public int idx, type, use_item_type, use_item_count, acquire_item_type, acquire_item_count, acquire_plus_count;
        public float acquire_sale;
        public int acquire_comfirmation;
        public string name;
        public int mileage, buy_limit, buy_cnt;
    }

    public class DoubleData { public int idx, gacha_cnt, is_next_double; public string gacha_remain_date; }
}

/// <summary>Buys something in one of the fixed shops. The product is named by its place in the shop, and the answer has the player's new totals.</summary>
public class Tov_NetShopBuyItem() : Tov_NetRequest<Tov_NetShopBuyItem.userData, Tov_NetShopBuyItem.ResultInfo>("user/shop/buy")
{
    public class userData { public int type, idx; }
    public class ResultInfo { public int cash_count, friendship_point, money_count, mileage, buy_cnt; }
}

/// <summary>Pays for a draw. Draws 0 and 1 give heroes, 2 gives equipment, and the others give items. Hearts pay for items, gems for the rest.</summary>
public class Tov_NetShopBuyGotcha() : Tov_NetRequest<Tov_NetShopBuyGotcha.userData, Tov_NetShopBuyGotcha.ResultInfo>("user/shop/pickup/buy")
{
    public class userData { public int type, idx; }

    public class ResultInfo
    {
        public UserGeneralData[] UserGeneral;
        public UserEquipData[] UserEquip;
        public UserItemData? UserItem;
        public MileageData? mileage;
        public DoubleRateData? double_rate;
        public int money_type, now_money;
    }

    public class UserItemData { public int now_gold, reward_cnt, reward_tid; }
    public class MileageData { public int mileage_pt, mileage_reward; }
    public class DoubleRateData { public int gacha_cnt, is_next_double; }
}

/// <summary>Takes the box that draws have earned. Type 1 is that of the heroes, 2 that of the equipment.</summary>
public class Tov_NetShopMileageReward()
    : Tov_NetRequest<Tov_NetShopMileageReward.userData, Tov_NetShopMileageReward.ResultInfo>("user/shop/mileage/reward")
{
    public class userData { public int type; }
    public class ResultInfo { public int general_mileage_pt, treasure_mileage_pt; }
}

/// <summary>Asks for what is sold for money.</summary>
public class Tov_NetCashShopList() : Tov_NetRequest<Tov_NetCashShopList.ResultInfo>("user/cash_shop/list")
{
    public class ResultInfo { public ShopData[] shop_list; }

    public class ShopData
    {
        public int tid;
        public string google_pid, app_pid;
        public int price, limit_cnt, buy_cnt, min_level, max_level, limit_type;
        public int[] type_list, cnt_list;
    }
}

/// <summary>Reports a purchase of the store. Product 0 is one that an earlier run left unfinished.</summary>
public class Tov_NetCashShopBuy() : Tov_NetRequest<Tov_NetCashShopBuy.userData, Tov_NetCashShopBuy.ResultInfo>("user/cash_shop/buy")
{
    public class userData
    {
        public int tid;
        public string pid, purchase_token, transaction_id, developer_payload;
        public int is_qa, IS_TEST_BUY;
    }

    public class ResultInfo { public int tid, buy_cnt; }
}

/// <summary>Reports a purchase of the event shop. Here the first id is the payment's.</summary>
public class Tov_NetShopBuyCashPID() : Tov_NetRequest<Tov_NetShopBuyCashPID.userData, Tov_NetShopBuyCashPID.ResultInfo>("user/shop/buy/cash/pid")
{
    public class userData
    {
        public int is_android;
        public string pid, product_id, transaction_id, developer_payload, purchase_token;
        public int is_qa, IS_TEST_BUY;
    }

    public class ResultInfo { public int cash_count, friendship_point, money_count, mileage, buy_cnt; }
}

/// <summary>Asks for both passes and the tour.</summary>
public class Tov_NetCashEventShopList() : Tov_NetRequest<Tov_NetCashEventShopList.ResultInfo>("user/cash/event/list")
{
    public class ResultInfo { public AttendPass? attend_pass; public LevelPass? level_pass; public ContinueBonus? continue_bonus; }
    /// <summary>The steps are the rewards that were taken: of the free row, and of the one that is paid for.</summary>
    public class AttendPass { public int today_cnt, now_attend_step, cash_attend_step; public string time; }
    /// <summary>The same for the level pass. <c>next_step</c> counts the rewards that the player's level has reached.</summary>
    public class LevelPass { public int now_reward_step, next_step, cash_reward_step, lv; }

    public class ContinueBonus
    {
        public int now_bonus_step, next_bonus_step, is_bonus;
        public int[] buy_tid_list;
        public string continue_bonus_end_dt;
    }
}

/// <summary>Takes what waits on the attendance pass.</summary>
public class Tov_NetAttendPassReward() : Tov_NetRequest<Tov_NetAttendPassReward.ResultInfo>("user/pass/attend/reward")
{
    public class ResultInfo { public int today_cnt, now_attend_step, cash_attend_step; }
}

/// <summary>Takes what waits on the level pass.</summary>
public class Tov_NetLevelUpReward() : Tov_NetRequest<Tov_NetLevelUpReward.ResultInfo>("user/pass/level/reward")
{
    public class ResultInfo { public int now_reward_step, next_step, cash_reward_step; }
}

/// <summary>Asks which products of the event shop the player has bought.</summary>
public class Tov_NetEventShopInfo() : Tov_NetRequest<NoData, Tov_NetEventShopInfo.ResultInfo>("user/event/shop")
{
    public class ResultInfo { public UserEventShopData[] UserEventShop; }

    public class UserEventShopData
    {
        public int idx, lv;
        public string start_time, end_time, buy_time, reward_time;
        public int buy_cnt, buy_limit;
    }
}
