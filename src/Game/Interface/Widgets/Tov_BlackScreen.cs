using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Saves power: a black cover, and fewer pictures a second behind it.</summary>
public sealed class Tov_BlackScreen : Component
{
    /// <summary>The number of won stages up to which the button is hidden.</summary>
    private const int StagesWithoutButton = 2;

    /// <summary>The order of the canvas while the screen is dark. It lies above toasts, popups and the busy sign.</summary>
    private const int AboveMessages = 140;

    /// <summary>Pictures a second while the screen isn't dark.</summary>
    public const int UsualFrameRate = 60;

    /// <summary>Pictures a second while the screen is dark.</summary>
    private const int DarkFrameRate = 20;

    public Node blackScreen;

    /// <summary>The button that makes the screen dark.</summary>
    public Node? openButton;

    public bool Dark => blackScreen.ActiveSelf;

    public void BlackScreenOn() => Set(on: true);

    public void BlackScreenOff() => Set(on: false);

    protected override void OnStarted()
    {
        openButton?.SetActive(Tov_UserInfo.Instance.scenarioManager.CurOpenStage > StagesWithoutButton);

        // The device keeps its frame rate from one scene to the next, so only the cover is missing.
        Cover(Stage.Preferences.GetInt(PreferenceKey.PowerSaver) > 0);
    }

    /// <summary>Makes the screen light again when a pause, a story or a question waits for the player.</summary>
    protected override void OnUpdate()
    {
        bool isPaused = Stage.Clock.Scale == 0;
        if (Dark && (isPaused || Tov_MessageManager.Instance.IsPopupOpen))
        {
            BlackScreenOff();
        }
    }

    private void Set(bool on)
    {
        Stage.Preferences.Set(PreferenceKey.PowerSaver, on ? 1 : 0);
        Stage.Device.FrameRate = on ? DarkFrameRate : UsualFrameRate;
        Cover(on);
    }

    private void Cover(bool on)
    {
        blackScreen.SetActive(on);
        Node.GetAbove<Canvas>()?.Order = on ? AboveMessages : 0;
    }
}
