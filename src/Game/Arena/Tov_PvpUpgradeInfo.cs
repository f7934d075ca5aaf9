namespace Hollin.TovRPG;

/// <summary>The upgrades of the arena's formation, by their ids in <see cref="PvpUpData"/>.</summary>
public enum ArenaUpgrade
{
    Swordsmen = 1,
    Archers = 2,
    Spearmen = 3,
    SoldierAttack = 4,
    SoldierHealth = 5,

    /// <summary>The drills of the four elements follow each other. Their values are attack, health and defence.</summary>
    FirstDrill = 6,
    LastDrill = 9,
    StartCharge = 10,
    SkillDamage = 11,
    Leaders = 12,
}

/// <summary>One upgrade of the arena's formation.</summary>
public sealed class Tov_PvpUpgradeInfo
{
    /// <summary>From 1.</summary>
    public int id;

    public int level;
    public int maxLevel;
    public float[] value = new float[3];

    /// <summary>The table's row for the value that the next level raises.</summary>
    public PvpUpData.Param Row => Tov_Data.Instance.GetPvpUpData(id, GetIdx())!;

    /// <summary>Fame for the next level; null at the highest.</summary>
    public int? NextPrice => level < maxLevel ? Row.point[level + 1] : null;

    /// <summary>A drill raises its three values in turn.</summary>
    public int GetIdx() => (ArenaUpgrade)id is >= ArenaUpgrade.FirstDrill and <= ArenaUpgrade.LastDrill ? level % value.Length : 0;
}

public static class ArenaUpgrades
{
    /// <summary>What an upgrade gives at its level.</summary>
    public static float[] Of(this Tov_PvpUpgradeInfo[] upgrades, ArenaUpgrade upgrade) => upgrades[(int)upgrade - 1].value;
}
