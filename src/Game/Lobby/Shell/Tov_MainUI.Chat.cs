namespace Hollin.TovRPG;

// The lobby's way to the chat.
public sealed partial class Tov_MainUI
{
    public ChatLink chat;

    public Tov_ChatPanelUI ChatPanelUI => chat.Panel;

    public void OnChatPanel() => chat.Panel.OpenChatPanel(Tov_ChatPanelUI.AllTab);

    public void GetChatServer() => chat.GetChatServer();

    public void ReceiveNoticeMessage(Tov_Chat_Message message) => ChatLink.Announce(message);
}
