using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A hit, with all that the target must know of it.</summary>
public sealed class Tov_DamageInfo
{
    /// <summary>The attacker. It is null for a shock that hits a whole side.</summary>
    public Tov_Soldier? soldier;

    /// <summary>Whether a skill has dealt the hit. Such a hit can't be dodged or critical.</summary>
    public bool skillDamage;

    public Tov_HitType hitType;

    /// <summary>The health that the hit takes, before the target's defence lowers it.</summary>
    public float damage;

    /// <summary>
    /// The strength of the push. For a target that slides it is the distance in world units, and for one that flies the speed. The target's resistance is taken
    /// from it for a <see cref="Tov_HitType.Knockback"/>, also that of a skill, and for a <see cref="Tov_HitType.Critical"/>.
    /// </summary>
    public float knockbackValue;

    /// <summary>The direction of the push: (1, 0) to the right, or (-1, 0) to the left.</summary>
    public Vector2 direction;

    /// <summary>Whether the attacker is a hero.</summary>
    public bool bHero;

    /// <summary>
    /// Whether the hit is the shock of somebody who drops onto the field, which throws a whole side back. No number shows for it.
    /// </summary>
    public bool drop;

    /// <summary>
    /// The seconds that must have passed since a hit with such a limit last counted for the target. A skill's hit that comes sooner doesn't count. With 0 a hit
    /// always counts.
    /// </summary>
    public float skillTimer;

    public Tov_DamageInfo Clone() => (Tov_DamageInfo)MemberwiseClone();

    /// <summary>
    /// Lets the hit by chance be a critical one, which hits harder and pushes with twice the strength. Returns whether it is; the caller then sets <see
    /// cref="hitType"/>.
    /// </summary>
    public bool SetCritical(float criticalFactor, float criticalChance)
    {
        if (!IsCritical(criticalChance))
        {
            return false;
        }

        damage *= criticalFactor;
        knockbackValue *= 2;
        return true;
    }

    /// <summary>Decides by chance whether a hit is critical.</summary>
    public bool IsCritical(float criticalChance) => Chance.Value < criticalChance;

    /// <summary>Whether a skill hit counts, by <see cref="skillTimer"/>. If it does, its time is noted.</summary>
    /// <param name="lastSkillTime">The time at which such a hit last counted for the target, or 0 before the first.</param>
    public bool CheckSkillDamage(ref float lastSkillTime)
    {
        if (!skillDamage || skillTimer == 0)
        {
            return true;
        }

        float now = Stage.Current.Clock.Time;
        if (lastSkillTime != 0 && now - lastSkillTime < skillTimer)
        {
            return false;
        }

        lastSkillTime = now;
        return true;
    }
}
