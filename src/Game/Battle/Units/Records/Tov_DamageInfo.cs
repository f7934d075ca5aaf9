using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One hit.</summary>
public sealed class Tov_DamageInfo
{
    /// <summary>The attacker; none for waves that hit a whole side.</summary>
    public Tov_Soldier? soldier;

    public bool skillDamage;
    public Tov_HitType hitType;
    public float damage;
    public float knockbackValue;

    /// <summary>Where the push goes: one unit to the right or to the left.</summary>
    public Vector2 direction;

    /// <summary>The attacker is a hero.</summary>
    public bool bHero;

    /// <summary>No number is shown for this hit.</summary>
    public bool drop;

    /// <summary>The target ignores this hit if another such hit struck it less than so many seconds ago. 0 for a hit that always counts.</summary>
    public float skillTimer;

    public Tov_DamageInfo Clone() => (Tov_DamageInfo)MemberwiseClone();

    /// <summary>Rolls for a critical hit, which hits harder and pushes twice as far.</summary>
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

    public bool IsCritical(float criticalChance) => Chance.Value < criticalChance;

    /// <summary>Whether a skill hit counts, by <see cref="skillTimer"/>.</summary>
    /// <param name="lastSkillTime">When such a hit last counted for the target; 0 before the first.</param>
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
