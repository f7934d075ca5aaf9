using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Attacks the target whenever the unit is ready.</summary>
public sealed class Tov_Action_Attack : UnitAction
{
    public override void OnUpdate()
    {
        if (soldier.TargetLives)
        {
            soldier.Attack();
        }
        else
        {
            fsm.curEvent = Tov_Fsm.KilledEnemyEvent;
            Finish();
        }
    }
}

/// <summary>Drums or waves a flag.</summary>
public sealed class Tov_Action_Drum : UnitAction
{
    public override void OnEnter() => SetRunning(false);

    public override void OnUpdate() => soldier.Attack();
}

/// <summary>Heals the target until it is well.</summary>
public sealed class Tov_Action_Heal : UnitAction
{
    public override void OnUpdate()
    {
        if (soldier.TargetUnit is { isDead: false } target && target.status.health < target.MaxHp())
        {
            soldier.Attack();
        }
        else
        {
            Finish();
        }
    }
}

/// <summary>Plays the skill's animation. The hero ends it.</summary>
public sealed class Tov_Action_Skill : UnitAction
{
    public override void OnEnter()
    {
        soldier.anim.SetFlag("attack", false);
        soldier.anim.SetFlag("hit", false);
        SetRunning(false);
        soldier.anim.SetFlag("skill", true);

        // A hero who casts again in the frame after its last cast is still at the end of that clip, so the clip is started anew.
        if (soldier.anim.IsInState("skill"))
        {
            soldier.anim.Play("skill");
        }
    }

    public override void OnExit()
    {
        soldier.anim.SetFlag("skill", false);

        // The end of the fight stops the clip before its own end, so the units in front of the hero show fully again from here.
        if (soldier.overlap.Exists())
        {
            soldier.overlap.CheckOverlap = false;
        }
    }
}

/// <summary>Ends the state at once, so that the unit stands still.</summary>
public sealed class Tov_Action_ToIdle : UnitAction
{
    public override void OnUpdate() => Finish();
}
