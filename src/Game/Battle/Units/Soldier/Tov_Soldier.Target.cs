using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// What the unit fights or heals.
public partial class Tov_Soldier
{
    // The last target and its unit, so that the unit isn't searched for in every frame.
    private Node? knownTarget;
    private Tov_Soldier? knownTargetUnit;

    /// <summary>The target, if it is a unit.</summary>
    internal Tov_Soldier? TargetUnit
    {
        get
        {
            if (knownTarget != targetObject)
            {
                knownTarget = targetObject;
                knownTargetUnit = targetObject?.Get<Tov_Soldier>();
            }

            return knownTargetUnit.Exists() ? knownTargetUnit : null;
        }
    }

    /// <summary>Whether the target is a box or a jar. It never is, since only <see cref="CheckObject"/> would choose one, and nothing calls that.</summary>
    internal bool IsTargetWare => targetObject is { Layer: BattleLayers.Ware };

    /// <summary>Whether the target can still be fought.</summary>
    internal bool TargetLives => TargetUnit is { } target
        ? !target.isDead && target.status.health > 0
        : targetObject.Exists() && targetObject.Get<Tov_Ware>() is { isDead: false };

    /// <summary>The point of the target's body that is nearest to a place.</summary>
    internal Vector2 TargetContact(Vector2 from)
    {
        Vector2 target = targetObject!.Position;
        if (TargetUnit?.Model.Collider is not { } body)
        {
            return target;
        }

        // Each coordinate is that of the place itself or, if the place lies beyond the body, that of the body's edge on its side.
        Box box = body.Bounds;
        float x = Edge(from.X, target.X, box.Min.X, box.Max.X);
        float y = Edge(from.Y, target.Y, box.Min.Y, box.Max.Y);
        return new Vector2(x, y);

        static float Edge(float from, float target, float least, float most) => from < target ? Math.Max(from, least) : Math.Min(from, most);
    }

    /// <summary>Whether others may choose the unit as a target.</summary>
    internal bool CanBeFought => Node.IsActive && !isDead && status.health > 0;
}
