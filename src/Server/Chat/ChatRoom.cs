using System.Security.Cryptography;
using System.Text;
using MessageType = Hollin.TovRPG.Tov_ChatSystem.MessageType;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The rules of the chat: who may come in, who gets a line, and who may not write for a while. It is only used on the game server's stage, by one call at
/// a time, and so needs no lock.
/// </summary>
internal sealed class ChatRoom
{
    /// <summary>The number of the only channel. With so few players nobody needs a second one.</summary>
    private const int Channel = 1;

    /// <summary>The longest message in letters. The client's field takes no more.</summary>
    private const int LongestMessage = 100;

    /// <summary>A player who sends more lines than this within <see cref="Pause"/> may not write for that long.</summary>
    private const int MostLinesInARow = 5;

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(10);

    /// <summary>The connections that have logged in.</summary>
    private readonly List<ChatConnection> present = [];

    /// <summary>The members by their players' keys. They stay when a connection ends, or else a new login would end a block.</summary>
    private readonly Dictionary<int, Member> members = [];

    /// <summary>A line as clients get it. A speaker who has chosen no portrait has the first one, as everywhere else.</summary>
    public static Tov_SocketChat Line(MessageType type, PublicProfile speaker, string text, DateTime time, int hero = 0) => new()
    {
        pid = (int)type,
        data = new()
        {
            user_key = speaker.Key,
            name = speaker.Name,
            profile = Math.Max(speaker.Picture, 1),
            msg = text,
            tid = hero,
            time = Wire.WriteTime(time),
        },
    };

    /// <summary>Takes a line from a client, the first of which must be its login.</summary>
    /// <param name="call">A call in the name of the connection's player, once that is known.</param>
    /// <returns>Whether the connection may stay. It ends for a client that isn't who it says, or doesn't speak the protocol.</returns>
    public bool Hear(ChatConnection from, string line, Call call)
    {
        if (from.UserKey == 0)
        {
            return Wire.TryRead(line, out Tov_Socket_Login? login) && login.pid == (int)MessageType.Connect && LogIn(from, login, call);
        }

        if (!Wire.TryRead(line, out Tov_Socket_ChatMessage? message) || !IsNewestLogin(from.UserKey, from.AuthKey, call))
        {
            return false;
        }

        IEnumerable<Rune> letters = message.msg.EnumerateRunes().Where(static letter => !Rune.IsControl(letter));
        string text = string.Concat(letters.Take(LongestMessage)).Trim();
        var type = (MessageType)message.pid;
        bool isChat = type is MessageType.NormalChat or MessageType.GuildChat;
        if (isChat && text.Length > 0)
        {
            Say(from, type, text, call);
        }

        return true;
    }

    /// <summary>Tells everybody of the great heroes among those that a player has drawn.</summary>
    public void AnnounceDraws(IEnumerable<UserGeneralData> heroes, Call call)
    {
        foreach (UserGeneralData hero in heroes.Where(static hero => hero.is_hot > 0))
        {
            Tov_SocketChat line = Line(MessageType.Gotcha, PublicProfile.Require(call.UserKey, call), "", call.Now, hero.general_key);
            present.ForEach(listener => listener.Send(line));
        }
    }

    /// <summary>Sends a listener what is new. One whose account is gone, or has logged in elsewhere, is dropped instead.</summary>
    /// <returns>Whether the listener may stay.</returns>
    public bool TellNews(ChatConnection listener, Call call)
    {
        if (!IsNewestLogin(listener.UserKey, listener.AuthKey, call))
        {
            listener.Close();
            return false;
        }

        members[listener.UserKey].News.Collect(call).ForEach(listener.Send);
        return true;
    }

    private static bool IsNewestLogin(int player, string key, Call call) => key.Length > 0 && call.Accounts.Of(player) is { } account
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(account.UniqueKey));

    private bool LogIn(ChatConnection from, Tov_Socket_Login login, Call call)
    {
        if (!IsNewestLogin(login.user_key, login.auth_key, call))
        {
            return false;
        }

        // An account has one connection. Those that have ended by themselves are removed here too.
        present.FindAll(other => other.UserKey == login.user_key).ForEach(static other => other.Close());
        present.RemoveAll(static other => other.IsClosed);

        // Each login hears the last news again: the client may know nothing of them, or have changed its language. What it still knows it leaves out.
        var news = new ChatNews(call.Now);
        if (!members.TryAdd(login.user_key, new Member { News = news }))
        {
            members[login.user_key].News = news;
        }

        from.UserKey = login.user_key;
        from.AuthKey = login.auth_key;
        present.Add(from);
        string welcome = call.Server.Texts.Of("chat_welcome", call.Of<PlayerProgress>(login.user_key).language);
        from.Send(new Tov_SocketConnect
        {
            pid = (int)MessageType.Connect,
            data = new() { channel = Channel, notice_msg = welcome, stop_chat = members[login.user_key].SecondsBlocked(call) },
        });
        return true;
    }

    private void Say(ChatConnection from, MessageType type, string text, Call call)
    {
        Member member = members[from.UserKey];
        member.Said.RemoveAll(time => (call.Now - time).Duration() > Pause);
        if (member.SecondsBlocked(call) == 0 && member.Said.Count >= MostLinesInARow)
        {
            member.BlockedUntil = call.Now + Pause;
        }

        if (member.SecondsBlocked(call) is > 0 and var seconds)
        {
            from.Send(new Tov_SocketChatBlock { pid = (int)type, result = Tov_SocketChatBlock.Result, data = new() { sec = seconds } });
            return;
        }

        member.Said.Add(call.Now);
        Guild? guild = type == MessageType.GuildChat ? GuildHall.OwnGuild(call) : null;
        Tov_SocketChat line = Line(type, PublicProfile.Require(call.UserKey, call), text, call.Now);
        if (type == MessageType.NormalChat || guild != null)
        {
            call.Shared<ChatHistory>().Add(line, guild?.key ?? 0, call.Now);
        }

        present.FindAll(listener => type == MessageType.NormalChat || IsInGuildChat(listener)).ForEach(listener => listener.Send(line));

        // A member who has just come in gets this line with the guild's history, which follows within a second.
        bool IsInGuildChat(ChatConnection listener) =>
            guild?.Find(listener.UserKey) != null && members[listener.UserKey].News.HasHistoryOf(guild);
    }

    private sealed class Member
    {
        /// <summary>The times at which the last few lines were sent.</summary>
        public List<DateTime> Said { get; } = [];

        public DateTime BlockedUntil { get; set; }

        /// <summary>What the player has heard since the last login.</summary>
        public required ChatNews News { get; set; }

        /// <summary>For how many seconds the player may not write; 0 for a player who may. A clock that was set back ends the block.</summary>
        public int SecondsBlocked(Call call)
        {
            TimeSpan left = BlockedUntil - call.Now;
            return left > TimeSpan.Zero && left <= Pause ? (int)Math.Ceiling(left.TotalSeconds) : 0;
        }
    }
}
