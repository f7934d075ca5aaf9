using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The menu of expeditions: a row for each chapter of the campaign.</summary>
public sealed class Tov_ExplorationUI : Tov_MenuUI
{
    /// <summary>The only sheet of the table of expeditions.</summary>
    private const int Sheet = 0;

    public Text squadCount;

    /// <summary>Its cells are <see cref="Tov_Popup_ExplorationItem"/>.</summary>
    public CellList explorationItem;

    /// <summary>Explains the mode at the first visit.</summary>
    public Node contentsUnlock;

    /// <summary>The expeditions of each chapter, from the shortest to the longest.</summary>
    [State]
    public Dictionary<int, ExploreData.Param[]> exploreData = [];

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        exploreData = Tov_Data.Instance.GetExploreData(Sheet)
            .GroupBy(static row => row.chapter)
            .ToDictionary(static rows => rows.Key, static rows => rows.ToArray());
        contentsUnlock.SetActive(false);
        CountExplore();
        GetScenarioInfo();
    }

    /// <summary>
    /// Asks how far the player is in the campaign, which unlocks the chapters here, and then for the expeditions. If either answer doesn't come, the rows
    /// show what the client knows.
    /// </summary>
    public void GetScenarioInfo() => this.Ask(
        new Tov_NetStageList(),
        apply: EndScenarioInfo,
        show: _ => RequestExploreInfo(),
        failed: _ => RequestExploreInfo(),
        quiet: true);

    /// <summary>Takes over the campaign's progress. The stage that is chosen on its map stays chosen.</summary>
    public static void EndScenarioInfo(Tov_NetStageList.ResultInfo answer) => Player.scenarioManager.SetStageList(answer, chooseLastPlayed: false);

    public void RequestExploreInfo() => this.Ask(
        new Tov_NetExploreInfo(),
        apply: ResultExploreInfo,
        show: _ => SetExploreInfo(),
        failed: _ => SetExploreInfo(),
        quiet: true);

    public static void ResultExploreInfo(Tov_NetExploreInfo.ResultInfo answer) => Player.exploreManager.ResetInfo(answer.explore_list);

    /// <summary>Lists all expeditions, and scrolls to the first one that the player comes for.</summary>
    public void SetExploreInfo()
    {
        CountExplore();
        explorationItem.Show(exploreData.Keys, (Tov_Popup_ExplorationItem row, int chapter) =>
        {
            row.actionExplore = CountExplore;
            row.SetInfo(chapter, exploreData[chapter]);
        });

        // A reward that waits far down the list would be overlooked. Without any, the player looks after those who are away, or sends a team off again.
        IEnumerable<Tov_ExploreInfo> used = Player.exploreManager.exploreInfos
            .Where(static info => info.HasSetOut || Array.Exists(info.Heroes, static hero => hero != null));
        Tov_ExploreInfo? first = used.MinBy(info => (!info.IsBack(Stage.Clock.Now), !info.HasSetOut, info.chapter));
        if (first != null)
        {
            explorationItem.ScrollTo(first.chapter - 1);
        }

        // This call also records the visit.
        bool isFirstVisit = Tov_TutorialManager.Instance.IntroduceMode(TutorialType.Explore_End);
        if (isFirstVisit)
        {
            contentsUnlock.SetActive(true);
        }
    }

    public void CloseContentsUnlock() => contentsUnlock.SetActive(false);

    /// <summary>Shows how many expeditions there are. One that is back counts until its reward is collected.</summary>
    public void CountExplore()
    {
        string count = Format.Fraction(Player.exploreManager.exploreCount, Tov_ExploreManager.maxCount);
        squadCount.Value = Tov_Language.STR("value_map_expolation_count", count);
    }

    /// <summary>Acts on the back key: closes the explanation if it is open, and otherwise leaves the menu.</summary>
    public override void BackButton()
    {
        if (contentsUnlock.ActiveSelf)
        {
            CloseContentsUnlock();
        }
        else
        {
            base.BackButton();
        }
    }

    public void OnBtnBack() => base.BackButton();
}
