namespace Hollin.TovRPG.Server;

/// <summary>What the player has bought for real money, by the product's number on the wire.</summary>
[Stored("purchases")]
internal sealed class Purchases
{
    public Dictionary<int, int> counts = [];
}

/// <summary>The goods for real money: the gems of the shop by their place, then what the event shops sell.</summary>
[Page("user/cash_shop/list")]
internal sealed class CashShopList : Handler<NoData, Tov_NetCashShopList.ResultInfo>
{
    private const int GemShop = 1;

    protected override Tov_NetCashShopList.ResultInfo Answer(NoData body, Call call)
    {
        Dictionary<int, int> bought = call.Get<Purchases>().counts;
        int topLevel = call.Data.GetUserLevelData().Length;
        return new()
        {
            shop_list =
            [
                .. call.Data.GetShopData(GemShop).Select((row, place) => new Tov_NetCashShopList.ShopData
                {
                    tid = place + 1,
                    google_pid = row.pid.ElementAtOrDefault(0) ?? "",
                    app_pid = row.pid.ElementAtOrDefault(1) ?? "",
                    price = row.cost,
                    buy_cnt = bought.GetValueOrDefault(place + 1),
                    min_level = 1,
                    max_level = topLevel,
                    type_list = [row.itemid],
                    cnt_list = [row.count],
                }),
                .. call.Data.GetEventShopItem().Select(row => new Tov_NetCashShopList.ShopData
                {
                    tid = row.id,
                    google_pid = row.pid.ElementAtOrDefault(0) ?? "",
                    app_pid = row.pid.ElementAtOrDefault(1) ?? "",
                    price = row.cost,
                    limit_cnt = row.limit,
                    buy_cnt = bought.GetValueOrDefault(row.id),
                    min_level = row.minlevel,
                    max_level = row.maxlevel,
                    type_list = row.type,
                    cnt_list = row.count,
                }),
            ],
        };
    }
}

[Page("user/cash/event/list")]
internal sealed class CashEventList : Handler<NoData, Tov_NetCashEventShopList.ResultInfo>
{
    protected override Tov_NetCashEventShopList.ResultInfo Answer(NoData body, Call call)
    {
        Passes passes = call.Get<Passes>();
        return new()
        {
            attend_pass = new()
            {
                today_cnt = passes.Day(call),
                now_attend_step = passes.attendance.free,
                cash_attend_step = passes.attendance.premium,
                time = Wire.WriteTime(passes.End(call)),
            },
            level_pass = new()
            {
                now_reward_step = passes.growth.free,
                next_step = passes.LevelsReached(call).Count(),
                cash_reward_step = passes.growth.premium,
                lv = call.Get<Standing>().level + 1,
            },
            continue_bonus = new() { buy_tid_list = [], continue_bonus_end_dt = Wire.WriteTime(passes.End(call)) },
        };
    }
}

/// <summary>The event goods that the player has bought.</summary>
[Page("user/event/shop")]
internal sealed class EventShopInfo : Handler<NoData, Tov_NetEventShopInfo.ResultInfo>
{
    protected override Tov_NetEventShopInfo.ResultInfo Answer(NoData body, Call call)
    {
        Dictionary<int, int> bought = call.Get<Purchases>().counts;
        return new()
        {
            UserEventShop = [.. call.Data.GetEventShopItem().Where(row => bought.ContainsKey(row.id)).Select(row =>
                new Tov_NetEventShopInfo.UserEventShopData { idx = row.id, buy_cnt = bought[row.id], buy_limit = row.limit })],
        };
    }
}
