using Stagecraft;
using static Hollin.TovRPG.Tov_PassiveCheckType;

namespace Hollin.TovRPG;

// Passive skills that weaken whom the hero strikes, by chance. When CheckCondition is true, Apply runs, which starts SkillEffect unless the skill
// overrides it.

/// <summary>Gives the target a condition for some seconds, by chance.</summary>
public abstract class AfflictingStrike(Tov_Condition condition, float seconds) : TriggeredPassive(Strike)
{
    public override bool CheckCondition() => TryLuck();

    public override void Apply() => Opponent?.conditionManager.AddCondition(condition, seconds);
}

public sealed class Tov_Skill_2004() : AfflictingStrike(Tov_Condition.Fainting, seconds: 3);

public sealed class Tov_Skill_2005() : AfflictingStrike(Tov_Condition.Freezing, seconds: 3);

/// <summary>
/// Makes the target slow for a while, by chance. By the rules of the game it stays slow for the rest of the battle if the hero leaves the field before that
/// ends.
/// </summary>
public sealed class Tov_Skill_2006() : TriggeredPassive(Strike)
{
    private const float Duration = 4;

    /// <summary>The number by which the target's speed and that of its animation are divided.</summary>
    public float slow = 1.5f;

    public override bool CheckCondition() => TryLuck();

    public override IEnumerator<Wait> SkillEffect()
    {
        // With an end time of 0 the condition stays until it is removed below.
        if (Opponent is not { } target || !target.conditionManager.AddCondition(Tov_Condition.Slow, endTime: 0))
        {
            yield break;
        }

        var pace = new Pace(Speed: 1 / slow, Agility: 1, Animation: 1 / slow);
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

/// <summary>Makes the target's own attacks do no damage for a while, by chance.</summary>
public sealed class Tov_Skill_2009() : AfflictingStrike(Tov_Condition.Miss, seconds: 5)
{
    /// <summary>
    /// Without a target the condition isn't met, so that the hero's second passive skill may act in place of this one. Other skills of this kind may go on
    /// without a target, and then neither skill does anything.
    /// </summary>
    public override bool CheckCondition() => Opponent != null && base.CheckCondition();
}

public sealed class Tov_Skill_2010() : AfflictingStrike(Tov_Condition.Blood, seconds: 3);

public sealed class Tov_Skill_2011() : AfflictingStrike(Tov_Condition.Poison, seconds: 3);

/// <summary>Keeps the target from casting for a while, by chance. Soldiers have no skills, so nothing happens to them.</summary>
public sealed class Tov_Skill_2014() : AfflictingStrike(Tov_Condition.Silence, seconds: 5)
{
    public override void Apply()
    {
        if (Opponent is { unit.unitType: not Tov_UnitType.SOLDIER })
        {
            base.Apply();
        }
    }
}
