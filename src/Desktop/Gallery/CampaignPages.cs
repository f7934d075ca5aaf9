using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The map of the campaign with a player in the middle of it.</summary>
internal abstract class MapPage(string name, int cleared, int played) : GalleryPage
{
    public override string Name => name;

    public override float Settles => 1.5f;

    public override void Show(Stage stage)
    {
        var sample = new CampaignSample { Cleared = cleared, Played = played };
        sample.FillPlayer();
        Tov_UserInfo.Instance.missionManager.SetGuideMission(cleared == 0 ? 1 : 31);
        Tov_UserInfo.Instance.scenarioManager.scenarioInfos.openChapter = cleared / 8;
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "MenuScene");
        Tov_MainUI ui = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "MenuUI")!.Get<Tov_MainUI>()!;
        ui.startType = Tov_MenuType.ScenarioMap;
        ui.Init();
        var map = (Tov_MapMenuUI)ui.curMenu!;
        map.EndScenarioInfo(sample.Stages());
        Open(map);
    }

    protected virtual void Open(Tov_MapMenuUI map)
    {
    }
}

internal sealed class MapGalleryPage() : MapPage("map", 38, 38);

/// <summary>What the first player sees.</summary>
internal sealed class FirstMapGalleryPage() : MapPage("map-first", 0, 0);

/// <summary>First a banner, in the last picture the feast for a mended land.</summary>
internal sealed class NewsGalleryPage() : MapPage("map-news", 112, 110)
{
    protected override void Open(Tov_MapMenuUI map)
    {
        map.ViewBanner(0);
        map.After(3.1f, () =>
        {
            map.chapterClear.Get<Tov_ChapterClearEffect>()!.SetChpaterClear(15);
            map.chapterClear.SetActive(true);
        });
    }
}

internal sealed class SquadGalleryPage() : MapPage("squad", 39, 36)
{
    protected override void Open(Tov_MapMenuUI map) => map.chapterUI[map.curChapter].SelectStage(7);
}

internal sealed class StoryGalleryPage : GalleryPage
{
    public override string Name => "story";

    public override void Show(Stage stage)
    {
        new CampaignSample().FillPlayer();
        Tov_AssetLoader.Instance.InstantiateFromFile("rice-terraces", "stage-1");
        Node camera = stage.Create("Camera");
        camera.LocalPosition = new System.Numerics.Vector2(40, 0);
        camera.Add<Camera>().Size = 5.7f;

        Tov_UserInfo.Instance.tutorialLevel = 0;
        var story = new Tov_StageStoryManager();
        story.StoryCheck(7);
        story.StoryBegin(0);
        story.NextStep();
        story.NextStep();
    }
}
