namespace Hollin.TovRPG;

// The hits, the death and the return of a hero.
public partial class Tov_Soldier_Hero
{
    /// <summary>The part by which a hero's hits hurt more if its element beats the other's.</summary>
    public const float ElementBonus = 0.1f;

    /// <summary>Takes damage that doesn't come from a hit. Nothing hurts a hero who is casting.</summary>
    public override void GetDamage(float dmg)
    {
        if (castSkill)
        {
            return;
        }

        float before = status.health;
        base.GetDamage(dmg);
        CountLoss(before, hit: null);
    }

    public override bool GetDamage(Tov_DamageInfo dmgInfo, bool force)
    {
        // A hit that comes too late mustn't take the place of the one to which the hero still reacts. A dodged one does, but that hardly shows.
        if (castSkill || isDead || Conductor.bWillEnd)
        {
            return false;
        }

        // The passive skills read the hit and may change it. They act before the hero may dodge, so thorns also hurt an attacker who misses.
        Tov_DamageInfo hit = dmgInfo.Clone();
        getDamageInfo = hit;
        if (!hit.skillDamage)
        {
            TryPassives(Tov_PassiveCheckType.BeAttacked);
            CheckTreasurePassive(Tov_PassiveCheckType.BeAttacked);
        }

        hit.damage -= hit.damage * status.reduceDamage;
        if (hit.bHero && hit.soldier is { } attacker && Beats(attacker.unit.nation, unit.nation))
        {
            hit.damage *= 1 + ElementBonus + attacker.status.addElementDamage - status.reduceElemnetDamage;
        }

        float before = status.health;
        if (!base.GetDamage(hit, force))
        {
            return false;
        }

        CountLoss(before, hit);

        // A critical hit knocks a piece of gold out of the hero.
        if (dmgInfo.hitType == Tov_HitType.Critical)
        {
            Tov_ItemManager.Instance.SoldierKillItem(Node, height: 0);
        }

        if (sideLayer == Tov_SideLayer.Enemy && !isBoss && Conductor.sceneGameType == Tov_SceneGameType.Scenario)
        {
            Conductor.gameUI?.SetEnemyGauge(this);
        }

        Conductor.gameUI?.HitHero(uiSlotNumber, sideLayer);
        return true;
    }

    /// <summary>Notes what one of the player's heroes has lost, which may explain a defeat.</summary>
    /// <param name="before">The health before. What a blow takes beyond that doesn't count.</param>
    /// <param name="hit">The hit, if it was one.</param>
    private void CountLoss(float before, Tov_DamageInfo? hit)
    {
        if (IsPlayers)
        {
            Conductor.ResultInfo.record.AddLoss(Math.Max(0, before - Math.Max(0, status.health)), hit);
        }
    }

    /// <summary>Notes that a skill keeps one of the player's heroes from fighting, which may explain a defeat.</summary>
    internal void CountHindrance(Tov_ActiveSkill skill, float seconds)
    {
        if (IsPlayers)
        {
            Conductor.ResultInfo.record.AddHindrance(FightRecord.Cause.Of(skill, skill.soldier), seconds);
        }
    }

    /// <summary>Lets the hero die, and shows it on the screen. <see cref="Dead"/> follows as a part of it.</summary>
    public override void DoDie()
    {
        if (!isDead)
        {
            Conductor.gameUI?.DeadHero(uiSlotNumber, sideLayer);
            base.DoDie();
        }
    }

    /// <summary>Counts the hero's death, unless one of its skills brings it back. If a friend's skill does, that takes the death off the count again.</summary>
    public override void Dead()
    {
        // One of these skills may grant the hero another life.
        TryPassives(Tov_PassiveCheckType.Dead);
        base.Dead();
        Tov_SoundManager.Instance.PlayVoice("die", anim.Node.Name);
        if (IsPlayers && !conditionManager.CheckCondition(Tov_Condition.revival))
        {
            Conductor.HeroDead();
            Conductor.ResultInfo.lastHero = unit.id;
            if (IsSkillForgotten)
            {
                Conductor.ResultInfo.record.AddUnusedSkill(unit.id);
            }
        }
    }

    /// <summary>Notes what an enemy gives back to others of its side, which may explain a defeat.</summary>
    private protected override void CountHealing(Tov_Soldier healer, float health)
    {
        if (!IsPlayers && healer is Tov_Soldier_Hero && healer != this)
        {
            Conductor.ResultInfo.record.AddHealing(healer.unit.id, health);
        }
    }

    public override void SetRevival()
    {
        base.SetRevival();
        if (IsPlayers)
        {
            Conductor.gameUI?.ReviveHero(uiSlotNumber);
        }
        else if (Conductor.sceneGameType is Tov_SceneGameType.PVP or Tov_SceneGameType.War or Tov_SceneGameType.Top)
        {
            // Only these modes show the enemy's heroes on the screen too. ReviveHero isn't told the side, so it gets a higher number for them.
            Conductor.gameUI?.ReviveHero(uiSlotNumber + Tov_GameUI.FirstEnemySlot);
        }
    }

    /// <summary>Whether an element beats another one.</summary>
    public static bool Beats(Tov_Nation attacker, Tov_Nation defender) => (attacker, defender) is
        (Tov_Nation.WU, Tov_Nation.CHU) or // Tide beats Ember.
        (Tov_Nation.OTHER, Tov_Nation.WEI) or // Dusk beats Dawn.
        (Tov_Nation.WEI, Tov_Nation.WU) or // Dawn beats Tide.
        (Tov_Nation.CHU, Tov_Nation.OTHER); // Ember beats Dusk.

    /// <summary>The element that beats another one, or <see cref="Tov_Nation.NONE"/>.</summary>
    public static Tov_Nation Against(Tov_Nation defender) => Enum.GetValues<Tov_Nation>().FirstOrDefault(attacker => Beats(attacker, defender));
}
