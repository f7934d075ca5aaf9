namespace Hollin.TovRPG;

// Currencies, tickets and materials by their item id.
public sealed partial class Tov_UserInfo
{
    /// <summary>How much of a currency, ticket or material the player has.</summary>
    public int Amount(Tov_Property item) => item switch
    {
        Tov_Property.GoldCoin => gold,
        Tov_Property.Gem => cash,
        Tov_Property.Ticket => ticket,
        Tov_Property.Heart => heart,
        Tov_Property.Mileage => mileage,
        Tov_Property.GuildPoint => guildManager.guildCoin,

        // The fuel for the guild war, and the tickets of the arena, the week dungeons and the guild's raid. Each mode keeps its own.
        Tov_Property.DragonGem => guildWarManager.fuelCount,
        Tov_Property.Ticket_PVP => PvpManager.matchCount,
        Tov_Property.Ticket_Week => weekDungeonManager.battleCount,
        Tov_Property.Ticket_Power => raidManager.battleCount,
        _ => itemInven.items.GetValueOrDefault((int)item)?.count ?? 0,
    };

    /// <summary>
    /// Credits what an answer says was gained. A negative count takes away what was spent. Like the server's bag, a full purse stays full.
    /// </summary>
    public void Add(Tov_Property item, int count) => SetAmount(item, (int)Math.Min((long)Amount(item) + count, int.MaxValue));

    /// <summary>Takes over a new total from an answer. Heroes, equipment, boxes and experience are not kept as amounts, so they are ignored.</summary>
    public void SetAmount(Tov_Property item, int total)
    {
        switch (item)
        {
            case Tov_Property.GoldCoin:
                gold = total;
                break;
            case Tov_Property.Gem:
                cash = total;
                break;
            case Tov_Property.Ticket:
                ticket = total;
                break;
            case Tov_Property.Heart:
                heart = total;
                break;
            case Tov_Property.Mileage:
                mileage = total;
                break;
            case Tov_Property.GuildPoint:
                guildManager.guildCoin = total;
                break;
            case Tov_Property.DragonGem:
                guildWarManager.fuelCount = total;
                break;
            case Tov_Property.Ticket_PVP:
                PvpManager.matchCount = total;
                break;
            case Tov_Property.Ticket_Week:
                weekDungeonManager.battleCount = total;
                break;
            case Tov_Property.Ticket_Power:
                raidManager.battleCount = total;
                break;
            case var stacked when IsStacked(stacked):
                itemInven.SetItemCount((int)item, total);
                break;
        }
    }

    /// <summary>Whether the player has a stack of an item in the inventory: airship points, materials, and tickets that clear a stage.</summary>
    private static bool IsStacked(Tov_Property item) =>
        item is Tov_Property.Rice or (> Tov_Property.Material and < Tov_Property.Coupon) or >= Tov_Property.ClearTicket;
}
