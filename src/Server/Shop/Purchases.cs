using System.Security.Cryptography;
using System.Text;
using ZenvoPlus;

namespace Hollin.TovRPG.Server;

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
        bool isSigned = CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(signature), Encoding.UTF8.GetBytes(token));
        if (!isSigned || product.Length == 0 || transaction.Length == 0)
        {
            throw Refusal.NotPossible($"the store has not sold {product}");
        }

        // The transactions of all players are kept together, so that a receipt pays only once, whoever sends it. A refusal further down undoes this too.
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

/// <summary>
/// Credits a purchase in an event's popup. Here the product's id is in <c>product_id</c>. The request has a <c>pid</c> too, but that is the payment's id, which
/// isn't needed.
/// </summary>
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
