using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The skills of a hero: their charge, and the moments at which they act. A charged skill waits to be cast (waitSkill), by the player or, with autoSkill, by
// the hero itself. If it is to be cast but would reach nobody yet, autoSkillReady lets the hero try again.
public partial class Tov_Soldier_Hero
{
    /// <summary>The greatest distance from its target at which a hero casts by itself. Its skill must also reach somebody.</summary>
    private const float CastRange = 9;

    // Passive skills

    /// <summary>Checks whether this is the moment of the first passive skill, and if so lets it act. Returns whether it has acted.</summary>
    public virtual bool CheckPassiveSkill(Tov_PassiveCheckType checkType) => TryUse(skillMan?.PassiveSkill(), checkType);

    /// <summary>Does the same with the second passive skill.</summary>
    public virtual bool CheckPassiveSkill2(Tov_PassiveCheckType checkType) => TryUse(skillMan?.PassiveSkill2(), checkType);

    /// <summary>
    /// Does the same with the first skill that the hero's equipment brings. A hero uses only that one, however many pieces bring a skill.
    /// </summary>
    public virtual bool CheckTreasurePassive(Tov_PassiveCheckType checkType) => TryUse(skillMan?.GetEquipPassiveSkill(0), checkType);

    // The active skill

    /// <summary>Whether the skill would reach anybody if the hero cast it now. Without a skill it is true.</summary>
    internal bool SkillFindsTarget => skillMan?.ActiveSkill()?.FindsTarget() != false;

    /// <summary>Begins the skill, and returns whether the hero can cast now. The charge is lost in any case.</summary>
    public virtual bool CastSkill()
    {
        waitSkill = autoSkillReady = false;
        skillCool = 0;
        if (isDead || status.health <= 0 || conditionManager.IsNoSkill() || Conductor.bWillEnd)
        {
            return false;
        }

        castSkill = true;
        inAttack = true;
        sfsm.SetCurState("Skill");
        if (IsPlayers)
        {
            Conductor.gameUI?.SetPlayerEventPanel(this, Tov_ScenarioEventPanel.Skill);
        }
        else
        {
            Conductor.gameUI?.SetEnemyEventPanel(this, Tov_ScenarioEventPanel.Skill);
        }

        return true;
    }

    public override void SkillStart()
    {
        skillMan?.ActiveSkillCasting();
        Tov_MissionManager missions = Tov_UserInfo.Instance.missionManager;
        if (IsPlayers && !autoSkill && missions.GuideCounts(MissionEvent.SkillCast))
        {
            missions.heroSkill++;
        }
    }

    /// <summary>Ends the skill, at the end of its animation.</summary>
    public void SkillEnd()
    {
        castSkill = false;
        inAttack = false;
        sfsm.SetCurState(Conductor.bWillEnd ? "Wait" : "Idle");
        skillMan?.ActiveSkill()?.SkillEnd();

        // Heroes who have a passive skill for this moment have it in the first slot.
        if (skillMan?.PassiveSkill() is { checkType: Tov_PassiveCheckType.Skill } passive)
        {
            passive.SetTargetSoldier(Tov_UnitManager.Instance.GetUnits(IsPlayers ? Tov_SideLayer.Enemy : Tov_SideLayer.Player, Tov_UnitType.HERO));
            TryPassives(Tov_PassiveCheckType.Skill);
        }

        Tov_BubbleManager.Instance.PlayerHeroSkillBubble();
    }

    /// <summary>Lets the first passive skill act or, if it doesn't, the second one.</summary>
    private void TryPassives(Tov_PassiveCheckType checkType)
    {
        if (!CheckPassiveSkill(checkType))
        {
            CheckPassiveSkill2(checkType);
        }
    }

    /// <summary>Lets a passive skill act, if it is for this moment and its condition holds. Returns whether it has acted.</summary>
    private bool TryUse(Tov_PassiveSkill? skill, Tov_PassiveCheckType checkType)
    {
        if (skill == null || skill.checkType != checkType || sfsm.curStateName == "Skill" || !skill.CheckCondition())
        {
            return false;
        }

        skill.Apply();
        return true;
    }

    /// <summary>Lets passive skills act that wait for something to happen on the field. They are asked in every frame.</summary>
    private void CheckEventPassives()
    {
        // A hero without a first passive skill has no second one either.
        if (skillMan?.PassiveSkill() is not { } first)
        {
            return;
        }

        CheckEvent(first);
        CheckEvent(skillMan.PassiveSkill2());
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

    /// <summary>Charges the skill and, once it is charged, lets the hero cast.</summary>
    private void ChargeSkill()
    {
        hpUI?.SetMp(maxCool > 0 ? skillCool / maxCool : 1);
        if (!conditionManager.CheckCondition(Tov_Condition.Silence))
        {
            skillCool += Stage.Clock.Delta;
        }

        if (skillCool > maxCool)
        {
            waitSkill = true;
            CastByItself();
        }
    }

    /// <summary>Lets the hero cast its charged skill, unless the player is to do it by hand.</summary>
    private void CastByItself()
    {
        if (Conductor.sceneGameType is Tov_SceneGameType.PVP or Tov_SceneGameType.War)
        {
            // In a duel a charged skill goes into the queue even if it would reach nobody yet.
            if (!IsByHand)
            {
                Tov_UnitManager.Instance.skillCastManager.PushSkill(this, IsPlayers);
            }
        }
        else if (!IsPlayers)
        {
            bool canCast = SkillFindsTarget;
            autoSkillReady = !canCast;
            if (canCast)
            {
                Tov_UnitManager.Instance.skillCastManager.PushSkill(this, player: false);
            }
        }
        else if (autoSkill || autoSkillReady)
        {
            // A press on the hero's slot sets autoSkillReady too, if the enemy is still too far away. Then the hero walks up to the enemy and casts.
            bool canCast = IsTargetNear();
            autoSkillReady = !canCast;
            if (canCast)
            {
                Conductor.gameScene?.AutoSkill(this);
            }
        }
    }

    private bool IsTargetNear() => targetObject.Exists() && !conditionManager.IsNoSkill()
        && Vector2.Distance(Node.Position, targetObject.Position) <= Math.Max(status.range, CastRange) && SkillFindsTarget;
}
