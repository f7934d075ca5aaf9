using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Leads a new player through the opening's pictures, the first battle and the closing pictures to the name. The button over them skips the part that is
/// playing (<see cref="SkipPart"/>).
/// </summary>
public sealed class Tov_IntroSceneController : kISingleton<Tov_IntroSceneController>
{
    /// <summary>The part of the cinematic that shows the opening's pictures. Its end begins the battle.</summary>
    public const int Opening = 1;

    /// <summary>The sheet with the dialogue of the battle.</summary>
    private const int BattleSheet = 0;

    public Tov_CameraControl cameraControl;

    /// <summary>The opening's pictures.</summary>
    public Node introAnimation1;

    /// <summary>The closing pictures.</summary>
    public Node introAnimation2;

    /// <summary>The curtain before the battle.</summary>
    public Node curtain;

    public Tov_Map sceneMap;
    public Node introUI;

    /// <summary>The battle's music.</summary>
    public SoundClip introAudio;

    /// <summary>The sheet of the dialogue that is being spoken.</summary>
    public int type;

    /// <summary>The number of lines in the sheet. Reserved: nothing reads it.</summary>
    [State]
    public int maxStep;

    [State]
    public Tov_IntroScene introScene;

    private static Tov_TutorialManager Tutorial => Tov_TutorialManager.Instance;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    private Tov_IntroUI Screen => introUI.Get<Tov_IntroUI>()!;

    /// <summary>Begins with the opening's pictures.</summary>
    public void Init()
    {
        introUI.SetActive(true);
        Screen.skipButton.SetActive(true);
        introScene = Get<Tov_IntroScene>()!;
        maxStep = Tutorial.GetDialogData(type).Count;
        Tutorial.skipAction = Skip;
        Tutorial.ShowUI();
        Tutorial.StoryUI!.Prepare(StoryTeller.Opening);
        introAnimation1.SetActive(true);
        SetBattle();
        Tov_GameManager.Instance.ZPSDK.AfSendEvent("af_tutorial_1_1", $"{Tov_UserInfo.Instance.userKey}");

        Tov_SoundManager.Instance.PlayTune("bg01");
    }

    /// <summary>Makes the battle while the opening plays. It waits behind the pictures.</summary>
    private void SetBattle()
    {
        // The components of the map wake only once it is active.
        sceneMap.Node.SetActive(true);
        Conductor.sceneMap = sceneMap;
        Conductor.gameUI = Screen.gameUI.Get<Tov_GameUI>();
        Conductor.Init(Tov_SceneGameType.Intro);

        // The camera waits at its first place until the battle begins.
        Tov_UnitManager.Instance.focusEnable = false;
        cameraControl.ResetPosition();
        sceneMap.Node.SetActive(false);
        Screen.gameUI.SetActive(false);
    }

    /// <summary>Begins the battle after the opening's pictures. At the end of any other part there is nothing to do.</summary>
    public void EndIntroAnimation(int part)
    {
        if (part != Opening)
        {
            return;
        }

        introAnimation1.Destroy();
        sceneMap.Node.SetActive(true);
        introUI.SetActive(true);
        Screen.gameUI.SetActive(true);
        curtain.SetActive(true);
        Tov_SoundManager.Play(SoundId.Curtain);
        type = BattleSheet;
        introScene.SceneSetting(type);
        introScene.SceneStart();
        Tov_SoundManager.Instance.PlayMusic(introAudio);
    }

    /// <summary>Ends whatever is playing and shows the closing pictures.</summary>
    public void IntroSceneEnd()
    {
        introAnimation1.Destroy();

        // On a map with triggers for lines, a unit that still reaches one mustn't bring a line up. The present map has none.
        Tov_EventManager.Instance.EventDisable("IntroDialog");
        introScene.SceneEnd();
        Tutorial.HideUI();
        Conductor.EndScene(bossesMove: false);
        Conductor.Pause(false);
        Tov_ItemManager.Instance.ClearAll();
        Tov_UnitManager.Instance.ClearUnit();
        Tov_UnitManager.Instance.focusEnable = false;
        cameraControl.ResetPosition();

        // The closing pictures stand in the same world. A skill that was skipped may still be bringing the camera closer.
        cameraControl.zoomRoutine?.Stop();
        cameraControl.SetCameraSize(cameraControl.orthoSize);
        introUI.SetActive(false);
        Screen.skipButton.SetActive(false);
        sceneMap.Node.SetActive(false);
        introAnimation2.SetActive(true);

        // The lobby plays this tune too, and goes on with it where it has stopped here.
        Tov_SoundManager.Instance.PlayTune("bg02", rests: true);
    }

    /// <summary>
    /// Skips the present part. After the opening's pictures comes the battle, which teaches how heroes cast, and after the battle the player chooses
    /// a name.
    /// </summary>
    public void SkipPart()
    {
        if (!introAnimation1.Exists())
        {
            SkipIntro();
            return;
        }

        // The second press of a double click mustn't skip the next part too.
        Stage.Input.Renew(Screen.skipButton);
        Tutorial.HideUI();
        EndIntroAnimation(Opening);
    }

    /// <summary>Goes straight to the choice of a name. The last of the closing pictures stands behind it.</summary>
    public void SkipIntro()
    {
        IntroSceneEnd();
        introAnimation2.GetBelow<Tov_SynopsisAnimation>()!.SkipSynopsis();
    }

    /// <summary>
    /// Hides the overlay on which the opening talks. The skip button of the overlay would do this, but the opening doesn't show it. Its own button calls
    /// <see cref="SkipPart"/>.
    /// </summary>
    public void Skip() => Tutorial.HideUI();

    // The rest is reserved: the present opening never calls it.

    /// <summary>Shows the next line for <see cref="Tov_IntroDialogEvent"/>, for which no map has a trigger. For 0 the dialogue begins anew.</summary>
    public void EventDialog(int step) => introScene.SetEventStep(step);

    /// <summary>Lets the battle go on after a question.</summary>
    public void SkipCancel() => Conductor.Pause(false);

    /// <summary>Goes to the main guide without asking for a name, for an account that has one.</summary>
    public void Login()
    {
        Tutorial.HideUI();
        Tutorial.SendTutorialType((int)TutorialType.Guide_1);
        Tov_GameManager.Instance.SetMainSceneInit();
    }
}
