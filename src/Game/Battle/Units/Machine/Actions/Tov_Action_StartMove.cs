using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Walks onto the field until somebody says otherwise.</summary>
public sealed class Tov_Action_StartMove : UnitAction
{
    /// <summary>A unit that walks onto the field is this much faster than usual.</summary>
    private const float MarchFactor = 1.5f;

    private float speed = 2.5f;

    public override void OnEnter()
    {
        SetWalking(true);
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

    public override void OnExit() => SetWalking(false);
}
