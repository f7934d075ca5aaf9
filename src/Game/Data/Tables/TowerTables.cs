namespace Hollin.TovRPG;

/// <summary>Floors of the five towers, which have a sheet each.</summary>
public sealed class TopInfo : StaticTable<TopInfo.Param>
{
    public sealed class Param
    {
        /// <summary>The floor, counted from 1.</summary>
        public int floor;

        /// <summary>The power of the squads for which the floor is made. They win about every other time.</summary>
        public int power;

        /// <summary>The price in gems of a fight after the day's free ones; 0 in the elements' towers, which sell none.</summary>
        public int gem;

        [RowOf<ItemData>]
        public int[] reward = [];

        public int[] rewardcount = [];

        /// <summary>A further reward; 0 for none.</summary>
        [RowOf<ItemData>]
        public int bonus;

        public int bonuscount;

        /// <summary>The heroes who defend the floor. The lists below have an entry for each.</summary>
        [RowOf<CharacterData>]
        public int[] enemy = [];

        /// <summary>The heroes' overpower steps.</summary>
        public int[] Overpower = [];

        /// <summary>The heroes' grades, counted from 1: a hero without a star has 1.</summary>
        public int[] Grade = [];

        /// <summary>The heroes' levels, counted from 1.</summary>
        public int[] level = [];

        /// <summary>Nothing reads it.</summary>
        public float[] cooltime = [];
    }
}

/// <summary>Maps of the five towers, floor by floor.</summary>
public sealed class TopMapData : StaticTable<TopMapData.Param>
{
    public sealed class Param
    {
        /// <summary>The floor, from 0.</summary>
        public int index;

        /// <summary>The template of the map, in package <see cref="bundle"/>.</summary>
        public string map = "";

        /// <summary>The name of the floor's <see cref="MapUnitPointData"/>.</summary>
        public string data = "";

        public string bundle = "";
    }
}

/// <summary>What can be sold in the tower's own shop, which no screen opens.</summary>
public sealed class TopItemData : StaticTable<TopItemData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>The number of the icon.</summary>
        public int code;

        /// <summary>A level that is written on the item.</summary>
        public int level;
    }
}

/// <summary>What the tower's own shop sells.</summary>
public sealed class TopShopData : StaticTable<TopShopData.Param>
{
    public sealed class Param
    {
        [RowOf<TopItemData>]
        public int itemtype;
    }
}
