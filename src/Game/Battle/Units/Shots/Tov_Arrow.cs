using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An arrow. It flies in an arc and comes down where its target was, at the height where it began. One from high above comes down to its target.</summary>
public sealed class Tov_Arrow : Tov_Projectile
{
    /// <summary>The beginning of the names of the pools from which arrows come.</summary>
    public const string Pool = "Arrow";

    /// <summary>The factor by which an arrow falls faster than other things. Its template has the same number, and a mass that goes with it.</summary>
    private const float Heaviness = 6;

    /// <summary>
    /// How far to the left of its target's middle an arrow is aimed, in world units. By the rules of the game that is so for the archers of both sides. Only
    /// arrows from high above are aimed at the middle.
    /// </summary>
    private const float AimLeft = 0.5f;

    /// <summary>How far an arrow flies beyond its aim, in world units.</summary>
    private const float Overshoot = 0.3f;

    /// <summary>The length of an arrow's path divided by its height.</summary>
    private const float Flatness = 5;

    /// <summary>How fast an arrow turns into its direction, in degrees a second for each degree that is missing.</summary>
    private const float TurnPace = 15;

    /// <summary>How far below its aim an arrow sticks in the ground.</summary>
    private const float Depth = 0.1f;

    /// <summary>The part of an arrow's length that can still be seen when it sticks in the ground.</summary>
    private const float LengthOutside = 0.8f;

    /// <summary>The seconds for which an arrow sticks in the ground before it fades.</summary>
    private const float StuckTime = 0.1f;

    /// <summary>The place of the target when the arrow was shot.</summary>
    [State]
    public Vector2 targetPosition;

    /// <summary>The sprite's size before the arrow stuck in the ground.</summary>
    [State]
    public Vector2 spriteSize;

    /// <summary>Whether the arrow has hit somebody. Reserved: nothing reads it, since such an arrow is no longer <see cref="Tov_Projectile.bShot"/>.</summary>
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
            float fall = Fall();
            float left = fall > 0 ? 0 : AimLeft;
            body.Push(LaunchImpulse(Node.Position, targetPosition - new Vector2(left, 0), fall));
        }

        Node.LocalScale = damageInfo?.soldier is { isBoss: true } boss ? new Vector2(boss.bossScale) : ownScale;
        isHit = false;
        bShot = true;
    }

    /// <summary>Puts the arrow back into the pool that its name tells. A hero's own arrow came from none, and is destroyed.</summary>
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
        float direction = MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);
        float missing = MathF.IEEERemainder(direction - turn, 360);
        Node.Rotation = new Vector3(0, 0, turn + (missing * Math.Min(1, Stage.Clock.Delta * TurnPace)));
        if (way.Y < 0 && Node.Position.Y < targetPosition.Y - Depth)
        {
            Stick();
        }
    }

    protected override void OnTouchEnter(Collider other)
    {
        if (!bShot || damageInfo?.soldier is not { } shooter || FoeOf(shooter, other) is not { } victim)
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

    /// <summary>Makes the arrow ready for the next archer.</summary>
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

    /// <summary>
    /// How far below its beginning the arrow comes down. Only those of bosses and giants do: they shoot from so high, and from so far behind, that their
    /// arrows would fly over everybody.
    /// </summary>
    private float Fall()
    {
        bool comesFromHigh = damageInfo?.soldier is { } shooter && (shooter.isBoss || CrowdSpacing.IsGiant(shooter));
        if (!comesFromHigh || target?.Get<Tov_Soldier>() is not { } victim)
        {
            return 0;
        }

        float halfHeight = victim.unit.height * victim.Node.LocalScale.Y / 2;
        return Math.Max(0, Node.Position.Y - targetPosition.Y - halfHeight);
    }

    /// <summary>
    /// The push that brings an arrow down at its aim, which lies by <paramref name="fall"/> below its beginning. It is worked out as if the arrow had a mass of
    /// 1 and fell like other things. The real arrow is lighter by the factor √<see cref="Heaviness"/>, so it begins faster, and it also falls faster. That
    /// takes it along the same path in less time.
    /// </summary>
    private Vector2 LaunchImpulse(Vector2 from, Vector2 to, float fall)
    {
        // A stage without gravity would lead to a division by 0.
        float gravity = Math.Max(0.1f, Stage.Physics.Gravity.Length());
        float distance = Math.Abs(to.X - from.X) + Overshoot;

        // The speeds upwards at the beginning and downwards at the end. A thing that falls from a height h arrives with √(2 · gravity · h).
        float upSquared = 2 * gravity * distance / Flatness;
        float up = MathF.Sqrt(upSquared);
        float down = MathF.Sqrt(upSquared + (2 * gravity * fall));
        float time = (up + down) / gravity;
        float along = distance / time;
        return new Vector2(to.X > from.X ? along : -along, up);
    }

    /// <summary>The unit that an arrow has touched, if the shooter fights it. Arrows fly through wares and friends.</summary>
    private static Tov_Soldier? FoeOf(Tov_Soldier shooter, Collider touched)
    {
        bool isFoe = touched.Node.Layer != BattleLayers.Ware && SideOf(touched.Node.Tag) is { } side && side != SideOf(shooter.Node.Tag);
        return isFoe ? UnitOf(touched) : null;
    }

    /// <summary>The side to which a tag belongs, or null for neither. The tags of bodies begin like those of their units.</summary>
    private static Tov_SideLayer? SideOf(string tag)
    {
        if (tag.StartsWith("Enemy", StringComparison.Ordinal))
        {
            return Tov_SideLayer.Enemy;
        }

        return tag.StartsWith("Player", StringComparison.Ordinal) ? Tov_SideLayer.Player : null;
    }

    /// <summary>Lets an arrow that has missed stick in the ground and fade.</summary>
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

        Sprite.Size = Sprite.ActualSize * new Vector2(LengthOutside, 1);
        StartRoutine(Fade(Sprite));
    }

    private IEnumerator<Wait> Fade(SpriteView sprite)
    {
        yield return Wait.Seconds(StuckTime);
        for (float alpha = 1; alpha > 0; alpha -= Stage.Clock.Delta)
        {
            sprite.Colour = Colour.White.WithAlpha(alpha);
            yield return Wait.Frame;
        }

        DestroyObject();
    }
}
