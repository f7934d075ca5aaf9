using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A whirl, which runs along the ground in waves and through all that it meets. Only its <see cref="Tov_Projectile.skillShot"/> does them harm.</summary>
public sealed class Tov_Whirl : Tov_Projectile
{
    /// <summary>By how much <see cref="angle"/> grows in each step.</summary>
    private const float WaveStep = 0.1f;

    /// <summary>The angle after which the count begins anew. That cuts a wave short, which nobody sees, since each step is so small.</summary>
    private const float LastAngle = 360;

    /// <summary>The whirl's place on its wave, in radians.</summary>
    [State]
    public float angle;

    /// <summary>The speed in world units a second.</summary>
    public float speed = 10;

    /// <summary>How far the wave takes the whirl up or down in a step at most, in world units.</summary>
    public float height = 0.05f;

    /// <summary>Has no effect: a whirl runs off by itself.</summary>
    public override void Shot()
    {
    }

    protected override void OnStarted()
    {
        angle = Chance.Between(WaveStep, LastAngle);
        bShot = true;
    }

    protected override void OnPhysics()
    {
        float step = Stage.Clock.Delta * speed;
        if (!bShot || step == 0)
        {
            return;
        }

        angle += WaveStep;
        if (angle > LastAngle)
        {
            angle -= LastAngle;
        }

        if (bBound)
        {
            StepToEdge(step);
        }
        else
        {
            Node.Position += Direction * new Vector2(step, height * MathF.Sin(angle));
        }

        if (IsOutside())
        {
            DestroyObject();
        }
    }

    protected override void OnTouchEnter(Collider other)
    {
        if (other.Node.Layer == BattleLayers.Background)
        {
            TouchLand(other);
        }
        else if (other.Node.Tag == targetTag && skillShot != null && UnitOf(other) is { } victim)
        {
            if (hitEffect != null)
            {
                Stage.Copy(hitEffect, other.Node).Position = Node.Position;
            }

            skillShot(victim.Node);
        }
    }

    // The rest is reserved: it makes the whirl go around things of the land, and no land has any.

    /// <summary>Whether the whirl has just touched a thing. Its next step takes it to the edge of that.</summary>
    [State]
    public bool bBound;

    /// <summary>The height of that edge.</summary>
    [State]
    public float boundPos;

    private void TouchLand(Collider thing)
    {
        // 0 is the middle of the view. In its lower half the whirl goes on above the thing, and in its upper half below it.
        bBound = true;
        boundPos = Node.Position.Y < 0 ? thing.Bounds.Max.Y : thing.Bounds.Min.Y;
    }

    private void StepToEdge(float step)
    {
        bBound = false;
        Node.Position = new Vector2(Node.Position.X + (Direction * step), boundPos);
    }
}
