namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for the goods of a shop, whose type is a <see cref="Tov_ShopType"/>, and for the state of the draws.</summary>
public class Tov_NetShopList() : Tov_NetRequest<Tov_NetShopList.userData, Tov_NetShopList.ResultInfo>("user/shop/list")
{
    public class userData { public int type; }

    public class ResultInfo
    {
        public ShopData[] Shop;

        /// <summary>First for the draws of heroes, then for those of equipment.</summary>
        public DoubleData[] double_rate_list;

        /// <summary>The gauges that draws of heroes and of equipment fill, and whether each has earned its box.</summary>
        public int general_mileage, treasure_mileage, treasure_reward, general_reward;
    }

    /// <summary>
    /// Goods, as their row in table ShopData has them. The client reads their place in the table (<c>idx</c>), how often they can be bought (<c>buy_limit</c>) and
    /// were (<c>buy_cnt</c>), and the player's stamps (<c>mileage</c>). Everything else it takes from the table.
    /// </summary>
    public class ShopData
    {
        public int idx, type, use_item_type, use_item_count, acquire_item_type, acquire_item_count, acquire_plus_count;
        public float acquire_sale;
        public int acquire_comfirmation;
        public string name;
        public int mileage, buy_limit, buy_cnt;
    }

    /// <summary>
    /// Every fifth draw of eleven has better chances (<see cref="DrawRules.DoubledEvery"/>). This says for one kind of draw how near the next one of those is.
    /// </summary>
    public class DoubleData
    {
        /// <summary>The place in <see cref="ResultInfo.double_rate_list"/>.</summary>
        public int idx;

        /// <summary>Draws of eleven since the last one with better chances.</summary>
        public int gacha_cnt;

        /// <summary>Whether the next draw of eleven has better chances.</summary>
        public int is_next_double;

        /// <summary>Always empty.</summary>
        public string gacha_remain_date;
    }
}

/// <summary>Buys something in one of the fixed shops.</summary>
public class Tov_NetShopBuyItem() : Tov_NetRequest<Tov_NetShopBuyItem.userData, Tov_NetShopBuyItem.ResultInfo>("user/shop/buy")
{
    /// <summary>A <see cref="Tov_ShopType"/>, and the place of the goods in that shop, from 0.</summary>
    public class userData { public int type, idx; }

    /// <summary>The player's new gems, hearts, gold and stamps, and how often the goods were bought.</summary>
    public class ResultInfo { public int cash_count, friendship_point, money_count, mileage, buy_cnt; }
}

/// <summary>Pays for a draw. Draws 0 and 1 give heroes, 2 gives equipment, and the others give items. Hearts pay for items, gems for the rest.</summary>
public class Tov_NetShopBuyGotcha() : Tov_NetRequest<Tov_NetShopBuyGotcha.userData, Tov_NetShopBuyGotcha.ResultInfo>("user/shop/pickup/buy")
{
    /// <summary>Always <see cref="Tov_ShopType.Gotcha"/>, and the draw.</summary>
    public class userData { public int type, idx; }

    public class ResultInfo
    {
        public UserGeneralData[] UserGeneral;
        public UserEquipData[] UserEquip;
        public UserItemData? UserItem;
        public MileageData? mileage;
        public DoubleRateData? double_rate;

        /// <summary>The item that paid, and what is left of it.</summary>
        public int money_type, now_money;
    }

    /// <summary>The item that was drawn, its count, and the player's gold. Most other requests use the shared record of the same name.</summary>
    public class UserItemData { public int now_gold, reward_cnt, reward_tid; }

    /// <summary>The gauge of such draws, and whether it has earned its box. Draws of items have no gauge, so both are 0.</summary>
    public class MileageData { public int mileage_pt, mileage_reward; }

    /// <inheritdoc cref="Tov_NetShopList.DoubleData"/>
    public class DoubleRateData { public int gacha_cnt, is_next_double; }
}

/// <summary>Takes the box that draws have earned. Type 1 is that of the heroes, 2 that of the equipment. The answer has both gauges.</summary>
public class Tov_NetShopMileageReward()
    : Tov_NetRequest<Tov_NetShopMileageReward.userData, Tov_NetShopMileageReward.ResultInfo>("user/shop/mileage/reward")
{
    public class userData { public int type; }
    public class ResultInfo { public int general_mileage_pt, treasure_mileage_pt; }
}

/// <summary>Asks for everything that costs real money, with its price in won.</summary>
public class Tov_NetCashShopList() : Tov_NetRequest<Tov_NetCashShopList.ResultInfo>("user/cash_shop/list")
{
    public class ResultInfo { public ShopData[] shop_list; }

    public class ShopData
    {
        /// <summary>Gems by their place in the shop, from 1, or the id of event goods.</summary>
        public int tid;

        /// <summary>Its names in the two stores.</summary>
        public string google_pid, app_pid;

        public int price;

        /// <summary>How often a player may buy it, and how often this one has.</summary>
        public int limit_cnt, buy_cnt;

        /// <summary>The levels of the players to whom it is offered.</summary>
        public int min_level, max_level;

        /// <summary>The server doesn't fill it.</summary>
        public int limit_type;

        /// <summary>The items inside, and their counts.</summary>
        public int[] type_list, cnt_list;
    }
}

