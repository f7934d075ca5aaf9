using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The map of the campaign, one chapter at a time. It asks the server once in a visit; a battle brings a new visit.</summary>
public sealed partial class Tov_MapMenuUI : Tov_MenuUI
{
    /// <summary>The first stage's button, for guides; there once its land is.</summary>
    public Node? oneStageButton => chapterUI is [{ stages: [var first, ..] }, ..] ? first.Node : null;

    public Purse goldNum, gemNum, ticketNum;

    /// <summary>Asks for the map again when it didn't come.</summary>
    public Node? retry;

    /// <summary>The server has told what the player has done.</summary>
    [State]
    public bool bLoadScenario;

    private Tov_LoadingUI? loadingUI;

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

        guideMissionPanel.SetMissionInfo();
        newbieEvent.SetActive(Tov_UserInfo.Instance.newbieMission.eventEnable && !Tov_TutorialManager.Instance.IsLeading);
        ShowGuide();
        chapterLock.SetActive(false);
    }

    public override void HideMenu()
    {
        base.HideMenu();
        chapterLock.SetActive(false);
    }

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

    public void EndScenarioInfo(Tov_NetStageList.ResultInfo answer)
    {
        EndLoading();

        // A player who has left the map meanwhile asks again at the next visit.
        if (!Node.IsActive)
        {
            return;
        }

        bLoadScenario = true;
        Campaign.SetStageList(answer, select: true);
        curChapter = Campaign.lastPlayChapter;
        ShowStars(answer);
        Draw();
    }

    public void TicketTimeCheck() => ticketNum.Refresh();

    /// <summary>The purses' buttons.</summary>
    public void OnShop(int tab) => Tov_MainUI.Instance.ShopMenu(tab);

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

    /// <summary>Shows what the client already knows while the server is asked. At the first visit that is only how far the player has come.</summary>
    private void ShowKnown()
    {
        if (Campaign.CurSelectStage < 0)
        {
            Campaign.Reset();
            for (int stage = 0; stage <= Campaign.CurOpenStage; stage++)
            {
                Campaign.SetClearStar(stage, 0);
            }

            Campaign.CurSelectChapter = Campaign.CurOpenStage / Campaign.StageCountInChapter;
        }

        GoToChosen();
        SetChapter();
    }

    private void GoToChosen()
    {
        maxChapter = Campaign.MaxChapter;
        curChapter = Math.Clamp(Campaign.CurSelectChapter, 0, maxChapter - 1);
        StopScroll();
    }

    private void Draw()
    {
        Player.SetChapterData();
        GoToChosen();
        if (Stage.Preferences.GetInt(PreferenceKey.ChapterCleared) > 0)
        {
            celebration?.Stop();
            celebration = StartRoutine(CelebrateChapter(curChapter));
        }

        SetChapter();
        SetShip(curChapter);
        if (Player.missionManager.CheckMissionClear(0))
        {
            ViewBanner(1);
        }

        RequestExploreInfo();
    }
}
