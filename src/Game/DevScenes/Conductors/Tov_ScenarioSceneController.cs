using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A conductor for the campaign alone. No scene carries it: the campaign runs on <see cref="Tov_SceneController"/> like every other mode.</summary>
public sealed class Tov_ScenarioSceneController : SceneController<Tov_ScenarioSceneController>
{
    private const int StagesPerBossTune = 10;

    public string bossBgm = "bg06";

    public Tov_ScenarioSceneController() => battleBgm = ["bg03", "bg04", "bg05"];

    public override void Init()
    {
        sceneGameType = Tov_SceneGameType.Scenario;
        bool isBossStage = (Tov_UserInfo.Instance.scenarioManager.CurSelectStage + 1) % StagesPerBossTune == 0;
        battleClip = Tov_AssetLoader.Instance.GetAssetFromFile<SoundClip>("sound", isBossStage ? bossBgm : battleBgm[Chance.Whole(0, battleBgm.Length)]);
        WeighHeroDrops();
        base.Init();
    }

    public override void SetGameUI()
    {
        gameUI ??= Tov_AssetLoader.Instance.InstantiateFromFile("interface", "ScenarioUI")?.Get<Tov_GameUI>();
        base.SetGameUI();
    }

    public override void Begin() => StartRoutine(GameStart());

    public override void ClearScene()
    {
        Tov_ItemManager.Instance.ClearAll();
        base.ClearScene();
        StartRoutine(Restart());
    }

    public override void Pause(bool bPause) => Stage.Clock.Scale = bPause ? 0 : bAutoSpeed ? 1.5f : 1;

    public override void GameEnd()
    {
        Stage.Preferences.Set(PreferenceKey.PowerSaver, 0);
        Tov_GameManager.Instance.SetMainScene((int)Tov_MenuType.ScenarioMap);
    }

    protected override IEnumerator<Wait> DelayEnd(bool success, Node? boss)
    {
        TellGuideOfEnd();
        return base.DelayEnd(success, boss);
    }
}
