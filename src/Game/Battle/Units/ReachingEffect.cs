using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An effect between two places, such as a beam.</summary>
public sealed class ReachingEffect : Component
{
    /// <summary>Made for a distance of 1.</summary>
    [Field]
    public Node Stretched { get; set; } = null!;

    /// <summary>What shows where it arrives.</summary>
    [Field]
    public Node End { get; set; } = null!;

    /// <summary>Leads from the effect's place to another one.</summary>
    public void Reach(Vector2 target)
    {
        Vector2 way = target - Node.Position;
        float distance = way.Length();
        Node.Rotation = new Vector3(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        Stretched.LocalScale = new Vector2(distance, 1);
        End.LocalPosition = new Vector2(distance, 0);
    }
}
