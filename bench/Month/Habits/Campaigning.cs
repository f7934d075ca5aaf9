using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Month;

/// <summary>Goes on with the campaign until a stage has beaten it twice in one visit, and then repeats the latest one that it has won with ease.</summary>
internal sealed class Campaigning(Visit visit) : Habit(visit)
{
    private const int Tries = 2;

    /// <summary>With so many stars at most one hero has fallen.</summary>
    private const int EasyStars = 2;

    /// <summary>After so many battles the player goes home to spend what they brought.</summary>
    private const int BattlesInARow = 9;

    private readonly Dictionary<int, int> defeats = [];

    /// <summary>False when the tickets or the visit's time have run out.</summary>
    public bool CanGoOn => Visit.HasTime && Player.ticket >= Data.GetScenarioData(NextStage / Tov_Data.StagesInChapter, NextStage)!.ticket;

    /// <summary>Counted from 0.</summary>
    private int NextStage
    {
        get
        {
            Tov_ScenarioInfo campaign = Player.scenarioManager.scenarioInfos;
            return campaign.openStage < campaign.maxStageNum && defeats.GetValueOrDefault(campaign.openStage) < Tries
                ? campaign.openStage
                : Math.Max(0, Array.FindLastIndex(campaign.stageInfos, stage => stage.clearStar >= EasyStars && !defeats.ContainsKey(stage.stageNumber)));
        }
    }

    public override void Follow()
    {
        for (int fought = 0; fought < BattlesInARow && CanGoOn; fought++)
        {
            Tov_MapMenuUI map = Ways.FromWorld<Tov_MapMenuUI>("setOff");
            OpenStarBox(map);
            int stage = NextStage;
            Ways.Arrange(Choose(map, stage).editor, Company.Squad);
            if (!Fight("start"))
            {
                defeats[stage] = defeats.GetValueOrDefault(stage) + 1;
            }
        }
    }

    private void OpenStarBox(Tov_MapMenuUI map)
    {
        Hands.Await("the map", () => map.bLoadScenario);
        if (map.redMark.ActiveSelf)
        {
            Hands.Tap(map.starRewardCount.Node);
        }
    }

    private Tov_Popup_ScenarioSlot Choose(Tov_MapMenuUI map, int stage)
    {
        (int chapter, int place) = Math.DivRem(stage, Tov_Data.StagesInChapter);
        Hands.TapUntil(
            $"stage {stage + 1}",
            () => map.bScroll || map.chapterUI[map.curChapter].moveShip ? null : WayTo(map, chapter, place),
            () => Hands.Stage.Find<Tov_Popup_ScenarioSlot>() != null);
        return Hands.Popup<Tov_Popup_ScenarioSlot>();
    }

    /// <summary>The stage itself when the map shows its chapter, and otherwise the arrow that leads there.</summary>
    private static Node? WayTo(Tov_MapMenuUI map, int chapter, int place) => chapter.CompareTo(map.curChapter) switch
    {
        0 => map.chapterUI[chapter].stages.ElementAtOrDefault(place)?.Node,
        > 0 => map.nextButton.Node,
        _ => map.prevButton.Node,
    };
}
