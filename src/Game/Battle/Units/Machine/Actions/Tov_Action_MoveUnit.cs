using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Marches to the target, or ahead if there is none.</summary>
public sealed class Tov_Action_MoveUnit : UnitAction
{
    /// <summary>
    /// The least distance of a marching unit from the end of the field towards which it marches. It is more than <see
    /// cref="Tov_Action_CheckRange.FieldEndWidth"/>, so that the march ends where the unit may fight.
    /// </summary>
    private const float MarchInset = 13;

    /// <summary>The present speed. The first march begins with this one, and all later ones with 0.</summary>
    public float speed = 2.5f;

    /// <summary>The speed that is added in each frame, however fast the battle runs.</summary>
    public float acc = 0.05f;

    private Tov_DustManager? dustman;

    /// <summary>The highest speed of this march. It stays the same until the march ends, even if a rage begins or ends on the way.</summary>
    private float runSpeed;

    /// <summary>Whether the unit stops at one of <see cref="xBounds"/>.</summary>
    private bool checkBound;

    /// <summary>The x at which a march to the left ends, and that for one to the right.</summary>
    private (float Left, float Right) xBounds;

    public override void Init(kFsm fsm)
    {
        base.Init(fsm);
        dustman = gameObject.Get<Tov_DustManager>();
    }

    public override void OnEnter()
    {
        SetRunning(true);
        dustman?.DustOn();

        // Healers march in a state of their own, which lets them go wherever their friends are.
        checkBound = state is Tov_StateMove { isBounds: true };
        xBounds = checkBound ? BetweenFieldEnds(MarchInset) : default;
        runSpeed = RunFactor * soldier.status.speed;
    }

    public override void OnUpdate()
    {
        if (soldier.isDead)
        {
            Finish();
        }
        else if (!IsTargetThrown())
        {
            Step();
        }
    }

    public override void OnExit()
    {
        SetRunning(false);
        speed = 0;
        dustman?.DustOff();
    }

    /// <summary>Whether a hit is throwing or pulling the target. The unit waits until it is seen where that ends.</summary>
    private bool IsTargetThrown() => soldier.TargetUnit is { sfsm.curStateName: "Hit", getDamageInfo.hitType: not Tov_HitType.Knockback };

    private void Step()
    {
        speed = Math.Min(speed + acc, runSpeed);
        Vector2 place = gameObject.Position;
        Vector2 next = place + (Direction(place) * SpeedUnlessSlowed(speed) * FrameTime);
        if (checkBound)
        {
            next.X = soldier.sideLayer == Tov_SideLayer.Player ? Math.Min(next.X, xBounds.Right) : Math.Max(next.X, xBounds.Left);
        }

        gameObject.Position = next;
    }

    private Vector2 Direction(Vector2 place)
    {
        if (soldier.TargetLives)
        {
            Vector2 way = Goal() - place;
            float length = way.Length();
            return length > 0 ? way / length : Vector2.Zero;
        }

        // A neutral unit has no enemy to march against, so it goes where it looks.
        return soldier.sideLayer == Tov_SideLayer.Neutral ? gameObject.Right : new Vector2(Forward, 0);
    }

    /// <summary>The place where the target stands or, if it is in the air, will land.</summary>
    private Vector2 Goal()
    {
        Vector2 place = soldier.targetObject!.Position;
        if (soldier.TargetUnit is { IsThrown: true, UnitUIManager.shadow: { } ground })
        {
            place.Y = ground.Position.Y;
        }

        return place;
    }

    /// <summary>Walks round a friend who stands in the way to the target. Reserved: nothing calls it.</summary>
    public bool CheckAlly(float range)
    {
        if (soldier.TargetUnit is not { } target)
        {
            return false;
        }

        Vector2 place = gameObject.Position;
        Vector2 way = Vector2.Normalize(target.Node.Position + new Vector2(0, target.unit.height / 2) - place);
        if (fsm.Stage.Physics.Ray(place, way, range, Layers.Mask(gameObject.Layer), collider => collider.Node != gameObject) == null)
        {
            return false;
        }

        Vector2 aside = Vector2.Transform(way, Matrix3x2.CreateRotation(MathF.PI / 3));
        gameObject.Position = place + (aside * FrameTime * soldier.status.speed);
        return true;
    }
}
