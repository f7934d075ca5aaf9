using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The chat client. It outlives the scenes; the screen that shows the chat sets what happens with each kind of message.</summary>
public sealed partial class Tov_ChatSystem : kISingleton<Tov_ChatSystem>
{
    /// <summary>The seconds of silence after which the client says that it is there.</summary>
    private const float AliveTime = 180;

    /// <summary>The seconds between two pieces of received data that are read, so that many messages at once don't hold up the game.</summary>
    private const float ReadingPause = 0.2f;

    /// <summary>What a line between client and chat server is about.</summary>
    public enum MessageType
    {
        /// <summary>The client says now and then that it is still there.</summary>
        Alive = 99,

        /// <summary>The client logs in, and the server answers with the channel.</summary>
        Connect = 100,

        /// <summary>A player writes to everybody, or to the guild.</summary>
        NormalChat = 101,
        GuildChat = 102,

        /// <summary>Somebody has drawn a great hero.</summary>
        Gotcha = 200,

        GuildNotice = 201,

        /// <summary>An announcement to everybody.</summary>
        OneLineNotice = 202,

        GuildWarNotice = 203,
    }

    /// <summary>While this is off, no screen connects.</summary>
    public bool serverEnable;

    /// <summary>The server's address, which the game server tells.</summary>
    [State]
    public string ip = "";

    [State]
    public int port;

    [State]
    public bool isConnected, connecting;

    /// <summary>The number of the room in which the player chats with everybody. The server chooses it.</summary>
    [State]
    public int channel;

    /// <summary>The seconds for which the player still can't write. It counts down by itself, in game time, and the server has the last word.</summary>
    [State]
    public int blockTime;

    private Tov_Socket? socket;

    /// <summary>The time at which the client last sent something, in seconds of the stage's clock.</summary>
    private float sendTime;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Begins to connect. Once there is a connection, the client logs in.</summary>
    public void ConnectToServer()
    {
        Disconnect();
        connecting = true;
        socket = new Tov_Socket();
        StartRoutine(Connect(socket));
    }

    public void Disconnect()
    {
        socket?.Dispose();
        socket = null;
        isConnected = connecting = false;
        unread.Clear();
    }

    /// <summary>Sends what the player has written.</summary>
    /// <param name="msg">The line as it was typed.</param>
    /// <param name="type">0 to all, 1 to the guild.</param>
    public void SendChatMessage(string msg, int type) =>
        Send(new Tov_Socket_ChatMessage { pid = (int)MessageType.NormalChat + type, user_key = Player.userKey, msg = msg });

    /// <summary>Has no effect: the chat has no whispers. Only a developer scene calls it.</summary>
    public void Send(int type, string msg, int to)
    {
    }

    protected override void OnCreated() => Node.Root.SurvivesScenes = true;

    protected override void OnDestory() => Disconnect();

    /// <summary>
    /// Connects, logs in, and reads until the connection ends. It stops early if another connection has taken this one's place. What is still unread at the
    /// end is dropped, since the server tells again after the next login what was said.
    /// </summary>
    private IEnumerator<Wait> Connect(Tov_Socket own)
    {
        Task<bool> attempt = Stage.Outside.ScriptsWaitFor(own.Connect(ip, port));
        yield return Wait.For(attempt);
        if (socket != own)
        {
            yield break;
        }

        connecting = false;
        if (!attempt.Result)
        {
            Log.Info("socket time out");
            yield break;
        }

        Log.Info("Connected");
        isConnected = true;
        SendConnect();
        while (own.IsConnected)
        {
            if (Stage.Clock.Time - sendTime > AliveTime)
            {
                SendAlive();
            }

            if (own.TryTake(out byte[]? data))
            {
                ReadData(data);
                yield return Wait.Seconds(ReadingPause);
            }
            else
            {
                yield return Wait.Frame;
            }
        }

        if (socket == own)
        {
            Disconnect();
            Log.Info("Socket Disconnected");
        }
    }

    private void SendConnect() => Send(new Tov_Socket_Login { pid = (int)MessageType.Connect, user_key = Player.userKey, auth_key = Player.authKey });

    private void SendAlive() => Send(new Tov_Socket_Send { pid = (int)MessageType.Alive, user_key = Player.userKey });

    private void Send(object message)
    {
        sendTime = Stage.Clock.Time;
        socket?.Send(Wire.WriteLine(message));
    }
}
