using System.Globalization;

namespace Hollin.TovRPG.Server;

/// <summary>How often the player has bought what. Goods with a limit come back after some days.</summary>
[Stored("stock")]
internal sealed class Stock
{
    /// <summary>By shop and goods, as in "2/5".</summary>
    public Dictionary<string, Bought> goods = [];

    public sealed class Bought
    {
        public int count;

        /// <summary>The number of the period in which they were bought. With the next period the goods come back.</summary>
        public int period;
    }

    public int Count(int shop, int id, Call call) =>
        goods.GetValueOrDefault(Key(shop, id)) is { } bought && bought.period == Period(shop, id, call) ? bought.count : 0;

    /// <summary>Notes a purchase and gives their number, or refuses one too many.</summary>
    /// <param name="limit">0 for none.</param>
    public int Take(int shop, int id, int limit, Call call)
    {
        int count = Count(shop, id, call) + 1;
        if (limit > 0 && count > limit)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"goods {shop}/{id} are sold out");
        }

        goods[Key(shop, id)] = new Bought { count = count, period = Period(shop, id, call) };
        return count;
    }

    private static string Key(int shop, int id) => string.Create(CultureInfo.InvariantCulture, $"{shop}/{id}");

    private static int Period(int shop, int id, Call call) =>
        call.Table<ShopRenewal>().Rows(0).Find(row => row.shop == shop && row.id == id) is { days: > 0 } renewal
            ? Cycles.Number(renewal.days, call.Today)
            : 0;
}
