using Stagecraft;

namespace Hollin.TovRPG;

// The switches that the campaign opens: automatic skills, repetition, speed.
public sealed partial class Tov_ScenarioUI
{
    // Stages after which the switches open.
    private const int OpensSpeed = 3;
    private const int OpensAuto = 6;

    public Button? autoButton;
    public Button? loopButton;
    public Button? speedButton;

    /// <summary>The speed switch is offered last, because it may change the game clock at once.</summary>
    public override void GameReady()
    {
        if (Conductor.sceneGameType != Tov_SceneGameType.Intro)
        {
            Offer(speedButton, OpensSpeed, PreferenceKey.AutoSpeed, OnSeepButton);
        }
    }

    public void OnAutoButton()
    {
        Conductor.AutoPlay = !Conductor.AutoPlay;
        Tell(autoButton, Conductor.AutoPlay, PreferenceKey.AutoSkill, "UI_Button_25", Tov_Language.STR(Conductor.AutoPlay ? "ToastMessage_27" : "ToastMessage_28"));
    }

    public void OnLoopButton()
    {
        Conductor.AutoLoop = !Conductor.AutoLoop;
        string told = Conductor.AutoLoop
            ? Tov_Language.STR("ToastMessage_30", Format.Number(Tov_UserInfo.Instance.scenarioManager.SelectedTickets))
            : Tov_Language.STR("ToastMessage_31", Tov_Language.STR_UI("Text_repeat"));
        Tell(loopButton, Conductor.AutoLoop, PreferenceKey.AutoRepeat, "UI_Button24", told);
    }

    public void OnSeepButton()
    {
        Conductor.AutoSpeed = !Conductor.AutoSpeed;
        Tell(speedButton, Conductor.AutoSpeed, PreferenceKey.AutoSpeed, "UI_Button_24", Tov_Language.STR(Conductor.AutoSpeed ? "ToastMessage_48" : "ToastMessage_49"));
        if (Conductor.gameScene is not (Tov_ScenarioScene { bGameEnd: true } or Tov_ScenarioScene { IsTellingStory: true }) && !bPaused)
        {
            Stage.Clock.Scale = Conductor.AutoSpeed ? Tov_GameScene.FastSpeed : 1;
        }
    }

    private static bool IsOpen(int stages) => Campaign.openChapter > 0 || Campaign.openStage >= stages;

    private void SetToggles()
    {
        Offer(autoButton, OpensAuto, PreferenceKey.AutoSkill, OnAutoButton);
        Offer(loopButton, OpensAuto, PreferenceKey.AutoRepeat, OnLoopButton);
    }

    private void HideToggles()
    {
        autoButton?.Node.SetActive(false);
        loopButton?.Node.SetActive(false);
        speedButton?.Node.SetActive(false);
    }

    /// <summary>Shows a switch that is open, as the player left it last time.</summary>
    private void Offer(Button? button, int stages, string key, Action press)
    {
        if (button == null)
        {
            return;
        }

        button.Node.SetActive(IsOpen(stages));
        if (IsOpen(stages))
        {
            button.Click.Add(press);
            if (Stage.Preferences.GetInt(key) > 0)
            {
                press();
            }
        }
    }

    private void Tell(Button? button, bool on, string key, string sprite, string told)
    {
        Stage.Preferences.Set(key, on ? 1 : 0);
        if (button?.Get<Picture>() is { } picture)
        {
            picture.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", on ? sprite + "_on" : sprite);
        }

        Popups.Toast(told);
    }
}
