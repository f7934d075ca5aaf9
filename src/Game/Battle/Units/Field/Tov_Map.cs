using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A battlefield: where units, wares and walkers come from, and the land behind them.</summary>
public sealed class Tov_Map : Component
{
    /// <summary>All groups come with the squad.</summary>
    public bool allLoad = true;

    /// <summary>For test maps: the battle begins by itself.</summary>
    public bool startPlay;

    public bool testUI = true;

    /// <summary>The formation places both sides.</summary>
    public bool pvpMap;

    public bool loadData;

    /// <summary>Holds a group of points for each group of units.</summary>
    public Node pointsRoot;

    public Node playerRoot;
    public Node enemyRoot;
    public Node wareRoot;
    public Node npcRoot;

    [State]
    public List<Tov_MapUnitPoint> unitPoints = [];

    /// <summary>The map's enemy heroes cast by themselves.</summary>
    public bool enemyAutoSkill;

    public Tov_Map_Background? background;

    // What the camera may show: its middle, and half its size.
    public Vector2 mapCentre;
    public Vector2 mapExtents;

    public Node? startFomation;
    public string formationName = "PveFomation";

    /// <summary>Something falls from the sky now and then.</summary>
    public bool mapEffect;

    public string effectName = "";

    /// <summary>Least and most seconds between two effects.</summary>
    public Vector2 effectDelay;

    [State]
    public Routine? effectRoutine;

    /// <summary>What the camera may show.</summary>
    public Box mapBound => Box.Around(mapCentre, mapExtents * 2);

    /// <summary>Places the squad and, mostly, all groups.</summary>
    public void StartLoad()
    {
    }

    public void LoadGroup(int bEditor)
    {
    }

    public void LoadGroup(string groupName, bool autoStart)
    {
    }

    /// <summary>Makes what the points of a group say.</summary>
    /// <param name="group">The object that holds the points.</param>
    /// <param name="groupName">Name under which the units are registered, if it isn't the group's own.</param>
    public void LoadUnit(Node group, string? groupName = null)
    {
    }

    /// <summary>Fills the enemy's points from a table.</summary>
    public void SetMapData(string mapData, int index)
    {
    }

    public void GameStart()
    {
    }

    /// <summary>The field as the template gives it.</summary>
    public Box GroundBouns() => background?.groundBounds ?? default;

    public void Clear()
    {
    }

    public bool EnemyAllDead() => false;
}
