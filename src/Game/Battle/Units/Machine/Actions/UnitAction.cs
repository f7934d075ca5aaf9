using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The base of actions that a unit does in a state.</summary>
public abstract class UnitAction : kAction
{
    /// <summary>The factor by which running is faster than walking.</summary>
    protected const float RunFactor = 2;

    protected Tov_Soldier soldier = null!;

    /// <summary>The game seconds since the last frame.</summary>
    protected float FrameTime => fsm.Stage.Clock.Delta;

    /// <summary>The direction towards the enemy: 1 is right, -1 left.</summary>
    protected float Forward => soldier.sideLayer == Tov_SideLayer.Player ? 1 : -1;

    public override void Init(kFsm fsm)
    {
        base.Init(fsm);
        soldier = gameObject.Get<Tov_Soldier>()
            ?? throw new InvalidOperationException($"{gameObject.Path} has a unit's machine but no unit.");
    }

    /// <summary>The least and the greatest x of the field without its two ends.</summary>
    /// <param name="endWidth">The width of each end, in world units.</param>
    protected static (float Left, float Right) BetweenFieldEnds(float endWidth)
    {
        if (!Tov_SceneController.Instance.sceneMap.Exists())
        {
            return (float.NegativeInfinity, float.PositiveInfinity);
        }

        Box ground = Tov_SceneController.Instance.sceneMap.GroundBouns();
        return (ground.Min.X + endWidth, ground.Max.X - endWidth);
    }

    /// <summary>The speed at which a marching unit really goes. A slowed one doesn't run, but walks from its first step on.</summary>
    /// <param name="speed">The speed that the march has reached.</param>
    protected float SpeedUnlessSlowed(float speed) => soldier.conditionManager.CheckCondition(Tov_Condition.Slow) ? soldier.status.speed : speed;

    /// <summary>Lets the model run, or stand. Of the two flags "run" counts more, and "walk" alone would let it walk.</summary>
    protected void SetRunning(bool on)
    {
        soldier.anim.SetFlag("run", on);
        soldier.anim.SetFlag("walk", on);
    }
}
