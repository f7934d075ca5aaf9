using System.Diagnostics;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>The longest frame while something opens for the first time in a run, with all that has to be read and prepared for it.</summary>
internal static class MenuMeasurements
{
    public static readonly Measurement[] All =
    [
        new("the map's first opening, longest frame", 50, "ms", true, static () => Opening(static _ => { })),
        new("a stage's first opening, longest frame", 50, "ms", true, static () => Opening(static map => map.chapterUI[map.curChapter].SelectStage(0))),
    ];

    /// <param name="next">What is opened on the map, and measured in its place.</param>
    private static double Opening(Action<Tov_MapMenuUI> next)
    {
        using Stage stage = BenchStage.Open();
        new Tov_Language().SetLanguage("English", 0);
        var sample = new CampaignSample { Played = 36 };
        sample.FillPlayer();
        Tov_AssetLoader.Instance.InstantiateFromFile("scenes", "MenuScene");
        Tov_MainUI ui = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "MenuUI")!.Get<Tov_MainUI>()!;
        ui.startType = Tov_MenuType.Lobby;
        ui.Init();
        stage.RunSeconds(1);

        double map = Longest(stage, () => ui.ChangeMenu(Tov_MenuType.ScenarioMap, 0));
        var menu = (Tov_MapMenuUI)ui.curMenu!;
        menu.netStageList = new Tov_NetStageList { resultInfo = sample.Stages() };
        map = Math.Max(map, Longest(stage, () => menu.EndScenarioInfo(true)));
        double popup = Longest(stage, () => next(menu));
        return menu.chapterUI[menu.curChapter].scenarioSlotPopup.Exists() ? popup : map;
    }

    /// <param name="stage">What plays.</param>
    /// <param name="touch">Belongs to the first frame.</param>
    private static double Longest(Stage stage, Action touch)
    {
        double longest = 0;
        for (int frame = 0; frame < 120; frame++)
        {
            stage.Outside.Wait();
            long start = Stopwatch.GetTimestamp();
            if (frame == 0)
            {
                touch();
            }

            stage.RunFrame();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        return longest;
    }
}
