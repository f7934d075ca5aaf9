using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Puts a condition on the target for as many seconds as the strike's entry of <see cref="Tov_ActiveSkill_Effect.effectValue"/> says.
/// </summary>
public abstract class SkillConditionEffect : Tov_ActiveSkill_Effect
{
    /// <summary>The conditions that keep a hero from acting, from casting or from doing damage.</summary>
    private const Tov_Condition Hindrances =
        Tov_Condition.Fainting | Tov_Condition.Shock | Tov_Condition.Freezing | Tov_Condition.Silence | Tov_Condition.Miss;

    protected abstract Tov_Condition Condition { get; }

    /// <summary>A condition never begins by itself, but only with a strike, a shot or a summon.</summary>
    public override bool CheckCondition(Tov_ActiveEffectType type) => false;

    public override IEnumerator<Wait> EffectApply()
    {
        foreach (Tov_Soldier target in Present)
        {
            Afflict(target);
        }

        yield break;
    }

    public override IEnumerator<Wait> EffectApply(Tov_Soldier target)
    {
        Afflict(target);
        yield break;
    }

    protected virtual void Afflict(Tov_Soldier target)
    {
        if (target.conditionManager.AddCondition(Condition, StrikeValue) && (Condition & Hindrances) != 0 && target is Tov_Soldier_Hero hero)
        {
            hero.CountHindrance(Skill, StrikeValue);
        }
    }
}

public sealed class Tov_ActiveSkill_Effect_Fainting : SkillConditionEffect
{
    protected override Tov_Condition Condition => Tov_Condition.Fainting;
}

public sealed class Tov_ActiveSkill_Effect_Freezing : SkillConditionEffect
{
    protected override Tov_Condition Condition => Tov_Condition.Freezing;
}

public sealed class Tov_ActiveSkill_Effect_Shock : SkillConditionEffect
{
    protected override Tov_Condition Condition => Tov_Condition.Shock;
}

/// <summary>Keeps heroes from casting. Soldiers have no skills, so nothing happens to them.</summary>
public sealed class Tov_ActiveSkill_Effect_Silence : SkillConditionEffect
{
    protected override Tov_Condition Condition => Tov_Condition.Silence;

    protected override void Afflict(Tov_Soldier target)
    {
        if (target.unit.unitType == Tov_UnitType.HERO)
        {
            base.Afflict(target);
        }
    }
}

/// <summary>Makes the target's own attacks do no damage.</summary>
public sealed class Tov_ActiveSkill_Effect_Miss : SkillConditionEffect
{
    protected override Tov_Condition Condition => Tov_Condition.Miss;
}

public sealed class Tov_ActiveSkill_Effect_Poison : SkillConditionEffect
{
    // Reserved: nothing uses these two. Tov_ConditionManager decides how much health is lost, and how often.
    public float delay = 0.5f;
    public float dmg = 0.005f;

    protected override Tov_Condition Condition => Tov_Condition.Poison;
}

/// <summary>Makes the target bleed, so that it loses health.</summary>
public sealed class Tov_ActiveSkill_Effect_Blood : SkillConditionEffect
{
    // Reserved: nothing uses these two, as with poison.
    public float delay = 0.5f;
    public float dmg = 0.005f;

    protected override Tov_Condition Condition => Tov_Condition.Blood;
}

/// <summary>
/// Makes the target walk and act more slowly for the strike's seconds, unless it resists. If it is slow already, it becomes slower still, and each slow ends
/// after its own seconds. The sign of the condition then stays for the seconds of both.
/// </summary>
public sealed class Tov_ActiveSkill_Effect_Slow : SkillConditionEffect
{
    /// <summary>The number by which the target's speed and that of its animation are divided.</summary>
    public float slow = 1.5f;

    // The numbers of the last target from before it was slowed. Reserved: nothing reads them.

    [State]
    public float speed;

    [State]
    public float agility;

    protected override Tov_Condition Condition => Tov_Condition.Slow;

    protected override void Afflict(Tov_Soldier target)
    {
        if (!target.conditionManager.AddCondition(Condition, StrikeValue))
        {
            return;
        }

        speed = target.status.speed;
        agility = target.status.agility;
        target.conditionManager.Pace.Change(StrikeValue, new Pace(Speed: 1 / slow, Agility: 1, Animation: 1 / slow));
    }
}
