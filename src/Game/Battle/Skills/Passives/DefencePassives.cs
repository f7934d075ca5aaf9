using Stagecraft;
using static Hollin.TovRPG.Tov_PassiveCheckType;

namespace Hollin.TovRPG;

// Passive skills that act when a plain hit reaches the hero, before anything softens it. When CheckCondition says yes, Apply runs, which starts SkillEffect
// unless the skill overrides it.

/// <summary>Lets the hero dodge better for a while after a hit. A further hit in that time makes it last longer, but not stronger.</summary>
public sealed class Tov_Skill_2008() : TriggeredPassive(BeAttacked)
{
    private const float Duration = 4;

    private float lastHit;

    public override bool CheckCondition() => true;

    public override void Apply()
    {
        lastHit = Stage.Clock.Time;
        if (!active)
        {
            base.Apply();
        }
    }

    public override IEnumerator<Wait> SkillEffect()
    {
        active = true;
        soldier.status.evasion += Value;
        yield return Wait.Until(() => Stage.Clock.Time - lastHit >= Duration);
        soldier.status.evasion -= Value;
        active = false;
    }
}

/// <summary>Makes the hero invincible for a moment, by chance. Even this hit doesn't harm it.</summary>
public sealed class Tov_Skill_2016() : TriggeredPassive(BeAttacked)
{
    private const float Duration = 3;

    public override bool CheckCondition() => !active && TryLuck();

    public override IEnumerator<Wait> SkillEffect()
    {
        active = true;
        Conditions.AddCondition(Tov_Condition.Invincible, Duration);
        yield return Wait.Seconds(Duration);
        active = false;
    }
}

/// <summary>Takes a part off the damage that one kind of attacker does.</summary>
/// <param name="fromAfar">Whether it helps against those who shoot, or against those who fight close by.</param>
public abstract class SofterHits(bool fromAfar) : TriggeredPassive(BeAttacked)
{
    public override bool CheckCondition() => IncomingHit.soldier is { } attacker && attacker.isRange == fromAfar;

    public override void Apply() => IncomingHit.damage -= IncomingHit.damage * Value;
}

public sealed class Tov_Skill_2017() : SofterHits(fromAfar: false);

public sealed class Tov_Skill_2018() : SofterHits(fromAfar: true);

/// <summary>Heals a part of the full health when the hero is badly hurt, once in a battle.</summary>
public sealed class Tov_Skill_2020() : TriggeredPassive(BeAttacked)
{
    /// <summary>The number of times that the skill has acted.</summary>
    [State]
    public int applyCount;

    public override bool CheckCondition() => applyCount == 0 && IsBadlyHurt;

    public override void Apply()
    {
        applyCount++;
        soldier.SetHealRatio(Value);
        ShowName();
    }
}

/// <summary>Makes the hero rage by chance when it is attacked.</summary>
public sealed class Tov_Skill_2023() : Rage(BeAttacked)
{
    public override bool CheckCondition() => !active && TryLuck();

    public override IEnumerator<Wait> SkillEffect()
    {
        ShowName();
        return RageFor(seconds: 3);
    }
}

/// <summary>Gives the attacker a part of its own damage.</summary>
public sealed class Tov_Skill_2027() : SparkPassive(BeAttacked, "passive_thorn_hit")
{
    public override bool CheckCondition() => true;

    public override IEnumerator<Wait> SkillEffect()
    {
        // The damage that is given back has no spark. The thorns show only if the hero itself strikes in this frame, as the spark of that strike.
        SetHitEffect();
        if (IncomingHit.soldier is { } attacker && attacker.Exists())
        {
            attacker.GetDamage(IncomingHit.damage * Value);
        }

        yield return Wait.Frame;
        ResetHitEffect();
    }
}
