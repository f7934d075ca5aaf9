namespace Hollin.TovRPG;

/// <summary>The fixed shops: gold, gems, items, draws.</summary>
public sealed class ShopData : StaticTable<ShopData.Param>
{
    public sealed class Param
    {
        /// <summary>The row's number, which counts from 1 in each sheet.</summary>
        public int id;

        /// <summary>The product's ids in the two stores, if it costs real money.</summary>
        public string[] pid = [];

        /// <summary>What is sold.</summary>
        [RowOf<ItemData>]
        public int itemid;

        [TextKey]
        public string name = "";

        public int count;

        /// <summary>How many more come for the same price.</summary>
        public int bonus;

        /// <summary>Nothing reads it.</summary>
        public int total;

        /// <summary>
        /// How much more the same money buys here than with the smallest goods of the shop: 0.05 for a twentieth more. The card shows it in per cent. The
        /// count already has it.
        /// </summary>
        public float ratio;

        /// <summary>The price; for real money in won.</summary>
        public int cost;

        /// <summary>The id of the item that pays for the goods, such as 2 for gems; 0 for real money.</summary>
        [RowOf<ItemData>]
        public int costtype;

        /// <summary>How often a player may buy it before it is renewed; 0 for no limit.</summary>
        public int limit;

        /// <summary>
        /// Whether the goods come by letter, since the answer to a purchase has no place for them. Gold and tickets are credited at once: the answer names the new
        /// total of gold, and the client then asks for that of the tickets.
        /// </summary>
        public bool ComesByMail => (Tov_Property)itemid is not (Tov_Property.GoldCoin or Tov_Property.Ticket);
    }
}

/// <summary>After how many days goods with a limit can be bought again. Those that don't stand here never can.</summary>
public sealed class ShopRenewal : StaticTable<ShopRenewal.Param>
{
    /// <summary>Numbers of the shops that <see cref="ShopData"/> doesn't have.</summary>
    public const int GuildShop = 4, EventGoods = 5;

    public sealed class Param
    {
        /// <summary>A sheet of <see cref="ShopData"/>, or one of the numbers above.</summary>
        public int shop;

        /// <summary>The goods, by the id of their row.</summary>
        public int id;

        public int days;
    }
}

/// <summary>Event shops and the lobby's banners. Nothing reads the column that ends in <c>_text</c>.</summary>
public sealed class EventShopData : StaticTable<EventShopData.Param>
{
    /// <summary>Values of <see cref="Param.type"/>: a pass, and a stop of the tour.</summary>
    public const int Pass = 3, TourStop = 4;

    public sealed class Param
    {
        public int id;

        /// <summary>The kind of shop, by which screens choose their banners.</summary>
        public int type;

        /// <summary>The goods of the shop; 0 for an empty place.</summary>
        [RowOf<EventShopItem>]
        public int[] gid = [];

        public string title_text = "";

        [TextKey]
        public string title = "";

        [TextKey]
        public string name = "";

        /// <summary>The key of a further line below the title; empty for none.</summary>
        [TextKey]
        public string option = "";

        /// <summary>The banner's template in package "event".</summary>
        public string banner = "";

        /// <summary>The popup's template, in the same package.</summary>
        public string popup = "";

        /// <summary>
        /// The page or window at which the popup opens. For a row without goods it is a page of the calendar. When that page's event is over, the lobby drops
        /// the row's banner, and the one in the shop says so.
        /// </summary>
        public int page;
    }
}

/// <summary>The goods of event shops.</summary>
public sealed class EventShopItem : StaticTable<EventShopItem.Param>
{
    /// <summary>The goods that open a pass instead of holding items.</summary>
    public const int AttendancePass = 109, LevelPass = 110;

    /// <summary>
    /// Goods from this id on are the free ones of the shop's tour, in which a purchase at each stop earns such a gift and leads to the next stop.
    /// </summary>
    public const int FirstFree = 900;

    public sealed class Param
    {
        public int id;

        /// <summary>Product ids of the two stores.</summary>
        public string[] pid = [];

        [TextKey]
        public string name = "";

        [TextKey]
        public string explain = "";

        /// <summary>The items inside; 0 ends the list. <see cref="Contents"/> gives them with their counts.</summary>
        [RowOf<ItemData>]
        public int[] type = [];

        public int[] count = [];

        /// <summary>When the sale ends: "'0" for never, or an apostrophe with a date and time. It keeps spreadsheets from reading the text as a time.</summary>
        public string endtime = "";

        /// <summary>How often a player may buy it. All event goods have a limit.</summary>
        public int limit;

        /// <summary>The price in won.</summary>
        public int cost;

        /// <summary>The lowest level of a player who may buy it, from 1.</summary>
        public int minlevel;

        /// <summary>The highest one.</summary>
        public int maxlevel;

        /// <summary>The items that the goods hold, with their counts.</summary>
        public IEnumerable<(Tov_Property Item, int Count)> Contents() => type.Zip(count)
            .TakeWhile(static entry => entry.First != 0)
            .Where(static entry => entry.Second > 0)
            .Select(static entry => ((Tov_Property)entry.First, entry.Second));
    }
}

/// <summary>What comes out of an item that is opened, or turned into others as soon as it is gained.</summary>
public sealed class BoxContent : StaticTable<BoxContent.Param>
{
    /// <summary>What comes out of the item.</summary>
    public enum Kind
    {
        Hero,
        Equipment,

        /// <summary>The box gives one of the rewards, by chance.</summary>
        Any,

        /// <summary>The box gives all the rewards.</summary>
        All,
    }

    public sealed class Param
    {
        [RowOf<ItemData>]
        public int itemId;

        public Kind kind;

        /// <summary>How many heroes, pieces or draws from the rewards are in it.</summary>
        public int count;

        /// <summary>The element of the heroes, from 1; 0 for any.</summary>
        public int element;

        /// <summary>The type of the equipment, from 1; 0 for any.</summary>
        public int type;

        /// <summary>The chance of each rarity of heroes or equipment, from rarity 0 on.</summary>
        public float[] chance = [];

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardCount = [];
    }
}
