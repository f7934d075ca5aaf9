namespace Hollin.TovRPG;

// What client and chat server send each other: one JSON object a line. "pid" is a Tov_ChatSystem.MessageType. After the login the server knows the player of
// a connection, and doesn't read the key again.

/// <summary>Says that the client is still there.</summary>
public sealed class Tov_Socket_Send { public int pid, user_key; }

/// <summary>The client's first line. "auth_key" is that of the account's newest login.</summary>
public sealed class Tov_Socket_Login { public int pid, user_key; public string auth_key = ""; }

/// <summary>What a player has written.</summary>
public sealed class Tov_Socket_ChatMessage { public int pid, user_key; public string msg = ""; }

/// <summary>What every line of the server begins with.</summary>
public class Tov_Socket_Recive { public int pid, result = Tov_NetErrorCode.SUCCESS; }

/// <summary>Welcomes a client: with an announcement, which may be empty, and the seconds for which the player can't write.</summary>
public sealed class Tov_SocketConnect : Tov_Socket_Recive
{
    public ConnectData? data;

    public sealed class ConnectData { public string notice_msg = ""; public int channel, stop_chat; }
}

/// <summary>A line of the chat.</summary>
public sealed class Tov_SocketChat : Tov_Socket_Recive { public Tov_SocketGetMessage? data; }

/// <summary>What a line of the chat holds. The fields are those of <see cref="Tov_Chat_Message"/>.</summary>
public sealed class Tov_SocketGetMessage { public int user_key, profile, tid; public string name = "", msg = "", time = ""; }

/// <summary>The answer to a line of a player who can't write now.</summary>
public sealed class Tov_SocketChatBlock : Tov_Socket_Recive
{
    /// <summary>The <see cref="Tov_Socket_Recive.result"/> by which it is known.</summary>
    public const int Result = -6668;

    public Tov_ChatBlock? data;
}

/// <summary>The seconds for which the player still can't write.</summary>
public sealed class Tov_ChatBlock { public int sec; }

/// <summary>A piece of news of the player's guild.</summary>
public sealed class Tov_SocketGuildNotice : Tov_Socket_Recive { public Tov_Chat_Guild_Notice? data; }

/// <summary>An announcement to everybody.</summary>
public sealed class Tov_SocketNotice : Tov_Socket_Recive
{
    public Notice? data;

    public sealed class Notice { public string msg = ""; }
}

/// <summary>A piece of news of the guild war.</summary>
public sealed class Tov_SocketWarNotice : Tov_Socket_Recive { public Tov_Chat_War_Notice? data; }
