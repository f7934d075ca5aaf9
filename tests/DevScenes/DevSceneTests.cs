using System.Numerics;
using Hollin.TovRPG;
using Hollin.TovRPG.DevScenes;
using Stagecraft;
using Xunit;

namespace Tests.DevScenes;

/// <summary>Opens each developer scene as the command line does, presses its keys and sees it do its thing.</summary>
public sealed class DevSceneTests
{
    private static readonly Dictionary<string, Action<GameRun>> Tries = new()
    {
        ["units"] = static game => SidesMeetAfter(game.Stage, "S"),
        ["states"] = static game => SidesMeetAfter(game.Stage, "Space"),
        ["battle"] = TryBattle,
        ["health"] = TryHealth,
        ["animation"] = static game => TryAnimation(game.Stage),
        ["camera"] = static game => TryCamera(game.Stage),
        ["path"] = static game => TryPath(game.Stage.Find<PathTest>()!),
        ["prototype"] = static game => TryPrototype(game.Stage),
        ["chat"] = static game => TryChat(game),
        ["inspector"] = TryInspector,
    };

    public static TheoryData<string> Names => [.. DevScene.All.Select(static scene => scene.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task A_scene_does_its_thing(string name)
    {
        await using GameRun game = GameRun.Grown(1);
        DevScene.Named(name).Open();
        game.Play("""
            wait Caption
            sleep 0.5
            """);
        Tries[name](game);
    }

    private static void Press(Stage stage, string key, int frames = 2)
    {
        stage.Input.Keys.Add(key);
        stage.RunSeconds(frames * Clock.FrameTime);
        stage.Input.Keys.Remove(key);
    }

    private static void SidesMeetAfter(Stage stage, string key)
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        float EnemyHealth() => units.GetUnits(Tov_SideLayer.Enemy).Sum(static unit => unit.status.health);

        // The player has two heroes, and the enemy only soldiers. Until the key is pressed nobody fights.
        float full = EnemyHealth();
        stage.RunSeconds(5);
        Assert.Equal((2, 0, full), (units.PlayerHeroCount, units.EnemyHeroCount, EnemyHealth()));

        Press(stage, key);
        Assert.True(stage.RunUntil(() => EnemyHealth() < full, frames: 600));
    }

    private static void TryBattle(GameRun game)
    {
        game.Play("""
            gone exit
            tap start
            sleep 1
            tap clear
            sleep 3
            gone exit
            """);
        Assert.Empty(Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player));

        game.Play("""
            tap start
            sleep 1
            tap skill
            """);
        Tov_Soldier_Hero caster = game.Stage.Find<SkillButton>()!.hero!;
        Assert.True(caster.isSkill);
        Assert.True(game.Stage.RunUntil(() => !caster.castSkill, frames: 600));

        // The battle also ends if both heroes fall at the same moment.
        foreach (Tov_SideLayer side in (Tov_SideLayer[])[Tov_SideLayer.Player, Tov_SideLayer.Enemy])
        {
            Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.HERO).Single().GetDamage(float.MaxValue);
        }

        game.Play("""
            wait exit 10
            tap exit
            wait MenuUI
            """);
    }

    private static void TryHealth(GameRun game)
    {
        List<Tov_Test_Soldier> units = game.Stage.Find<Tov_Test_Soldier>()!.Node.Root.GetAllBelow<Tov_Test_Soldier>();
        units.ForEach(static unit => unit.status.health = 10);

        game.Play("""
            tap hitLeft
            tap hitRight
            sleep 0.1
            """);

        // The left unit has half a point left, which is shown without the fraction. The right one has died, and its label has gone with it.
        Assert.Equal("0", units[0].hpUI!.Get<Text>()!.Value);
        Assert.Equal([true, true, false, false], [units[0].Exists(), units[0].hpUI.Exists(), units[1].Exists(), units[1].hpUI.Exists()]);
    }

    private static void TryAnimation(Stage stage)
    {
        Assert.EndsWith("\nCinder\nHERO", CharacterTesterUI.Instance.characterInfo.Value, StringComparison.Ordinal);
        Animator model = stage.Find<CharacterTester>()!.soldier.anim;
        foreach ((string key, string clip) in new[] { ("W", "walk"), ("R", "run"), ("A", "attack"), ("S", "skill") })
        {
            Press(stage, key, frames: 10);
            Assert.StartsWith(clip, model.State, StringComparison.Ordinal);
            Assert.True(stage.RunUntil(() => model.IsInState("idle"), frames: 600), $"{clip} doesn't end.");
        }
    }

    private static void TryCamera(Stage stage)
    {
        // The camera doesn't follow yet, since its aim is a hundredth nearer than the threshold.
        CameraControllTest camera = stage.Find<CameraControllTest>()!;
        camera.focus.Position = new Vector2(camera.moveThreshold - camera.targetDeltaX - 0.01f, 0);
        stage.RunSeconds(0.5f);
        Assert.Equal(Vector2.Zero, camera.Node.Position);

        // The focus goes where the player touches, and the camera follows and stops a tenth before its aim.
        const float Touched = 5;
        stage.Input.PointerDown(Camera.Main!.WorldToScreen(new Vector2(Touched, -3)));
        stage.RunFrame();
        stage.Input.PointerUp(stage.Input.Pointer);
        stage.RunSeconds(0.1f);
        Assert.True(stage.RunUntil(() => !camera.camMove, frames: 120 * 60));
        Assert.Equal(0.1f, Touched + camera.targetDeltaX - camera.Node.Position.X, 0.01f);
    }

    private static void TryPath(PathTest test)
    {
        Assert.Superset(new HashSet<(int, int)> { (0, 0), (20, 11) }, test.grid.Blocked);

        // In the scene's template two rows of rocks stand between the ends, so the way is longer than the 15 cells from one to the other.
        Assert.Equal(((3, 5), (17, 5), 19), (test.path[0], test.path[^1], test.path.Count));
        Assert.DoesNotContain(test.path, test.grid.Blocked.Contains);
        Assert.Empty(test.grid.FindPath((3, 5), (0, 0)));
    }

    private static void TryPrototype(Stage stage)
    {
        Animator soldier = stage.Find<Soldier>()!.animator;
        stage.RunUntil(() => soldier.State.StartsWith("attack", StringComparison.Ordinal), frames: 600);
        Assert.StartsWith("attack", soldier.State, StringComparison.Ordinal);
    }

    private static void TryChat(GameRun game)
    {
        game.Stage.RunUntilReally(() => game.Stage.Find<TestCode>()!.state.Value.EndsWith("channel 1", StringComparison.Ordinal));
        game.Play("tap Chat");
    }

    private static void TryInspector(GameRun game)
    {
        game.Play("""
            tap get
            sleep 0.1
            """);
        string shown = game.Stage.Find<InspectorPanel>()!.text.Value;

        // The sprite, its colour, the skill and the size of its collider, as the scene's template gives them.
        string[] parts = ["soldier_a000, marked Green", "1.00 0.82 0.63", "skill_5001, marked DiamondRed", "4.0 by 1.0"];
        Assert.All(parts, part => Assert.Contains(part, shown, StringComparison.Ordinal));
    }
}
