namespace Hollin.TovRPG;

// The states of soldiers who help their army: drummers, flag bearers and healers.

/// <summary>The march of a drummer or flag bearer. It ends at once, because they only follow the army, which is what they do in the state "Idle".</summary>
public sealed class Tov_State_Move_Special : kState
{
    public Tov_State_Move_Special() => stateName = "move";

    public override void SetAction() => AddAction(new Tov_Action_ToIdle());
}

/// <summary>A drummer or flag bearer follows the army, until it is near enough to help.</summary>
public sealed class Tov_StateIdle_Drumer : kState
{
    public Tov_StateIdle_Drumer() => stateName = "Idle";

    public override void SetAction() => AddAction(Tov_Action_CheckEndUnit.UntilNear(gameObject));
}

/// <summary>A drummer or flag bearer helps the army, until that is too far away.</summary>
public sealed class Tov_StateDrum : kState
{
    public Tov_StateDrum() => stateName = "Drum";

    public override void SetAction()
    {
        AddAction(new Tov_Action_Drum());
        AddAction(Tov_Action_CheckEndUnit.UntilFar(gameObject));
    }
}

/// <summary>A healer follows the army, until it finds a wounded friend.</summary>
public sealed class Tov_StateIdle_Healer : kState
{
    public Tov_StateIdle_Healer() => stateName = "Idle";

    public override void SetAction()
    {
        AddAction(Tov_Action_CheckEndUnit.WithoutEnd(gameObject));
        AddAction(new Tov_Action_FindWound { finishEvent = true });
    }
}

/// <summary>
/// A healer runs to the nearest wounded friend. If that friend falls on the way, the healer runs on towards the enemy, by the rules of the game, until another
/// one is wounded.
/// </summary>
public sealed class Tov_StateMove_Healer : kState
{
    public Tov_StateMove_Healer() => stateName = "move";

    public override void SetAction()
    {
        // The speed counts only for a healer's first run. All later ones begin from a standstill.
        AddAction(new Tov_Action_MoveUnit { acc = 0.2f, speed = 4 });
        AddAction(new Tov_Action_CheckInRange { condition = true, finishEvent = Tov_Fsm_Healer.MeetWoundEvent });

        // It goes on looking, since another friend may be nearer by now. That doesn't end the run.
        AddAction(new Tov_Action_FindWound { finishEvent = false });
    }
}

public sealed class Tov_StateHeal : kState
{
    public Tov_StateHeal() => stateName = "Heal";

    public override void SetAction() => AddAction(new Tov_Action_Heal());
}
