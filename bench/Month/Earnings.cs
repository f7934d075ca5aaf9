using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Works out what a player's goods are worth in gold, by the prices of the shops, the pouches and the towers.</summary>
internal static class Earnings
{
    /// <summary>The worth of a single piece of each kind.</summary>
    public const int Gem = 200, Elixir = 10;

    private const int GuildCoin = 100, Stone = 375, Scrap = 1_000;

    /// <summary>The worth of a point of a hero's experience, which costs one gold and one elixir.</summary>
    private const int Experience = 1 + Elixir;

    /// <summary>The worth of all that the player has now of the goods that battles bring. Points for the airship have no price, so they don't count.</summary>
    public static long Owned()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        int Count(Tov_Property first, int kinds) => Enumerable.Range((int)first, kinds).Sum(item => player.Amount((Tov_Property)item));
        return player.gold
            + (player.cash * Gem)
            + (player.Amount(Tov_Property.Upgrade_1) * Elixir)
            + (player.Amount(Tov_Property.GuildPoint) * GuildCoin)
            + (Count(Tov_Property.Promotion_1, kinds: 4) * Stone)
            + (Count(Tov_Property.Equip_Material_0, kinds: 5) * Scrap)
            + Company.All.Sum(static hero => (long)hero.exp * Experience);
    }
}
