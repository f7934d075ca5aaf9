// These names stand for plain dictionaries, since templates can't fill any others. The entries keep the order that they have in the template.
global using ItemInfoDictionary = System.Collections.Generic.Dictionary<Hollin.TovRPG.Tov_ItemType, Hollin.TovRPG.Tov_ItemInfo>;
global using Tov_WareItemDictionary = System.Collections.Generic.Dictionary<Hollin.TovRPG.Tov_ItemType, float>;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Kinds of drops. Coins are gold. Potions and food heal, charge skills or make units faster. The rewards from <see cref="Treasure_D"/> on go into
/// the player's inventory.
/// </summary>
public enum Tov_ItemType
{
    GoldCoin = 0,
    HealthPotion = 1,

    /// <summary>It charges skills, as <see cref="Ginseng"/> and <see cref="Mushroom"/> do.</summary>
    ManaPotion = 2,
    Chicken = 3,
    Meat = 4,
    Dimsum = 5,
    Acorn = 6,
    SpeedPotion = 7,
    Ginseng = 8,
    Mushroom = 9,

    /// <summary>A prisoner, who joins the squad.</summary>
    Soldier = 10,

    /// <summary>Material for equipment, of five grades.</summary>
    Treasure_D = 11,
    Treasure_C = 12,
    Treasure_B = 13,
    Treasure_A = 14,
    Treasure_S = 15,

    /// <summary>A flask of elixir, which raises heroes, of five sizes.</summary>
    ExpStone_D = 16,
    ExpStone_C = 17,
    ExpStone_B = 18,
    ExpStone_A = 19,
    ExpStone_S = 20,

    /// <summary>A stone that promotes heroes of an element. The last one is for all.</summary>
    GradeUp_Fire = 21,
    GradeUp_Light = 22,
    GradeUp_Water = 23,
    GradeUp_Dark = 24,
    GradeUp_Total = 25,

    /// <summary>The number of kinds.</summary>
    TypeNum = 26,
}

/// <summary>Which of the player's units a drop serves.</summary>
public enum Tov_ItemTarget
{
    /// <summary>All units.</summary>
    Total = 0,
    Hero = 1,
    Soldier = 2,
}

/// <summary>What a kind of drop is and does.</summary>
[Record]
public sealed class Tov_ItemInfo
{
    public Tov_ItemType type;

    /// <summary>
    /// The amount, whose meaning depends on the kind: gold, a part of the health or of the charge, seconds of speed, or the grade of a reward,
    /// counted from 0.
    /// </summary>
    public float value;

    /// <summary>The template of the title's coins. Battles find theirs by <see cref="objectName"/>.</summary>
    public Node? itemObject;

    /// <summary>The units that it serves.</summary>
    public Tov_ItemTarget target;

    /// <summary>The name of the template, of its pool and of every copy.</summary>
    public string objectName = "";

    /// <summary>Makes a copy, since every drop has a value of its own.</summary>
    public Tov_ItemInfo Clone() => (Tov_ItemInfo)MemberwiseClone();
}
