using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Runs along the ground in waves, through all that it meets.</summary>
public sealed class Tov_Whirl : Tov_Projectile
{
    /// <summary>Place on its wave.</summary>
    [State]
    public float angle;

    /// <summary>It has touched something of the land, and goes on at that height.</summary>
    [State]
    public bool bBound;

    [State]
    public float boundPos;

    /// <summary>World units a second.</summary>
    public float speed = 10;

    /// <summary>Height of the wave in a step.</summary>
    public float height = 0.05f;

    public override void Shot()
    {
    }

    protected override void OnStarted()
    {
        renderObject = Sprite?.Node;
        angle = Chance.Between(0.1f, 360);
        bShot = true;
    }

    protected override void OnPhysics()
    {
        float step = Stage.Clock.Delta * speed;
        if (!bShot || step == 0)
        {
            return;
        }

        angle += 0.1f;
        angle = angle > 360 ? angle - 360 : angle;
        if (bBound)
        {
            bBound = false;
            Node.Position = new Vector2(Node.Position.X + (Direction * step), boundPos);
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
            bBound = true;
            boundPos = Node.Position.Y < 0 ? other.Bounds.Max.Y : other.Bounds.Min.Y;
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
}
