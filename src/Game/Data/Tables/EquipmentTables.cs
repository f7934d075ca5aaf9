namespace Hollin.TovRPG;

/// <summary>Kinds of equipment.</summary>
public sealed class TreasureData : StaticTable<TreasureData.Param>
{
    public sealed class Param
    {
        public int id;
        public int grade;

        /// <summary>1 weapon, 2 armour, 3 helmet, 4 ring.</summary>
        public int type;

        [TextKey]
        public string name = "";

        /// <summary>The item that names the material of the piece.</summary>
        [RowOf<ItemData>]
        public int material;

        /// <summary>The only hero who may wear the piece; 0 for all heroes.</summary>
        [RowOf<CharacterData>]
        public int hero;

        /// <summary>
        /// First two base options, of which 1 is attack and any other health. Then come up to five extra options; a 0 ends them. A piece can be
        /// raised by two levels for each extra option.
        /// </summary>
        public int[] option = [];

        /// <summary>What each level of the piece adds to the two base options.</summary>
        public int[] levelPlus = [];
        public int[] defaultvalue = [];
    }
}

public sealed class TreasureOption : StaticTable<TreasureOption.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string name = "";

        /// <summary>0 if the option's value is a plain number. Otherwise it is a fraction, which players see in per cent.</summary>
        public float vaue;
    }
}

/// <summary>Making, raising and selling equipment; the row's position is the grade.</summary>
public sealed class TreasureUp : StaticTable<TreasureUp.Param>
{
    public sealed class Param
    {
        public int grade;

        /// <summary>The materials that one new piece takes.</summary>
        public int material;
        public int makeCost;
        public int sellCost;
        public int materialSell;

        /// <summary>The points that a piece of each level gives when another piece is upgraded with it.</summary>
        public int[] point = [];

        /// <summary>What an upgrade needs from each level on: points here, and gold in the next list.</summary>
        public int[] levelPoint = [];
        public int[] levelCost = [];
    }
}

/// <summary>Chance that an upgrade succeeds, by the level it starts from.</summary>
public sealed class EquipmentChance : StaticTable<EquipmentChance.Param>
{
    public sealed class Param
    {
        public int grade;
        public float[] success = [];
    }
}

/// <summary>The gauge that fills with each combination and, once full, makes a better piece sure. The row's position is the grade.</summary>
public sealed class TreasureCompositionData : StaticTable<TreasureCompositionData.Param>
{
    public sealed class Param
    {
        public int worth;
        public int count;
        public int mileage;
        public int maxmileage;
    }
}

public sealed class ItemData : StaticTable<ItemData.Param>
{
    public sealed class Param
    {
        public int itemId;

        [TextKey]
        public string name = "";

        public int cost;
        public int value;
    }
}

/// <summary>Room for heroes (sheet 0) and equipment (sheet 1), step by step.</summary>
public sealed class InvenUpgradeInfoData : StaticTable<InvenUpgradeInfoData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>The room after this step.</summary>
        public int count;

        /// <summary>The price in gems.</summary>
        public int cost;
        public int costtype;
    }
}
