using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The map of the campaign, which shows one chapter at a time. It asks the server once in each visit of the main scene, since only a battle changes
/// what it shows.
/// </summary>
public sealed partial class Tov_MapMenuUI : Tov_MenuUI
{
    /// <summary>The button of the first stage, at which the main guide points. It is null until the land of the first chapter has been made.</summary>
    public Node? oneStageButton => chapterUI.FirstOrDefault()?.stages.FirstOrDefault()?.Node;

    /// <summary>What the player has of the map's currencies. The purses follow every change by themselves.</summary>
    public Purse goldNum, gemNum, ticketNum;

    /// <summary>The button that asks for the map again. It shows when the server hasn't answered.</summary>
    public Node? retry;

    /// <summary>Whether the server has told what the player has done.</summary>
    [State]
    public bool bLoadScenario;

    /// <summary>A loading screen of the map's own. Reserved: only <see cref="Tov_MenuUI.bLoading"/> asks for it, which no template sets.</summary>
    private Tov_LoadingUI? loadingUI;

    /// <summary>Whether the map has still to turn to the next stage when the server has answered.</summary>
    private bool turnsToNextStage;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_ScenarioManager Campaign => Player.scenarioManager;

    public override void Init()
    {
        base.Init();
        foreach ((int i, Tov_ChapterUI page) in chapterUI.Index())
        {
            page.Init(this);
            page.chapter = i;
            page.Node.SetActive(false);
        }
    }

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        if (bLoadScenario)
        {
            Draw();
        }
        else
        {
            ShowKnown();
            GetScenarioInfo();
        }

        ShowGuide();
        EndMainGuide();
    }

    /// <summary>Asks the server for the map.</summary>
    public void GetScenarioInfo()
    {
        retry?.SetActive(false);
        if (bLoading && !loadingUI.Exists())
        {
            loadingUI = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "LoadingUI")?.Get<Tov_LoadingUI>();
            loadingUI?.SetTip();
        }

        this.Ask(new Tov_NetStageList(), show: EndScenarioInfo, failed: _ => OfferRetry(), busy: false, quiet: true);
    }

    /// <summary>Shows the map when the server has answered.</summary>
    public void EndScenarioInfo(Tov_NetStageList.ResultInfo answer)
    {
        EndLoading();

        // A player who has left the map meanwhile asks again at the next visit.
        if (!Node.IsActive)
        {
            return;
        }

        bLoadScenario = true;
        Campaign.SetStageList(answer, chooseLastPlayed: true);
        ShowStars(answer);
        Draw();
        if (turnsToNextStage)
        {
            TurnToNextStage();
        }
    }

    /// <summary>Opens the shop, for the buttons of the purses.</summary>
    public void OnShop(int tab) => Tov_MainUI.Instance.ShopMenu(tab);

    /// <summary>Lets the player ask for the map again, since the server hasn't answered.</summary>
    private void OfferRetry()
    {
        EndLoading();
        if (Node.IsActive)
        {
            retry?.SetActive(true);
            Popups.Toast(Tov_Language.STR("value_menu_map_missing"));
        }
    }

    private void EndLoading()
    {
        if (loadingUI.Exists())
        {
            loadingUI.EndLoading();
        }
    }

    /// <summary>
    /// Shows what the client already knows, while the server is asked. At the first visit that is only how far the player has come.
    /// </summary>
    private void ShowKnown()
    {
        bool isFirstVisit = Campaign.CurSelectStage < 0;
        if (isFirstVisit)
        {
            Campaign.Reset();

            // SetClearStar opens a stage, even without stars.
            for (int stage = 0; stage <= Campaign.CurOpenStage; stage++)
            {
                Campaign.SetClearStar(stage, star: 0);
            }
        }

        ChooseStage();
        GoToChosen();
        SetChapter();
    }

    /// <summary>
    /// Chooses the stage at which the map opens. Whoever comes from a battle may want to repeat it, and everybody else goes on with the next stage. A battle
    /// that is about to begin keeps its stage.
    /// </summary>
    private static void ChooseStage()
    {
        if (!Campaign.isBattleNew && Tov_MainUI.InstanceOrNone is not { gameStart: true })
        {
            Campaign.Choose(Campaign.NextStage);
        }
    }

    /// <summary>Turns the map to the chapter of the chosen stage at once.</summary>
    private void GoToChosen()
    {
        maxChapter = Campaign.MaxChapter;
        curChapter = Math.Clamp(Campaign.CurSelectChapter, 0, maxChapter - 1);
        JumpToPage();

        // The chosen stage can be played, so its chapter isn't locked. That in view until now may have been.
        chapterLock.SetActive(false);
    }

    /// <summary>Shows the map as the server has told it, with its news.</summary>
    private void Draw()
    {
        ChooseStage();
        Campaign.isBattleNew = false;
        GoToChosen();
        CheckChapterClear();
        SetChapter();
        SetShip(curChapter);
        if (Player.missionManager.CheckMissionClear(MissionSheet.Daily))
        {
            ViewBanner(Missions);
        }

        RequestExploreInfo();
        if (Campaign.opensSquad)
        {
            Campaign.opensSquad = false;

            // The editor begins with the first squad, and another one may have fought.
            int squad = Player.scenarioSquad;
            chapterUI[curChapter].SelectStage(Campaign.CurSelectStage % Campaign.StageCountInChapter);
            chapterUI[curChapter].scenarioSlotPopup?.OnSelectSquad(squad);
        }
    }

    /// <summary>Shows the tickets that the player has now. Reserved: nothing calls it, since the purse shows every change by itself.</summary>
    public void TicketTimeCheck() => ticketNum.Refresh();
}
