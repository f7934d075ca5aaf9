using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A breakable ware that a map brings.</summary>
public sealed class Tov_MapWarePoint : Component
{
    /// <summary>Name of the template.</summary>
    public int unitId;

    public float health;
    public bool breakable;
    public int map;
}

/// <summary>A neutral walker that a map brings.</summary>
public sealed class Tov_MapNPCPoint : Component
{
    /// <summary>The number by which the battle's events call the walker.</summary>
    public int npcID;

    public Node npcObject;
    public int unitId;

    /// <summary>World units a frame.</summary>
    public float speed;

    public bool toLeft;
}

/// <summary>Knows the unit points below it.</summary>
public sealed class Tov_Map_PointManager : Component
{
    public Tov_MapUnitPoint[] GetAllPoints() => [.. Node.GetAllBelow<Tov_MapUnitPoint>()];
}
