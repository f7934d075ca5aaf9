/*
 * Collects the reward in the guild hub, then buys the shop's Upgrade_1 row until the coins no
 * longer cover its price or its limit is reached.
 */
using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Takes the guild's daily coins and buys elixir with them.</summary>
internal sealed class VisitingGuild(Visit visit) : GuildHabit(visit)
{
    public override void Follow()
    {
        Tov_GuildWorld hub = ToHub();
        // TapUntil tests its goal before the first tap, so nothing is touched if no reward is
        // waiting.
        Hands.TapUntil("collect", () => !hub.isReward);
        Hands.Settle();
        GuildShopData.Param[] goods = Data.GetGuildShopData(Tov_GuildShopUI.ItemTab);
        int elixir = Array.FindIndex(goods, static row => row.itemtype == (int)Tov_Property.Upgrade_1);
        while (Player.guildManager.guildCoin >= goods[elixir].guildCoin)
        {
            Tov_GuildShopUI shop = Ways.Open<Tov_GuildShopUI>("shopDoor");
            // The index found in goods also picks the count, so both must have the same order.
            if (shop.shopPage[Tov_GuildShopUI.ItemTab].shopItemData.count[elixir] >= goods[elixir].limit)
            {
                break;
            }

            Hands.Tap($"goods{goods[elixir].index}/item/buy");
            Hands.Confirm<Tov_Popup_GuildShopPurchase>();
        }
    }
}
