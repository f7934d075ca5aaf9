namespace Hollin.TovRPG;

/// <summary>Where the chat shows.</summary>
public interface IChatPanel
{
    void OpenChatPanel(int tab);

    void RecieveChatMessage(Tov_Chat_Message message);

    void RecieveChatMessage(Tov_Chat_Guild_Notice notice);

    void RecieveChatMessage(Tov_Chat_War_Notice notice);

    void RecieveBlockMessage(int seconds);

    /// <summary>Writes the line above both channels.</summary>
    void SetNotice(string text);
}

/// <summary>A menu that shows the latest line and announcement of the chat.</summary>
public interface IChatTicker
{
    void ReciveNoticeMessage(string msg);

    void ReciveChatMessage(string name, string msg);
}
