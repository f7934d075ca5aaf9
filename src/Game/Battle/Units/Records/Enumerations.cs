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

    /// <summary>An expedition. It has no battle, but its squad is chosen on the same screen.</summary>
    Explore = 7,

    /// <summary>A battle in which developers try something.</summary>
    Test = 8,
}

/// <summary>The conditions of a unit, and the kinds of buffs, whose names say which number they change. A unit may have several.</summary>
[Flags]
public enum Tov_Condition
{
    None = 0,
    AtkUp = 1,
    DefUp = 2,
    Invincible = 4,

    /// <summary>The unit has just been healed. It only shows this.</summary>
    Heal = 8,
    DefDown = 16,

    /// <summary>The unit can't act. <see cref="Shock"/> and <see cref="Freezing"/> do the same and look different.</summary>
    Fainting = 32,

    /// <summary>The unit loses health again and again, as with <see cref="Blood"/> and <see cref="Burn"/>.</summary>
    Poison = 64,
    Shock = 128,
    Freezing = 256,

    /// <summary>The hero can't cast.</summary>
    Silence = 512,

    /// <summary>The unit's own blows do no damage.</summary>
    Miss = 1024,
    Slow = 2048,

    /// <summary>Reserved: nothing gives it.</summary>
    Vomiting = 4096,

    /// <summary>The hero's skill charges faster.</summary>
    CoolDown = 8192,
    SkillDmgUp = 16384,

    /// <summary>The hero dodges more of the blows that others aim at it.</summary>
    Evasion = 32768,
    CriticalChanceUp = 65536,

    /// <summary>The unit attacks more often.</summary>
    AgilityUp = 131072,
    HealthUp = 262144,

    /// <summary>The unit bleeds.</summary>
    Blood = 524288,

    /// <summary>The unit will come back to life after its death.</summary>
    revival = 1048576,

    /// <summary>Reserved: nothing gives it.</summary>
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

/// <summary>Which units of a side take a buff. Most values stand for the heroes of a <see cref="Tov_Nation"/>.</summary>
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

/// <summary>The sides whose units become dark while a hero casts by hand. The clips of skills call them by number.</summary>
public enum DimmedSides
{
    Both = 0,
    Players = 1,
    Enemies = 2,
}

/// <summary>How a unit reacts to a hit.</summary>
public enum Tov_HitType
{
    None = 0,

    /// <summary>The unit slides back.</summary>
    Knockback = 1,

    /// <summary>The unit is thrown straight up.</summary>
    JumpUp = 2,

    /// <summary>The unit is thrown back through the air.</summary>
    Flyback = 3,

    /// <summary>The unit slides in the direction of the hit, which may be towards the attacker.</summary>
    Pull = 4,

    /// <summary>The unit goes on with what it does. Reserved: no hit has this reaction.</summary>
    Continue = 5,

    /// <summary>The unit dies whatever health it has, and is thrown away.</summary>
    InstantKill = 6,

    /// <summary>The boss dies, and is thrown away slowly. That ends the battle.</summary>
    BossKill = 7,

    /// <summary>The unit is thrown back by a critical hit.</summary>
    Critical = 8,
}

public enum Tov_UnitType
{
    SOLDIER = 0,
    HERO = 1,

    /// <summary>Reserved: no unit is one.</summary>
    NPC = 2,
}

/// <summary>How a unit fights. Battles only ask whether it is <see cref="SPECIAL"/>.</summary>
public enum Tov_Class
{
    /// <summary>A lord. Reserved: no unit is one.</summary>
    LOARD = 0,
    WARRIOR = 1,
    THIEF = 2,
    BOW = 3,
    MAGE = 4,
    SOLDIER = 5,

    /// <summary>A soldier who heals or strengthens others instead of fighting.</summary>
    SPECIAL = 6,
}

/// <summary>
/// The element of a unit, which some names call a nation. <see cref="CHU"/> to <see cref="OTHER"/> are those of <see cref="Tov_Element"/>, whose numbers are
/// one lower. No unit has one of the last two.
/// </summary>
public enum Tov_Nation
{
    /// <summary>Soldiers have no element.</summary>
    NONE = 0,

    /// <summary>Ember, the element of fire.</summary>
    CHU = 1,

    /// <summary>Dawn, the element of light.</summary>
    WEI = 2,

    /// <summary>Tide, the element of water.</summary>
    WU = 3,

    /// <summary>Dusk, the element of darkness.</summary>
    OTHER = 4,
    FUTURE = 5,
    HERO = 6,
}

public enum Tov_Gender
{
    MALE = 0,
    FEMALE = 1,

    /// <summary>Reserved: no unit has it.</summary>
    BOTH = 2,
}
