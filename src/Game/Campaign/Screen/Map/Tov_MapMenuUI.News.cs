using Stagecraft;

namespace Hollin.TovRPG;

// The news that the map tells: of a cleared chapter, and of finished missions and expeditions.
public sealed partial class Tov_MapMenuUI
{
    /// <summary>The kinds of news that a banner tells.</summary>
    public const int Expeditions = 0, Missions = 1;

    /// <summary>The seconds for which the player sees the map before a chapter is celebrated.</summary>
    private const float CelebrationDelay = 4;

    /// <summary>The celebration of a cleared chapter. While it shows it lies above all popups.</summary>
    public Node chapterClear;

    public Tov_AlarmBanner exploreEndBanner, missionEndBanner;

    /// <summary>Whether each banner has shown since the player came into the main scene.</summary>
    [State]
    public bool viewExploreBanner, viewMissionBanner;

    /// <summary>Waits until the cleared chapter can be celebrated.</summary>
    private Routine? celebration;

    /// <summary>
    /// Whether a cleared chapter is being celebrated, or will be in a moment. The windows about new levels and modes wait until the player has closed that. The
    /// banners don't: they show at once.
    /// </summary>
    public bool IsCelebrating => celebration is { IsDone: false } || chapterClear.IsActive;

    /// <summary>Ends the celebration, and puts it back into the map.</summary>
    public void OnChapterClearClose()
    {
        chapterClear.Get<Tov_ChapterClearEffect>()?.CloseEffect();
        chapterClear.SetParent(Node, keepWorld: false);
    }

    /// <summary>Asks for the expeditions, and tells the player if one is over.</summary>
    public void RequestExploreInfo() => this.Ask(
        new Tov_NetExploreInfo(),
        apply: static answer => Player.exploreManager.ResetInfo(answer.explore_list),
        show: answer =>
        {
            if (Array.Exists(answer.explore_list, static row => row.reward_status >= Tov_ExploreInfo.Back))
            {
                ViewBanner(Expeditions);
            }
        },
        busy: false,
        quiet: true);

    /// <summary>Shows a banner, unless it has shown since the player came into the main scene.</summary>
    /// <param name="type"><see cref="Expeditions"/> or <see cref="Missions"/>.</param>
    public void ViewBanner(int type)
    {
        if (type == Missions)
        {
            ShowOnce(missionEndBanner, ref viewMissionBanner, MoveMission);
        }
        else
        {
            ShowOnce(exploreEndBanner, ref viewExploreBanner, MoveExplore);
        }
    }

    private static void ShowOnce(Tov_AlarmBanner banner, ref bool wasShown, Action move)
    {
        if (!wasShown)
        {
            wasShown = true;
            banner.actionMove = move;
            banner.Node.SetActive(true);
        }
    }

    private static void MoveExplore() => Tov_MainUI.Instance.GoOnErrand(Tov_MenuType.World, (int)Tov_MenuType.Exploration);

    private static void MoveMission()
    {
        Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.Lobby);
        Tov_MainUI.Instance.OnBtnMission();
    }

    /// <summary>Celebrates a chapter if a battle has cleared one since the last celebration.</summary>
    private void CheckChapterClear()
    {
        if (Stage.Preferences.GetInt(PreferenceKey.ChapterCleared) > 0)
        {
            celebration?.Stop();
            celebration = StartRoutine(CelebrateChapter());
        }
    }

    /// <summary>
    /// Shows the celebration after a delay, once no popup needs the screen and the player rests. A player who leaves the map earlier sees it at the next visit.
    /// </summary>
    private IEnumerator<Wait> CelebrateChapter()
    {
        yield return Wait.For(StartRoutine(QuietMoment.Await(CelebrationDelay, static () => !Tov_MessageManager.Instance.IsPopupOpen)));

        Stage.Input.TakeBySurprise();

        // The effect names the land that has opened. That follows from the stages won, whichever chapter the player has chosen meanwhile.
        int opened = (Campaign.CurOpenStage / Campaign.StageCountInChapter) + 1;
        chapterClear.Get<Tov_ChapterClearEffect>()?.SetChpaterClear(opened);
        chapterClear.SetActive(true);
        chapterClear.SetParent(Tov_MessageManager.Instance.PopupRoot, keepWorld: false);
        Stage.Preferences.Set(PreferenceKey.ChapterCleared, 0);
    }
}
