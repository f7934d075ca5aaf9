using System.Numerics;
using ContentBuilder.Puppets.Kit;

namespace ContentBuilder.Puppets;

/// <summary>
/// Where the joints of a puppet stand when nothing moves them, and how the values of its clips read in the game. The rig counts y downwards from the feet, and
/// turns with the clock. The game counts y upwards, and turns against the clock.
/// </summary>
/// <param name="rig">The common skeleton.</param>
/// <param name="stance">How the puppet holds its arms.</param>
/// <param name="build">The name of an unusual body, such as a giant's, or null for the usual one.</param>
internal sealed class RestPose(Rig rig, string stance, string? build)
{
    /// <summary>
    /// The height of the object that holds the joints, in puppet units above the feet. A unit that is thrown tumbles about that point.
    /// </summary>
    public const float Middle = 98;

    /// <summary>The joint's place at rest, in world units from its parent.</summary>
    public Vector2 Position(Joint joint) => new(X(joint, change: 0), Y(joint, change: 0));

    public float Size(Joint joint) => rig.SeatOf(joint, build).Size;

    /// <param name="change">What a clip adds to the pose at rest.</param>
    public float Turn(Joint joint, float change) => -(rig.SeatOf(joint, build).Angle + rig.StanceOffset(stance, joint.Name) + change);

    public float X(Joint joint, float change) => (rig.SeatOf(joint, build).X + rig.StanceOffset(stance, joint.Name + ".x") + change) / Measures.World;

    public float Y(Joint joint, float change)
    {
        // The rig counts a joint without a parent from the feet, and the game from the object in the middle. All others count from their parents in both.
        float down = rig.SeatOf(joint, build).Y + rig.StanceOffset(stance, joint.Name + ".y") + (joint.Parent == null ? Middle : 0);
        return -(down + change) / Measures.World;
    }
}
