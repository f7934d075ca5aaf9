using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Lets a special soldier, such as a drummer, follow its army.</summary>
public sealed class Tov_Action_CheckEndUnit : UnitAction
{
    /// <summary>The distance at which the unit begins to follow its army.</summary>
    public float maxRange;

    /// <summary>Whether the action may end the state. Otherwise it only moves the unit.</summary>
    public bool finishEvent;

    /// <summary>What ends the state: true when the unit needn't follow, false when it must.</summary>
    public bool checkValue;

    /// <summary>The speed that is added in each frame.</summary>
    public float acc = 1;

    private float speed;

    /// <summary>
    /// The distance that counts as near at present. It is 1 more than <see cref="maxRange"/> while the soldier stands, and 1 less while it runs,
    /// so that it doesn't start and stop all the time.
    /// </summary>
    private float moveRange;

    public override void OnEnter() => moveRange = maxRange;

    public override void OnUpdate()
    {
        if (soldier.isDead)
        {
            return;
        }

        Vector2 place = gameObject.Position;
        Vector2 army = Tov_UnitManager.Instance.Roster(soldier.sideLayer).Centre;

        // A unit that is ahead of its army waits for it, however far away that is.
        bool isAhead = (army.X - place.X) * Forward < 0;
        bool near = isAhead || Vector2.Distance(place, army) < moveRange;
        moveRange = near ? maxRange + 1 : maxRange - 1;
        if (near)
        {
            speed = 0;
        }
        else
        {
            Follow(place);
        }

        if (finishEvent && near == checkValue)
        {
            Finish();
        }
    }

    public override void OnExit() => SetWalking(false);

    private void Follow(Vector2 place)
    {
        soldier.anim.SetFlag("attack", false);
        SetWalking(true);
        (soldier as Tov_Special)?.FollowRun();
        speed = Math.Min(speed + acc, RunFactor * soldier.status.speed);
        gameObject.Position = place + new Vector2(Forward * MarchPace(speed) * FrameTime, 0);
    }
}
