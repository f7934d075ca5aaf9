using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Month;

/// <summary>
/// Goes on with the campaign until the player has lost a stage twice in one visit, and then repeats the latest stage that the player has won with
/// ease.
/// </summary>
internal sealed class Campaigning(Visit visit) : Habit(visit)
{
    /// <summary>The number of defeats after which the next stage is left alone for the rest of the visit. One that is repeated is left after the first.</summary>
    private const int Tries = 2;

    /// <summary>The least stars of an easy victory. With them at most one hero has fallen.</summary>
    private const int EasyStars = 2;

    /// <summary>The number of battles after which the player goes home to spend what they have brought.</summary>
    private const int BattlesInARow = 9;

    /// <summary>The numbers of defeats in this visit, by stage.</summary>
    private readonly Dictionary<int, int> defeats = [];

    /// <summary>Whether there are still time and tickets for another battle.</summary>
    public bool CanGoOn => Visit.HasTime && Player.ticket >= Data.GetScenarioData(NextStage / Tov_Data.StagesInChapter, NextStage)!.ticket;

    /// <summary>The stage that the player fights next, counted from 0.</summary>
    private int NextStage
    {
        get
        {
            Tov_ScenarioInfo campaign = Player.scenarioManager.scenarioInfos;
            if (campaign.openStage < campaign.maxStageNum && defeats.GetValueOrDefault(campaign.openStage) < Tries)
            {
                return campaign.openStage;
            }

            // On the first day there may be none yet, and then the first stage is repeated.
            int easy = Array.FindLastIndex(
                campaign.stageInfos, stage => stage.clearStar >= EasyStars && !defeats.ContainsKey(stage.stageNumber));
            return Math.Max(0, easy);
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
