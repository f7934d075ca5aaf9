using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The main guide: it leads a new player from the lobby over the world's map to the first stage. After the welcome it circles the button to the world and then
/// the one to the campaign, and after its second line the first stage.
/// </summary>
public sealed class Tov_GuideStep1(Tov_TutorialGuide stepper) : Tov_Guide(stepper)
{
    /// <summary>The guide's two lines.</summary>
    private const int Welcome = 1, FirstLand = 2;

    /// <summary>The values of <see cref="guide"/>. The button to the world is circled first, and then the one to the campaign.</summary>
    private const int ToWorld = 0, ToCampaign = 1;

    /// <summary>The button that the player is to press after the welcome.</summary>
    public int guide;

    private static Tov_MainUI Main => Tov_MainUI.Instance;

    private static Tov_WorldMenuUI? World => Main.curMenu as Tov_WorldMenuUI;

    private static Tov_MapMenuUI? Map => Main.curMenu as Tov_MapMenuUI;

    public override void CloseDialog(int step)
    {
        switch (step)
        {
            case Welcome:
                guide = ToWorld;
                tutorialGuide.Circle(Main.startButton);
                break;
            case FirstLand:
                tutorialGuide.Circle(Map?.oneStageButton);
                break;
            default:
                tutorialGuide.NextStep();
                break;
        }
    }

    public override void ButtonClick(int step)
    {
        switch (step)
        {
            case Welcome when guide == ToWorld:
                Main.OnBtnWorld();
                tutorialGuide.Await(OpenWorldUI());
                break;
            case Welcome:
                World?.OnBtnScenario();
                tutorialGuide.Await(OpenScenarioUI());
                break;
            case FirstLand:
                // From here the player goes on alone, and the map ends the guide after the battle.
                Tov_TutorialManager.Instance.HideUI();
                Tov_TutorialManager.Instance.tutorialStart = false;
                Map?.oneStageButton?.GetBelow<Button>()?.Press();
                tutorialGuide.StartRoutine(PointAgain());
                break;
            default:
                tutorialGuide.NextStep();
                break;
        }
    }

    private IEnumerator<Wait> OpenWorldUI()
    {
        yield return Wait.Until(static () => World != null);
        guide = ToCampaign;
        tutorialGuide.Circle(World!.scenarioButton);
    }

    /// <summary>Waits for the stages, which are made some frames after the menu.</summary>
    private IEnumerator<Wait> OpenScenarioUI()
    {
        yield return Wait.Until(static () => Map?.oneStageButton != null);
        tutorialGuide.NextStep();
    }

    /// <summary>Waits until a popup has opened and closed again.</summary>
    private static IEnumerator<Wait> WindowCloses()
    {
        yield return Wait.Until(static () => Tov_MessageManager.Instance.IsPopupOpen);
        yield return Wait.Until(static () => !Tov_MessageManager.Instance.IsPopupOpen);
    }

    /// <summary>Shows the way again to somebody who closes the stage's window instead of starting.</summary>
    private IEnumerator<Wait> PointAgain()
    {
        yield return Wait.For(tutorialGuide.StartRoutine(WindowCloses()));
        bool isGuided = Tov_TutorialManager.Instance.curTutorialType == TutorialType.Guide_1;
        bool isInMenus = Tov_MainUI.InstanceOrNone is { gameStart: false };
        if (isGuided && isInMenus && Map?.oneStageButton is { IsActive: true } stage)
        {
            Tov_TutorialManager.Instance.ShowUI();
            Tov_TutorialManager.Instance.tutorialStart = true;
            tutorialGuide.Circle(stage);
        }
    }

    // The rest is reserved: nothing calls it, since the guide has no lines in battles, and the map opens its popups itself.

    public Tov_Popup_OpenContents? openContents;

    /// <summary>Goes on with the guide before a battle begins.</summary>
    public void GameReady() => SpeakInBattle();

    /// <summary>Goes on with the guide after a battle.</summary>
    public void GameEnd() => SpeakInBattle();

    /// <summary>Points at the first stage after the popup about the guide's missions.</summary>
    public void CloseGuideMissionPopup()
    {
        openContents?.Close();
        Map?.guideMissionPanel.Node.SetActive(true);
        tutorialGuide.Circle(Map?.oneStageButton);
    }

    private void SpeakInBattle()
    {
        Tov_SceneController.Instance.Pause(true);
        tutorialGuide.NextStep();
    }
}
