using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The newest lines of the guild's chat on the war's map. The panel is hidden until somebody has said something.</summary>
public sealed class Tov_WarChatUI : Component
{
    /// <summary>The lines from the top down.</summary>
    public Text[] chatMessages = [];

    public Node ground;

    /// <summary>The button with which the player hides the panel and shows it again.</summary>
    public Node toggle;

    public void SetMessageList()
    {
        Tov_Chat_Message[] newest = [.. Tov_ChatSystem.Instance.GuildMessages().TakeLast(chatMessages.Length)];
        ground.SetActive(newest.Length > 0);
        toggle.SetActive(newest.Length > 0);
        foreach ((Text line, Tov_Chat_Message message) in chatMessages.Zip(newest))
        {
            ChatTexts.ShowLine(line, message);
        }
    }
}
