using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place of the map with a box or jar, which the player can break.</summary>
public sealed class Tov_MapWarePoint : Component
{
    /// <summary>The id of the ware, which is the name of its template.</summary>
    public int unitId;

    public float health;

    // Reserved: nothing uses these two. Every ware of a map can be broken.

    public bool breakable;

    public int map;
}

/// <summary>A place of the map with a neutral walker.</summary>
public sealed class Tov_MapNPCPoint : Component
{
    /// <summary>The number by which the battle's events call the walker.</summary>
    public int npcID;

    /// <summary>The walker's template.</summary>
    public Node npcObject;

    /// <summary>The distance that the walker covers in each frame, in world units.</summary>
    public float speed;

    /// <summary>Whether a cart goes to the left instead of the right. A rabbit only looks there at first, and then runs to and fro.</summary>
    public bool toLeft;

    // Reserved: nothing uses it.

    public int unitId;
}

/// <summary>Finds a map's unit points. Reserved: no map has one.</summary>
public sealed class Tov_Map_PointManager : Component
{
    public Tov_MapUnitPoint[] GetAllPoints() => [.. Node.GetAllBelow<Tov_MapUnitPoint>()];
}
