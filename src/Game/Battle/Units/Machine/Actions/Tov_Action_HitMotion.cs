using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Turns a hit into a reaction, which moves the unit. Several can run at the same time. The first one that ends also ends the state.</summary>
/// <remarks>
/// A hit during a reaction starts the state anew. What becomes of the older reaction depends on its kind:
/// <list type="bullet">
/// <item>A slide over the ground stops, and the new reaction begins.</item>
/// <item>
/// A flight (<see cref="Tov_Soldier.isJump"/>) stops for a hit that pushes, pulls or throws, after which the unit flies again.
/// All other reactions run beside it.
/// </item>
/// <item>
/// A heavy knock-back (<see cref="Tov_Soldier.isCriticalBack"/>) goes on. Plain and critical hits cause no reaction of their own then, and all others run
/// beside it.
/// </item>
/// <item>The fall of a boss stops every reaction.</item>
/// </list>
/// </remarks>
public sealed partial class Tov_Action_HitMotion : UnitAction
{
    /// <summary>The reaction that the last hit causes. It may be another one than the hit itself asks for.</summary>
    private Tov_HitType hitType;

    /// <summary>Whether a reaction has ended, and the state with it.</summary>
    private bool finished;

    /// <summary>
    /// The reaction that started last, or null once any reaction has ended. If another one still runs then, the next hit can't stop it, unless it is the fall
    /// of a boss.
    /// </summary>
    private Routine? latest;

    /// <summary>The last heavy knock-back. It may still run when <see cref="latest"/> is already another reaction.</summary>
    private Routine? heavy;

    /// <summary>Whether pushes can't take the unit to the field's ends.</summary>
    private bool checkBound;

    /// <summary>The least and the greatest x to which a push takes the unit while <see cref="checkBound"/> is true.</summary>
    private (float Left, float Right) xBounds;

    /// <summary>The game time at which the last reaction began.</summary>
    public float Began { get; private set; }

    private Tov_DamageInfo Hit => soldier.getDamageInfo!;

    public override void OnEnter()
    {
        finished = false;
        Began = fsm.Stage.Clock.Time;
        checkBound = state is Tov_StateHit { isBounds: true };
        xBounds = checkBound ? BetweenFieldEnds(Tov_Action_CheckRange.FieldEndWidth) : default;
        hitType = soldier.getDamageInfo?.hitType ?? Tov_HitType.None;
        if (soldier.getDamageInfo != null && IsInterrupted())
        {
            Interrupt();
        }

        // This may change the kind of the new reaction, which then decides whether the older one stops.
        if (soldier.isJump && hitType is (Tov_HitType.Knockback or Tov_HitType.Pull))
        {
            FlyInsteadOfSliding();
        }

        if (StopsPrevious())
        {
            StopReaction();
        }

        if (soldier.unit.unitType != Tov_UnitType.HERO && soldier.status.health <= 0)
        {
            // Any hit that kills a soldier throws it away. This comes last, so that it doesn't change what becomes of the older reaction.
            hitType = Tov_HitType.InstantKill;
        }

        bool isHeavyGoingOn = soldier.isCriticalBack && hitType is (Tov_HitType.Knockback or Tov_HitType.Critical);
        if (!isHeavyGoingOn)
        {
            React();
        }
    }

    /// <summary>Begins the reaction to the hit. The state ends with it or, if the hit causes none, at once.</summary>
    private void React()
    {
        if (hitType != Tov_HitType.Knockback)
        {
            // Only another push lengthens a slide. After anything else the next push begins where the unit is then.
            soldier.knockbackPos = Vector2.Zero;
        }

        if (Reaction() is { } reaction)
        {
            latest = fsm.StartRoutine(reaction);
            if (hitType == Tov_HitType.Critical)
            {
                heavy = latest;
            }
        }
        else
        {
            StayOnSpot();
        }
    }

