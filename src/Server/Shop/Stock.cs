using System.Globalization;

namespace Hollin.TovRPG.Server;

/// <summary>Counts how often the player has bought goods. Some of those with a limit can be bought again after some days.</summary>
[Stored("stock")]
internal sealed class Stock
{
    /// <summary>The purchases by shop and goods, as in "2/5".</summary>
    public Dictionary<string, Bought> goods = [];

    public sealed class Bought
    {
        public int count;

        /// <summary>The number of the period in which the goods were bought. In the next one they can be bought again.</summary>
        public int period;
    }

    public int Count(int shop, int id, Call call) =>
        goods.GetValueOrDefault(Key(shop, id)) is { } bought && bought.period == Period(shop, id, call) ? bought.count : 0;

    /// <summary>Notes a purchase, and returns how many there were in the present period. The request is refused if that would be above the limit.</summary>
    /// <param name="limit">The limit, or 0 for none.</param>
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

    /// <summary>The number of the present period. Goods that never come back have only the period 0.</summary>
    private static int Period(int shop, int id, Call call) =>
        call.Data.GetRenewalDays(shop, id) is > 0 and int days ? Cycles.Number(days, call.Today) : 0;
}
