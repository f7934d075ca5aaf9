using Stagecraft;
using static Hollin.TovRPG.Tov_PassiveCheckType;

namespace Hollin.TovRPG;

// Passive skills that act when a strike of the hero lands. Bows tell of it after the hit, all others before.

/// <summary>Strikes that look and hurt differently, until the attack is over.</summary>
public abstract class HardStrike(Tov_PassiveCheckType trigger, string effect = "passive_week_hit") : TriggeredPassive(trigger, effect, "effect")
{
    [State]
    public Node? hitEffect;

    public override void PassiveEnd()
    {
        if (active)
        {
            active = false;
            ResetHitEffect();
        }
    }

    protected void SetHitEffect()
    {
        // After an attack that was broken off the hero still has this effect, which isn't its usual one.
        if (soldier.hitEffect != effectObject)
        {
            hitEffect = soldier.hitEffect;
        }

        soldier.hitEffect = effectObject;
        soldier.hitEffectName = "";
    }

    protected void ResetHitEffect()
    {
        soldier.hitEffect = hitEffect;
        soldier.hitEffectName = "fx_hit_hero";
    }
}

/// <summary>Every fourth strike is harder by the value.</summary>
public sealed class Tov_Skill_2001() : HardStrike(Strike)
{
    public override bool CheckCondition() => IsTurn(4);

    public override void Apply()
    {
        SetHitEffect();
        AttackHit.damage *= 1 + Value;
        active = true;
        base.Apply();
    }

    public override void PassiveEnd()
    {
        if (active)
        {
            Log.Info("PassiveEnd");
            base.PassiveEnd();
            ShowName();
        }
    }
}

/// <summary>Every fourth strike heals by a part of its damage. The part is that of the level before, so the first level heals nothing.</summary>
public sealed class Tov_Skill_2002() : TriggeredPassive(Strike, "passive_absorb_mp_unit")
{
    public override bool CheckCondition() => IsTurn(4);

    public override IEnumerator<Wait> SkillEffect()
    {
        if (skillLevel > 0)
        {
            soldier.SetHeal(AttackHit.damage * AtLevel(skillValue, skillLevel - 1));
        }

        ShowName();
        return ShowEffect(seconds: 1);
    }
}

/// <summary>Every third strike takes a part of the other hero's charge.</summary>
public sealed class Tov_Skill_2003() : TriggeredPassive(Strike, "passive_absorb_mp_unit")
{
    public override bool CheckCondition() => IsTurn(3);

    public override IEnumerator<Wait> SkillEffect()
    {
        if (Target is not Tov_Soldier_Hero target)
        {
            return base.SkillEffect();
        }

        float charge = Value * target.skillCool;
        Owner.skillCool += charge;
        target.skillCool -= charge;
        ShowName();
        return ShowEffect(seconds: 1);
    }
}

/// <summary>By chance, the target gets a condition.</summary>
public abstract class AfflictingStrike(Tov_Condition condition, float seconds) : TriggeredPassive(Strike)
{
    public override bool CheckCondition() => HasLuck();

    public override void Apply() => Target?.conditionManager.AddCondition(condition, seconds);
}

public sealed class Tov_Skill_2004() : AfflictingStrike(Tov_Condition.Fainting, seconds: 3);

public sealed class Tov_Skill_2005() : AfflictingStrike(Tov_Condition.Freezing, seconds: 3);

/// <summary>By chance, the target is slow for a while. It stays slow when the hero leaves the field before the spell ends.</summary>
public sealed class Tov_Skill_2006() : TriggeredPassive(Strike)
{
    private const float Duration = 4;

    /// <summary>How many times slower the target walks and moves.</summary>
    public float slow = 1.5f;

    public override bool CheckCondition() => HasLuck();

    public override IEnumerator<Wait> SkillEffect()
    {
        if (Target is not { } target)
        {
            yield break;
        }

        var pace = new Pace(1 / slow, 1, 1 / slow);
        target.conditionManager.AddCondition(Tov_Condition.Slow, 0);
        target.conditionManager.Pace.Begin(pace);
        yield return Wait.Seconds(Duration);
        if (!target.Exists())
        {
            yield break;
        }

        target.conditionManager.Pace.End(pace);
        if (!target.conditionManager.Pace.IsSlowed)
        {
            target.conditionManager.RemoveCondition(Tov_Condition.Slow);
        }
    }
}

public sealed class Tov_Skill_2009() : AfflictingStrike(Tov_Condition.Miss, seconds: 5)
{
    public override bool CheckCondition() => Target != null && base.CheckCondition();
}

public sealed class Tov_Skill_2010() : AfflictingStrike(Tov_Condition.Blood, seconds: 3);

public sealed class Tov_Skill_2011() : AfflictingStrike(Tov_Condition.Poison, seconds: 3);

/// <summary>By chance, lightning takes a fifth of the target's full health.</summary>
public sealed class Tov_Skill_2012() : TriggeredPassive(Strike, "passive_lightning_unit")
{
    private const float Part = 0.2f;
    private const float BoltTime = 1;

    public override bool CheckCondition() => HasLuck();

    public override IEnumerator<Wait> SkillEffect()
    {
        Node? bolt = null;
        if (Target is { } target)
        {
            bolt = effectObject == null ? null : Stage.Copy(effectObject, before: copy => copy.LocalPosition = target.Node.Position);
            ShowName();
            target.GetDamage(Part * target.MaxHp());
        }

        yield return Wait.Seconds(BoltTime);
        bolt?.Destroy();
    }
}

/// <summary>By chance, the target can't cast for a while. Soldiers have no skills, so nothing happens to them.</summary>
public sealed class Tov_Skill_2014() : AfflictingStrike(Tov_Condition.Silence, seconds: 5)
{
    public override void Apply()
    {
        if (Target is { unit.unitType: not Tov_UnitType.SOLDIER })
        {
            base.Apply();
        }
    }
}

/// <summary>Strikes are harder by the value while the hero is badly hurt.</summary>
public sealed class Tov_Skill_2026() : HardStrike(Strike)
{
    public override bool CheckCondition() => IsBadlyHurt;

    public override void Apply()
    {
        SetHitEffect();
        AttackHit.damage *= 1 + Value;
        active = true;
        ShowName();
        base.Apply();
    }
}

/// <summary>A part of each strike also hits everybody near the target, and the target once more.</summary>
public sealed class Tov_Skill_2028() : TriggeredPassive(Strike)
{
    /// <summary>World units around the target.</summary>
    public float range = 3;

    [State]
    public float dmg;

    public override bool CheckCondition()
    {
        if (Target is { } target)
        {
            targetSoldier.AddRange(Units.GetUnits(target.sideLayer)
                .Where(unit => System.Numerics.Vector2.Distance(unit.Node.Position, target.Node.Position) < range));
            dmg = AttackHit.damage * Value;
        }

        return true;
    }

    public override void Apply()
    {
        targetSoldier.ForEach(target => target.GetDamage(dmg));
        targetSoldier.Clear();
    }
}