    /// <summary>Whether the hit interrupts what the unit does. A plain knock-back stops neither a blow that has begun nor an archer's shot.</summary>
    private bool IsInterrupted()
    {
        if (hitType is Tov_HitType.None or Tov_HitType.Knockback)
        {
            bool isPushed = Hit.skillDamage || (!soldier.inAttack && Hit.knockbackValue > soldier.status.regKnockBack);
            bool isShooting = soldier.isRange && soldier.anim.GetFlag("attack");
            return isPushed && !isShooting;
        }

        return Hit.skillDamage || !soldier.inAttack || hitType is Tov_HitType.BossKill or Tov_HitType.Critical;
    }

    /// <summary>Stops what the unit does, and shows that it was hit.</summary>
    private void Interrupt()
    {
        soldier.anim.SetFlag("attack", false);
        soldier.anim.SetFlag("hit", true);
        if (soldier is Tov_Soldier_Hero { castSkill: true } hero)
        {
            // No hit reaches a hero who is casting. If one did, the skill would have to end here, since others wait for its end.
            hero.SkillEnd();
            Tov_SceneController.Instance.gameUI?.SkillEnd();
        }
    }

    /// <summary>Throws a unit that is pushed in the air, since there is no ground over which it could slide.</summary>
    private void FlyInsteadOfSliding()
    {
        soldier.anim.SetFlag("attack", false);
        soldier.anim.SetFlag("hit", true);
        hitType = Tov_HitType.Flyback;
    }

    /// <summary>Whether the hit stops the present reaction. A heavy knock-back and a flight usually go on beside the new one.</summary>
    private bool StopsPrevious()
    {
        bool isOnGround = !soldier.isCriticalBack && !soldier.isJump;
        bool fliesAgain = soldier.isJump && hitType is (Tov_HitType.JumpUp or Tov_HitType.Flyback);
        return isOnGround || fliesAgain || hitType == Tov_HitType.BossKill;
    }

    /// <summary>
    /// Stops the present reaction, and for the fall of a boss all others too. If the heavy knock-back is among them, <see cref="Tov_Soldier.isCriticalBack"/>
    /// must end with it. Otherwise later hits would wait for a reaction that no longer runs, and the state would never end.
    /// </summary>
    private void StopReaction()
    {
        bool stopsAll = hitType == Tov_HitType.BossKill;
        if (stopsAll)
        {
            // Besides reactions the state machine only runs the pause of an idle unit, which is over.
            fsm.StopRoutines();
        }
        else
        {
            latest?.Stop();
        }

        ShowAtTrueHeight();
        if (stopsAll || latest == heavy)
        {
            soldier.isCriticalBack = false;
        }
    }

    /// <summary>The movement that the hit causes, or null if it causes none.</summary>
    private IEnumerator<Wait>? Reaction() => hitType switch
    {
        Tov_HitType.Knockback => Knockback(),
        Tov_HitType.JumpUp => Jumpup(),
        Tov_HitType.Flyback => Flyback(),
        Tov_HitType.Pull => Pull(),
        Tov_HitType.InstantKill => InstanceKill(),
        Tov_HitType.BossKill => FlybackBoss(),
        Tov_HitType.Critical => Criticalback(),
        _ => null,
    };

    /// <summary>Ends the state at once, since the hit doesn't move the unit.</summary>
    private void StayOnSpot()
    {
        soldier.anim.SetFlag("hit", false);
        finished = true;
        if (soldier.isDead && soldier.isBoss)
        {
            // A boss doesn't fall down here. It looks hit until it is thrown away, which ends the battle.
            soldier.anim.SetFlag("hit", true);
        }
        else if (soldier.isDead)
        {
            soldier.FallDown();
        }
    }

    public override void OnUpdate()
    {
        if (!finished)
        {
            return;
        }

        // A unit that can't act waits. All others go on to the state that follows a hit.
        if (soldier.conditionManager.IsStiff())
        {
            fsm.curEvent = Tov_Fsm.WaitEvent;
        }

        Finish();
    }

    /// <summary>Leaves the state, while a running reaction goes on.</summary>
    public override void OnExit() => soldier.anim.SetFlag("hit", false);
}
