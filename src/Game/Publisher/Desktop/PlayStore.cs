using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Hollin.TovRPG;

/// <summary>
/// Sells goods for pocket money. An order is stored before the game hears of it, and is kept until the game says that it is finished.
/// </summary>
internal sealed class PlayStore(PublisherMemory memory)
{
    /// <summary>The one fixed shop whose goods cost pocket money.</summary>
    private const int GemShop = (int)Tov_ShopType.GemShop;

    private readonly PocketMoney purse = new(memory);

    /// <summary>A product's price in won, or null if the store doesn't sell it.</summary>
    public static int? PriceOf(string product) => Gems(product)?.cost ?? EventGoods(product)?.cost;

    /// <summary>The key of the text that names the product.</summary>
    public static string NameOf(string product) => Gems(product)?.name ?? EventGoods(product)?.name ?? "";

    /// <summary>The orders that are paid but not finished, each with a receipt that is signed now.</summary>
    public IEnumerable<Order> Unfinished(int member, string secret) => PaidBy(member).Select(order => Sign(order, secret));

    /// <summary>Gives the player as much as can be saved.</summary>
    public void FillPurse(DateTime now) => memory.Change(record => record with { Money = PocketMoney.Most, MoneyCame = now });

    /// <summary>The pocket money at hand, in won.</summary>
    public int Money(DateTime now) => purse.At(now);

    /// <summary>The day of the week on which pocket money comes.</summary>
    public DayOfWeek MoneyDay(DateTime now) => purse.DayAt(now);

    /// <summary>Whether the player can get a product. One with an unfinished order has been paid for already.</summary>
    public bool CanPay(int member, string product, DateTime now) => FindPaid(member, product) != null || purse.At(now) >= PriceOf(product);

    /// <summary>
    /// Takes an order, or returns the unfinished one for the same product. Null if the store doesn't sell the product, if there isn't enough money, or if the
    /// order can't be stored.
    /// </summary>
    public Order? Take(int member, string product, DateTime now, string secret)
    {
        if (FindPaid(member, product) is { } paid)
        {
            return Sign(paid, secret) with { is_already_purchased = "true" };
        }

        PublisherRecord filled = purse.Fill(now);
        if (PriceOf(product) is not { } price || filled.Money < price)
        {
            return null;
        }

        var order = new Order(
            pay_id: Guid.NewGuid().ToString("N"),
            store_product_id: product,
            transaction_id: $"TOV.{Guid.NewGuid():N}",
            purchased_time: now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture));

        // Price and order are stored together, so the player can neither lose the money nor get the goods free.
        bool isStored = memory.Change(_ => filled with { Money = filled.Money - price, Orders = [.. filled.Orders, new StoredOrder(member, order)] });
        return isStored ? Sign(order, secret) : null;
    }

    /// <summary>Forgets an order that the game has delivered. Returns false if there is none or if the change can't be stored.</summary>
    /// <param name="purchaseId">The id of the product or of the transaction. Either will do.</param>
    public bool Finish(string purchaseId, string payId)
    {
        StoredOrder? finished = memory.Record.Orders.FirstOrDefault(stored => stored.Order.pay_id == payId
            && (stored.Order.store_product_id == purchaseId || stored.Order.transaction_id == purchaseId));
        return finished != null && memory.Change(record => record with { Orders = [.. record.Orders.Where(order => order != finished)] });
    }

    private static ShopData.Param? Gems(string product) => Tov_Data.Instance.GetShopData(GemShop).FirstOrDefault(row => row.pid.Contains(product));

    private static EventShopItem.Param? EventGoods(string product) => Tov_Data.Instance.GetEventShopItem().Find(row => row.pid.Contains(product));

    private static Order Sign(Order order, string secret) =>
        order with { purchase_token = Receipt.Token(order.store_product_id, order.transaction_id, secret) };

    private IEnumerable<Order> PaidBy(int member) =>
        memory.Record.Orders.Where(order => memory.ShareAccount(order.Member, member)).Select(static order => order.Order);

    private Order? FindPaid(int member, string product) => PaidBy(member).FirstOrDefault(order => order.store_product_id == product);
}

/// <summary>The store's signature under a purchase. Whoever knows the game's secret can check it.</summary>
public static class Receipt
{
    public static string Token(string product, string transaction, string secret) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes($"{product}/{transaction}")));
}
