namespace Hollin.TovRPG;

/// <summary>The kind of a skill, and of a hero's slot for one. Both passive slots hold skills of the kind <see cref="Passive2Skill"/>.</summary>
public enum Tov_SkillType
{
    /// <summary>The skill that the hero casts.</summary>
    ActiveSkill = 0,

    /// <summary>A skill that helps the whole side while the hero leads it.</summary>
    LeaderSkill = 1,

    /// <summary>The slot of the first passive skill. No skill is of this kind. It would always have the second level.</summary>
    PassiveSkill = 3,

    /// <summary>The slot of the second passive skill, and the kind of every passive skill. The hero's grade is its level, counted from 0.</summary>
    Passive2Skill = 4,

    /// <summary>Reserved: nothing uses it.</summary>
    Option = 5,
}

/// <summary>The moment at which a passive skill may act. While the hero casts, only those for <see cref="Event"/> act.</summary>
public enum Tov_PassiveCheckType
{
    /// <summary>The hero begins an attack.</summary>
    Attack = 0,

    /// <summary>The blow of that attack falls, or its arrow has hit somebody.</summary>
    Strike = 1,

    /// <summary>Somebody hits the hero, but not with a skill.</summary>
    BeAttacked = 2,

    /// <summary>The hero dies.</summary>
    Dead = 3,

    /// <summary>The hero has ended its own active skill.</summary>
    Skill = 4,

    /// <summary>Any frame.</summary>
    Event = 5,

    /// <summary>The hero has killed somebody, but not with a skill.</summary>
    Killed = 6,
}

/// <summary>
/// What an active skill does to a unit. The class Tov_ActiveSkill_Effect_Heal does what "Heal" names, and so on. Those without such a class can't be
/// used in a skill: Vomiting, Summons, and those that raise or lower a number.
/// </summary>
public enum Tov_SkillEffectType
{
    None = 0,
    Knockback = 1,

    /// <summary>Throws the unit straight up.</summary>
    Airbone = 2,

    /// <summary>Throws the unit far back.</summary>
    Flying = 3,
    Pull = 4,
    Fainting = 5,
    Freezing = 6,
    Shock = 7,
    Silence = 8,

    /// <summary>Makes the unit's own attacks do no damage.</summary>
    Miss = 9,
    Slow = 10,
    Vomiting = 11,
    Poison = 12,
    Invincible = 13,
    Heal = 14,
    AttackUp = 15,
    AgilityUp = 16,
    DefenceUp = 17,
    AttackDown = 18,
    AgilityDown = 19,
    DefenceDown = 20,

    /// <summary>No class does this, since summoned weapons come with the way <see cref="Tov_ActiveSkillType.Summon"/>.</summary>
    Summons = 21,

    /// <summary>Makes the unit bleed, so that it loses health for a while.</summary>
    Blood = 22,
}

/// <summary>How an active skill reaches its targets. Each way has a class, such as <see cref="Tov_ActiveSkill_Range"/>.</summary>
public enum Tov_ActiveSkillType
{
    /// <summary>The hero shoots.</summary>
    Range = 0,

    /// <summary>The hero strikes everybody in an area in front of it.</summary>
    Single = 1,

    /// <summary>The skill reaches a whole side.</summary>
    Total = 2,

    /// <summary>The hero places weapons on the field.</summary>
    Summon = 3,

    /// <summary>The hero turns into somebody else.</summary>
    Transform = 4,
}

/// <summary>The moment at which an effect is asked whether it acts.</summary>
public enum Tov_ActiveEffectType
{
    /// <summary>The skill begins.</summary>
    ET_Instance = 0,

    /// <summary>The skill strikes. No effect is asked then: each strike names the effects that it brings.</summary>
    ET_Event = 1,
}
