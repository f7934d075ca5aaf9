using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A notice from the server in one line, which disappears by itself.</summary>
public sealed class Tov_LineNotice : Component
{
    /// <summary>The seconds for which a notice can be read.</summary>
    private const float Life = 10;

    public Node bar;
    public Text message;

    private float secondsShown;

    public void SetMessage(string msg) => message.Value = msg;

    /// <summary>
    /// Hides the notice wherever it would cover a heading or a menu's tabs, or disturb a guide. Its time only passes while it can be read.
    /// </summary>
    protected override void OnLateUpdate()
    {
        bool isGuided = Tov_TutorialManager.InstanceOrNone is { storyUI.Node.ActiveSelf: true };

        // Scenes other than the main one have no menus, so there only popups count.
        bool coversNothing = Tov_MainUI.InstanceOrNone?.IsIdleInLobby ?? !Tov_MessageManager.Instance.IsPopupOpen;
        bar.SetActive(coversNothing && !isGuided);
        secondsShown += bar.ActiveSelf ? Stage.Clock.Delta : 0;
        if (secondsShown >= Life)
        {
            Node.Destroy();
        }
    }
}