/// <summary>Reports a purchase at the store. The server credits each one only once.</summary>
public class Tov_NetCashShopBuy() : Tov_NetRequest<Tov_NetCashShopBuy.userData, Tov_NetCashShopBuy.ResultInfo>("user/cash_shop/buy")
{
    public class userData
    {
        /// <summary>The item's number in the cash shop, or 0 for a purchase that an earlier run left unfinished. The server doesn't read it.</summary>
        public int tid;

        /// <summary>The product's name at the store.</summary>
        public string pid;

        /// <summary>The store's signature under the transaction, and the transaction's id.</summary>
        public string purchase_token, transaction_id;

        /// <summary>What the game has told the store with the order. The server doesn't read it.</summary>
        public string developer_payload;

        /// <summary>The server doesn't read these two.</summary>
        public int is_qa, IS_TEST_BUY;
    }

    public class ResultInfo { public int tid, buy_cnt; }
}

/// <summary>
/// Reports a purchase of the event shop. Here <c>product_id</c> is the product's name at the store, and <c>pid</c> the payment's. The answer has what the
/// player owns now, and how often the product was bought.
/// </summary>
public class Tov_NetShopBuyCashPID() : Tov_NetRequest<Tov_NetShopBuyCashPID.userData, Tov_NetShopBuyCashPID.ResultInfo>("user/shop/buy/cash/pid")
{
    /// <summary>The server reads only <c>product_id</c>, <c>transaction_id</c> and <c>purchase_token</c>.</summary>
    public class userData
    {
        public int is_android;
        public string pid, product_id, transaction_id, developer_payload, purchase_token;
        public int is_qa, IS_TEST_BUY;
    }

    public class ResultInfo { public int cash_count, friendship_point, money_count, mileage, buy_cnt; }
}

/// <summary>Asks how far the player is with both passes and with the tour.</summary>
public class Tov_NetCashEventShopList() : Tov_NetRequest<Tov_NetCashEventShopList.ResultInfo>("user/cash/event/list")
{
    public class ResultInfo { public AttendPass? attend_pass; public LevelPass? level_pass; public ContinueBonus? continue_bonus; }

    public class AttendPass
    {
        /// <summary>The steps that the player has reached by coming.</summary>
        public int today_cnt;

        /// <summary>The steps whose free reward and whose bought reward were taken.</summary>
        public int now_attend_step, cash_attend_step;

        /// <summary>When the pass ends.</summary>
        public string time;
    }

    public class LevelPass
    {
        /// <summary>The steps whose free reward was taken, those that the player's level has reached, and those whose bought reward was taken.</summary>
        public int now_reward_step, next_step, cash_reward_step;

        /// <summary>The player's level, from 1. Reserved: nothing reads it.</summary>
        public int lv;
    }

    /// <summary>A tour of three stops: whoever buys something at a stop gets another thing free there, and goes on to the next.</summary>
    public class ContinueBonus
    {
        /// <summary>The stop and the one after it, from 0.</summary>
        public int now_bonus_step, next_bonus_step;

        /// <summary>Whether something was bought at the stop, so that its free thing waits.</summary>
        public int is_bonus;

        /// <summary>What was bought there.</summary>
        public int[] buy_tid_list;

        public string continue_bonus_end_dt;
    }
}

/// <summary>Takes all rewards of the attendance pass that the player has reached.</summary>
public class Tov_NetAttendPassReward() : Tov_NetRequest<Tov_NetAttendPassReward.ResultInfo>("user/pass/attend/reward")
{
    /// <summary>The steps as in <see cref="Tov_NetCashEventShopList.AttendPass"/>.</summary>
    public class ResultInfo { public int today_cnt, now_attend_step, cash_attend_step; }
}

/// <summary>Takes all rewards of the level pass that the player has reached.</summary>
public class Tov_NetLevelUpReward() : Tov_NetRequest<Tov_NetLevelUpReward.ResultInfo>("user/pass/level/reward")
{
    /// <summary>The steps as in <see cref="Tov_NetCashEventShopList.LevelPass"/>, where <c>next_step</c> is what the player's level has reached.</summary>
    public class ResultInfo { public int now_reward_step, next_step, cash_reward_step; }
}

/// <summary>Takes the free thing at a stop of the tour, and goes on to the next stop. See <see cref="Tov_NetCashEventShopList.ContinueBonus"/>.</summary>
public class Tov_NetContinueBonusReward() : Tov_NetRequest<Tov_NetContinueBonusReward.ResultInfo>("user/continue/free/reward")
{
    public class ResultInfo
    {
        /// <summary>The new stop and the one after it, from 0.</summary>
        public int now_reward_step, next_step;

        /// <summary>The server doesn't fill it.</summary>
        public int cash_reward_step;
    }
}

/// <summary>Asks which products of the event shop the player has bought.</summary>
public class Tov_NetEventShopInfo() : Tov_NetRequest<NoData, Tov_NetEventShopInfo.ResultInfo>("user/event/shop")
{
    public class ResultInfo { public UserEventShopData[] UserEventShop; }

    /// <summary>A product by its id, how often the player has bought it, and how often that is possible. The server doesn't fill the rest.</summary>
    public class UserEventShopData
    {
        public int idx, lv;
        public string start_time, end_time, buy_time, reward_time;
        public int buy_cnt, buy_limit;
    }
}
