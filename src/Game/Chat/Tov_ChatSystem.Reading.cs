using System.Text;
using Stagecraft;

namespace Hollin.TovRPG;

// Reads what the chat server sends, which is one JSON object a line.
public sealed partial class Tov_ChatSystem
{
    /// <summary>
    /// The portrait that the chat gives to its news and to players who have chosen none. Other screens show such players with the first portrait.
    /// </summary>
    public const int DefaultProfile = 1001;

    /// <summary>The longest line in bytes. Whoever sends longer ones isn't the chat server.</summary>
    private const int LongestLine = 64 * 1024;

    /// <summary>Runs when the player has joined a channel.</summary>
    public Action? actionConnect;

    public Action<Tov_Chat_Message>? recieveAction;
    public Action<Tov_Chat_Guild_Notice>? recieveGuildAction;
    public Action<Tov_Chat_War_Notice>? recieveWarAction;
    public Action<string>? recieveNoticeAction;

    /// <summary>Gets the seconds for which the player can't write.</summary>
    public Action<int>? recieveBlockAction;

    /// <summary>What has come since the last line feed.</summary>
    private readonly List<byte> unread = [];

    private Routine? blockCountdown;

    /// <summary>Reads a block as it came over the line. It can end in the middle of a message, and even of a letter.</summary>
    public void ReadData(byte[] block)
    {
        foreach (byte sign in block)
        {
            if (sign != '\n')
            {
                unread.Add(sign);
                continue;
            }

            string line = Encoding.UTF8.GetString([.. unread]);
            unread.Clear();
            if (line.Length > 0)
            {
                ReadLine(line);
            }
        }

        if (unread.Count > LongestLine)
        {
            Log.Warn("The chat server sends no lines");
            Disconnect();
        }
    }

    private void ReadLine(string line)
    {
        if (!Wire.TryRead(line, out Tov_Socket_Recive? envelope))
        {
            return;
        }

        switch ((MessageType)envelope.pid)
        {
            case MessageType.Connect when Wire.TryRead(line, out Tov_SocketConnect? welcome) && welcome.data != null:
                channel = welcome.data.channel;
                Block(welcome.data.stop_chat);
                actionConnect?.Invoke();
                TellNotice(welcome.data.notice_msg);
                break;
            case MessageType.NormalChat or MessageType.GuildChat or MessageType.Gotcha when envelope.result == Tov_SocketChatBlock.Result:
                if (Wire.TryRead(line, out Tov_SocketChatBlock? block) && block.data != null)
                {
                    Block(block.data.sec);
                    recieveBlockAction?.Invoke(block.data.sec);
                }

                break;
            case MessageType.NormalChat or MessageType.GuildChat or MessageType.Gotcha
                when Wire.TryRead(line, out Tov_SocketChat? chat) && chat.data != null:
                ReadChat(envelope, chat.data);
                break;
            case MessageType.GuildNotice when Wire.TryRead(line, out Tov_SocketGuildNotice? guild) && guild.data != null:
                guild.data.pid = envelope.pid;
                recieveGuildAction?.Invoke(guild.data);
                break;
            case MessageType.OneLineNotice when Wire.TryRead(line, out Tov_SocketNotice? notice) && notice.data != null:
                TellNotice(notice.data.msg);
                break;
            case MessageType.GuildWarNotice when Wire.TryRead(line, out Tov_SocketWarNotice? war) && war.data != null:
                war.data.pid = envelope.pid;
                recieveWarAction?.Invoke(war.data);
                break;
        }
    }

    private void ReadChat(Tov_Socket_Recive envelope, Tov_SocketGetMessage line)
    {
        recieveAction?.Invoke(new Tov_Chat_Message
        {
            pid = envelope.pid,
            user_key = line.user_key,
            profile = line.profile == 0 ? DefaultProfile : line.profile,
            name = line.name,
            msg = line.msg,
            tid = line.tid,
            time = Wire.ReadTime(line.time),
        });
    }

    /// <summary>Keeps the player from writing for some seconds; 0 ends that.</summary>
    private void Block(int seconds)
    {
        blockTime = seconds;
        blockCountdown?.Stop();
        blockCountdown = StartRoutine(CountBlockDown());
    }

    private IEnumerator<Wait> CountBlockDown()
    {
        for (; blockTime > 0; blockTime--)
        {
            yield return Wait.Seconds(1);
        }
    }

    private void TellNotice(string text)
    {
        if (text.Length > 0)
        {
            recieveNoticeAction?.Invoke(text);
        }
    }
}
