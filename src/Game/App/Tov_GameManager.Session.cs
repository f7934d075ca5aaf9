using Stagecraft;

namespace Hollin.TovRPG;

// The end of a session: the player was away for too long, or has signed in elsewhere. The OK of the message that says so leads to the title. The back key only
// closes the message, and the player may go on. But the server begins no battle for a login that a newer one has replaced. A change of scenes would close the
// message unread, so the next scene shows it again.
public sealed partial class Tov_GameManager
{
    /// <summary>A player who comes back after more than this time in the background is asked to sign in again. The message names the hour.</summary>
    private static readonly TimeSpan LongestPause = TimeSpan.FromHours(1);

    /// <summary>The date and time when the game went into the background.</summary>
    private DateTime pauseTime;

    /// <summary>The key of the message that the session has ended, until the player has closed it.</summary>
    private string? sessionEnd;

    /// <summary>The popup that shows <see cref="sessionEnd"/>.</summary>
    private Tov_Popup? sessionEndPopup;

    protected override void OnBackground(bool away)
    {
        // Game time won't do, since it stands still in a paused battle. Local time would jump by an hour in spring.
        DateTime now = Stage.Clock.Now.ToUniversalTime();
        if (away)
        {
            pauseTime = now;
        }
        else if (now - pauseTime > LongestPause)
        {
            ShowSessionEnd(MessageKey.AwayForTooLong);
        }
    }

    /// <summary>
    /// Asks the server whether this login is still the newest. Whoever starts a battle calls this first. Requests are answered in order, so a player who has
    /// signed in elsewhere is told so before the battle begins. <see cref="Asking"/> calls it when the server refuses what a screen has offered.
    /// </summary>
    public void CheckSection() =>
        this.Ask(new Tov_NetSectionCheck { data = new() { auth_key = User.authKey } }, show: ResultSection, busy: false, quiet: true);

    private void ResultSection(Tov_NetSectionCheck.ResultInfo answer)
    {
        if (WhyLoginEnded(answer) is { } key)
        {
            ShowSessionEnd(key);
        }
    }

    /// <summary>
    /// The key of the message for a login that is over, or null while it holds. Without a server every login holds. The game's own server ends one only for a
    /// newer login.
    /// </summary>
    public static string? WhyLoginEnded(Tov_NetSectionCheck.ResultInfo answer)
    {
        bool holds = answer.auth_result || !Tov_Network.Instance.netEnable;
        return answer.type switch
        {
            _ when holds => null,
            0 => MessageKey.UsedOnAnotherDevice,
            1 => MessageKey.SignInIsInvalid,
            _ => MessageKey.SessionHasExpired,
        };
    }

    /// <summary>Shows why the session has ended, unless such a message is still open.</summary>
    private void ShowSessionEnd(string key)
    {
        if (!sessionEndPopup.Exists())
        {
            sessionEnd = key;
            sessionEndPopup = Popups.Message(Tov_Language.STR(key), Logout);
        }
    }

    /// <summary>
    /// Forgets the message if the player has closed it. One that is still open closes with the scene, and <see cref="RepeatSessionEnd"/> shows it in the next
    /// one.
    /// </summary>
    private void ForgetReadSessionEnd()
    {
        if (!sessionEndPopup.Exists())
        {
            sessionEnd = null;
        }
    }

    private void RepeatSessionEnd()
    {
        if (sessionEnd != null)
        {
            ShowSessionEnd(sessionEnd);
        }
    }

    /// <summary>Leaves the game for the title.</summary>
    public void Logout()
    {
        sessionEnd = null;
        Tov_ChatSystem.Instance.Disconnect();
        SetTitleScene();
    }
}
