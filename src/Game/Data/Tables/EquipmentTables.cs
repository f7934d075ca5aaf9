namespace Hollin.TovRPG;

/// <summary>Kinds of equipment.</summary>
public sealed class TreasureData : StaticTable<TreasureData.Param>
{
    public sealed class Param
    {
        public int id;
        public int grade;

        /// <summary>Weapon, armour, helmet, ring, from 1.</summary>
        public int type;

        [TextKey]
        public string name = "";

        /// <summary>The item whose name the material has.</summary>
        [RowOf<ItemData>]
        public int material;

        /// <summary>The only hero who may wear it; 0 for anybody.</summary>
        [RowOf<CharacterData>]
        public int hero;

        /// <summary>Two base options (1 attack, else health), then up to five extra ones, ended by 0. Each extra one allows two levels.</summary>
        public int[] option = [];

        /// <summary>What a level adds to each base option.</summary>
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

        /// <summary>0: the option's value is a plain number; else a fraction.</summary>
        public float vaue;
    }
}

/// <summary>Making, raising and selling equipment; the row's position is the grade.</summary>
public sealed class TreasureUp : StaticTable<TreasureUp.Param>
{
    public sealed class Param
    {
        public int grade;

        /// <summary>Pieces of material for one piece of equipment.</summary>
        public int material;
        public int makeCost;
        public int sellCost;
        public int materialSell;

        /// <summary>What a piece is worth when another one swallows it, by its level.</summary>
        public int[] point = [];

        /// <summary>Points and gold for the next level, by level.</summary>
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

/// <summary>The gauge that makes a better piece sure; the row's position is the grade.</summary>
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

        /// <summary>Room after this step.</summary>
        public int count;

        /// <summary>Gems.</summary>
        public int cost;
        public int costtype;
    }
}
