using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place of the map with a breakable ware.</summary>
public sealed class Tov_MapWarePoint : Component
{
    /// <summary>The id of the ware, which is the name of its template.</summary>
    public int unitId;

    public float health;
    public bool breakable;
    public int map;
}

/// <summary>A place of the map with a neutral walker.</summary>
public sealed class Tov_MapNPCPoint : Component
{
    /// <summary>The number by which the battle's events call the walker.</summary>
    public int npcID;

    public Node npcObject;
    public int unitId;

    /// <summary>The walker's speed in world units a frame.</summary>
    public float speed;

    public bool toLeft;
}

/// <summary>Knows the unit points below it.</summary>
public sealed class Tov_Map_PointManager : Component
{
    /// <summary>Nothing calls it at present.</summary>
    public Tov_MapUnitPoint[] GetAllPoints() => [.. Node.GetAllBelow<Tov_MapUnitPoint>()];
}
