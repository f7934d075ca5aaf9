using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The map of the campaign with a player somewhere on it, and a story.</summary>
internal sealed class CampaignPages : PageFamily
{
    /// <summary>Guide missions that suit how far the player is.</summary>
    private const int WinStage2 = 1, WinStage42 = 31, LastGuideMission = 70;

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("map-first", cleared: 0, played: 0),
        Page("map", cleared: 39, played: 39),
        Page("map-banner", cleared: 112, played: 110, ShowAllNews),
        Page("map-new-land", cleared: 112, played: 110, CelebrateNewLand),
        Page("squad", cleared: 39, played: 36, static map => map.chapterUI[map.curChapter].SelectStage(stage: 7)),

        // By then the squad stands on the field, and the first line is written.
        new SamplePage("story", static _ => new BattleTrial { Stage = 8, Story = true, Auto = false }.Begin()) { Seconds = 7 },
    ];

    private static SamplePage Page(string name, int cleared, int played, Action<Tov_MapMenuUI>? open = null) => new(name, _ =>
    {
        var sample = new CampaignSample { Cleared = cleared, Played = played };
        sample.FillPlayer();
        Tov_UserInfo.Instance.missionManager.SetGuideMission(cleared switch { 0 => WinStage2, < 42 => WinStage42, _ => LastGuideMission });
        Tov_UserInfo.Instance.scenarioManager.scenarioInfos.openChapter = cleared / Tov_Data.StagesInChapter;
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "MenuScene");
        Tov_MainUI ui = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "MenuUI")!.Get<Tov_MainUI>()!;
        ui.startType = Tov_MenuType.ScenarioMap;
        ui.Init();
        var map = (Tov_MapMenuUI)ui.curMenu!;
        map.EndScenarioInfo(sample.Stages());
        map.guideMissionPanel.SetMissionInfo();
        open?.Invoke(map);
    })
    {
        // By then the airship has reached the next stage.
        Seconds = 3,
    };

    private static void ShowAllNews(Tov_MapMenuUI map)
    {
        map.ViewBanner(Tov_MapMenuUI.Expeditions);
        map.ViewBanner(Tov_MapMenuUI.Missions);
    }

    /// <summary>Shows the feast for the land that opens once the last stage of the one before is cleared.</summary>
    private static void CelebrateNewLand(Tov_MapMenuUI map)
    {
        map.chapterClear.Get<Tov_ChapterClearEffect>()!.SetChpaterClear(chapter: 15);
        map.chapterClear.SetActive(true);
    }
}
