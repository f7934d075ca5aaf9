namespace Hollin.TovRPG;

/// <summary>The health that the player's heroes have lost in a battle, and to which skills. <see cref="DefeatAdvice"/> goes by it.</summary>
public sealed class SquadLosses
{
    /// <summary>The health that each skill has taken.</summary>
    private readonly Dictionary<Cause, float> bySkill = [];

    private float total;

    /// <summary>The skill that has taken most, with its part of all that was lost. Without any loss to a skill it is null.</summary>
    public (Cause? Skill, float Part) Worst
    {
        get
        {
            (Cause? skill, float taken) = bySkill.DefaultIfEmpty().MaxBy(static skill => skill.Value);
            return taken > 0 ? (skill, taken / total) : default;
        }
    }

    /// <summary>Counts the health that one of the heroes has lost.</summary>
    /// <param name="hit">The hit, or null for poison and the like.</param>
    public void Add(float health, Tov_DamageInfo? hit = null)
    {
        total += health;
        if (hit is { skillDamage: true, soldier: Tov_Soldier_Hero caster } && caster.skillMan?.ActiveSkill() is { } skill)
        {
            var cause = new Cause(caster.unit.id, skill.skillName, IsNear: skill is Tov_ActiveSkill_Single);
            bySkill[cause] = bySkill.GetValueOrDefault(cause) + health;
        }
    }

    public void Clear()
    {
        bySkill.Clear();
        total = 0;
    }

    /// <summary>A skill of an enemy.</summary>
    /// <param name="Caster">The id of the hero or boss who casts it.</param>
    /// <param name="Name">The key of its name.</param>
    /// <param name="IsNear">Whether it reaches nobody but those in an area in front of its caster.</param>
    public sealed record Cause(int Caster, string Name, bool IsNear);
}
