using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A notice from the server in one line, which disappears by itself.</summary>
public sealed class Tov_LineNotice : Component
{
    /// <summary>The seconds for which a notice can be read, and those after which the player has read it.</summary>
    private const float Life = 10, ReadingTime = 5;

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

        bar.SetActive(Tov_MainUI.InstanceOrNone is { IsIdleInLobby: true } && !isGuided);
        secondsShown += bar.ActiveSelf ? Stage.Clock.Delta : 0;
        if (secondsShown >= Life)
        {
            Node.Destroy();
        }
    }

    /// <summary>
    /// Leaves the notice to the next visit of the lobby if the player has gone to a battle before reading it. The server doesn't send every notice again.
    /// </summary>
    protected override void OnDestroyed()
    {
        if (secondsShown < ReadingTime)
        {
            Tov_UserInfo.InstanceOrNone?.unreadNotice = message.Value;
        }
    }
}
