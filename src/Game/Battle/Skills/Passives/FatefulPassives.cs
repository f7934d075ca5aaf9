using Stagecraft;
using static Hollin.TovRPG.Tov_PassiveCheckType;

namespace Hollin.TovRPG;

// Passive skills about the end of a skill, and of a hero.

/// <summary>Stands in a passive slot that is empty.</summary>
public sealed class Tov_Skill_2000 : Tov_Skill;

/// <summary>After its skill the hero takes a part of the charge of all enemy heroes, but never so much that it could cast again at once.</summary>
public sealed class Tov_Skill_2022() : TriggeredPassive(Skill, "passive_absorb_mp_unit")
{
    /// <summary>The part of its own charge up to which the hero is filled.</summary>
    private const float Most = 0.9f;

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
                Owner.skillCool = Most * Owner.maxCool;
            }
        }

        ShowName();
        return ShowEffect(seconds: 1);
    }
}

/// <summary>Grants another life, with a part of the full health.</summary>
public abstract class SecondLife(Tov_PassiveCheckType trigger) : TriggeredPassive(trigger)
{
    /// <summary>Seconds until the skill's name shows over the fallen hero.</summary>
    private const float TimeToName = 0.5f;

    [State]
    public int revivalCount = 1;

    protected IEnumerator<Wait> Revive(Tov_Soldier hero)
    {
        hero.conditionManager.AddCondition(Tov_Condition.revival, 0);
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

/// <summary>The hero comes back once.</summary>
public sealed class Tov_Skill_2030() : SecondLife(Dead)
{
    public override bool CheckCondition() => revivalCount > 0;

    public override IEnumerator<Wait> SkillEffect() => Revive(soldier);
}

/// <summary>The hero brings one fallen friend back.</summary>
public sealed class Tov_Skill_2031() : SecondLife(Event)
{
    [State]
    public Tov_Soldier? target;

    /// <summary>Asked in every frame: whoever has just fallen can still be saved.</summary>
    public override bool CheckCondition()
    {
        if (revivalCount == 0)
        {
            return false;
        }

        target = targetSoldier.Find(friend => friend.isDead && friend != soldier && !friend.conditionManager.CheckCondition(Tov_Condition.revival));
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
            Conductor.HeroDeadRevival();
        }

        StartRoutine(Revive(target));
    }
}

/// <summary>When the hero falls, nothing harms its friends for the value in seconds.</summary>
public sealed class Tov_Skill_2032() : TriggeredPassive(Dead)
{
    public override bool CheckCondition()
    {
        SetTargetSoldier(Units.GetUnits(soldier.sideLayer, Tov_UnitType.HERO));
        return true;
    }

    public override void Apply() => targetSoldier.ForEach(friend => friend.conditionManager.AddCondition(Tov_Condition.Invincible, Value));
}

/// <summary>Does nothing.</summary>
public sealed class Tov_Skill_2033 : Tov_PassiveSkill;
