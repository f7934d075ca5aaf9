using Stagecraft;

namespace Hollin.TovRPG;

// The hits on a unit, other damage and healing. A hit may be dodged or not count. Else it takes health, shows its number and makes the unit react or die.
public partial class Tov_Soldier
{
    // The seconds for which a soldier's gauge shows after a hit, and those after it was healed.
    private const float GaugeTimeAfterHit = 3;
    private const float GaugeTimeAfterHealing = 2;

    /// <summary>The seconds for which the sign of healing shows.</summary>
    private const float HealSignTime = 1;

    /// <summary>
    /// Takes a hit. Returns false if the hit doesn't count. With <paramref name="force"/>, which is for the shock of a landing, it strikes even an invincible
    /// unit, nobody can dodge it, and no soldier's gauge appears.
    /// </summary>
    public virtual bool GetDamage(Tov_DamageInfo dmgInfo, bool force)
    {
        if (Conductor.bWillEnd || isDead)
        {
            return false;
        }

        if (!force)
        {
            if (unit.unitType == Tov_UnitType.SOLDIER && Conductor.sceneGameType != Tov_SceneGameType.Raid)
            {
                hpUI?.ShowHpGaugeInTime(GaugeTimeAfterHit);
            }

            if (TryDodge(dmgInfo))
            {
                return false;
            }
        }

        // A skill that strikes without a pause may hurt a unit only now and then.
        if (!dmgInfo.CheckSkillDamage(ref getSkillDamageTimer))
        {
            return false;
        }

        Suffer(dmgInfo);
        return true;
    }

    /// <summary>Takes the damage of a hit that strikes, and lets the unit react or die.</summary>
    private void Suffer(Tov_DamageInfo dmgInfo)
    {
        // Defence is the part of the damage that isn't taken.
        status.health -= Math.Max(0, dmgInfo.damage * (1 - status.defence));
        ShowDamage(dmgInfo);
        getDamageInfo = dmgInfo.Clone();
        if (dmgInfo.hitType == Tov_HitType.Critical)
        {
            Conductor.Get<Tov_InGameUIManager>()?.SetCriticalEffect(UnitUIManager?.posObject);
        }

        if (dmgInfo.hitType == Tov_HitType.InstantKill)
        {
            FallAtOnce(dmgInfo.soldier);
            return;
        }

        if (status.health <= 0)
        {
            // The kill counts only for an attacker who still lives.
            Fall(dmgInfo.soldier is { isDead: false } killer ? killer : null);
        }
        else
        {
            hpUI?.SetHp(status.health / MaxHp());
        }

        // Only a skill's hit pushes a unit that is about to attack. A unit that has just died begins its reaction a second time here, which nobody sees
        // since it is still the same frame. The agility is the pause between two attacks.
        bool isAboutToAttack = timer >= status.agility;
        if (dmgInfo.skillDamage || !isAboutToAttack)
        {
            ReactToHit();
        }
    }

    /// <summary>Lets the unit escape a hit, because it is invincible or by chance, and shows why over it. Returns false if the hit strikes.</summary>
    private bool TryDodge(Tov_DamageInfo dmgInfo)
    {
        if (IsInvincible())
        {
            conditionManager.ConditionNameObject(Tov_Condition.Invincible);
            return true;
        }

        if (dmgInfo.skillDamage || Chance.Value >= status.evasion)
        {
            return false;
        }

        conditionManager.EvadeNameObject();
        return true;
    }

    /// <summary>Whether nothing can hurt the unit. In the first battle of a new player the condition has no effect.</summary>
    private bool IsInvincible() =>
        conditionManager.CheckCondition(Tov_Condition.Invincible) && Conductor.sceneGameType != Tov_SceneGameType.Intro;

    /// <summary>
    /// Shows the damage as a number over the unit or, in the raid, counts it for the score. Both take the whole blow, before the unit's defence.
    /// </summary>
    private void ShowDamage(Tov_DamageInfo dmgInfo)
    {
        bool isEnemy = sideLayer == Tov_SideLayer.Enemy;
        if (Conductor.sceneGameType == Tov_SceneGameType.Raid)
        {
            if (isEnemy)
            {
                Conductor.RaidDamage(dmgInfo.damage, dmgInfo.bHero ? dmgInfo.soldier as Tov_Soldier_Hero : null);
            }

            return;
        }

        // Blows of soldiers against the player's units aren't shown, since they are weak. But one without damage shows its 0.
        bool isLossToSoldier = !isEnemy && !dmgInfo.bHero && dmgInfo.damage != 0;

        // "drop" marks the shock of a landing, which shows no number.
        if (!dmgInfo.drop && !isLossToSoldier)
        {
            UnitUIManager?.SetDamageNumber((int)dmgInfo.damage, dmgInfo.bHero);
        }
    }

    /// <summary>Lets the unit die by an instant kill. Unlike others, this kill counts even for an attacker who is dead already.</summary>
    private void FallAtOnce(Tov_Soldier? killer)
    {
        if (UnitUIManager?.posObject is { } head)
        {
            Conductor.gameUI?.SetSoldierKill(head);
        }

        status.health = 0;
        Fall(killer);
    }

    /// <summary>Lets the unit die by a hit.</summary>
    private void Fall(Tov_Soldier? killer)
    {
        hpUI?.SetHp(0);
        ReactToHit();
        if (killer.Exists())
        {
            killer.Killed(this);
        }

        DoDie();
    }

    private void ReactToHit()
    {
        if (!Conductor.bWillEnd)
        {
            sfsm.SetCurState("Hit");
        }
    }

    /// <summary>Takes damage that doesn't come from a hit, such as that of poison or lightning.</summary>
    public virtual void GetDamage(float dmg)
    {
        if (isDead || IsInvincible())
        {
            return;
        }

        // Once the battle is decided nobody loses health any more, though the number still shows.
        if (!Conductor.bWillEnd)
        {
            status.health -= dmg;
        }

        hpUI?.SetHp(status.health / MaxHp());
        if (Conductor.sceneGameType != Tov_SceneGameType.Raid)
        {
            UnitUIManager?.SetDamageNumber((int)dmg, hero: false);
        }
        else if (sideLayer == Tov_SideLayer.Enemy)
        {
            Conductor.RaidDamage(dmg, hero: null);
        }

        if (status.health <= 0)
        {
            hpUI?.SetHp(0);
            FallDown();
            DoDie();
        }
    }

    /// <summary>Gives back health, and shows the sign of healing. One that shows already stays so much longer.</summary>
    /// <param name="heal">The health.</param>
    /// <param name="healer">Who gives it, if it is a unit.</param>
    public void SetHeal(float heal, Tov_Soldier? healer = null)
    {
        if (isDead)
        {
            return;
        }

        float before = status.health;
        status.health = Math.Min(status.health + heal, MaxHp());
        if (healer != null)
        {
            CountHealing(healer, status.health - before);
        }

        if (unit.unitType == Tov_UnitType.SOLDIER)
        {
            hpUI?.ShowHpGaugeInTime(GaugeTimeAfterHealing);
        }

        hpUI?.SetHp(status.health / MaxHp());
        conditionManager.AddCondition(Tov_Condition.Heal, HealSignTime);
    }

    /// <summary>Heals a part of the full health.</summary>
    public void SetHealRatio(float heal, Tov_Soldier? healer = null) => SetHeal(MaxHp() * heal, healer);

    /// <summary>Notes who has given the unit health. Only heroes do.</summary>
    private protected virtual void CountHealing(Tov_Soldier healer, float health)
    {
    }
}
