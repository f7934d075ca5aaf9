using System.Text;
using Stagecraft;

namespace Hollin.TovRPG;

// Reads what the chat server sends, which is one JSON object a line.
public sealed partial class Tov_ChatSystem
{
    /// <summary>The portrait of news, which nobody has written. Players always have one of their own: the server gives whoever has chosen none the first.</summary>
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

    /// <summary>When the server let the player in.</summary>
    private DateTime joinedAt;

    /// <summary>Reads some data as they came over the line. They can end in the middle of a message, and even of a letter.</summary>
    public void ReadData(byte[] data)
    {
        foreach (byte next in data)
        {
            if (next != '\n')
            {
                unread.Add(next);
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

    /// <summary>Tells the screen what a line brings. One that can't be read, or that brings nothing, is ignored.</summary>
    private void ReadLine(string line)
    {
        if (Read<Tov_Socket_Recive>(line) is not { } envelope)
        {
            return;
        }

        switch ((MessageType)envelope.pid)
        {
            case MessageType.Connect when Read<Tov_SocketConnect>(line)?.data is { } welcome:
                Join(welcome);
                break;
            case MessageType.NormalChat or MessageType.GuildChat or MessageType.Gotcha:
                ReadChat(envelope, line);
                break;
            case MessageType.GuildNotice when Read<Tov_SocketGuildNotice>(line)?.data is { } news:
                news.pid = envelope.pid;
                recieveGuildAction?.Invoke(news);
                break;
            case MessageType.OneLineNotice when Read<Tov_SocketNotice>(line)?.data is { } notice:
                TellNotice(notice.msg);
                break;
            case MessageType.GuildWarNotice when Read<Tov_SocketWarNotice>(line)?.data is { } news:
                news.pid = envelope.pid;
                if (!IsRepeated(news))
                {
                    recieveWarAction?.Invoke(news);
                }

                break;
        }
    }

    private static T? Read<T>(string line)
        where T : class => Wire.TryRead(line, out T? read) ? read : null;

    private void Join(Tov_SocketConnect.ConnectData welcome)
    {
        channel = welcome.channel;

        // The lines have their times in whole seconds, so this one must not lie between two.
        joinedAt = Wire.ReadTime(Wire.WriteTime(Stage.Clock.Now));
        Block(welcome.stop_chat);
        actionConnect?.Invoke();

        // The screen names the channel in the place of its notice. An announcement comes afterwards, so that it stays there.
        TellNotice(welcome.notice_msg);
    }

    /// <summary>Tells the screen what somebody has written, or that the player's own line was refused.</summary>
    private void ReadChat(Tov_Socket_Recive envelope, string line)
    {
        if (envelope.result == Tov_SocketChatBlock.Result)
        {
            if (Read<Tov_SocketChatBlock>(line)?.data is { } block)
            {
                Block(block.sec);
                recieveBlockAction?.Invoke(block.sec);
            }
        }
        else if (Read<Tov_SocketChat>(line)?.data is { } said)
        {
            var message = new Tov_Chat_Message
            {
                pid = envelope.pid,
                user_key = said.user_key,
                profile = said.profile == 0 ? DefaultProfile : said.profile,
                name = said.name,
                msg = said.msg,
                tid = said.tid,
                time = Wire.ReadTime(said.time),
            };

            if (!IsRepeated(message))
            {
                recieveAction?.Invoke(message);
            }
        }
    }

    /// <summary>Whether the client has had a line before. At each login the server tells again what was said in the last day.</summary>
    private bool IsRepeated(Tov_Chat_Message message) => message.time < joinedAt && (IsTooOld(message.time) || messagesList.Exists(known =>
        (known.pid, known.user_key, known.msg, known.time) == (message.pid, message.user_key, message.msg, message.time)));

    /// <summary>The same for news of the war, which the client keeps in its own words.</summary>
    private bool IsRepeated(Tov_Chat_War_Notice news) => news.Time() < joinedAt && (IsTooOld(news.Time()) || messagesList.Exists(known =>
        (known.pid, known.time) == (news.pid, news.Time()) && known.msg == ChatTexts.Of(news).msg));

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
