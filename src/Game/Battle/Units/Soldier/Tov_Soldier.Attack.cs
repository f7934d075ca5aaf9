using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>How a unit strikes.</summary>
public partial class Tov_Soldier
{
    /// <summary>Called in every frame in which the unit may attack.</summary>
    public virtual void Attack()
    {
    }

    public void MakeDamageInfo()
    {
    }

    /// <summary>The blow lands.</summary>
    public virtual void Strike()
    {
    }

    public virtual void CheckCritical(Tov_DamageInfo dmgInfo)
    {
    }

    public virtual void AttackEnd()
    {
    }

    public virtual void SkillStart()
    {
    }

    /// <summary>The unit's hit killed another.</summary>
    public virtual void Killed(Tov_Soldier soldier)
    {
    }

    public void SetHitEffect() => SetHitEffectTarget(targetObject);

    public void SetHitEffectTarget(Node? target)
    {
    }
}
