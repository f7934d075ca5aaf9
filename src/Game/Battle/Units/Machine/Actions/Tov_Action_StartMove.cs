using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Marches onto the field until the state is changed from outside or the unit dies.</summary>
public sealed class Tov_Action_StartMove : UnitAction
{
    /// <summary>The factor by which a unit is faster than usual on this march.</summary>
    private const float MarchFactor = 1.5f;

    private float speed;

    public override void OnEnter()
    {
        SetRunning(true);
        speed = MarchFactor * soldier.status.speed;
    }

    public override void OnUpdate()
    {
        if (soldier.isDead)
        {
            Finish();
        }
        else
        {
            gameObject.Position += new Vector2(Forward * speed * FrameTime, 0);
        }
    }

    public override void OnExit() => SetRunning(false);
}
