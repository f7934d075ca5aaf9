namespace Hollin.TovRPG.Server;

/// <summary>Something for real money: a row of the gem shop or of the event shops.</summary>
/// <param name="Tid">Its number on the wire.</param>
/// <param name="Shop">The shop under which <see cref="Stock"/> counts how often it was bought.</param>
/// <param name="Price">In won.</param>
/// <param name="Pids">The stores' names for it.</param>
/// <param name="Limit">How often a player can buy it; 0 for as often as they like.</param>
/// <param name="MinLevel">The lowest level of a player who can buy it, from 1.</param>
/// <param name="MaxLevel">The highest one.</param>
internal sealed record CashGoods(int Tid, int Shop, int Price, string[] Pids, int Limit, int MinLevel, int MaxLevel, int[] Items, int[] Counts)
{
    private const int GemShop = (int)Tov_ShopType.GemShop;

    /// <summary>
    /// Everything that is for sale: the gems, numbered by their place from 1, and the goods of the event shops, numbered by their id. The free ones among
    /// those are left out, since <see cref="TourBonus"/> gives them away.
    /// </summary>
    public static IEnumerable<CashGoods> All(Call call) =>
    [
        .. call.Data.GetShopData(GemShop).Select((row, place) => new CashGoods(
            Tid: place + 1,
            Shop: GemShop,
            Price: row.cost,
            Pids: row.pid,
            Limit: row.limit,
            MinLevel: 1,
            MaxLevel: call.Data.GetUserLevelData().Length,
            Items: [row.itemid],
            Counts: [row.count + row.bonus])),
        .. call.Data.GetEventShopItem().Where(static row => row.id < EventShopItem.FirstFree).Select(static row => new CashGoods(
            Tid: row.id,
            Shop: ShopRenewal.EventGoods,
            Price: row.cost,
            Pids: row.pid,
            Limit: row.limit,
            MinLevel: row.minlevel,
            MaxLevel: row.maxlevel,
            Items: row.type,
            Counts: row.count)),
    ];

    /// <summary>
    /// The number of times that the player has bought the goods. A pass counts as long as it runs. The first call of a day may begin a new round of the
    /// attendance pass, which is for sale again then.
    /// </summary>
    public int Bought(Call call) => Tid switch
    {
        EventShopItem.AttendancePass => call.Get<Passes>().CountVisit(call).attendance.isBought ? 1 : 0,
        EventShopItem.LevelPass => call.Get<Passes>().growth.isBought ? 1 : 0,
        _ => call.Get<Stock>().Count(Shop, Tid, call),
    };

    /// <summary>
    /// Sends the contents by mail. For a pass it opens the premium row. A purchase that was cut off may be credited days later. So it belongs to the round that
    /// the player has last seen, even if that is over by now.
    /// </summary>
    public void Deliver(Call call)
    {
        foreach ((int item, int count) in Items.Zip(Counts).Where(static pair => pair.First > 0 && pair.Second > 0))
        {
            call.Get<Mailbox>().SendBought((Tov_Property)item, count, call);
        }

        switch (Tid)
        {
            case EventShopItem.AttendancePass:
                Passes passes = call.Get<Passes>();
                passes.attendance.Buy(passes.DaysReached(call), call);
                break;
            case EventShopItem.LevelPass:
                call.Get<Passes>().growth.Buy(Passes.LevelsReached(call), call);
                break;
            default:
                // The limit only keeps the shop from offering more. This player has already paid, and gets the goods in any case.
                call.Get<Stock>().Take(Shop, Tid, limit: 0, call);
                call.Get<TourBonus>().Note(Tid, call);
                break;
        }
    }
}
