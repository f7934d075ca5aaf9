using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The first stage a few seconds after its beginning.</summary>
internal abstract class BattlePage(string name, float settles = 1) : GalleryPage
{
    private const float Begins = 4;

    public override string Name => name;

    public override float Settles => Begins + settles;

    public override void Show(Stage stage)
    {
        new BattleTrial { Auto = false }.Begin();
        Tov_GameManager.Instance.After(Begins, () => Open((Tov_ScenarioUI)Tov_SceneController.Instance.gameUI!));
    }

    protected virtual void Open(Tov_ScenarioUI ui)
    {
    }
}

internal sealed class FightGalleryPage() : BattlePage("battle");

internal sealed class PauseGalleryPage() : BattlePage("battle-pause")
{
    protected override void Open(Tov_ScenarioUI ui) => ui.PauseGame();
}

internal abstract class ResultPage(string name, float settles, Tov_ResultInfo result) : BattlePage(name, settles)
{
    protected override void Open(Tov_ScenarioUI ui)
    {
        Tov_SceneController.Instance.EndScene(result.clear);
        ui.GameEnd(result);
    }
}

internal sealed class LostGalleryPage() : ResultPage("battle-lost", 1, new Tov_ResultInfo());

/// <summary>A first victory with much to show.</summary>
internal sealed class WonGalleryPage() : ResultPage(
    "battle-won",
    5,
    new Tov_ResultInfo
    {
        clear = true,
        star = 2,
        heros = [1000, 1001, 1002, 1003, 1004],
        userLevel = 2,
        userExp = 60,
        getExp = 60,
        getGold = 12345,
        getHeroExp = 40,
        getGuildPoint = 3,
        rewardType = 2,
        rewardCount = 100,
        getItems = new() { [101] = 25, [102] = 3, [106] = 2, [103] = 1, [104] = 12, [400] = 5 },
    });

internal sealed class StrongerGalleryPage : GalleryPage
{
    public override string Name => "popup-stronger";

    public override void Show(Stage stage)
    {
        Tov_AssetLoader.Instance.InstantiateFromFile("rice-terraces", "stage-1");
        stage.Create("Camera").Add<Camera>().Size = 5.7f;
        Popups.Open<Tov_Popup_GameOver>();
    }
}

internal sealed class BossGalleryPage() : BattlePage("battle-boss")
{
    protected override void Open(Tov_ScenarioUI ui) => ui.SetBossAlarm(true);
}

internal sealed class ReadyGalleryPage() : BattlePage("battle-ready", -2.8f);
