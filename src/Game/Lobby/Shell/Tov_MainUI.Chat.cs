namespace Hollin.TovRPG;

// The lobby's way to the chat.
public sealed partial class Tov_MainUI
{
    public ChatLink chat;

    public IChatPanel? ChatPanelUI => chat.Panel;

    public void OnChatPanel()
    {
        if (chat.Panel is { } panel)
        {
            panel.OpenChatPanel(0);
        }
        else
        {
            ShowNotOpen();
        }
    }

    public void GetChatServer() => chat.GetChatServer();

    public void ReceiveNoticeMessage(Tov_Chat_Message message) => ChatLink.Announce(message);
}
