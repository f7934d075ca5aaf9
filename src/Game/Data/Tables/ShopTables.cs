namespace Hollin.TovRPG;

/// <summary>The fixed shops: gold, gems, items, draws.</summary>
public sealed class ShopData : StaticTable<ShopData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>Product ids of the two stores, for what costs real money.</summary>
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

        /// <summary>Item that pays: 2 gems, 8 hearts; 0 real money.</summary>
        [RowOf<ItemData>]
        public int costtype;

        public int limit;

        /// <summary>The answer to a purchase has no place for items, so they are sent by letter. Gold and tickets are credited at once.</summary>
        public bool ComesByMail => (Tov_Property)itemid is not (Tov_Property.GoldCoin or Tov_Property.Ticket);
    }
}

/// <summary>Event shops and the lobby's banners.</summary>
public sealed class EventShopData : StaticTable<EventShopData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>Above 0 it has a banner in the lobby.</summary>
        public int type;

        /// <summary>Ids of <see cref="EventShopItem"/>, 0 for an empty place.</summary>
        [RowOf<EventShopItem>]
        public int[] gid = [];

        public string title_text = "";

        [TextKey]
        public string title = "";

        [TextKey]
        public string name = "";

        [TextKey]
        public string option = "";

        /// <summary>Templates in package "event".</summary>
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

        /// <summary>Items inside, with their counts.</summary>
        [RowOf<ItemData>]
        public int[] type = [];

        public int[] count = [];

        /// <summary>One character, then "0" for no end, or a date and time.</summary>
        public string endtime = "";
        public int limit;
        public int cost;

        /// <summary>Levels of the player that may buy it, from 1.</summary>
        public int minlevel;
        public int maxlevel;

        /// <summary>The items that the goods hold, with their counts.</summary>
        public IEnumerable<(Tov_Property Item, int Count)> Contents() =>
            type.Zip(count, static (item, amount) => ((Tov_Property)item, amount)).TakeWhile(static entry => entry.Item1 != 0).Where(static entry => entry.amount > 0);
    }
}

/// <summary>What comes out of an item that is opened, or turned into others as soon as it is gained.</summary>
public sealed class BoxContent : StaticTable<BoxContent.Param>
{
    public enum Kind
    {
        Hero,
        Equipment,

        /// <summary>One of the rewards.</summary>
        Any,

        /// <summary>All the rewards.</summary>
        All,
    }

    public sealed class Param
    {
        [RowOf<ItemData>]
        public int itemId;

        public Kind kind;

        /// <summary>How often the box is drawn from.</summary>
        public int count;

        /// <summary>Of the heroes, from 1; 0 any.</summary>
        public int element;

        /// <summary>Of the equipment, from 1; 0 any.</summary>
        public int type;

        /// <summary>By rarity, from 0.</summary>
        public float[] chance = [];

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardCount = [];
    }
}
