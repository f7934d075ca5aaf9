using Stagecraft;
using static Hollin.TovRPG.Tov_PassiveCheckType;

namespace Hollin.TovRPG;

// Passive skills that act when the hero begins an attack or has killed somebody. When CheckCondition says yes, Apply runs, which starts SkillEffect unless the
// skill overrides it. PassiveEnd runs when the attack is over, but only for the first passive skill of a close fighter. The build refuses skills that need it
// anywhere else.

/// <summary>Makes the hero rage by chance.</summary>
public sealed class Tov_Skill_2007() : Rage(Attack)
{
    public override bool CheckCondition() => !active && TryLuck();

    public override IEnumerator<Wait> SkillEffect()
    {
        if (effectObject == null)
        {
            // Without its effect nobody could see why the hero is faster, so there is no rage either.
            return base.SkillEffect();
        }

        ShowName();
        return RageFor(seconds: 4);
    }
}

/// <summary>
/// Shows an effect during two attacks, by chance, and changes nothing else. If the chance comes up again in the second attack, the effect only plays anew.
/// </summary>
public sealed class Tov_Skill_2013() : TriggeredPassive(Attack, "passive_dubblehit_unit")
{
    /// <summary>The effect that shows now.</summary>
    [State]
    public Node? effect;

    public override bool CheckCondition()
    {
        bool hasLuck = TryLuck();
        active |= hasLuck;
        return hasLuck;
    }

    public override void Apply()
    {
        effect?.Destroy();
        effect = CopyEffect();
    }

    public override void PassiveEnd()
    {
        if (!active)
        {
            return;
        }

        attackCount++;
        if (attackCount == 2)
        {
            effect?.Destroy();
            attackCount = 0;
            active = false;
        }
    }
}

/// <summary>Doubles the damage by chance.</summary>
public sealed class Tov_Skill_2015() : TriggeredPassive(Attack, "passive_blow_unit")
{
    public override bool CheckCondition()
    {
        active = TryLuck();
        return active;
    }

    public override void Apply()
    {
        AttackHit.damage *= 2;
        StartRoutine(ShowEffect(seconds: 1));
    }

    public override void PassiveEnd()
    {
        if (active)
        {
            ShowName();
            active = false;
        }
    }
}

/// <summary>Makes attacks on heroes stronger, by a part of the target's full health.</summary>
public sealed class Tov_Skill_2019() : SparkPassive(Attack)
{
    public override bool CheckCondition() => Opponent is { unit.unitType: Tov_UnitType.HERO };

    public override void Apply()
    {
        SetHitEffect();
        AttackHit.damage += Opponent!.MaxHp() * Value;
        active = true;
    }
}

/// <summary>Makes the hero rage after a kill by a plain attack, for as many seconds as the value says.</summary>
public sealed class Tov_Skill_2021() : Rage(Killed)
{
    /// <summary>It acts after each such kill, whomever the hero fights by then. An arrow may have flown for so long that the hero has another target.</summary>
    public override bool CheckCondition() => true;

    public override IEnumerator<Wait> SkillEffect() => RageFor(Value);
}

/// <summary>Charges the hero's skill by a second, by chance.</summary>
public sealed class Tov_Skill_2024() : TriggeredPassive(Attack, "passive_cooldown_unit")
{
    public override bool CheckCondition() => TryLuck();

    public override IEnumerator<Wait> SkillEffect()
    {
        Owner.skillCool++;
        return ShowEffect(seconds: 1.2f);
    }
}

/// <summary>Makes the heroes of the hero's side invincible for a moment, by chance.</summary>
public sealed class Tov_Skill_2025() : TriggeredPassive(Attack)
{
    private const float Duration = 2;

    public override bool CheckCondition()
    {
        if (active || !TryLuck())
        {
            return false;
        }

        SetTargetSoldier(Units.GetUnits(soldier.sideLayer, Tov_UnitType.HERO));
        return true;
    }

    public override IEnumerator<Wait> SkillEffect()
    {
        active = true;
        targetSoldier.ForEach(static friend => friend.conditionManager.AddCondition(Tov_Condition.Invincible, Duration));
        yield return Wait.Seconds(Duration);
        active = false;
    }
}

/// <summary>Heals the whole side at every third attack, by a part of each unit's full health.</summary>
public sealed class Tov_Skill_2029() : TriggeredPassive(Attack)
{
    public override bool CheckCondition() => CountTo(3);

    public override void Apply()
    {
        foreach (Tov_Soldier friend in Units.GetUnits(soldier.sideLayer))
        {
            friend.SetHealRatio(Value, soldier);
        }
    }
}
