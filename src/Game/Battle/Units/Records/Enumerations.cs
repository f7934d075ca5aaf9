namespace Hollin.TovRPG;

/// <summary>A side of the battle. Its number is also that of its units' collision layer.</summary>
public enum Tov_SideLayer
{
    Player = 8,
    Enemy = 9,
    Neutral = 10,
}

/// <summary>The mode to which a battle belongs.</summary>
public enum Tov_SceneGameType
{
    /// <summary>A stage of the campaign.</summary>
    Scenario = 0,

    /// <summary>A duel of the arena.</summary>
    PVP = 1,

    /// <summary>The weekday's dungeon.</summary>
    Week = 2,

    /// <summary>The guild's raid.</summary>
    Raid = 3,

    /// <summary>The first battle of a new player.</summary>
    Intro = 4,

    /// <summary>A floor of a tower.</summary>
    Top = 5,

    /// <summary>A fight of the guild war.</summary>
    War = 6,
    Explore = 7,
    Test = 8,
}

/// <summary>The conditions of a unit, and the kinds of buffs. A unit may have several.</summary>
[Flags]
public enum Tov_Condition
{
    None = 0,
    AtkUp = 1,
    DefUp = 2,
    Invincible = 4,
    Heal = 8,
    DefDown = 16,
    Fainting = 32,
    Poison = 64,
    Shock = 128,
    Freezing = 256,
    Silence = 512,
    Miss = 1024,
    Slow = 2048,
    Vomiting = 4096,
    CoolDown = 8192,
    SkillDmgUp = 16384,
    Evasion = 32768,
    CriticalChanceUp = 65536,
    AgilityUp = 131072,
    HealthUp = 262144,
    Blood = 524288,
    revival = 1048576,
    Burn = 2097152,
}

/// <summary>The conditions that a hero can resist.</summary>
[Flags]
public enum Tov_AntiCondition
{
    None = 0,
    Fainting = 1,
    Freezing = 2,
    Shock = 4,
    Silence = 8,
    Slow = 16,
    Miss = 32,
    Poison = 64,
    Blood = 128,
}

/// <summary>Which units of a side take a buff.</summary>
public enum Tov_BuffTarget
{
    All = 0,
    All_Hero = 1,
    CHU_Hero = 2,
    WEI_Hero = 3,
    WU_Hero = 4,
    OTHER_Hero = 5,
    FUTURE_Hero = 6,
    HERO_Hero = 7,
    Male_Hero = 8,
    Female_Hero = 9,
}

/// <summary>How a unit reacts to a hit.</summary>
public enum Tov_HitType
{
    None = 0,
    Knockback = 1,
    JumpUp = 2,
    Flyback = 3,
    Pull = 4,
    Continue = 5,
    InstantKill = 6,
    BossKill = 7,
    Critical = 8,
}

public enum Tov_UnitType
{
    SOLDIER = 0,
    HERO = 1,
    NPC = 2,
}

public enum Tov_Class
{
    LOARD = 0,
    WARRIOR = 1,
    THIEF = 2,
    BOW = 3,
    MAGE = 4,
    SOLDIER = 5,
    SPECIAL = 6,
}

/// <summary>The nation of a unit, which is also its element.</summary>
public enum Tov_Nation
{
    NONE = 0,
    CHU = 1,
    WEI = 2,
    WU = 3,
    OTHER = 4,
    FUTURE = 5,
    HERO = 6,
}

public enum Tov_Gender
{
    MALE = 0,
    FEMALE = 1,
    BOTH = 2,
}
