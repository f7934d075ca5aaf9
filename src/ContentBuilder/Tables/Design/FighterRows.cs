using Hollin.TovRPG;

namespace ContentBuilder.Tables.Design;

/// <summary>The columns that roles, bosses and soldiers have in common.</summary>
public abstract class FighterRow
{
    public float defence;

    /// <inheritdoc cref="Tov_UnitStatus.agility"/>
    public float agility;

    /// <summary>Reach in world units.</summary>
    public float range;

    /// <summary>World units that it walks in a second. On the march it runs twice as fast.</summary>
    public float speed;

    public float criticalChance;

    /// <summary>Factor on the damage of a critical hit.</summary>
    public float criticalHit;

    /// <summary>The chance that an ordinary blow misses this fighter.</summary>
    public float evasion;

    /// <summary>How hard its blows push, and how much of a push it withstands.</summary>
    public float knockback;
    public float regKnockback;
}

/// <summary>The way in which a hero fights. Attack and health are factors on those of an average hero, and the rest are the hero's own numbers.</summary>
public sealed class Role : FighterRow
{
    public string role = "";
    public float attack;
    public float health;

    /// <inheritdoc cref="CharacterData.Param.lead"/>
    public int lead;
}

/// <summary>A boss with numbers of its own. Heroes can stand in as bosses too.</summary>
public sealed class BossRow : FighterRow
{
    public int id;
    public Element element;
    public Gender gender;
    public int activeSkill;

    /// <summary>Factor on the size of its puppet, which is drawn large already.</summary>
    public float scale;

    /// <summary>Conditions that the boss resists, with the chance of each.</summary>
    public string[] resistances = [];
    public float[] resistanceChances = [];

    /// <inheritdoc cref="HeroRow.voice"/>
    public string voice = "";
}

/// <summary>A kind of soldier.</summary>
public sealed class SoldierRow : FighterRow
{
    public int id;

    /// <summary>The letter that stands for the soldier in the waves of a stage.</summary>
    public char letter;

    /// <summary>The way in which it fights. This also decides about its place in the ranks.</summary>
    public Tov_MapUnitPoint.MapUnitType fightsLike;

    /// <summary>
    /// Factor on the attack that the stage's strength asks for. For drummers and flag-bearers it is the part by which they change others, in every stage.
    /// </summary>
    public float attackPart;

    /// <summary>Factor on the health that the stage's strength asks for.</summary>
    public float healthPart;
}

public enum Element
{
    Fire = 1,
    Light,
    Water,
    Dark,
}

public enum Gender
{
    Male,
    Female,
}
