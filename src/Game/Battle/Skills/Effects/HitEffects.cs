using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A blow of a skill, which also moves the target: each subclass in its own way.</summary>
public abstract class SkillHitEffect : Tov_ActiveSkill_Effect
{
    protected abstract Tov_HitType HitType { get; }

    /// <summary>A blow never falls by itself when the skill begins, but only with a strike, a shot or a summon.</summary>
    public override bool CheckCondition(Tov_ActiveEffectType type) => type != Tov_ActiveEffectType.ET_Instance;

    public override IEnumerator<Wait> EffectApply()
    {
        foreach (Tov_Soldier target in Present)
        {
            Strike(target, MakeHit(target));
        }

        yield return Wait.Frame;
    }

    public override IEnumerator<Wait> EffectApply(Tov_Soldier target)
    {
        Strike(target, MakeHit(target));
        yield return Wait.Frame;
    }

    /// <summary>
    /// The hit for one target: the hero's attack times the skill's value, and more if the hero's skills are strengthened. If they are weakened, that
    /// doesn't count.
    /// </summary>
    protected virtual Tov_DamageInfo MakeHit(Tov_Soldier target)
    {
        Tov_Soldier caster = Caster;
        return new Tov_DamageInfo
        {
            soldier = caster,
            skillDamage = true,
            bHero = true,
            damage = caster.status.attack * skillValue * (1 + Math.Max(0, caster.status.addSkillDamage)),
            skillTimer = skillTimer,
            hitType = HitType,
            knockbackValue = StrikeValue,
            direction = caster.sideLayer == Tov_SideLayer.Player ? Vector2.UnitX : -Vector2.UnitX,
        };
    }

    protected void Strike(Tov_Soldier target, Tov_DamageInfo hit)
    {
        Skill.landed++;
        target.GetDamage(hit, force: false);

        // The damage counts as dealt even if the target has taken none.
        if (Caster is Tov_Soldier_Hero { sideLayer: Tov_SideLayer.Player } hero)
        {
            Tov_SceneController.Instance.HeroDamage(hit.damage, hero);
        }
    }
}

/// <summary>Pushes the target back.</summary>
public sealed class Tov_ActiveSkill_Effect_Knockback : SkillHitEffect
{
    protected override Tov_HitType HitType => Tov_HitType.Knockback;
}

/// <summary>Throws the target straight up.</summary>
public sealed class Tov_ActiveSkill_Effect_Airbone : SkillHitEffect
{
    protected override Tov_HitType HitType => Tov_HitType.JumpUp;
}

/// <summary>
/// Throws the target far back. When a strike, a shot or a summon brings the effect to a single unit, the hit always counts, however quickly it follows the
/// last one.
/// </summary>
public sealed class Tov_ActiveSkill_Effect_Flying : SkillHitEffect
{
    protected override Tov_HitType HitType => Tov_HitType.Flyback;

    public override IEnumerator<Wait> EffectApply(Tov_Soldier target)
    {
        Tov_DamageInfo hit = MakeHit(target);
        hit.skillTimer = 0;
        Strike(target, hit);
        yield return Wait.Frame;
    }
}

/// <summary>
/// Pulls the target towards the hero, but never past it, so that the next blows meet the target. It doesn't hurt more if the hero's skills are strengthened.
/// </summary>
public sealed class Tov_ActiveSkill_Effect_Pull : SkillHitEffect
{
    /// <summary>
    /// The distance from the hero at which a pull ends, in world units. The length of a pull varies by a fifth, so some targets come a little nearer, and others
    /// stay further off.
    /// </summary>
    private const float Clearance = 1.5f;

    protected override Tov_HitType HitType => Tov_HitType.Pull;

    protected override Tov_DamageInfo MakeHit(Tov_Soldier target)
    {
        Tov_DamageInfo hit = base.MakeHit(target);
        float way = (target.Node.Position.X - Caster.Node.Position.X) * hit.direction.X;
        hit.knockbackValue = Math.Min(hit.knockbackValue, way - Clearance);
        hit.damage = Caster.status.attack * skillValue;
        hit.direction = -hit.direction;
        return hit;
    }
}
