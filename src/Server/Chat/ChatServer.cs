using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>The chat: lines of JSON over TCP on this machine. The game server keeps what it needs: accounts, guilds and the chat's history.</summary>
internal sealed class ChatServer : IAsyncDisposable
{
    /// <summary>The most connections. With one more, the oldest client that hasn't logged in is sent away.</summary>
    public const int MostConnections = 64;

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly CancellationTokenSource end = new();
    private readonly ConcurrentDictionary<ChatConnection, Task> connections = [];
    private readonly GameServer game;
    private readonly ChatRoom room = new();
    private readonly Task work;

    public ChatServer(GameServer game)
    {
        this.game = game;
        listener.Start();
        work = Task.WhenAll(Task.Run(Accept), Task.Run(TellNews));
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>Tells everybody of the great heroes among those that a player has drawn.</summary>
    public void AnnounceDraws(IEnumerable<UserGeneralData> heroes, Call call) => room.AnnounceDraws(heroes, call);

    public async ValueTask DisposeAsync()
    {
        await end.CancelAsync().ConfigureAwait(false);
        await work.ConfigureAwait(false);
        listener.Dispose();
        await Task.WhenAll(connections.Values).ConfigureAwait(false);
    }

    private async Task Accept()
    {
        while (!end.IsCancellationRequested)
        {
            try
            {
                TcpClient client = await listener.AcceptTcpClientAsync(end.Token).ConfigureAwait(false);
                var connection = new ChatConnection(client, end.Token);
                MakeRoomFor(connection);
                Begin(connection);
            }
            catch (Exception fault) when (fault is OperationCanceledException or SocketException)
            {
                // The server ends, or a client has gone again before it was accepted.
            }
        }
    }

    /// <summary>
    /// Closes a connection if there are too many. It is the oldest one without a login, so that clients that never log in can't keep a player out. If all
    /// have logged in, it is the new one.
    /// </summary>
    private void MakeRoomFor(ChatConnection newcomer)
    {
        ChatConnection[] open = [.. connections.Keys.Where(static other => !other.IsClosed)];
        if (open.Length >= MostConnections)
        {
            ChatConnection? oldest = open.Where(static other => other.UserKey == 0).MinBy(static other => other.Arrival);
            (oldest ?? newcomer).Close();
        }
    }

    /// <summary>Listens to a client until its connection ends.</summary>
    private void Begin(ChatConnection connection)
    {
        bool Hear(string line) => Do(connection.UserKey, call => room.Hear(connection, line, call));
        Task talk = Task.Run(() => connection.Run(Hear));
        connections[connection] = talk;
        _ = talk.ContinueWith(_ => connections.TryRemove(connection, out Task? _), TaskScheduler.Default);
    }

    /// <summary>Passes on what residents, guilds and wars have done. There can only be news when something was stored or a new minute has begun.</summary>
    private async Task TellNews()
    {
        using var timer = new PeriodicTimer(TimeSpan.FromSeconds(1));

        // At the server's end the timer gives no more ticks, which ends the loop.
        await using CancellationTokenRegistration stop = end.Token.Register(timer.Dispose);
        while (await timer.WaitForNextTickAsync().ConfigureAwait(false))
        {
            (long, long) revision = game.Revision;
            foreach (ChatConnection connection in connections.Keys)
            {
                if (connection is { UserKey: > 0, IsClosed: false } && connection.NewsRevision != revision)
                {
                    connection.NewsRevision = revision;

                    // The result isn't needed: the room itself closes a connection that must end.
                    Do(connection.UserKey, call => room.TellNews(connection, call));
                }
            }
        }
    }

    /// <summary>
    /// Does something with the chat room. It runs on the game server's stage, one call after the other, so that the room needs no lock.
    /// </summary>
    /// <returns>False when the connection should end.</returns>
    private bool Do(int userKey, Func<Call, bool> step)
    {
        try
        {
            return game.Do(userKey, step);
        }
        catch (Exception fault) when (fault is Refusal || Database.IsStorageFault(fault))
        {
            // The account is gone, or the disk is full.
            return false;
        }
        catch (Exception fault)
        {
            Log.Exception($"The chat of {userKey} fails: {fault.Message}", fault);
            return false;
        }
    }
}

/// <summary>Tells where the chat server listens.</summary>
[Endpoint("chat_server_info")]
internal sealed class ChatAddress : Handler<NoData, Tov_NetGetChatServer.ResultInfo>
{
    protected override Tov_NetGetChatServer.ResultInfo Answer(NoData body, Call call) =>
        new() { ip = IPAddress.Loopback.ToString(), port = call.Server.Chat?.Port ?? throw Refusal.NotPossible("no chat runs beside this server") };
}
