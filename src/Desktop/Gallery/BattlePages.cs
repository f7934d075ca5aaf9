using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The campaign's first stage, from its beginning to its results.</summary>
internal sealed class BattlePages : PageFamily
{
    /// <summary>The hero who falls last. A result names this one by its id, and the squad by keys.</summary>
    private const int Cinder = 1001;

    /// <summary>A reward with a long name: "Equipment box A to S".</summary>
    private const int LongNamed = (int)Tov_Property.EquipCoupon_AS;

    /// <summary>The inventory keys that the squad of a <see cref="BattleTrial"/> has.</summary>
    private static readonly int[] Squad = [1000, 1001, 1002, 1003, 1004];

    /// <summary>The seconds until the fight is under way.</summary>
    private const float Begins = 4;

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("battle-ready", seconds: -2.8f),
        Page("battle"),
        Page("battle-pause", static ui => ui.PauseGame()),
        Page("battle-boss", static ui => ui.SetBossAlarm(true)),
        Page("battle-lost", static ui => End(ui, new Tov_ResultInfo { heros = Squad, lastHero = Cinder }), seconds: 2),
        Page("battle-won", static ui => End(ui, FirstVictory), seconds: 5),
        Page("battle-won-levels", static ui => End(ui, LevelsGained), seconds: 3),
        new SamplePage("popup-stronger", ShowAdvice),
    ];

    /// <summary>The result of a first victory, which has much to show.</summary>
    private static Tov_ResultInfo FirstVictory => new()
    {
        clear = true,
        star = 2,
        heros = Squad,
        userLevel = 2,
        userExp = 60,
        getExp = 60,
        getGold = 12345,
        inGameGold = 440,
        getHeroExp = 40,
        getGuildPoint = 3,
        rewardType = LongNamed,
        rewardCount = 1,
        getItems = new()
        {
            [(int)Tov_Property.Upgrade_1] = 25,
            [(int)Tov_Property.Upgrade_2] = 3,
            [(int)Tov_Property.Promotion_1] = 2,
            [(int)Tov_Property.Upgrade_3] = 1,
            [(int)Tov_Property.Upgrade_4] = 12,
            [ItemData.PaperLantern] = 5,
        },
    };

    /// <summary>A later victory by four heroes, which brings no first reward. The picture is taken while their new levels are celebrated.</summary>
    private static Tov_ResultInfo LevelsGained => new()
    {
        clear = true,
        star = 2,
        heros = Squad[..4],
        userLevel = 4,
        userExp = 80,
        getExp = 60,
        getGold = 2400,
        getHeroExp = 40,
        getGuildPoint = 6,
        getItems = new()
        {
            [(int)Tov_Property.Upgrade_1] = 12,
            [(int)Tov_Property.Promotion_1] = 1,
            [(int)Tov_Property.Upgrade_4] = 2,
            [(int)Tov_Property.Upgrade_2] = 2,
            [ItemData.PaperLantern] = 5,
            [(int)Tov_Property.Upgrade_3] = 4,
        },
    };

    /// <param name="name">File name of its pictures.</param>
    /// <param name="open">What happens once the fight is under way.</param>
    /// <param name="seconds">From then to the picture. Below 0 the picture shows how the battle begins.</param>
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
        stage.Create("Camera").Add<Camera>();
        Popups.Open<Tov_Popup_GameOver>();
    }
}
