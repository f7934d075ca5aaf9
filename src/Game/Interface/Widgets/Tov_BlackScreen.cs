using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Saves power: a black cover, and fewer pictures a second behind it.</summary>
public sealed class Tov_BlackScreen : Component
{
    /// <summary>Stages that have to be cleared first.</summary>
    private const int NeededStages = 2;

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
        blackScreen.SetActive(Stage.Preferences.GetInt(PreferenceKey.PowerSaver) > 0);
    }

    private void Set(bool on)
    {
        Stage.Preferences.Set(PreferenceKey.PowerSaver, on ? 1 : 0);
        Stage.Device.FrameRate = on ? 20 : 60;
        blackScreen.SetActive(on);
    }
}
