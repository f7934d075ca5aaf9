using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The campaign's first stage.</summary>
internal sealed class BattlePages : PageFamily
{
    /// <summary>The seconds until the fight is under way.</summary>
    private const float Begins = 4;

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("battle-ready", seconds: -2.8f),
        Page("battle"),
        Page("battle-pause", static ui => ui.PauseGame()),
        Page("battle-boss", static ui => ui.SetBossAlarm(true)),
        Page("battle-lost", static ui => End(ui, new Tov_ResultInfo { heros = [1000, 1001, 1002, 1003, 1004], lastHero = 1001 }), seconds: 2),
        Page("battle-won", static ui => End(ui, FirstVictory), seconds: 5),
        Page("battle-won-levels", static ui => End(ui, LevelsGained), seconds: 3.4f),
        new SamplePage("popup-stronger", ShowAdvice),
    ];

    /// <summary>The result of a first victory, which has much to show.</summary>
    private static Tov_ResultInfo FirstVictory => new()
    {
        clear = true,
        star = 2,
        heros = [1000, 1001, 1002, 1003, 1004],
        userLevel = 2,
        userExp = 60,
        getExp = 60,
        getGold = 12345,
        inGameGold = 440,
        getHeroExp = 40,
        getGuildPoint = 3,
        rewardType = 2,
        rewardCount = 100,
        getItems = new() { [101] = 25, [102] = 3, [106] = 2, [103] = 1, [104] = 12, [400] = 5 },
    };

    /// <summary>A victory after which four heroes rise a level.</summary>
    private static Tov_ResultInfo LevelsGained => new()
    {
        clear = true,
        star = 3,
        heros = [1000, 1001, 1002, 1003],
        userLevel = 4,
        userExp = 80,
        getExp = 60,
        getGold = 2400,
        getHeroExp = 40,
        rewardType = 2,
        rewardCount = 100,
        getItems = new() { [101] = 12, [106] = 1, [104] = 2, [103] = 4 },
    };

    /// <param name="name">File name of its pictures.</param>
    /// <param name="open">What happens once the fight is under way.</param>
    /// <param name="seconds">From then to the picture.</param>
    private static SamplePage Page(string name, Action<Tov_ScenarioUI>? open = null, float seconds = 1) => new(name, _ =>
    {
        new BattleTrial { Auto = false }.Begin();
        Tov_GameManager.Instance.After(Begins, () => open?.Invoke((Tov_ScenarioUI)Tov_SceneController.Instance.gameUI!));
    })
    {
        Seconds = Begins + seconds,
    };

    private static void End(Tov_ScenarioUI ui, Tov_ResultInfo result)
    {
        Tov_SceneController.Instance.EndScene(result.clear);
        ui.GameEnd(result);
    }

    private static void ShowAdvice(Stage stage)
    {
        Tov_AssetLoader.Instance.InstantiateFromFile("rice-terraces", "stage-1");
        stage.Create("Camera").Add<Camera>().Size = 5.7f;
        Popups.Open<Tov_Popup_GameOver>();
    }
}
