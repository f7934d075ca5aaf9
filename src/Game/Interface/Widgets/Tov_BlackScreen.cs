using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Saves power: a black cover, and fewer pictures a second behind it.</summary>
public sealed class Tov_BlackScreen : Component
{
    /// <summary>Stages that have to be cleared first.</summary>
    private const int NeededStages = 2;

    /// <summary>Order of the screen's canvas while it is dark: above toasts, popups and the sign of a busy server.</summary>
    private const int AboveMessages = 140;

    public Node blackScreen;

    /// <summary>The button that turns it on.</summary>
    public Node? openButton;

    public bool Dark => blackScreen.ActiveSelf;

    public void BlackScreenOn() => Set(on: true);

    public void BlackScreenOff() => Set(on: false);

    protected override void OnStarted()
    {
        Tov_ScenarioManager scenario = Tov_UserInfo.Instance.scenarioManager;
        openButton?.SetActive(scenario.CurOpenChapter > 0 || scenario.CurOpenStage > NeededStages);
        Cover(Stage.Preferences.GetInt(PreferenceKey.PowerSaver) > 0);
    }

    /// <summary>A pause, a story or a question waits for the player, who must see it.</summary>
    protected override void OnUpdate()
    {
        if (Dark && (Stage.Clock.Scale == 0 || Tov_MessageManager.Instance.IsPopupOpen))
        {
            BlackScreenOff();
        }
    }

    private void Set(bool on)
    {
        Stage.Preferences.Set(PreferenceKey.PowerSaver, on ? 1 : 0);
        Stage.Device.FrameRate = on ? 20 : 60;
        Cover(on);
    }

    private void Cover(bool on)
    {
        blackScreen.SetActive(on);
        Node.GetAbove<Canvas>()?.Order = on ? AboveMessages : 0;
    }
}
