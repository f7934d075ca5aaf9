using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Sky, trees and the ground, whose pieces go round for as long as the army marches.</summary>
public sealed class Tov_Map_Background : Component
{
    public Node? skyLayer;
    public Node? treeLayer;
    public Node? mapLayer;

    /// <summary>The layers follow the camera.</summary>
    public bool cameraMove = true;

    // Widths, in world units.
    public float skyLayerMax;
    public float treeLayerMax;
    public float mapLayerMax;

    // Where units may stand: the middle, and half the size.
    public Vector2 groundCentre;
    public Vector2 groundExtents;

    /// <summary>The pieces bring their wares.</summary>
    public bool mapLoad = true;

    public List<Node> grounds = [];

    [State]
    public Node? camController;

    [State]
    public float initSkyPosX;

    [State]
    public float initTreePosX;

    [State]
    public float skyMoveRatio;

    [State]
    public float treeMoveRatio;

    /// <summary>The rightmost piece.</summary>
    [State]
    public int lastGround = 2;

    /// <summary>The leftmost piece.</summary>
    [State]
    public int firstGound;

    [State]
    public int activeGround = 1;

    /// <summary>Where units may stand.</summary>
    public Box groundBounds => Box.Around(groundCentre, groundExtents * 2);

    /// <summary>Moves a piece to the other end: 2 to the right, 1 to the left.</summary>
    public void NextMapLoad(int param)
    {
    }

    public void ChangeColor(Colour color)
    {
    }

    public void GroundBossKill()
    {
    }

    public void Reset()
    {
    }
}
