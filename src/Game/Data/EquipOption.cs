namespace Hollin.TovRPG;

/// <summary>What an option of a piece improves, by the ids of the equipment table.</summary>
public enum EquipOption
{
    Attack = 1,
    Health = 2,

    /// <summary>Shortens the time between two attacks.</summary>
    Agility = 3,
    Defence = 4,
    CriticalChance = 5,
    Evasion = 6,

    /// <summary>Raises the damage of skills.</summary>
    SkillDamage = 7,
    CriticalDamage = 8,

    /// <summary>Raises the damage of ordinary attacks by a part, but not that of skills.</summary>
    Damage = 9,
    DamageReduction = 10,
    ElementDamage = 11,
    ElementReduction = 12,

    /// <summary>
    /// Reserved: the build refuses pieces with it. It brings the passive skill that heals by a part of a strike's damage, but as a skill of equipment that
    /// one heals nothing.
    /// </summary>
    Lifesteal = 13,

    /// <summary>Brings the passive skill that hurts attackers.</summary>
    Thorns = 14,
    Cooldown = 15,
    KnockbackResistance = 16,

    /// <summary>The chances to resist a condition follow each other, in the order of <see cref="Tov_AntiCondition"/>.</summary>
    FirstResistance = 17,
    LastResistance = 24,
}
