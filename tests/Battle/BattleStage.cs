using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;

namespace Tests.Battle;

/// <summary>A stage with a battle's conductor, an open field and a few small unit templates.</summary>
internal sealed class BattleStage : IDisposable
{
    /// <summary>The ids of the units that have a template.</summary>
    public const int Sword = 1, Archer = 2, Drummer = 3, Healer = 4, Hero = 5, FlagBearer = 7, HeroArcher = 8;

    /// <summary>The id of a hero who has no template, but a row in the tables, where <see cref="Hero"/> is an old friend.</summary>
    public const int HeroWithFriend = 6;

    public BattleStage(int seed = 1, Tov_SceneGameType mode = Tov_SceneGameType.PVP)
    {
        Stage = new Stage(new StageSetup { Seed = seed, ContentFolder = BattleContent.Folder });
        Stage.Create("Camera").Add<Camera>().Size = 20;
        Conductor = Tov_SceneController.Instance;
        Conductor.sceneGameType = mode;
        Units = Tov_UnitManager.Instance;
        Units.focus = Stage.Create("Focus");
        Units.bossEffectName = "landing";
        Stage.RunFrame();
    }

    public Stage Stage { get; }

    public Tov_SceneController Conductor { get; }

    public Tov_UnitManager Units { get; }

    /// <summary>Puts a unit on the field. It stands there until <see cref="Fight"/> or something else sets it going.</summary>
    /// <param name="side">Its side.</param>
    /// <param name="x">Its place along the field.</param>
    /// <param name="y">Its place in the depth of the field.</param>
    /// <param name="kind">Its template, such as <see cref="Sword"/>.</param>
    /// <param name="numbers">Changes its numbers, which are those of the template.</param>
    public Tov_Soldier Add(Tov_SideLayer side, float x, float y = 0, int kind = Sword, Action<Tov_UnitStatus>? numbers = null)
    {
        Tov_Soldier soldier = Make(side, $"P_{side}", x, y, kind, numbers);
        Units.AddUnit(soldier.Node, BattleContent.IsHero(kind));
        return soldier;
    }

    /// <summary>Makes a unit of a group that joins the battle later.</summary>
    public Tov_Soldier Prepare(string group, float x, int kind = Sword, Tov_SideLayer side = Tov_SideLayer.Enemy)
    {
        Tov_Soldier soldier = Make(side, group, x, 0, kind, null);
        soldier.Node.SetActive(false);
        return soldier;
    }

    /// <summary>Replaces the camera that sees everything by one that follows the battle.</summary>
    public Tov_CameraControl UseCamera()
    {
        Stage.Screen.MainCamera!.Node.Destroy();
        Tov_CameraControl rig = Conductor.camControl = Conductor.Node.AddChild("Rig").Add<Tov_CameraControl>();
        rig.focus = Units.focus;
        rig.Node.AddChild("Camera").Add<Camera>();
        Stage.RunFrame();
        return rig;
    }

    /// <summary>Gives the battle a field of some width around 0. Without one it has no edges.</summary>
    public Tov_Map UseField(float width)
    {
        Node node = Stage.Create("Map");
        Tov_Map map = Conductor.sceneMap = node.Add<Tov_Map>();
        map.pointsRoot = node.AddChild("Points");
        map.playerRoot = node.AddChild("Player");
        map.enemyRoot = node.AddChild("Enemy");
        map.background = node.Add<Tov_Map_Background>();
        map.background.groundExtents = new Vector2(width / 2, 5);
        return map;
    }

    /// <summary>Lets all units look for enemies.</summary>
    public void Fight()
    {
        foreach (Tov_Soldier soldier in (Tov_Soldier[])[.. Units.GetUnits(Tov_SideLayer.Player), .. Units.GetUnits(Tov_SideLayer.Enemy)])
        {
            soldier.sfsm.SetCurState("Idle");
        }
    }

    public void Dispose() => Stage.Dispose();

    private Tov_Soldier Make(Tov_SideLayer side, string group, float x, float y, int kind, Action<Tov_UnitStatus>? numbers)
    {
        Node node = Tov_AssetLoader.Instance.InstantiateFromFile(BattleContent.IsHero(kind) ? "hero" : "soldier", $"{kind}")!;
        node.Position = new Vector2(x, y);
        Tov_Soldier soldier = node.Get<Tov_Soldier>()!;
        soldier.JoinSide(side);
        soldier.SetSoldier();
        numbers?.Invoke(soldier.status);
        numbers?.Invoke(soldier.originalStatus);
        Units.AddUnitInGroup(group, node);
        return soldier;
    }
}
