using Stagecraft;

namespace Hollin.TovRPG;

// The guild's chat on the map: its newest lines, and the way to the full panel.
public sealed partial class Tov_WarMapUI
{
    /// <summary>The connection to the chat. It also has the full panel.</summary>
    public ChatLink chat;

    /// <summary>The newest lines.</summary>
    public Tov_WarChatUI chatPanel;

    public Picture btnChatMMsg;
    public Node redMark_chat;

    /// <summary>Shows or hides the newest lines.</summary>
    public void OnChatView() => Toggle(chatPanel.Node, btnChatMMsg);

    /// <summary>Opens the full panel.</summary>
    public void OnChatPanel()
    {
        redMark_chat.SetActive(false);
        chat.Panel.OpenChatPanel(Tov_ChatPanelUI.GuildTab);
    }

    /// <summary>
    /// Runs after every new line. The mark lights for lines to everybody too, since the panel behind the button has both tabs.
    /// </summary>
    public void CheckRecievMessage()
    {
        redMark_chat.SetActive(!chat.Panel.IsOpen);
        chatPanel.SetMessageList();
    }

    private void OpenChat()
    {
        chat.Open();
        chat.Received = CheckRecievMessage;
        chatPanel.SetMessageList();
    }
}
