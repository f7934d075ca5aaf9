namespace Hollin.TovRPG;

/// <summary>The health that the player's heroes have lost in a battle, and to which skills. <see cref="DefeatAdvice"/> goes by it.</summary>
public sealed class SquadLosses
{
    /// <summary>The health that each skill has taken, by the enemy hero who cast it and the key of the skill's name.</summary>
    private readonly Dictionary<(int Hero, string Skill), float> bySkill = [];

    private float total;

    /// <summary>The skill that has taken most, with its part of all that was lost. Without any loss to a skill the part is 0.</summary>
    public (int Hero, string Skill, float Part) WorstSkill
    {
        get
        {
            ((int hero, string skill), float taken) = bySkill.DefaultIfEmpty().MaxBy(static skill => skill.Value);
            return (hero, skill ?? "", taken > 0 ? taken / total : 0);
        }
    }

    /// <summary>Counts the health that one of the heroes has lost.</summary>
    /// <param name="hit">The hit, or null for poison and the like.</param>
    public void Add(float health, Tov_DamageInfo? hit = null)
    {
        total += health;
        if (hit is { skillDamage: true, soldier: Tov_Soldier_Hero caster } && caster.skillMan?.ActiveSkill() is { } skill)
        {
            var key = (caster.unit.id, skill.skillName);
            bySkill[key] = bySkill.GetValueOrDefault(key) + health;
        }
    }

    public void Clear()
    {
        bySkill.Clear();
        total = 0;
    }
}
