using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// News that pass by, and the latest line of the chat.
public sealed partial class Tov_LobbyUI
{
    /// <summary>
    /// The places of the text's left end at which news begin and end, in units of the screen. They count from the template's "news place", which lies left of
    /// the strip's middle. So the first is the strip's right edge, and the second is beyond the left one by the width of the text's rectangle.
    /// </summary>
    private const float TickerStart = 450, TickerEnd = -650;

    /// <summary>The strip's left edge, counted from the same place.</summary>
    private const float StripStart = -150;

    /// <summary>The speed of the news, in units of the screen a second.</summary>
    private const float TickerPace = 200;

    /// <summary>The latest line of the chat.</summary>
    public Text chatMessage;

    /// <summary>The text that stands in the chat's place until the first line arrives.</summary>
    public Node chatHint;

    /// <summary>The news that pass through the strip.</summary>
    public Text noticeMessage;

    /// <summary>The strip behind the news. It shows while something passes.</summary>
    public Node noticeBar;

    /// <summary>Moves the news. It is null while nothing passes.</summary>
    private Routine? ticker;

    /// <summary>
    /// Scrolls a notice through the strip. If another one is passing, this one replaces its text and scrolls on from there. By the rules of the game its
    /// beginning may so be missed, or all of it if the other one has just left the strip.
    /// </summary>
    public void ReciveNoticeMessage(string msg)
    {
        noticeMessage.Value = $"<color={Ink.OnDark}>{Tov_Language.STR("Text_notice")}</color> {msg}";
        if (ticker == null)
        {
            noticeMessage.Node.LocalPosition = new Vector2(TickerStart, 0);
            ticker = StartRoutine(ChatMessageView());
        }
    }

    /// <summary>Shows a line of the chat instead of the one before.</summary>
    public void ReciveChatMessage(string name, string msg)
    {
        chatHint.SetActive(false);
        ChatTexts.ShowLine(chatMessage, new Tov_Chat_Message { name = name, msg = msg }, nameColour: Ink.OnDark);
    }

    /// <summary>Shows the latest that was said to everybody, which may have been before a battle or while another menu was open.</summary>
    private void ShowLatestLine()
    {
        if (Tov_ChatSystem.InstanceOrNone?.messagesList.FindLast(static line => line.pid == (int)Tov_ChatSystem.MessageType.NormalChat) is { } latest)
        {
            ReciveChatMessage(latest.name, latest.msg);
        }
    }

    /// <summary>Hides the news until the next ones come.</summary>
    private void StopPassingNews()
    {
        ticker?.Stop();
        ticker = null;
        noticeBar.SetActive(false);
    }

    /// <summary>Moves the news through the strip. In spite of its name it has nothing to do with the chat.</summary>
    private IEnumerator<Wait> ChatMessageView()
    {
        float x = noticeMessage.Node.LocalPosition.X;
        while (x > TickerEnd)
        {
            // The news wait while something covers the town, and the strip disappears with their last word.
            bool canBeRead = Tov_MainUI.Instance.IsIdleInLobby;
            x -= canBeRead ? TickerPace * Stage.Clock.Delta : 0;
            noticeMessage.Node.LocalPosition = new Vector2(x, 0);
            noticeBar.SetActive(canBeRead && x + noticeMessage.TextSize.X > StripStart);
            yield return Wait.Frame;
        }

        ticker = null;
        noticeBar.SetActive(false);
    }
}
