using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The land behind a battle. The game's maps use only the ground, which stands here; Tov_Map_Background.Endless.cs has the rest.</summary>
public sealed partial class Tov_Map_Background : Component
{
    // The area in which units may stand: its middle, and half its size.
    public Vector2 groundCentre;
    public Vector2 groundExtents;

    public Box groundBounds => Box.Around(groundCentre, groundExtents * 2);
}
