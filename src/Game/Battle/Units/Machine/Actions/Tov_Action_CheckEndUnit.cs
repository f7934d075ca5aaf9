using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets a special soldier, such as a drummer, follow its army. States take it from <see cref="UntilNear"/>, <see cref="UntilFar"/> or <see
/// cref="WithoutEnd"/>.
/// </summary>
public sealed class Tov_Action_CheckEndUnit : UnitAction
{
    /// <summary>About the distance from the army's middle at which the unit begins to follow; <see cref="nearRange"/> has the exact one.</summary>
    public float maxRange;

    /// <summary>Whether the action ends the state at some time. Otherwise it only moves the unit.</summary>
    public bool finishEvent;

    /// <summary>When the action ends the state: true for as soon as the army is near, and false for as soon as it is too far away.</summary>
    public bool checkValue;

    /// <summary>The speed that is added in each frame.</summary>
    public float acc = 1;

    /// <summary>The present speed.</summary>
    private float speed;

    /// <summary>
    /// The distance that counts as near at present. It is 1 more than <see cref="maxRange"/> while the soldier stands, and 1 less while it runs,
    /// so that it doesn't start and stop all the time.
    /// </summary>
    private float nearRange;

    /// <summary>Follows the army, and ends the state when it is near.</summary>
    public static Tov_Action_CheckEndUnit UntilNear(Node unit) => new() { maxRange = FollowRange(unit), finishEvent = true, checkValue = true };

    /// <summary>Ends the state when the army is too far away.</summary>
    public static Tov_Action_CheckEndUnit UntilFar(Node unit) => new() { maxRange = FollowRange(unit), finishEvent = true, checkValue = false };

    /// <summary>Follows the army until something else ends the state.</summary>
    public static Tov_Action_CheckEndUnit WithoutEnd(Node unit) => new() { maxRange = FollowRange(unit) };

    public override void OnEnter() => nearRange = maxRange;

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
        bool isNear = isAhead || Vector2.Distance(place, army) < nearRange;
        nearRange = isNear ? maxRange + 1 : maxRange - 1;
        if (isNear)
        {
            speed = 0;
        }
        else
        {
            Follow(place);
        }

        if (finishEvent && isNear == checkValue)
        {
            Finish();
        }
    }

    public override void OnExit() => SetRunning(false);

    private static float FollowRange(Node unit) => unit.Get<Tov_Special>()?.followRange ?? 0;

    private void Follow(Vector2 place)
    {
        soldier.anim.SetFlag("attack", false);
        SetRunning(true);
        (soldier as Tov_Special)?.FollowRun();
        speed = Math.Min(speed + acc, RunFactor * soldier.status.speed);
        gameObject.Position = place + new Vector2(Forward * SpeedUnlessSlowed(speed) * FrameTime, 0);
    }
}
