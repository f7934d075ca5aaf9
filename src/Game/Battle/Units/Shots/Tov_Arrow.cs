using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Flies in an arc and comes down where its target stood.</summary>
public sealed class Tov_Arrow : Tov_Projectile
{
    public const string Pool = "Arrow";

    /// <summary>Arrows from the pool fall faster than other things; templates give the same number.</summary>
    private const float Heaviness = 6;

    [State]
    public Vector2 targetPosition;

    /// <summary>The sprite's size before the arrow stuck in the ground.</summary>
    [State]
    public Vector2 spriteSize;

    [State]
    public bool isHit;

    private Vector2 ownScale;

    public override void Shot()
    {
        if (!target.Exists())
        {
            DestroyObject();
            return;
        }

        targetPosition = target.Position;
        if (body != null)
        {
            body.Velocity = Vector2.Zero;
            body.Push(Launch(Node.Position, targetPosition - new Vector2(0.5f, 0)));
        }

        float? bossScale = damageInfo?.soldier is { isBoss: true } boss ? boss.bossScale : null;
        Node.LocalScale = bossScale == null ? ownScale : new Vector2(bossScale.Value);
        isHit = false;
        bShot = true;
    }

    /// <summary>A hero's own shot must not come out of the archers' pool later; copies of a pool have its name.</summary>
    public override void DestroyObject() => Tov_Utility.Destroy(Node, Node.Name);

    protected override void OnCreated()
    {
        base.OnCreated();
        ownScale = Node.LocalScale;
        spriteSize = Sprite?.Size ?? default;
    }

    protected override void OnStarted()
    {
        if (startShot)
        {
            Shot();
        }
    }

    protected override void OnPhysics()
    {
        if (!bShot || body == null)
        {
            return;
        }

        Vector2 way = body.Velocity;
        float turn = Node.Rotation.Z;
        float missing = MathF.IEEERemainder((MathF.Atan2(way.Y, way.X) * (180 / MathF.PI)) - turn, 360);
        Node.Rotation = new Vector3(0, 0, turn + (missing * Math.Min(1, Stage.Clock.Delta * 15)));
        if (way.Y < 0 && Node.Position.Y < targetPosition.Y - 0.1f)
        {
            Stick();
        }
    }

    protected override void OnTouchEnter(Collider other)
    {
        if (!bShot || isHit || target == null || damageInfo?.soldier is not { } shooter || other.Node.Layer == BattleLayers.Ware
            || SideOf(other.Node.Tag) is not { } side || side == SideOf(shooter.Node.Tag)
            || UnitOf(other) is not { } victim)
        {
            return;
        }

        isHit = true;
        bShot = false;
        if (skillShot != null)
        {
            skillShot(victim.Node);
        }
        else
        {
            Strike(victim);
            if (shooter.Exists())
            {
                shooter.ShowHitEffect(Node.Position);
            }
        }

        DestroyObject();
    }

    /// <summary>Ready for the next archer.</summary>
    protected override void OnDisabled()
    {
        bShot = false;
        if (Sprite != null)
        {
            Sprite.Colour = Colour.White;
            Sprite.Size = spriteSize;
        }

        if (body != null)
        {
            body.Velocity = Vector2.Zero;
            body.GravityScale = Heaviness;
        }
    }

    /// <summary>Speed with which a thing comes down at the height where it began.</summary>
    private Vector2 Launch(Vector2 from, Vector2 to)
    {
        float gravity = Math.Max(0.1f, Stage.Physics.Gravity.Length());
        float distance = Math.Abs(to.X - from.X) + 0.3f;
        float up = MathF.Sqrt(2 * gravity * distance / 5);
        float along = distance / (2 * up / gravity);
        return new Vector2(to.X > from.X ? along : -along, up);
    }

    /// <summary>True for the enemy's side and false for the player's. The tags of bodies begin like those of their units.</summary>
    private static bool? SideOf(string tag) =>
        tag.StartsWith("Enemy", StringComparison.Ordinal) ? true
        : tag.StartsWith("Player", StringComparison.Ordinal) ? false
        : null;

    /// <summary>Missed: it sticks in the ground and fades.</summary>
    private void Stick()
    {
        bShot = false;
        if (body != null)
        {
            body.GravityScale = 0;
            body.Velocity = Vector2.Zero;
        }

        if (Sprite == null)
        {
            DestroyObject();
            return;
        }

        Sprite.Size = Sprite.ActualSize * new Vector2(0.8f, 1);
        StartRoutine(Fade(Sprite));
    }

    private IEnumerator<Wait> Fade(SpriteView sprite)
    {
        yield return Wait.Seconds(0.1f);
        for (float alpha = 1; alpha > 0; alpha -= Stage.Clock.Delta)
        {
            sprite.Colour = Colour.White.WithAlpha(alpha);
            yield return Wait.Frame;
        }

        DestroyObject();
    }
}
