namespace Hollin.TovRPG;

/// <summary>The fixed shops: gold, gems, items, draws.</summary>
public sealed class ShopData : StaticTable<ShopData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>The product's ids in the two stores, if it costs real money.</summary>
        public string[] pid = [];

        [RowOf<ItemData>]
        public int itemid;

        [TextKey]
        public string name = "";

        public int count;
        public int bonus;
        public int total;
        public float ratio;
        public int cost;

        /// <summary>The item that pays for the goods: 2 gems or 8 hearts. 0 is real money.</summary>
        [RowOf<ItemData>]
        public int costtype;

        public int limit;

        /// <summary>
        /// Whether the goods come by letter. Gold and tickets are credited at once, but the answer to a purchase has no place for anything else.
        /// </summary>
        public bool ComesByMail => (Tov_Property)itemid is not (Tov_Property.GoldCoin or Tov_Property.Ticket);
    }
}

/// <summary>Event shops and the lobby's banners.</summary>
public sealed class EventShopData : StaticTable<EventShopData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>Above 0 if the shop has a banner in the lobby.</summary>
        public int type;

        /// <summary>The goods of the shop; 0 for an empty place.</summary>
        [RowOf<EventShopItem>]
        public int[] gid = [];

        public string title_text = "";

        [TextKey]
        public string title = "";

        [TextKey]
        public string name = "";

        [TextKey]
        public string option = "";

        /// <summary>The templates of banner and popup in package "event".</summary>
        public string banner = "";
        public string popup = "";

        /// <summary>The page or window at which the popup opens.</summary>
        public int page;
    }
}

public sealed class EventShopItem : StaticTable<EventShopItem.Param>
{
    public const int AttendancePass = 109, LevelPass = 110;

    /// <summary>Goods from this id on are the tour's free encores.</summary>
    public const int FirstFree = 900;

    public sealed class Param
    {
        public int id;
        public string[] pid = [];

        [TextKey]
        public string name = "";

        [TextKey]
        public string explain = "";

        /// <summary>The items in the goods. The next list tells their counts.</summary>
        [RowOf<ItemData>]
        public int[] type = [];

        public int[] count = [];

        /// <summary>The end of the sale: one character, and then a date and time, or "0" if the sale has no end.</summary>
        public string endtime = "";
        public int limit;
        public int cost;

        /// <summary>The least and the highest level of the player who may buy the goods, counted from 1.</summary>
        public int minlevel;
        public int maxlevel;

        /// <summary>The items that the goods hold, with their counts.</summary>
        public IEnumerable<(Tov_Property Item, int Count)> Contents() =>
            type.Zip(count, static (item, amount) => ((Tov_Property)item, amount)).TakeWhile(static entry => entry.Item1 != 0).Where(static entry => entry.amount > 0);
    }
}
