using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A battlefield: the places of units, wares and walkers, and the land behind them.</summary>
public sealed partial class Tov_Map : Component
{
    // What the camera may show of a stage, in world units: half its width, half its height, and the height of its middle. All stages have land of the
    // same size, and only the window's shape makes a difference, so their maps don't say it.
    private const float StageHalfWidth = 12.41f;
    private const float WideStageHalfWidth = 14;
    private const float StageHalfHeight = 9;
    private const float StageMiddle = 1.955587f;

    /// <summary>The seconds until a test map begins by itself.</summary>
    private const float TimeToStart = 0.5f;

    /// <summary>The seconds of a battle before the first effect from the sky.</summary>
    private const float TimeBeforeEffects = 1.5f;

    /// <summary>Whether all groups are made together with the squad.</summary>
    public bool allLoad = true;

    /// <summary>Whether the battle begins by itself, which is only for test maps. The game has none.</summary>
    public bool startPlay;

    /// <summary>Whether the formation places both sides and the map has no units of its own.</summary>
    public bool pvpMap;

    /// <summary>The parent of the groups of points, one for each group of units.</summary>
    public Node pointsRoot;

    // The parents of the units. Below each there is an object for each group, with the group's name.
    public Node playerRoot;
    public Node enemyRoot;

    // The parents of wares and of walkers.
    public Node wareRoot;
    public Node npcRoot;

    /// <summary>Whether the map's enemy heroes cast by themselves.</summary>
    public bool enemyAutoSkill;

    public Tov_Map_Background? background;

    // The area that the camera may show: its middle, and half its size. For a stage they are set when the squad is placed.
    public Vector2 mapCentre;
    public Vector2 mapExtents;

    /// <summary>The formation. If it is empty, the template <see cref="formationName"/> is used.</summary>
    public Node? startFomation;

    /// <summary>The template of the formation.</summary>
    public string formationName = "PveFomation";

    /// <summary>Whether something falls from the sky now and then.</summary>
    public bool mapEffect;

    /// <summary>The template of what falls.</summary>
    public string effectName = "";

    /// <summary>The least and the most seconds between two such effects.</summary>
    public Vector2 effectDelay;

    [State]
    public Routine? effectRoutine;

    /// <summary>The area that the camera may show.</summary>
    public Box mapBound => Box.Around(mapCentre, mapExtents * 2);

    /// <summary>
    /// The map's ground, on which units may stand. It stays where it is. A stage's army marches on beyond it, so much else goes by <see
    /// cref="Tov_SceneController.GetGroundBouns"/>, which moves with the camera.
    /// </summary>
    public Box GroundBouns() => background.Exists() ? background.groundBounds : default;

    /// <summary>Places the squad and, on most maps, all groups.</summary>
    public void StartLoad()
    {
        SetStartPoint();
        if (startPlay)
        {
            After(TimeToStart, Tov_SceneController.Instance.StartScene);
        }
    }

    /// <summary>Makes the units of all groups. The argument doesn't count.</summary>
    public void LoadGroup(int bEditor)
    {
        foreach (Node group in pointsRoot.Children)
        {
            LoadUnit(group);
        }
    }

    /// <summary>Makes the units of a single group, during the battle or for a map that doesn't make all at the start.</summary>
    /// <param name="groupName">The group's name.</param>
    /// <param name="autoStart">Whether it begins to act by itself, one frame later. No battle wants that.</param>
    public void LoadGroup(string groupName, bool autoStart)
    {
        foreach (Node group in pointsRoot.Children)
        {
            if (group.Name == groupName)
            {
                LoadUnit(group);
            }
        }

        if (autoStart)
        {
            StartRoutine(Start());
        }

        IEnumerator<Wait> Start()
        {
            yield return Wait.Frame;
            Tov_SceneController.Instance.FSMPlay(groupName);
        }
    }

    /// <summary>Fills the enemy's points from a table, row by row.</summary>
    /// <param name="mapData">The table's name.</param>
    /// <param name="index">Has no effect.</param>
    public void SetMapData(string mapData, int index)
    {
        MapUnitPointData.Param[] rows = Tov_MapData.Instance.GetMapUnitPointData(mapData);
        List<Tov_MapUnitPoint> points = pointsRoot.Find(Squad.EnemyGroup)?.GetAllBelow<Tov_MapUnitPoint>() ?? [];
        foreach ((Tov_MapUnitPoint point, MapUnitPointData.Param row) in points.Zip(rows))
        {
            point.Fill(row);
        }
    }

