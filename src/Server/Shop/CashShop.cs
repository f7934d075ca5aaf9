namespace Hollin.TovRPG.Server;

/// <summary>Lists the goods for real money.</summary>
[Endpoint("user/cash_shop/list")]
internal sealed class CashShopList : Handler<NoData, Tov_NetCashShopList.ResultInfo>
{
    protected override Tov_NetCashShopList.ResultInfo Answer(NoData body, Call call) => new()
    {
        shop_list = [.. CashGoods.All(call).Select(goods => new Tov_NetCashShopList.ShopData
        {
            tid = goods.Tid,
            google_pid = goods.Pids.ElementAtOrDefault(0) ?? "",
            app_pid = goods.Pids.ElementAtOrDefault(1) ?? "",
            price = goods.Price,
            limit_cnt = goods.Limit,
            buy_cnt = goods.Bought(call),
            min_level = goods.MinLevel,
            max_level = goods.MaxLevel,
            type_list = goods.Items,
            cnt_list = goods.Counts,
        })],
    };
}

/// <summary>
/// Tells how far the player is with the three offers that go on for weeks: the two passes, and the tour, on which a purchase at each stop brings a gift. The
/// first call of a day counts that day for the attendance pass.
/// </summary>
[Endpoint("user/cash/event/list")]
internal sealed class CashEventList : Handler<NoData, Tov_NetCashEventShopList.ResultInfo>
{
    protected override Tov_NetCashEventShopList.ResultInfo Answer(NoData body, Call call)
    {
        Passes passes = call.Get<Passes>().CountVisit(call);
        return new()
        {
            attend_pass = new()
            {
                today_cnt = passes.visits,
                now_attend_step = passes.attendance.free,
                cash_attend_step = passes.attendance.premium,
                time = Wire.WriteTime(passes.End(call)),
            },
            level_pass = new()
            {
                now_reward_step = passes.growth.free,

                // In spite of its name, this is the number of steps that were reached.
                next_step = Passes.LevelsReached(call).Length,
                cash_reward_step = passes.growth.premium,
                lv = call.Get<PlayerProgress>().ShownLevel,
            },
            continue_bonus = TourBonus.UpToDate(call).Row(),
        };
    }
}

/// <summary>Lists the event goods that the player has bought.</summary>
[Endpoint("user/event/shop")]
internal sealed class EventShopInfo : Handler<NoData, Tov_NetEventShopInfo.ResultInfo>
{
    protected override Tov_NetEventShopInfo.ResultInfo Answer(NoData body, Call call)
    {
        IEnumerable<CashGoods> bought = CashGoods.All(call).Where(goods => goods.Shop == ShopRenewal.EventGoods && goods.Bought(call) > 0);
        return new()
        {
            UserEventShop = [.. bought.Select(goods =>
                new Tov_NetEventShopInfo.UserEventShopData { idx = goods.Tid, buy_cnt = goods.Bought(call), buy_limit = goods.Limit })],
        };
    }
}

/// <summary>Reserved: no screen asks for what attendance goods bring each day, and none are for sale.</summary>
[Endpoint("event/fifteen/attendance/reward")]
internal sealed class BoughtAttendance : Handler<Tov_NetEventAttendanceReward.userData, NoData>
{
    protected override NoData Answer(Tov_NetEventAttendanceReward.userData body, Call call) =>
        throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"goods {body.idx} bring nothing a day");
}
