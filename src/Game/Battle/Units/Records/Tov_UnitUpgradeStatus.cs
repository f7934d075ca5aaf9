using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The numbers of a unit at one grade, which for a hero is a level band, and what each level adds to them.</summary>
[Record]
public sealed class Tov_UnitUpgradeStatus
{
    public float attack;
    public float health;
    public float defence;

    /// <summary>The highest level of this grade. Reserved: nothing uses it.</summary>
    public int maxLevel;

    // What each level adds.
    public float attackPlus;
    public float healthPlus;
    public float defencePlus;

    /// <summary>Reserved: nothing calls it.</summary>
    public Tov_UnitUpgradeStatus Clone() => (Tov_UnitUpgradeStatus)MemberwiseClone();

    /// <summary>Gives a unit the numbers that it has at a level, counted from 0.</summary>
    public void Apply(Tov_UnitStatus status, int level)
    {
        status.attack = attack + (attackPlus * level);
        status.health = health + (healthPlus * level);
        status.defence = defence + (defencePlus * level);
    }
}