    /// <summary>Begins the effects from the sky, if the map has any.</summary>
    public void GameStart()
    {
        if (mapEffect)
        {
            effectRoutine = StartRoutine(PlayEffects());
        }
    }

    /// <summary>Removes what the map has made. Only units that still wait out of sight, such as a boss, stay until the map itself is destroyed.</summary>
    public void Clear()
    {
        foreach (Node root in (ReadOnlySpan<Node>)[playerRoot, enemyRoot])
        {
            foreach (Tov_Unit unit in root.GetAllBelow<Tov_Unit>())
            {
                unit.Node.Destroy();
            }
        }

        Tov_MapObjectManager.Instance.RemoveAll();
        Tov_NPCManager.Instance.RemoveAll();
        effectRoutine?.Stop();
        background?.Reset();
    }

    /// <summary>Finds the formation, places the squad and then, on most maps, the units of all groups.</summary>
    private void SetStartPoint()
    {
        if (!background.Exists())
        {
            background = Node.GetBelow<Tov_Map_Background>();
        }

        // A duel's map names its formation itself, since the usual one places only the player's squad.
        startFomation ??= pvpMap ? null : Tov_AssetLoader.Instance.GetObjectFromFile("formation", formationName);
        if (startFomation == null)
        {
            Log.Error($"The map {Node.Name} has no formation '{formationName}'");
            return;
        }

        PlaceSquad(startFomation, Tov_SceneController.Instance.sceneGameType);
        if (allLoad && !pvpMap)
        {
            LoadGroup(bEditor: 0);
        }
    }

    /// <summary>Lets the formation place the squad as the mode asks. Of a stage it also sets what the camera may show.</summary>
    private void PlaceSquad(Node formation, Tov_SceneGameType mode)
    {
        if (pvpMap || mode is Tov_SceneGameType.Intro or Tov_SceneGameType.War)
        {
            formation.Get<IFormation>()?.SetUnit(playerRoot, enemyRoot);
            return;
        }

        if (mode == Tov_SceneGameType.Raid)
        {
            formation.Get<Tov_RaidStartFormation>()?.SetUnit(playerRoot);
            return;
        }

        if (mode == Tov_SceneGameType.Scenario)
        {
            mapCentre = new Vector2(0, StageMiddle);
            mapExtents = new Vector2(Tov_UnitManager.Instance.View.IsWide ? WideStageHalfWidth : StageHalfWidth, StageHalfHeight);
        }

        if (formation.Get<Tov_StartFomation>() is { } start)
        {
            // Stages, dungeons and towers have the same formation, but the field of the last two is hardly wider than the view, so the
            // squad is kept away from its ends there.
            start.gameType = mode;
            start.checkBound = mode is Tov_SceneGameType.Week or Tov_SceneGameType.Top;
            start.SetUnit(playerRoot);
        }
    }

    private IEnumerator<Wait> PlayEffects()
    {
        yield return Wait.Seconds(TimeBeforeEffects);
        while (true)
        {
            Box ground = Tov_SceneController.Instance.GetGroundBouns();
            if (Tov_AssetLoader.Instance.InstantiateFromFile("ingameui", effectName) is { } effect)
            {
                effect.Position = new Vector2(Chance.Between(ground.Min.X, ground.Max.X), Chance.Between(ground.Min.Y, ground.Max.Y));
            }

            yield return Wait.Seconds(Chance.Between(effectDelay.X, effectDelay.Y));
        }
    }

    // The rest is reserved: nothing uses it.

    public bool testUI = true;

    /// <summary>Set on the maps of towers, whose enemies are read when a floor is played.</summary>
    public bool loadData;

    /// <summary>
    /// Whether no enemy stands on the map. A boss who has yet to come doesn't count, but dead units do until they are removed.
    /// </summary>
    public bool EnemyAllDead() => enemyRoot.GetBelow<Tov_Unit>() == null;
}
