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

/// <summary>One upgrade of the arena's formation: its level, and what that gives.</summary>
public sealed class Tov_PvpUpgradeInfo
{
    /// <summary>The upgrade's id, counted from 1; see <see cref="ArenaUpgrade"/>.</summary>
    public int id;

    /// <summary>The upgrade's level, which is 0 before the first purchase.</summary>
    public int level;

    public int maxLevel;

    /// <summary>What the upgrade gives at its present level. Only a drill has three values; the others use the first.</summary>
    public float[] value = new float[3];

    /// <summary>The table's row for the value that the next level raises.</summary>
    public PvpUpData.Param Row => Tov_Data.Instance.GetPvpUpData(id, GetIdx())!;

    /// <summary>The price of the next level in fame, or null at the highest level.</summary>
    public int? NextPrice => level < maxLevel ? Row.point[level + 1] : null;

    private bool IsDrill => (ArenaUpgrade)id is >= ArenaUpgrade.FirstDrill and <= ArenaUpgrade.LastDrill;

    /// <summary>The place of the value that the next level raises. A drill raises its three values in turn; other upgrades have only one.</summary>
    public int GetIdx() => IsDrill ? level % value.Length : 0;
}

/// <summary>Finds an upgrade's values in the list of all upgrades.</summary>
public static class ArenaUpgrades
{
    /// <summary>What an upgrade with a single value gives at its present level.</summary>
    public static float ValueOf(this Tov_PvpUpgradeInfo[] upgrades, ArenaUpgrade upgrade) => upgrades.Of(upgrade)[0];

    /// <summary>The values that an upgrade gives at its present level.</summary>
    public static float[] Of(this Tov_PvpUpgradeInfo[] upgrades, ArenaUpgrade upgrade) => upgrades[(int)upgrade - 1].value;
}
