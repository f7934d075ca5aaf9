using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The numbers of a unit.</summary>
[Record]
public sealed class Tov_UnitStatus
{
    /// <summary>
    /// The damage of a plain hit, before anything is added. For a healer it is the health that it gives at a time, and for a drummer or a flag-bearer the
    /// part by which it changes others.
    /// </summary>
    public float attack;

    /// <summary>The health that is left. In a unit's original numbers it is the full health.</summary>
    public float health;

    /// <summary>The part of the damage that isn't taken: with 0.1 a hit takes a tenth less.</summary>
    public float defence;

    /// <summary>The seconds between two attacks, so a lower number is better. Heroes need half as long; see <see cref="Tov_Soldier_Hero.Attack"/>.</summary>
    public float agility;

    /// <summary>The reach in world units.</summary>
    public float range;

    /// <summary>
    /// Only the factors that a map gives its units use this. There it is the part of the skill that is charged at the start, from 0 to below 1. With a 1, as
    /// <see cref="SetOne"/> has it, nothing is charged.
    /// </summary>
    public float skillCool;

    /// <summary>The walking speed in world units a second.</summary>
    public float speed;

    /// <summary>The strength with which the unit's hits push others.</summary>
    public float knockBack;

    /// <summary>The resistance against being pushed.</summary>
    public float regKnockBack;

    /// <summary>The factor on the damage of a critical hit.</summary>
    public float criticalHit;

    public float criticalChance;

    /// <summary>The chance to dodge a plain hit.</summary>
    public float evasion;

    /// <summary>Reserved: nothing uses it.</summary>
    public float reduceCool;

    // The parts by which damage rises or falls. The methods below that add or multiply whole records leave them as they are.
    public float addDamage;
    public float reduceDamage;
    public float addSkillDamage;
    public float addElementDamage;
    public float reduceElemnetDamage;

    /// <summary>Makes a record of ones, which changes nothing when <see cref="AddPerStatus"/> multiplies by it.</summary>
    public static Tov_UnitStatus SetOne() => new()
    {
        attack = 1,
        health = 1,
        defence = 1,
        agility = 1,
        range = 1,
        skillCool = 1,
        speed = 1,
        knockBack = 1,
        regKnockBack = 1,
        criticalHit = 1,
        criticalChance = 1,
        evasion = 1,
        reduceCool = 1,
    };

    public Tov_UnitStatus Clone() => (Tov_UnitStatus)MemberwiseClone();

    public void AddStatus(Tov_UnitStatus other) => Combine(other, static (own, added) => own + added);

    public void SubtractStatus(Tov_UnitStatus other) => Combine(other, static (own, taken) => own - taken);

    /// <summary>Multiplies each number by the same one of another record, whose numbers are factors.</summary>
    public void AddPerStatus(Tov_UnitStatus other) => Combine(other, static (own, factor) => own * factor);

    /// <summary>Takes over another record's numbers. Reserved: nothing calls it.</summary>
    public void SetStatus(Tov_UnitStatus other) => Combine(other, static (_, value) => value);

    private void Combine(Tov_UnitStatus other, Func<float, float, float> rule)
    {
        attack = rule(attack, other.attack);
        health = rule(health, other.health);
        defence = rule(defence, other.defence);
        agility = rule(agility, other.agility);
        range = rule(range, other.range);
        skillCool = rule(skillCool, other.skillCool);
        speed = rule(speed, other.speed);
        knockBack = rule(knockBack, other.knockBack);
        regKnockBack = rule(regKnockBack, other.regKnockBack);
        criticalHit = rule(criticalHit, other.criticalHit);
        criticalChance = rule(criticalChance, other.criticalChance);
        evasion = rule(evasion, other.evasion);
        reduceCool = rule(reduceCool, other.reduceCool);
    }
}
