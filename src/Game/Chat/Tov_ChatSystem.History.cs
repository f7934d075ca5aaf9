using Stagecraft;

namespace Hollin.TovRPG;

// The newest messages, which outlive the connection. The screen makes its rows of them.
public sealed partial class Tov_ChatSystem
{
    private const int MostMessages = 100;

    /// <summary>The newest messages, in the order in which they came. There are at most <see cref="MostMessages"/>.</summary>
    [State]
    public List<Tov_Chat_Message> messagesList = [];

    /// <summary>The player's guild when <see cref="ForgetFormerGuild"/> last ran; 0 for none.</summary>
    private int lastKnownGuild;

    public Tov_Chat_Message[] GuildMessages() => [.. messagesList.Where(static message => message.pid == (int)MessageType.GuildChat)];

    /// <summary>Adds a message to the history, which has the lines of one guild at most.</summary>
    public void SetMessageList(Tov_Chat_Message message)
    {
        ForgetFormerGuild();
        if (messagesList.Count >= MostMessages)
        {
            messagesList.RemoveAt(0);
        }

        messagesList.Add(message);
    }

    /// <summary>
    /// Removes what was said in a guild that the player has left. If the player has just joined a guild, its first lines may have come before the client knew
    /// of it, and they stay.
    /// </summary>
    public void ForgetFormerGuild()
    {
        int guild = Player.guildManager.isGuild ? Player.guildManager.guildInfo.guildId : 0;
        if (lastKnownGuild > 0 && guild != lastKnownGuild)
        {
            // Apart from what players write to everybody, the history has only the guild's lines and news.
            messagesList.RemoveAll(static message => message.pid != (int)MessageType.NormalChat);
        }

        lastKnownGuild = guild;
    }

    /// <summary>Whether a time lies before all that a full history still has. A line from then may have come before, and can't be looked up any more.</summary>
    private bool IsTooOld(DateTime time) => messagesList.Count >= MostMessages && messagesList.TrueForAll(known => time <= known.time);
}
