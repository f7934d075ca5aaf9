namespace Hollin.TovRPG;

/// <summary>Kinds of equipment. Pieces that players own keep the id of their kind.</summary>
public sealed class TreasureData : StaticTable<TreasureData.Param>
{
    public sealed class Param
    {
        public int id;

        /// <summary>The grade, counted from 0, which is the lowest.</summary>
        public int grade;

        /// <summary>1 weapon, 2 armour, 3 helmet, 4 ring.</summary>
        public int type;

        [TextKey]
        public string name = "";

        /// <summary>What the smith makes such pieces of. No code reads it, since the grade decides that.</summary>
        [RowOf<ItemData>]
        public int material;

        /// <summary>The only hero who may wear the piece; 0 for all heroes.</summary>
        [RowOf<CharacterData>]
        public int hero;

        /// <summary>
        /// What a piece of this kind does. First come the two base options: 1 is attack, and anything else is health. A piece with only one has 0 as the
        /// second, with values of 0. Then come up to five extra options, each an id of <see cref="TreasureOption"/>; a 0 ends them. A piece can be raised by
        /// two levels for each extra option.
        /// </summary>
        public int[] option = [];

        /// <summary>What each level of the piece adds to the two base options.</summary>
        public int[] levelPlus = [];

        /// <summary>The base options at level 0.</summary>
        public int[] defaultvalue = [];
    }
}

/// <summary>What the extra options of equipment do.</summary>
public sealed class TreasureOption : StaticTable<TreasureOption.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string name = "";

        /// <summary>How players see the option's value: at 0 as it is, and otherwise as a fraction in per cent.</summary>
        public float vaue;
    }
}

/// <summary>What it costs to make and to raise equipment, and what it brings when it is sold. Each grade has a row.</summary>
public sealed class TreasureUp : StaticTable<TreasureUp.Param>
{
    public sealed class Param
    {
        public int grade;

        /// <summary>The materials that one new piece takes.</summary>
        public int material;

        /// <summary>Gold for making one.</summary>
        public int makeCost;

        /// <summary>Gold that a sold piece of equipment brings.</summary>
        public int sellCost;

        /// <summary>Gold that a sold piece of material brings.</summary>
        public int materialSell;

        /// <summary>Points that a piece gives to another one's upgrade, by its own level.</summary>
        public int[] point = [];

        /// <summary>Points that the next level takes, by the present one.</summary>
        public int[] levelPoint = [];

        /// <summary>Gold that the next level takes, by the present one.</summary>
        public int[] levelCost = [];
    }
}

/// <summary>Chance that an upgrade succeeds, by the level it starts from.</summary>
public sealed class EquipmentChance : StaticTable<EquipmentChance.Param>
{
    public sealed class Param
    {
        public int grade;

        /// <summary>The chances of a success, from 0 to 1.</summary>
        public float[] success = [];
    }
}

/// <summary>The gauge that makes a better piece sure when pieces are combined; the row's position is the grade.</summary>
public sealed class TreasureCompositionData : StaticTable<TreasureCompositionData.Param>
{
    public sealed class Param
    {
        /// <summary>The grade, like the row's position.</summary>
        public int worth;

        /// <summary>How many pieces are combined. Nothing reads it, as it is always five.</summary>
        public int count;

        /// <summary>The amount by which each time fills the gauge. Nothing reads it, as it is always 1.</summary>
        public int mileage;

        /// <summary>The number at which the gauge is full.</summary>
        public int maxmileage;
    }
}
