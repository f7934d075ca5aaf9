using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Ends the state when the target is in reach, or when it isn't. The unit reaches equally far in all directions.</summary>
public sealed class Tov_Action_CheckInRange : UnitAction
{
    /// <summary>The event with which the state ends.</summary>
    public string finishEvent = "";

    /// <summary>What ends the state: true when the target is in reach, false when it isn't. Its only user, the healer's run, has true.</summary>
    public bool condition;

    /// <summary>Whether the unit stops only when it has come a little nearer, like one that marches. Reserved: no state sets it.</summary>
    public bool moveRange;

    public override void OnUpdate()
    {
        if (soldier.isDead || !soldier.TargetLives)
        {
            return;
        }

        Vector2 place = gameObject.Position;
        float range = moveRange ? soldier.status.range * Tov_Action_CheckRange.MarchPart : soldier.status.range;
        bool isInRange = Vector2.Distance(place, soldier.TargetContact(place)) < range;
        if (isInRange == condition)
        {
            fsm.curEvent = finishEvent;
            Finish();
        }
    }
}
