using Stagecraft;

namespace Hollin.TovRPG;

// What the player hears of on the map: a mended land, finished missions and expeditions, the end of the main guide.
public sealed partial class Tov_MapMenuUI
{
    private const float CelebrationDelay = 4;
    private const float GuideDelay = 5;

    /// <summary>The steps of the main guide are over.</summary>
    private const TutorialType LastStep = TutorialType.Stage;

    /// <summary>Carries the celebration of a cleared chapter, and stands above all popups while it shows.</summary>
    public Node chapterClear;

    public Tov_GuideMissionPanel guideMissionPanel;

    /// <summary>The button of the newcomers' track.</summary>
    public Node newbieEvent;

    public Tov_AlarmBanner exploreEndBanner, missionEndBanner;

    [State]
    public Tov_Popup_OpenContents? openContents;

    /// <summary>The banner has shown in this visit.</summary>
    [State]
    public bool viewExploreBanner, viewMissionBanner;

    private Routine? celebration, announcement;

    /// <summary>The main guide has just ended here, and the guide missions are about to be announced.</summary>
    public bool IsAnnouncingMissions => announcement is { IsDone: false };

    public void OnChapterClearClose()
    {
        chapterClear.Get<Tov_ChapterClearEffect>()?.CloseEffect();
        chapterClear.SetParent(Node, keepWorld: false);
    }

    public void RequestExploreInfo() => this.Ask(
        new Tov_NetExploreInfo(),
        apply: static answer => Player.exploreManager.ResetInfo(answer.explore_list),
        show: answer =>
        {
            if (Array.Exists(answer.explore_list, static row => row.reward_status > 1))
            {
                ViewBanner(0);
            }
        },
        busy: false,
        quiet: true);

    /// <param name="type">0 expeditions, 1 missions.</param>
    public void ViewBanner(int type)
    {
        bool isMission = type == 1;
        ref bool wasShown = ref (isMission ? ref viewMissionBanner : ref viewExploreBanner);
        if (!wasShown)
        {
            wasShown = true;
            Tov_AlarmBanner banner = isMission ? missionEndBanner : exploreEndBanner;
            banner.actionMove = isMission ? MoveMission : MoveExplore;
            banner.Node.SetActive(true);
        }
    }

    private static void MoveExplore() => Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.World, (int)Tov_MenuType.Exploration);

    private static void MoveMission()
    {
        Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.Lobby, 0);
        Tov_MainUI.Instance.OnBtnMission();
    }

    /// <summary>
    /// Shows the celebration after a delay, once no popup needs the screen. A player who leaves the map earlier sees it at the next visit.
    /// </summary>
    private IEnumerator<Wait> CelebrateChapter(int chapter)
    {
        yield return Wait.Seconds(CelebrationDelay);
        yield return Wait.Until(static () => !Tov_MessageManager.Instance.IsPopupOpen);
        chapterClear.Get<Tov_ChapterClearEffect>()?.SetChpaterClear(chapter + 2);
        chapterClear.SetActive(true);
        chapterClear.SetParent(Tov_MessageManager.Instance.PopupRoot, keepWorld: false);
        Stage.Preferences.Set(PreferenceKey.ChapterCleared, 0);
    }

    private void ShowGuide()
    {
        Tov_TutorialManager tutorial = Tov_TutorialManager.Instance;
        bool isOver = tutorial.curTutorialType > LastStep || !tutorial.tutorialEnable;
        guideMissionPanel.Node.SetActive(isOver);
        if (!isOver && tutorial.curTutorialType == TutorialType.Guide_2)
        {
            tutorial.EndTutorialGuide(TutorialType.Guide_1);
            announcement = StartRoutine(AnnounceMissions());
        }
    }

    /// <summary>The guide's gifts, a new level and a chosen stage's squad have the screen first.</summary>
    private IEnumerator<Wait> AnnounceMissions()
    {
        yield return Wait.Seconds(GuideDelay);
        yield return Wait.Until(static () => !Tov_MessageManager.Instance.IsPopupOpen);
        OpenContents();
    }

    private void OpenContents() => openContents = Popups.Open<Tov_Popup_OpenContents>(popup => popup.actionOk = () =>
    {
        guideMissionPanel.Node.SetActive(true);
        guideMissionPanel.ShowNewMark();
    });
}
