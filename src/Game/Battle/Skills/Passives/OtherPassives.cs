using Stagecraft;

namespace Hollin.TovRPG;

// Passive skills that act at the end of a cast or at the death of a hero, and two that do nothing. When CheckCondition says yes, Apply runs, which starts
// SkillEffect unless the skill overrides it.

/// <summary>Takes the place of a skill in an empty passive slot.</summary>
public sealed class Tov_Skill_2000 : Tov_Skill;

/// <summary>
/// After the hero's skill, takes a part of the charge from each enemy hero and gives it to the hero, but never so much that it could cast again at once.
/// The hero has chosen the targets before.
/// </summary>
public sealed class Tov_Skill_2022() : TriggeredPassive(Tov_PassiveCheckType.Skill, "passive_absorb_mp_unit")
{
    /// <summary>The part of a full charge that the hero has afterwards, if it would have got a full one.</summary>
    private const float NearlyFull = 0.9f;

    public override bool CheckCondition() => targetSoldier.Count > 0;

    public override IEnumerator<Wait> SkillEffect()
    {
        foreach (Tov_Soldier_Hero enemy in targetSoldier.OfType<Tov_Soldier_Hero>())
        {
            float charge = Value * enemy.skillCool;
            Owner.skillCool += charge;
            enemy.skillCool -= charge;
            if (Owner.skillCool >= Owner.maxCool)
            {
                Owner.skillCool = NearlyFull * Owner.maxCool;
            }
        }

        ShowName();
        return ShowEffect(seconds: 1);
    }
}

/// <summary>
/// Brings a fallen hero back to life, with a part of the full health, which is the skill's value. Both kinds leave out a boss whose fall ends the battle.
/// </summary>
public abstract class SecondLife(Tov_PassiveCheckType trigger) : TriggeredPassive(trigger)
{
    /// <summary>The seconds until the skill's name shows over the fallen hero.</summary>
    private const float TimeToName = 0.5f;

    /// <summary>How many units the skill can still bring back.</summary>
    [State]
    public int revivalCount = 1;

    protected IEnumerator<Wait> Revive(Tov_Soldier hero)
    {
        // With an end time of 0 the condition has no end of its own.
        hero.conditionManager.AddCondition(Tov_Condition.revival, endTime: 0);
        hero.revivalHealth = Value * hero.MaxHp();
        hero.isRevive = true;
        revivalCount--;
        yield return Wait.Seconds(TimeToName);
        if (hero.Exists())
        {
            hero.conditionManager.PassiveNameObject(id);
        }
    }
}

/// <summary>Brings the hero itself back, once.</summary>
public sealed class Tov_Skill_2030() : SecondLife(Tov_PassiveCheckType.Dead)
{
    public override bool CheckCondition() => revivalCount > 0 && !soldier.IsThrownAwayFirst;

    public override IEnumerator<Wait> SkillEffect() => Revive(soldier);
}

/// <summary>
/// Brings one fallen friend back. The hero chooses its friends as targets before each check. It can do so even when it has just fallen itself, so two heroes
/// with this skill who fall together bring each other back.
/// </summary>
public sealed class Tov_Skill_2031() : SecondLife(Tov_PassiveCheckType.Event)
{
    /// <summary>The friend who has fallen.</summary>
    [State]
    public Tov_Soldier? target;

    /// <summary>Looks for a friend who has fallen and doesn't come back by itself. It is called in every frame.</summary>
    public override bool CheckCondition()
    {
        if (revivalCount == 0)
        {
            return false;
        }

        target = targetSoldier.Find(CanBeSaved);
        return target != null;
    }

    public override void Apply()
    {
        if (target == null)
        {
            return;
        }

        if (target.sideLayer == Tov_SideLayer.Player)
        {
            // The death was counted when the hero fell. That of a hero who comes back by itself never is.
            Conductor.HeroDeadRevival();
        }

        // The first step runs at once, and saves the friend.
        StartRoutine(Revive(target));
    }

    /// <summary>Whether a friend has just fallen. One who fell before this hero came with a later wave may still lie there, but can't be saved.</summary>
    private bool CanBeSaved(Tov_Soldier friend) =>
        friend is { isDead: true, CanBeSaved: true }
        && friend != soldier
        && !friend.conditionManager.CheckCondition(Tov_Condition.revival);
}

/// <summary>Makes the hero's friends invincible when it falls, for the value in seconds.</summary>
public sealed class Tov_Skill_2032() : TriggeredPassive(Tov_PassiveCheckType.Dead)
{
    public override bool CheckCondition()
    {
        SetTargetSoldier(Units.GetUnits(soldier.sideLayer, Tov_UnitType.HERO));
        return true;
    }

    public override void Apply() => targetSoldier.ForEach(friend => friend.conditionManager.AddCondition(Tov_Condition.Invincible, Value));
}

/// <summary>Does nothing. Reserved: no hero has it.</summary>
public sealed class Tov_Skill_2033 : Tov_PassiveSkill;
