using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Walks to the other end of its way.</summary>
public sealed class Tov_Action_Move_Lobby : UnitAction
{
    /// <summary>The turn about the upright axis, in degrees, with which a unit looks to the left. Without it, it looks to the right.</summary>
    private const float FacesLeft = 180;

    /// <summary>The way on which the unit walks to and fro: an object whose sprite reaches from one end to the other.</summary>
    public Node point = null!;

    /// <summary>World units in a second.</summary>
    public float walkSpeed = 0.5f;

    private SpriteView? area;

    /// <summary>Whether the unit walks to the right.</summary>
    private bool walksRight;

    /// <summary>Lets half of the units begin in the other direction.</summary>
    public override void Init(kFsm fsm)
    {
        base.Init(fsm);
        area = point.Get<SpriteView>();
        if (Chance.Value > 0.5f)
        {
            gameObject.Rotation = new Vector3(0, FacesLeft, 0);
        }
    }

    /// <summary>Turns the unit round.</summary>
    public override void OnEnter()
    {
        bool facedRight = gameObject.Rotation.Y == 0;
        walksRight = !facedRight;
        gameObject.Rotation = gameObject.Rotation with { Y = walksRight ? 0 : FacesLeft };
    }

    public override void OnUpdate()
    {
        // The animator has forgotten this if the player has been away from the town.
        soldier.anim.SetFlag("walk", true);
        gameObject.Position += new Vector2((walksRight ? walkSpeed : -walkSpeed) * FrameTime, 0);
        float x = gameObject.Position.X;
        bool isPastEnd = area != null && (walksRight ? x > area.Bounds.Max.X : x < area.Bounds.Min.X);
        if (area == null || isPastEnd)
        {
            Finish();
        }
    }

    public override void OnExit() => soldier.anim.SetFlag("walk", false);
}

/// <summary>Stops for a moment. A hero plays a clip meanwhile.</summary>
public sealed class Tov_Action_LobbyAction : UnitAction
{
    /// <summary>The clip that heroes play.</summary>
    private const string ShowClip = "idle2";

    /// <summary>The game time at which the unit has stopped.</summary>
    private float time;

    /// <summary>The seconds for which it stands.</summary>
    private float targetTime;

    public override void OnEnter()
    {
        time = fsm.Stage.Clock.Time;

        // One, two or three seconds.
        targetTime = Chance.Whole(1, 4);
        if (soldier.unit.unitType != Tov_UnitType.HERO)
        {
            return;
        }

        // A hero stands for as long as the clip plays.
        if (soldier.anim.ClipLength(ShowClip) is var length and > 0)
        {
            targetTime = length;
        }

        soldier.anim.SetTrigger(ShowClip);
    }

    public override void OnUpdate()
    {
        if (fsm.Stage.Clock.Time - time > targetTime)
        {
            Finish();
        }
    }
}
