namespace Hollin.TovRPG;

// The passive skills of a hero, which act by themselves: most at a moment that the hero's other code names, and some whenever something happens on the field.
public partial class Tov_Soldier_Hero
{
    /// <summary>
    /// Lets the first passive skill act, if this is its moment, its condition holds and the hero isn't casting. Returns whether it has acted.
    /// </summary>
    public virtual bool CheckPassiveSkill(Tov_PassiveCheckType checkType) => TryUse(skillMan?.PassiveSkill(), checkType);

    /// <summary>Does the same with the second passive skill.</summary>
    public virtual bool CheckPassiveSkill2(Tov_PassiveCheckType checkType) => TryUse(skillMan?.PassiveSkill2(), checkType);

    /// <summary>
    /// Does the same with the first skill that the hero's equipment brings. Pieces that bring the same skill share it, and a hero uses no other.
    /// </summary>
    public virtual bool CheckTreasurePassive(Tov_PassiveCheckType checkType) => TryUse(skillMan?.GetEquipPassiveSkill(0), checkType);

    /// <summary>Lets the first passive skill act or, if it doesn't, the second one.</summary>
    private void TryPassives(Tov_PassiveCheckType checkType)
    {
        if (!CheckPassiveSkill(checkType))
        {
            CheckPassiveSkill2(checkType);
        }
    }

    private bool TryUse(Tov_PassiveSkill? skill, Tov_PassiveCheckType checkType)
    {
        if (skill == null || skill.checkType != checkType || sfsm.curStateName == "Skill" || !skill.CheckCondition())
        {
            return false;
        }

        skill.Apply();
        return true;
    }

    /// <summary>Lets those passive skills act that wait for something to happen on the field. They are asked in every frame, also while the hero casts.</summary>
    private void CheckEventPassives()
    {
        // A hero without a first passive skill has no second one either.
        if (skillMan?.PassiveSkill() is { } first)
        {
            CheckEvent(first);
            CheckEvent(skillMan.PassiveSkill2());
        }
    }

    private void CheckEvent(Tov_PassiveSkill? skill)
    {
        if (skill is not { checkType: Tov_PassiveCheckType.Event })
        {
            return;
        }

        skill.SetTargetSoldier(Tov_UnitManager.Instance.Heroes(sideLayer));
        if (skill.CheckCondition())
        {
            skill.Apply();
        }
    }
}
