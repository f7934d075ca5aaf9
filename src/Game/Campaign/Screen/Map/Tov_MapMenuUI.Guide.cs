using Stagecraft;

namespace Hollin.TovRPG;

// What leads newcomers on the map: the guide missions, which follow when the main guide has ended, and the button of their track.
public sealed partial class Tov_MapMenuUI
{
    /// <summary>The seconds for which the player sees the map before the guide missions are announced.</summary>
    private const float GuideDelay = 5;

    public Tov_GuideMissionPanel guideMissionPanel;

    /// <summary>The button of the newcomers' track.</summary>
    public Node newbieEvent;

    /// <summary>The popup that announces the guide missions. Reserved: nothing reads it.</summary>
    [State]
    public Tov_Popup_OpenContents? openContents;

    private Routine? announcement;

    /// <summary>Whether the guide missions are about to be announced.</summary>
    public bool IsAnnouncingMissions => announcement is { IsDone: false };

    /// <summary>Whether the main guide has ended, but the player hasn't heard of the guide missions yet.</summary>
    private bool AreMissionsUntold
    {
        get => Stage.Preferences.GetInt(PreferenceKey.GuideEnded) > 0;
        set => Stage.Preferences.Set(PreferenceKey.GuideEnded, value ? 1 : 0);
    }

    /// <summary>Shows the guide missions and the newcomers' track, unless the main guide still leads the player or the missions are still to be announced.</summary>
    private void ShowGuide()
    {
        bool isOver = !Tov_TutorialManager.Instance.IsLeading && !AreMissionsUntold;
        guideMissionPanel.SetMissionInfo();
        guideMissionPanel.Node.SetActive(isOver);
        newbieEvent.SetActive(Player.newbieMission.eventEnable && isOver);
    }

    /// <summary>Ends the main guide when the player comes back from the first battle. From then on the guide missions wait to be announced.</summary>
    private void EndMainGuide()
    {
        Tov_TutorialManager tutorial = Tov_TutorialManager.Instance;
        bool comesFromFirstBattle = tutorial.curTutorialType == TutorialType.Guide_2;
        if (tutorial.IsLeading && comesFromFirstBattle)
        {
            tutorial.EndTutorialGuide(tutorial.curTutorialType);
            AreMissionsUntold = true;
        }

        // Another player of this computer may have left this news behind, so nobody hears it during the guide.
        if (AreMissionsUntold && !tutorial.IsLeading)
        {
            announcement?.Stop();
            announcement = StartRoutine(AnnounceMissions());
        }
    }

    /// <summary>Announces the guide missions, when no other popup needs the screen. A player who leaves the map earlier hears of them at the next visit.</summary>
    private IEnumerator<Wait> AnnounceMissions()
    {
        yield return Wait.Seconds(GuideDelay);
        yield return Wait.Until(static () => !Tov_MessageManager.Instance.IsPopupOpen);
        Stage.Input.TakeBySurprise();
        AreMissionsUntold = false;
        OpenContents();
    }

    /// <summary>Opens the popup that announces the guide missions. They show when it closes, in whichever way, and the newcomers' button with them.</summary>
    private void OpenContents() => openContents = Popups.Open<Tov_Popup_OpenContents>(popup => popup.closed = () =>
    {
        ShowGuide();
        guideMissionPanel.ShowNewMark();
    });
}
