using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Stands for a moment.</summary>
public sealed class Tov_Action_IdleUnit : UnitAction
{
    /// <summary>The seconds for which the unit stands.</summary>
    public float time = 1;

    /// <summary>Whether the state ends by itself after that time.</summary>
    public bool autoMove;

    private Routine? waitRoutine;

    public override void OnEnter()
    {
        if (autoMove)
        {
            waitRoutine = fsm.After(time, Finish);
        }

        // A reaction to a hit may have left the body leaning.
        if (soldier.Torso is { } body)
        {
            body.LocalRotation = body.LocalRotation with { Z = 0 };
        }
    }

    public override void OnExit()
    {
        waitRoutine?.Stop();
        waitRoutine = null;
    }
}
