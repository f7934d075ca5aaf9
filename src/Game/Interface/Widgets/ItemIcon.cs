using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The picture and the name of an item. To show an item with its count, use a <see cref="RewardCell"/>.</summary>
public static class ItemIcon
{
    private static readonly Colour Yellow = Colour.Parse("#FDE7A4"), Green = Colour.Parse("#C6EBE0"), Orange = Colour.Parse("#FCD9B4");
    private static readonly Colour Pink = Colour.Parse("#FAD4D8"), Blue = Colour.Parse("#CCE4F5"), Violet = Colour.Parse("#E3D5F2");

    /// <summary>
    /// Puts an item's picture as an object of its own into a place that has no <see cref="Picture"/>, instead of the one that was there. Returns null, with a
    /// line in the log, if the item has none.
    /// </summary>
    public static Node? Put(int item, Node place)
    {
        foreach (Node old in place.Children.ToArray())
        {
            old.Destroy();
        }

        Node? icon = Tov_AssetLoader.Instance.InstantiateFromFile("uiitem", item.ToString(CultureInfo.InvariantCulture), place);
        if (icon != null)
        {
            icon.LocalPosition = Vector2.Zero;
            icon.LocalScale = Vector2.One;
        }

        return icon;
    }

    /// <summary>The same picture, for a place that has a <see cref="Picture"/>.</summary>
    public static Sprite? Sprite(Tov_Property item) => Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"{(int)item}");

    /// <summary>The pale colour behind an item in a frame. It helps to tell goods apart at a glance, though several kinds share a colour.</summary>
    public static Colour Ground(Tov_Property item) => item switch
    {
        Tov_Property.GoldCoin or Tov_Property.Promotion_2 => Yellow,
        Tov_Property.Gem or Tov_Property.GuildPoint => Green,
        Tov_Property.Ticket or Tov_Property.Ticket_PVP or Tov_Property.Promotion_1 => Orange,
        Tov_Property.Heart or (>= Tov_Property.Upgrade_1 and <= Tov_Property.Upgrade_5) => Pink,
        Tov_Property.Rice or Tov_Property.Promotion_3 => Blue,
        _ => Violet,
    };

    public static string Name(int item) => Tov_Language.STR_Data(Tov_Data.Instance.GetItemParam(item)?.name ?? "");

    /// <summary>A gift's name with its amount. For tickets it is "Full ticket refill", for the reason that <see cref="Amount"/> tells.</summary>
    public static string Counted(int item, int count) =>
        item == (int)Tov_Property.Ticket ? Tov_Language.STR_Data("guildshop_tickets") : $"{Name(item)} {Format.Count(count)}";

    /// <summary>The amount of a gift. Tickets come by letter, which fills up the player's, however many a table names.</summary>
    public static string Amount(Tov_Property item, int count) => item == Tov_Property.Ticket ? Tov_Language.STR("value_refill") : Format.Number(count);

    /// <summary>The item's name in the middle of a sentence, where the common currencies have a word of their own.</summary>
    public static string Word(Tov_Property item) => item switch
    {
        Tov_Property.GoldCoin or Tov_Property.Gem or Tov_Property.Ticket or Tov_Property.Heart or Tov_Property.Mileage =>
            Tov_Language.STR($"Property_{(int)item}"),
        _ => Name((int)item),
    };
}
