using Stagecraft;

namespace Hollin.TovRPG;

// The attacks of a hero.
public partial class Tov_Soldier_Hero
{
    public override void Attack()
    {
        if (isDead || castSkill)
        {
            return;
        }

        // Agility is the pause between two attacks, in seconds. Run has added the frame's time already. Adding it twice halves a hero's pause, and the game is
        // balanced with that.
        timer += Stage.Clock.Delta;
        if (timer <= status.agility || !anim.IsInState("idle"))
        {
            return;
        }

        // Heroes have two clips of an attack, with the numbers 1 and 2.
        anim.SetFlag("attack", true);
        anim.SetNumber("attackNum", Chance.Whole(1, 3));
        inAttack = true;
        timer = 0;
        if (!IsTargetWare)
        {
            MakeDamageInfo();
            TryPassives(Tov_PassiveCheckType.Attack);
            CheckTreasurePassive(Tov_PassiveCheckType.Attack);
        }

        KeepPace();
    }

    /// <summary>
    /// Plays the clip of the attack faster by as much as the hero's pause between attacks is shorter than its template says. Otherwise the next attack would
    /// have to wait for the clip's end.
    /// </summary>
    private void KeepPace()
    {
        float quickness = Math.Max(1, unit.status.agility / status.agility);

        // In a rage the whole animation may already be faster.
        float factor = quickness / Math.Max(1, anim.Speed);
        anim.SetStateSpeed("attack1", factor);
        anim.SetStateSpeed("attack2", factor);
    }

    public override void Strike()
    {
        TryPassives(Tov_PassiveCheckType.Strike);
        CheckTreasurePassive(Tov_PassiveCheckType.Strike);
        base.Strike();
        if (IsPlayers && targetObject.Exists() && !IsTargetWare)
        {
            Conductor.HeroDamage(lastHit.damage, this);
        }
    }

    /// <summary>Lets a hero's critical hit kill a soldier at once, unless the hero's attacks miss.</summary>
    public override void CheckCritical(Tov_DamageInfo dmgInfo)
    {
        base.CheckCritical(dmgInfo);
        if (dmgInfo.hitType == Tov_HitType.Critical && TargetUnit is { unit.unitType: Tov_UnitType.SOLDIER })
        {
            // The blow of a hero whose attacks miss has no damage.
            dmgInfo.hitType = dmgInfo.damage > 0 ? Tov_HitType.InstantKill : Tov_HitType.Knockback;
        }
    }

    public override void AttackEnd()
    {
        base.AttackEnd();

        // By the rules of the game the figure of a hero who is slowed or in a rage moves at its usual speed again. The hero's numbers stay changed.
        anim.Speed = 1;

        // Heroes who have a passive skill that waits for this have it in the first slot.
        skillMan?.PassiveSkill()?.PassiveEnd();
    }

    /// <summary>Lets the passive skills act that wait for a kill. Kills by the hero's skill don't count.</summary>
    public override void Killed(Tov_Soldier soldier)
    {
        if (soldier.getDamageInfo is { skillDamage: false })
        {
            TryPassives(Tov_PassiveCheckType.Killed);
        }
    }
}
