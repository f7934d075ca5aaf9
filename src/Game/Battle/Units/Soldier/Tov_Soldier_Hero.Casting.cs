using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The way of a hero's active skill, in the order in which it happens. It charges until it is full (waitSkill). It is cast by the player's press or, with
// autoSkill, by the hero itself. It waits for its turn, as Tov_SkillCastManager explains, and plays (castSkill). Outside of duels, a skill that would reach
// nobody yet isn't cast: the hero tries again in each frame (autoSkillReady).
//
// A charged hero is asked to cast only once. After that Run leaves out ChargeSkill, unless autoSkillReady is set. So whoever changes autoSkill must also clear
// waitSkill, or a hero who is charged already never casts by itself.
public partial class Tov_Soldier_Hero
{
    /// <summary>
    /// The distance from its target up to which a hero of the player casts by itself, unless its own reach is longer. Its skill must also reach somebody,
    /// which is all that an enemy needs. In duels neither counts.
    /// </summary>
    private const float CastRange = 9;

    /// <summary>The seconds after which a charged skill counts as forgotten. In a shorter time the player may just have waited for another cast.</summary>
    private const float LongWait = 8;

    /// <summary>The time at which the skill was last charged.</summary>
    private float chargedAt;

    /// <summary>Whether the skill has long been charged, and the player could have pressed it and hasn't.</summary>
    private bool IsSkillForgotten
    {
        get
        {
            Tov_SkillCastManager casts = Tov_UnitManager.Instance.skillCastManager;
            bool isUsed = autoSkill || autoSkillReady || casts.playerSkillHero == this || casts.nextSkillHero == this;
            return waitSkill && !isUsed && Stage.Clock.Time - chargedAt > LongWait;
        }
    }

    /// <summary>Charges the skill and, once it is charged, lets the hero cast. While a charged skill waits, it isn't called.</summary>
    private void ChargeSkill()
    {
        hpUI?.SetMp(maxCool > 0 ? skillCool / maxCool : 1);
        if (!conditionManager.CheckCondition(Tov_Condition.Silence))
        {
            skillCool += Stage.Clock.Delta;
        }

        // The dead go on charging until they are removed. Only those who will get up again may cast, or the others would queue once more in a duel.
        bool isGone = isDead && !isRevive;
        if (skillCool > maxCool && !isGone)
        {
            chargedAt = waitSkill ? chargedAt : Stage.Clock.Time;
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
        else
        {
            // If the player turns the automatic skills off, only a hero who was pressed goes on trying.
            bool isWanted = autoSkill || IsPressed;
            bool canCast = isWanted && IsTargetNear();
            autoSkillReady = isWanted && !canCast;
            if (canCast)
            {
                // This does the same as a press on the hero's slot.
                Conductor.gameScene?.AutoSkill(this);
            }
        }
    }

    /// <summary>Whether an enemy is near enough. One who has just fallen is no reason to cast.</summary>
    private bool IsTargetNear()
    {
        if (TargetUnit is not { CanBeFought: true } target || conditionManager.IsNoSkill())
        {
            return false;
        }

        float reach = Math.Max(status.range, CastRange);
        return Vector2.Distance(Node.Position, target.Node.Position) <= reach && SkillFindsTarget;
    }

    /// <summary>Whether the skill would reach anybody if the hero cast it now. Without a skill it is true.</summary>
    internal bool SkillFindsTarget => skillMan?.ActiveSkill()?.FindsTarget() != false;

    /// <summary>Begins the skill when its turn has come, and returns whether the hero can cast now. The charge is lost in any case.</summary>
    public virtual bool CastSkill()
    {
        waitSkill = autoSkillReady = IsPressed = false;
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

    /// <summary>Lets the skill begin to act, when its clip says so.</summary>
    public override void SkillStart()
    {
        skillMan?.ActiveSkillCasting();

        // The guide mission counts only the skills that the player casts by hand.
        Tov_MissionManager missions = Tov_UserInfo.Instance.missionManager;
        if (IsByHand && missions.GuideCounts(MissionEvent.SkillCast))
        {
            missions.heroSkill++;
        }
    }

    /// <summary>Ends the skill, at the end of its clip.</summary>
    public void SkillEnd()
    {
        castSkill = false;
        inAttack = false;
        sfsm.SetCurState(Conductor.bWillEnd ? "Wait" : "Idle");
        skillMan?.ActiveSkill()?.SkillEnd();

        // Heroes who have a passive skill for this moment have it in the first slot.
        if (skillMan?.PassiveSkill() is { checkType: Tov_PassiveCheckType.Skill } passive)
        {
            Tov_SideLayer otherSide = IsPlayers ? Tov_SideLayer.Enemy : Tov_SideLayer.Player;
            passive.SetTargetSoldier(Tov_UnitManager.Instance.GetUnits(otherSide, Tov_UnitType.HERO));
            TryPassives(Tov_PassiveCheckType.Skill);
        }

        Tov_BubbleManager.Instance.PlayerHeroSkillBubble();
    }
}
