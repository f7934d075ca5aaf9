using System.Security.Cryptography;
using System.Text;
using ZenvoPlus;

namespace Hollin.TovRPG.Server;

/// <summary>Something for real money: a row of the gem shop or of the event shops.</summary>
/// <param name="Tid">Its number on the wire.</param>
/// <param name="Shop">The shop under which <see cref="Stock"/> counts how often it was bought.</param>
/// <param name="Pids">The stores' names for it.</param>
/// <param name="Limit">How often a player can buy it; 0 for as often as they like.</param>
internal sealed record CashGoods(int Tid, int Shop, int Price, string[] Pids, int Limit, int MinLevel, int MaxLevel, int[] Items, int[] Counts)
{
    private const int GemShop = (int)Tov_ShopType.GemShop;

    /// <summary>Everything that is for sale: the gems, numbered by their place from 1, and the goods of the event shops, numbered by their id.</summary>
    public static IEnumerable<CashGoods> All(Call call) =>
    [
        .. call.Data.GetShopData(GemShop).Select((row, place) => new CashGoods(
            place + 1, GemShop, row.cost, row.pid, row.limit,
            MinLevel: 1, MaxLevel: call.Data.GetUserLevelData().Length, Items: [row.itemid], Counts: [row.count + row.bonus])),
        .. call.Data.GetEventShopItem().Where(static row => row.id < EventShopItem.FirstFree).Select(static row =>
            new CashGoods(row.id, ShopRenewal.EventGoods, row.cost, row.pid, row.limit, row.minlevel, row.maxlevel, row.type, row.count)),
    ];

    /// <summary>The number of times that the player has bought the goods. A pass counts as long as it runs.</summary>
    public int Bought(Call call) => Tid switch
    {
        EventShopItem.AttendancePass => call.Get<Passes>().Current(call).attendance.isBought ? 1 : 0,
        EventShopItem.LevelPass => call.Get<Passes>().growth.isBought ? 1 : 0,
        _ => call.Get<Stock>().Count(Shop, Tid, call),
    };

    /// <summary>Sends the contents by mail. For a pass it opens the premium row.</summary>
    public void Deliver(Call call)
    {
        foreach ((int item, int count) in Items.Zip(Counts).Where(static pair => pair.First > 0 && pair.Second > 0))
        {
            call.Get<Mailbox>().SendBought((Tov_Property)item, count, call);
        }

        switch (Tid)
        {
            case EventShopItem.AttendancePass:
                Passes passes = call.Get<Passes>().Current(call);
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

/// <summary>The transactions of the store that were credited.</summary>
[Stored("purchases")]
internal sealed class Purchases
{
    public HashSet<string> transactions = [];

    /// <summary>Checks the store's receipt and credits the goods, once.</summary>
    /// <param name="product">The product's id in the store.</param>
    public static CashGoods Credit(string product, string transaction, string token, Call call)
    {
        string signature = Receipt.Token(product, transaction, ZenvoPlusSettings.ZenvoAppSecret);
        if (product.Length == 0 || transaction.Length == 0
            || !CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(signature), Encoding.UTF8.GetBytes(token)))
        {
            throw Refusal.NotPossible($"the store has not sold {product}");
        }

        // The transactions of all players are kept together, so that a receipt pays only once, whoever sends it.
        if (!call.Shared<Purchases>().transactions.Add(transaction))
        {
            throw new Refusal(Tov_PurchaseManager.AlreadyCredited, $"{product} was credited");
        }

        CashGoods goods = CashGoods.All(call).FirstOrDefault(goods => goods.Pids.Contains(product))
            ?? throw Refusal.NotPossible($"nobody sells {product}");
        goods.Deliver(call);
        return goods;
    }
}

[Endpoint("user/cash_shop/buy")]
internal sealed class CashShopBuy : Handler<Tov_NetCashShopBuy.userData, Tov_NetCashShopBuy.ResultInfo>
{
    protected override Tov_NetCashShopBuy.ResultInfo Answer(Tov_NetCashShopBuy.userData body, Call call)
    {
        CashGoods goods = Purchases.Credit(body.pid, body.transaction_id, body.purchase_token, call);
        return new() { tid = goods.Tid, buy_cnt = goods.Bought(call) };
    }
}

/// <summary>Credits a purchase in an event's popup. Here <c>product_id</c> is the product's name at the store, and <c>pid</c> the payment's.</summary>
[Endpoint("user/shop/buy/cash/pid")]
internal sealed class EventShopBuy : Handler<Tov_NetShopBuyCashPID.userData, Tov_NetShopBuyCashPID.ResultInfo>
{
    protected override Tov_NetShopBuyCashPID.ResultInfo Answer(Tov_NetShopBuyCashPID.userData body, Call call)
    {
        CashGoods goods = Purchases.Credit(body.product_id, body.transaction_id, body.purchase_token, call);
        Bag bag = call.Get<Bag>();
        return new()
        {
            cash_count = bag[Tov_Property.Gem],
            friendship_point = bag[Tov_Property.Heart],
            money_count = bag[Tov_Property.GoldCoin],
            mileage = bag[Tov_Property.Mileage],
            buy_cnt = goods.Bought(call),
        };
    }
}
