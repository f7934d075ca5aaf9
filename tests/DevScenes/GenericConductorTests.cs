using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.DevScenes;

/// <summary>
/// The conductor <see cref="SceneController{T}"/>, on which the developers' test battle is built, and <see cref="Tov_ScenarioSceneController"/>, an example of
/// one for the campaign that no scene has at present. Only the second one knows the faster speed.
/// </summary>
public sealed class GenericConductorTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { ContentFolder = Playing.Content, Seed = 1 });
    private readonly List<string> steps = [];

    public void Dispose() => stage.Dispose();

    [Fact]
    public void The_base_conductor_is_the_one_that_units_find_and_begins_at_once()
    {
        Plain conductor = Plain.Instance;
        conductor.gameScene = new Rules(conductor, steps);
        conductor.sceneGameType = Tov_SceneGameType.Scenario;
        conductor.bAutoSpeed = true;

        conductor.Init();
        conductor.Pause(false);

        Assert.Same(conductor, Tov_SceneController.Instance);
        Assert.Equal(["Load", "Init", "GameStart"], steps);
        Assert.Equal((true, 1f), (conductor.bInit, stage.Clock.Scale));
    }

    /// <summary>Every tenth stage has a tune of its own, and the others have one of three.</summary>
    [Theory]
    [InlineData(9, "^bg0[345]$")]
    [InlineData(10, "^bg06$")]
    public void The_campaigns_conductor_chooses_the_music_and_begins_once_after_its_wait(int number, string music)
    {
        Tov_UserInfo.Instance.Init();
        Tov_UserInfo.Instance.scenarioManager.CurSelectStage = number - 1;
        Tov_ScenarioSceneController conductor = Tov_ScenarioSceneController.Instance;
        conductor.gameScene = new Rules(conductor, steps);
        conductor.gameUI = stage.Create("Screen").Add<Tov_GameUI>();
        conductor.bAutoSpeed = true;

        conductor.Init();
        Assert.Equal(["Load", "Init"], steps);
        stage.RunSeconds(1.5f);
        conductor.Pause(false);

        Assert.Equal(["Load", "Init", "GameStart"], steps);
        Assert.Matches(music, conductor.battleClip!.Name);
        Assert.Equal(Tov_GameScene.FastSpeed, stage.Clock.Scale);
    }

    private sealed class Plain : SceneController<Plain>;

    private sealed class Rules(Tov_SceneController controller, List<string> steps) : Tov_GameScene(controller)
    {
        public override Node? Load()
        {
            steps.Add(nameof(Load));
            return null;
        }

        public override void Init() => steps.Add(nameof(Init));

        public override void Ready() => steps.Add(nameof(Ready));

        public override void GameStart() => steps.Add(nameof(GameStart));
    }
}
