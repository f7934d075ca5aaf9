namespace Hollin.TovRPG;

// The lobby's way to the chat.
public sealed partial class Tov_MainUI
{
    public ChatLink chat;

    public Tov_ChatPanelUI ChatPanelUI => chat.Panel;

    public void OnChatPanel() => chat.Panel.OpenChatPanel(Tov_ChatPanelUI.AllTab);

    /// <summary>Connects to the chat. Reserved: nothing calls it, since <see cref="chat"/> does so by itself.</summary>
    public void GetChatServer() => chat.GetChatServer();

    /// <summary>Shows a notice of the chat in the lobby. Reserved: nothing calls it, for the same reason.</summary>
    public void ReceiveNoticeMessage(Tov_Chat_Message message) => ChatLink.Announce(message);
}
