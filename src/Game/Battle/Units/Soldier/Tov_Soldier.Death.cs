using Stagecraft;

namespace Hollin.TovRPG;

// The death of a unit, in the order in which it happens: DoDie marks the unit as dead, so that nobody can reach it, and Dead counts the death. After a
// frame DeadDestory removes the unit or, if a skill has granted it another life, lets it get up again (SetRevival). A boss takes another way after Dead,
// since the scene throws it away first. The unit falls down when its reaction to the deadly hit is over (CheckIsDead).
//
// A skill that grants another life gives the condition "revival", which decides whether the unit gets up, and sets revivalHealth. The field isRevive only
// tells others that this dead unit will come back.
public partial class Tov_Soldier
{
    /// <summary>The chance that an enemy soldier drops a coin. One that was killed instantly always does.</summary>
    private const float DropChance = 0.1f;

    // The seconds for which a dead unit lies there, and those in which it then fades.
    private const float LyingTime = 1.1f;
    private const float FadeTime = 0.4f;

    // The steps of a revival in seconds: the unit lies there, the effect shows, the unit gets up, and then the condition ends.
    private const float TimeBeforeRevival = 0.5f;
    private const float TimeToRise = 0.2f;
    private const float TimeToRecover = 0.6f;

    private bool isDeadForGood;

    /// <summary>
    /// Whether the unit is a boss who is thrown away before it falls down. That ends the battle, so such a boss never gets another life. The raid's boss falls
    /// like any other unit.
    /// </summary>
    internal bool IsThrownAwayFirst => isBoss && Conductor.sceneGameType != Tov_SceneGameType.Raid;

    /// <summary>Whether a friend's skill can bring the fallen unit back. It can only until a frame after the fall.</summary>
    internal bool CanBeSaved => !isDeadForGood && !IsThrownAwayFirst;

    /// <summary>Lets the unit die.</summary>
    public virtual void DoDie()
    {
        if (isDead)
        {
            return;
        }

        isDead = true;
        if (sideLayer == Tov_SideLayer.Enemy && Conductor.sceneGameType is (Tov_SceneGameType.Scenario or Tov_SceneGameType.Intro))
        {
            Drop();
        }

        Node.Layer = BattleLayers.Dead;
        conditionManager.RemoveAllCondition();
        Dead();
    }

    /// <summary>Lets a beaten enemy drop something: a soldier perhaps a coin, and a hero something from the stage's table.</summary>
    private void Drop()
    {
        if (unit.unitType != Tov_UnitType.HERO)
        {
            if (getDamageInfo?.hitType == Tov_HitType.InstantKill || Chance.Value <= DropChance)
            {
                Tov_ItemManager.Instance.SoldierKillItem(Node, height: 0);
            }
        }
        else if (Conductor.herokillItems is { Count: > 0 } items)
        {
            int pick = kUtils.RandomTable([.. items.Values]);
            if (pick < 0)
            {
                // The weights of the table are all 0.
                pick = items.Count - 1;
            }

            Tov_ItemManager.Instance.SetBoxItem(items.Keys.ElementAt(pick), Node);
        }
    }

    /// <summary>Counts the death, and begins to remove the unit.</summary>
    public virtual void Dead()
    {
        // A dying hero's own skills may have granted it another life just now, in Tov_Soldier_Hero.Dead.
        isRevive |= conditionManager.CheckCondition(Tov_Condition.revival);
        if (unit.unitType == Tov_UnitType.HERO)
        {
            // By the rules of the game the heroes of both sides count. The server credits no more than the map has enemies.
            Tov_UserInfo.Instance.missionManager.killHero++;
        }

        if (IsThrownAwayFirst)
        {
            anim.SetFlag("die", false);
            anim.SetFlag("hit", true);
            hpUI?.HideHpGauge();
            Conductor.ScenarioBossKill(Node, this);
            Tov_UserInfo.Instance.missionManager.killBoss++;
            return;
        }

        if (isBoss)
        {
            Tov_SoundManager.Play(SoundId.RaidBossFall);
        }

        Conductor.gameScene?.CountFall(this);
        StartRoutine(DeadDestory());
    }

    /// <summary>Brings the dead unit back to life if it has that condition. Otherwise the unit lies there, fades and is removed.</summary>
    private IEnumerator<Wait> DeadDestory()
    {
        // Friends have one frame in which they may bring the unit back to life.
        yield return Wait.Frame;
        if (conditionManager.CheckCondition(Tov_Condition.revival))
        {
            yield return Wait.Seconds(TimeBeforeRevival);

            // This only shows the effect.
            conditionManager.Revival();
            yield return Wait.Seconds(TimeToRise);
            SetRevival();
            yield return Wait.Seconds(TimeToRecover);
            if (!isDead)
            {
                // One who has fallen again meanwhile may need the condition for another life.
                conditionManager.RemoveCondition(Tov_Condition.revival);
            }

            yield break;
        }

        isDeadForGood = true;
        if (this is Tov_Soldier_Hero hero)
        {
            Tov_UnitManager.Instance.skillCastManager.SkillHeroDead(hero);
        }

        // Dead units and their empty gauges must not hide units that still fight.
        Model.Sorting?.SetOrders(-DepthSorting.OneUnit);
        hpUI?.HideHpGauge();
        yield return Wait.Seconds(LyingTime);
        for (float left = FadeTime; left > 0; left -= Stage.Clock.Delta)
        {
            anim.Get<Tov_SpriteColor>()?.SetSpriteAlpha(left / FadeTime);
            yield return Wait.Frame;
        }

        Tov_UnitManager.Instance.KillUnit(Node, unit.unitType == Tov_UnitType.HERO);
    }

    /// <summary>Brings the unit back to life.</summary>
    public virtual void SetRevival()
    {
        status.health = revivalHealth;
        isDead = false;
        isRevive = false;
        if (!Conductor.bWillEnd && sfsm.curStateName != "Hit")
        {
            // The deadly hit may still be throwing the unit through the air. Then it acts again when it has landed.
            sfsm.SetCurState("Idle");
        }

        Node.Layer = (int)sideLayer;
        anim.SetFlag("die", false);
        anim.SetFlag("revival", true);
        hpUI?.SetHp(status.health / MaxHp());
        if (conditionManager.Pace.IsSlowed)
        {
            // The death has taken all signs, but whoever was slow still is. The sign goes when that ends.
            conditionManager.AddCondition(Tov_Condition.Slow, endTime: 0);
        }
    }

    /// <summary>Shows how the dead unit falls down, even while all others stand still for a hero's cast. It would fade standing otherwise.</summary>
    internal void FallDown()
    {
        anim.SetFlag("die", true);
        conditionManager.Pace.Hold(1);
    }

    /// <summary>Lets a dead unit fall down at the end of its reaction to a hit.</summary>
    public void CheckIsDead()
    {
        if (!isDead)
        {
            return;
        }

        // The reaction has just ended the clip of the hit. A boss goes on with it until it is thrown away.
        if (IsThrownAwayFirst)
        {
            anim.SetFlag("hit", true);
        }
        else
        {
            FallDown();
        }

        if (unit.unitType == Tov_UnitType.HERO && IsFoe)
        {
            Tov_BubbleManager.Instance.EnemyHeroDieBubble(Node);
        }

        DestroyNavi();
    }
}
