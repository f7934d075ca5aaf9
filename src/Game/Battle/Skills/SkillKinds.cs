namespace Hollin.TovRPG;

public enum Tov_SkillType
{
    ActiveSkill = 0,
    LeaderSkill = 1,
    PassiveSkill = 3,
    Passive2Skill = 4,
    Option = 5,
}

/// <summary>The moment at which a passive skill may act.</summary>
public enum Tov_PassiveCheckType
{
    Attack = 0,
    Strike = 1,
    BeAttacked = 2,
    Dead = 3,
    Skill = 4,
    Event = 5,
    Killed = 6,
}

/// <summary>What an active skill does to a unit.</summary>
public enum Tov_SkillEffectType
{
    None = 0,
    Knockback = 1,
    Airbone = 2,
    Flying = 3,
    Pull = 4,
    Fainting = 5,
    Freezing = 6,
    Shock = 7,
    Silence = 8,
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
    Summons = 21,
    Blood = 22,
}

/// <summary>How an active skill reaches its targets.</summary>
public enum Tov_ActiveSkillType
{
    Range = 0,
    Single = 1,
    Total = 2,
    Summon = 3,
    Transform = 4,
}

/// <summary>The moment at which an effect is asked whether it acts.</summary>
public enum Tov_ActiveEffectType
{
    /// <summary>When the skill begins.</summary>
    ET_Instance = 0,

    /// <summary>The skill acts at each strike.</summary>
    ET_Event = 1,
}
