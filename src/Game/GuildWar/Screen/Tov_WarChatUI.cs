using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The newest lines of the guild's chat, on the war's map.</summary>
public sealed class Tov_WarChatUI : Component
{
    /// <summary>The panel is as high as its lines and this margin.</summary>
    private const float LineHeight = 23, Margin = 19;

    /// <summary>From the top.</summary>
    public Text[] chatMessages = [];

    /// <summary>Shows while nobody has said anything.</summary>
    public Node empty;

    public void SetMessageList()
    {
        Tov_Chat_Message[] newest = [.. Tov_ChatSystem.Instance.GuildMessages().TakeLast(chatMessages.Length)];
        empty.SetActive(newest.Length == 0);
        Node.Place!.Size = Node.Place.Size with { Y = Margin + (LineHeight * Math.Max(newest.Length, 1)) };
        foreach ((Text line, Tov_Chat_Message message) in chatMessages.Zip(newest))
        {
            ChatTexts.ShowLine(line, message);
        }
    }
}
