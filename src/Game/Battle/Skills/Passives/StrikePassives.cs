using System.Numerics;
using Stagecraft;
using static Hollin.TovRPG.Tov_PassiveCheckType;

namespace Hollin.TovRPG;

// Passive skills that act when a strike of the hero hits. When CheckCondition says yes, Apply runs, which starts SkillEffect unless the skill overrides it.
//
// Close fighters ask them before the hit, so a skill can still change its damage, and call PassiveEnd of their first passive skill when the attack is over.
// Archers ask only their first one, after the hit, and never call PassiveEnd. The build refuses heroes with a skill in a slot where it couldn't work.

/// <summary>Makes every fourth strike stronger by the value.</summary>
public sealed class Tov_Skill_2001() : SparkPassive(Strike)
{
    public override bool CheckCondition() => CountTo(4);

    public override void Apply()
    {
        SetHitEffect();
        AttackHit.damage *= 1 + Value;
        active = true;
    }

    public override void PassiveEnd()
    {
        if (active)
        {
            // Who follows a battle in the log sees here that the stronger strike is over.
            Log.Info("PassiveEnd");
            base.PassiveEnd();
            ShowName();
        }
    }
}

/// <summary>
/// Heals the hero at every fourth strike by a part of its damage. The hero's grade is the level of the skill. At grade 0 it only shows its name and effect,
/// grade 1 uses the first value, grade 2 the second, and so on. As a skill of equipment it would always have level 0 and never heal, so the build refuses
/// pieces that bring it.
/// </summary>
public sealed class Tov_Skill_2002() : TriggeredPassive(Strike, "passive_absorb_mp_unit")
{
    public override bool CheckCondition() => CountTo(4);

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

/// <summary>Gives the hero a part of the target's charge at every third strike, if the target is a hero too.</summary>
public sealed class Tov_Skill_2003() : TriggeredPassive(Strike, "passive_absorb_mp_unit")
{
    public override bool CheckCondition() => CountTo(3);

    public override IEnumerator<Wait> SkillEffect()
    {
        if (Opponent is not Tov_Soldier_Hero target)
        {
            // Only heroes have a charge that can be taken.
            return base.SkillEffect();
        }

        float charge = Value * target.skillCool;
        Owner.skillCool += charge;
        target.skillCool -= charge;
        ShowName();
        return ShowEffect(seconds: 1);
    }
}

/// <summary>Takes a fifth of the target's full health with a bolt of lightning, by chance.</summary>
public sealed class Tov_Skill_2012() : TriggeredPassive(Strike, "passive_lightning_unit")
{
    /// <summary>The part of the full health that it takes.</summary>
    private const float Part = 0.2f;

    /// <summary>The seconds for which the bolt shows.</summary>
    private const float BoltTime = 1;

    public override bool CheckCondition() => TryLuck();

    public override IEnumerator<Wait> SkillEffect()
    {
        Node? bolt = null;
        if (Opponent is { } target)
        {
            Vector2 place = target.Node.Position + target.PictureShift;
            bolt = effectObject == null ? null : Stage.Copy(effectObject, before: copy => copy.LocalPosition = place);
            ShowName();
            target.GetDamage(Part * target.MaxHp());
        }

        yield return Wait.Seconds(BoltTime);
        bolt?.Destroy();
    }
}

/// <summary>Makes strikes stronger by the value while the hero is badly hurt.</summary>
public sealed class Tov_Skill_2026() : SparkPassive(Strike)
{
    public override bool CheckCondition() => IsBadlyHurt;

    public override void Apply()
    {
        SetHitEffect();
        AttackHit.damage *= 1 + Value;
        active = true;
        ShowName();
    }
}

/// <summary>Brings a part of each strike's damage to everybody near the target, and to the target once more.</summary>
public sealed class Tov_Skill_2028() : TriggeredPassive(Strike)
{
    /// <summary>The distance from the target in world units.</summary>
    public float range = 3;

    /// <summary>The damage that each of them takes.</summary>
    [State]
    public float dmg;

    public override bool CheckCondition() => true;

    public override void Apply()
    {
        if (Opponent is not { } target)
        {
            return;
        }

        dmg = AttackHit.damage * Value;
        Vector2 centre = target.Node.Position;
        Tov_Soldier[] near = [.. Units.GetUnits(target.sideLayer).Where(unit => Vector2.Distance(unit.Node.Position, centre) < range)];
        foreach (Tov_Soldier unit in near)
        {
            unit.GetDamage(dmg);
        }
    }
}
