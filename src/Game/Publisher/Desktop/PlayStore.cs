using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Hollin.TovRPG;

/// <summary>
/// Sells goods for pocket money. An order is stored before the game hears of it, and is kept until the game says that it is finished.
/// </summary>
internal sealed class PlayStore(string? folder)
{
    /// <summary>The one fixed shop whose goods cost pocket money.</summary>
    private const int GemShop = (int)Tov_ShopType.GemShop;

    private readonly PlayerFile<List<StoredOrder>> file = new(folder, "orders.json");
    private readonly PocketMoney purse = new(folder);

    /// <summary>A product's price in won, or null if the store doesn't sell it.</summary>
    public static int? PriceOf(string product) => Gems(product)?.cost ?? EventGoods(product)?.cost;

    /// <summary>The key of the text that names the product.</summary>
    public static string NameOf(string product) => Gems(product)?.name ?? EventGoods(product)?.name ?? "";

    /// <summary>The orders that are paid but not finished.</summary>
    public IEnumerable<Order> Unfinished(int member) => file.Content.Where(order => order.Member == member).Select(static order => order.Order);

    public void FillPurse(DateTime now) => purse.Fill(now);

    /// <summary>The pocket money at hand, in won.</summary>
    public int Money(DateTime now) => purse.At(now);

    /// <summary>The day of the week on which pocket money comes.</summary>
    public DayOfWeek MoneyDay(DateTime now) => purse.DayAt(now);

    /// <summary>Whether the player can get a product. One with an unfinished order has been paid for already.</summary>
    public bool CanPay(int member, string product, DateTime now) =>
        Unfinished(member).Any(order => order.store_product_id == product) || purse.At(now) >= PriceOf(product);

    /// <summary>
    /// Takes an order, or returns the unfinished one for the same product. Null if there isn't enough money, or if the order can't be stored.
    /// </summary>
    public Order? Take(int member, string product, DateTime now, string secret)
    {
        if (Unfinished(member).FirstOrDefault(order => order.store_product_id == product) is { } paid)
        {
            return paid with { is_already_purchased = "true" };
        }

        if (PriceOf(product) is not { } price || purse.At(now) < price)
        {
            return null;
        }

        string transaction = $"TOV.{Guid.NewGuid():N}";
        var order = new Order(
            pay_id: Guid.NewGuid().ToString("N"),
            store_product_id: product,
            transaction_id: transaction,
            purchased_time: now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture),
            purchase_token: Receipt.Token(product, transaction, secret));
        var stored = new StoredOrder(member, order);
        file.Content.Add(stored);

        // The order is stored before the player pays. So if the program ends between these two steps, the player gets the goods free, and never loses money.
        if (file.Save() && purse.Pay(price, now))
        {
            return order;
        }

        file.Content.Remove(stored);
        file.Save();
        return null;
    }

    /// <summary>Forgets an order that the game has delivered. Returns false if there is none or if the change can't be stored.</summary>
    /// <param name="purchaseId">The id of the product or of the transaction. Either will do.</param>
    public bool Finish(string purchaseId, string payId)
    {
        StoredOrder? finished = file.Content.Find(stored => stored.Order.pay_id == payId
            && (stored.Order.store_product_id == purchaseId || stored.Order.transaction_id == purchaseId));
        if (finished == null)
        {
            return false;
        }

        file.Content.Remove(finished);
        if (file.Save())
        {
            return true;
        }

        file.Content.Add(finished);
        return false;
    }

    private static ShopData.Param? Gems(string product) => Tov_Data.Instance.GetShopData(GemShop).FirstOrDefault(row => row.pid.Contains(product));

    private static EventShopItem.Param? EventGoods(string product) => Tov_Data.Instance.GetEventShopItem().Find(row => row.pid.Contains(product));

    internal sealed record StoredOrder(int Member, Order Order);
}

/// <summary>A purchase as the game and its server read it.</summary>
internal sealed record Order(
    string pay_id,
    string store_product_id,
    string transaction_id,
    string purchased_time,
    string purchase_token,
    string is_already_purchased = "false",
    string user_payload = "",
    string transaction_type = "purchase",
    string store_product_type = "consumable",
    string developer_payload = "");

/// <summary>The store's signature under a purchase. Who knows the game's secret can check it.</summary>
public static class Receipt
{
    public static string Token(string product, string transaction, string secret) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes($"{product}/{transaction}")));
}
