using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A conductor for the campaign alone, which chooses its music by the stage. Reserved: no scene carries it, since the campaign runs on
/// <see cref="Tov_SceneController"/> like every other mode. It stays as the one full example of a conductor that is made for a single mode.
/// </summary>
public sealed class Tov_ScenarioSceneController : SceneController<Tov_ScenarioSceneController>
{
    private const int StagesPerBossTune = 10;

    /// <summary>The tune of every tenth stage. The others take one of <c>battleBgm</c> by chance.</summary>
    public string bossBgm = "bg06";

    public Tov_ScenarioSceneController() => battleBgm = ["bg03", "bg04", "bg05"];

    public override void Init()
    {
        sceneGameType = Tov_SceneGameType.Scenario;
        bool isBossStage = (Tov_UserInfo.Instance.scenarioManager.CurSelectStage + 1) % StagesPerBossTune == 0;
        string tune = isBossStage ? bossBgm : battleBgm[Chance.Whole(0, battleBgm.Length)];
        battleClip = Tov_AssetLoader.Instance.GetAssetFromFile<SoundClip>("sound", tune);

        // This sets how likely beaten heroes drop each thing in the chapter.
        WeighHeroDrops();
        base.Init();
    }

    public override void SetGameUI()
    {
        gameUI ??= Tov_AssetLoader.Instance.InstantiateFromFile("interface", "ScenarioUI")?.Get<Tov_GameUI>();
        base.SetGameUI();
    }

    public override void Begin() => StartRoutine(GameStart());

    /// <summary>Clears the field and asks the server for another battle.</summary>
    public override void ClearScene()
    {
        Tov_ItemManager.Instance.ClearAll();
        base.ClearScene();
        StartRoutine(Restart());
    }

    public override void Pause(bool bPause)
    {
        float speed = bAutoSpeed ? Tov_GameScene.FastSpeed : 1;
        Stage.Clock.Scale = bPause ? 0 : speed;
    }

    public override void GameEnd()
    {
        // A stage that repeats itself can darken the screen to save power. That ends with it.
        Stage.Preferences.Set(PreferenceKey.PowerSaver, 0);
        Tov_GameManager.Instance.SetMainScene((int)Tov_MenuType.ScenarioMap);
    }

    protected override IEnumerator<Wait> DelayEnd(bool success, Node? boss)
    {
        TellGuideOfEnd();
        return base.DelayEnd(success, boss);
    }
}
