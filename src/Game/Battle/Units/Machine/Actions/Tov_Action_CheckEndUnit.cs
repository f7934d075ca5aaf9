using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Keeps a special near the middle of its army.</summary>
public sealed class Tov_Action_CheckEndUnit : UnitAction
{
    /// <summary>How far the army may be away.</summary>
    public float maxRange;

    /// <summary>Ends the state at all.</summary>
    public bool finishEvent;

    /// <summary>Ends the state when "near" is this.</summary>
    public bool checkValue;

    /// <summary>What a frame adds to the speed.</summary>
    public float acc = 1;

    private float speed;

    /// <summary>The present distance: a unit further than before once it stands, nearer once it runs, so that it doesn't dither.</summary>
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
        bool near = Vector2.Distance(place, army) < moveRange || (army.X - place.X) * Forward < 0;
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
        speed = Math.Min(speed + acc, 2 * soldier.status.speed);
        float pace = soldier.conditionManager.CheckCondition(Tov_Condition.Slow) ? soldier.status.speed : speed;
        gameObject.Position = place + new Vector2(Forward * pace * FrameTime, 0);
    }
}
