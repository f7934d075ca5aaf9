namespace Hollin.TovRPG;

/// <summary>The state of a unit that does nothing until it gets another state from outside.</summary>
public sealed class Tov_StateWait : kState
{
    public Tov_StateWait() => stateName = "Wait";
}

/// <summary>The state in which a unit marches onto the field.</summary>
public sealed class Tov_StateStart : kState
{
    public Tov_StateStart() => stateName = "Start";

    public override void SetAction() => AddAction(new Tov_Action_StartMove());
}

/// <summary>The state between two others: the unit stands for a moment, and attacks if an enemy is in reach.</summary>
public sealed class Tov_StateIdle : kState
{
    public Tov_StateIdle() => stateName = "Idle";

    public override void SetAction()
    {
        AddAction(new Tov_Action_IdleUnit { time = 0.2f, autoMove = true });
        AddAction(new Tov_Action_FindEnemy());
        AddAction(Tov_StateAttack.CheckReach(isInReach: true, Tov_Fsm.MeetEnemyEvent));
    }
}

/// <summary>The state in which a unit marches to its target.</summary>
public sealed class Tov_StateMove : kState
{
    /// <summary>Whether the unit only marches, without looking for an enemy.</summary>
    public bool justMove;

    /// <summary>Whether the unit is kept away from the field's ends.</summary>
    public bool isBounds;

    public Tov_StateMove() => stateName = "move";

    public override void SetAction()
    {
        AddAction(new Tov_Action_MoveUnit { acc = 0.2f });
        if (justMove)
        {
            return;
        }

        AddAction(new Tov_Action_FindEnemy());

        // A march ends only at a part of these reaches, which is Tov_Action_CheckRange.MarchPart. That is a little less than an attack reaches, so the target
        // can't slip out of reach at once.
        AddAction(new Tov_Action_CheckRange
        {
            condition = true,
            moveRange = true,
            vRange = 2,
            finishEvent = Tov_Fsm.MeetEnemyEvent,
            minRangeHero = 3.5f,
            minRangeSoldier = 2.5f,
        });
    }
}

public sealed class Tov_StateAttack : kState
{
    public Tov_StateAttack() => stateName = "Attack";

    public override void SetAction()
    {
        AddAction(new Tov_Action_Attack());
        AddAction(CheckReach(isInReach: false, Tov_Fsm.KilledEnemyEvent));
    }

    /// <summary>
    /// Makes the action that ends a state when an attack would reach the target, or when it no longer would. The numbers say how far close fighters reach
    /// in each direction, as <see cref="Tov_Action_CheckRange"/> explains.
    /// </summary>
    internal static Tov_Action_CheckRange CheckReach(bool isInReach, string finishEvent) => new()
    {
        condition = isInReach,
        finishEvent = finishEvent,
        vRange = 2.5f,
        minRangeHero = 3,
        minRangeSoldier = 2.3f,
    };
}

public sealed class Tov_StateHit : kState
{
    /// <summary>Whether the unit is kept away from the field's ends.</summary>
    public bool isBounds;

    public Tov_StateHit() => stateName = "Hit";

    public override void SetAction() => AddAction(new Tov_Action_HitMotion());
}

/// <summary>The state in which a unit flees from the field.</summary>
public sealed class Tov_StateRun : kState
{
    public Tov_StateRun() => stateName = "Run";

    public override void SetAction() => AddAction(new Tov_Action_Run());
}

public sealed class Tov_StateSkill : kState
{
    public Tov_StateSkill() => stateName = "Skill";

    public override void SetAction() => AddAction(new Tov_Action_Skill());
}
