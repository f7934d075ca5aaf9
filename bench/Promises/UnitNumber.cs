using Hollin.TovRPG;
using Playtest;

namespace Bench.Promises;

/// <summary>A number of a unit that something may improve.</summary>
/// <param name="Name">Its name, as messages write it.</param>
/// <param name="Of">Reads it in a fight. Of a time that should be short it is the negative, so that a greater number is always better.</param>
internal sealed record UnitNumber(string Name, Func<Tov_Soldier_Hero, float> Of)
{
    public static readonly UnitNumber Attack = new("attack", static hero => hero.status.attack);
    public static readonly UnitNumber Health = new("health", static hero => hero.status.health);
    public static readonly UnitNumber Defence = new("defence", static hero => hero.status.defence);
    public static readonly UnitNumber AttackSpeed = new("attack speed", static hero => -hero.status.agility);
    public static readonly UnitNumber CriticalChance = new("critical chance", static hero => hero.status.criticalChance);
    public static readonly UnitNumber Evasion = new("evasion", static hero => hero.status.evasion);
    public static readonly UnitNumber SkillDamage = new("skill damage", static hero => hero.status.addSkillDamage);
    public static readonly UnitNumber Cooldown = new("cooldown", static hero => -hero.maxCool);
    public static readonly UnitNumber Charge = new("charge at the start", static hero => hero.skillCool / hero.maxCool);

    /// <summary>The conditions that a hero can resist, in the order of the equipment's options for that.</summary>
    public static readonly Tov_AntiCondition[] Resistances =
        [.. Enum.GetValues<Tov_AntiCondition>().Where(static condition => condition != Tov_AntiCondition.None)];

    /// <summary>The numbers that pieces of equipment improve, by option. Thorns have none, and only show in a fight. No piece has Lifesteal.</summary>
    public static readonly Dictionary<EquipOption, UnitNumber> ByOption = new()
    {
        [EquipOption.Attack] = Attack,
        [EquipOption.Health] = Health,
        [EquipOption.Agility] = AttackSpeed,
        [EquipOption.Defence] = Defence,
        [EquipOption.CriticalChance] = CriticalChance,
        [EquipOption.Evasion] = Evasion,
        [EquipOption.SkillDamage] = SkillDamage,
        [EquipOption.CriticalDamage] = new("critical damage", static hero => hero.status.criticalHit),
        [EquipOption.Damage] = new("bonus damage", static hero => hero.status.addDamage),
        [EquipOption.DamageReduction] = new("damage reduction", static hero => hero.status.reduceDamage),
        [EquipOption.ElementDamage] = new("element damage", static hero => hero.status.addElementDamage),
        [EquipOption.ElementReduction] = new("element damage reduction", static hero => hero.status.reduceElemnetDamage),
        [EquipOption.Cooldown] = Cooldown,
        [EquipOption.KnockbackResistance] = new("knockback resistance", static hero => hero.status.regKnockBack),
    };

    static UnitNumber()
    {
        foreach ((int i, Tov_AntiCondition condition) in Resistances.Index())
        {
            ByOption.Add(EquipOption.FirstResistance + i, new($"resistance to {condition}", hero => hero.antiConditionList.GetValueOrDefault(condition)));
        }
    }
}
