using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using System.Threading.Channels;

namespace Hollin.TovRPG.Server;

/// <summary>One client of the chat. A client that never ends a line, stays silent or doesn't read is dropped, and holds nobody else up.</summary>
internal sealed class ChatConnection(TcpClient client, CancellationToken serverEnd)
{
    /// <summary>The longest line in bytes.</summary>
    private const int LongestLine = 2048;

    /// <summary>The number of lines that may wait for a client to read them. With one more the client is dropped.</summary>
    private const int Backlog = 256;

    /// <summary>
    /// The longest time without a line from a client, and the time that it has for logging in. Clients send a sign of life every three minutes, but
    /// by their game's clock, which stands still in a pause.
    /// </summary>
    private static readonly TimeSpan LongestSilence = TimeSpan.FromMinutes(30), TimeToLogIn = TimeSpan.FromSeconds(30);

    /// <summary>
    /// The pause after each line of a client. The game server does one thing after the other, and each line takes a turn there. With the pause, a client that
    /// sends very many lines can't hold up the players' requests.
    /// </summary>
    private static readonly TimeSpan LinePause = TimeSpan.FromMilliseconds(20);

    private readonly Channel<byte[]> outgoing = Channel.CreateBounded<byte[]>(Backlog);
    private readonly CancellationTokenSource end = new();

    /// <summary>The timestamp at which the client has connected.</summary>
    public long Arrival { get; } = Stopwatch.GetTimestamp();

    /// <summary>The player's key, or 0 until <see cref="ChatRoom"/> has accepted the client's login.</summary>
    public int UserKey { get; set; }

    public string AuthKey { get; set; } = "";

    /// <summary>The revision of the game server at which the client was last told the news.</summary>
    public (long Writes, long Minute)? NewsRevision { get; set; }

    public bool IsClosed => end.IsCancellationRequested;

    public void Send(Tov_Socket_Recive line)
    {
        if (!outgoing.Writer.TryWrite(Encoding.UTF8.GetBytes(Wire.WriteLine(line) + "\n")))
        {
            Close();
        }
    }

    public void Close() => _ = end.CancelAsync();

    /// <param name="hear">Takes each line, and returns whether the connection may stay.</param>
    public async Task Run(Func<string, bool> hear)
    {
        using (client)
        using (serverEnd.Register(Close))
        {
            NetworkStream stream = client.GetStream();
            end.CancelAfter(TimeToLogIn);
            await Task.WhenAll(UntilClosed(Read(stream, hear)), UntilClosed(Write(stream))).ConfigureAwait(false);
        }
    }

    private async Task UntilClosed(Task half)
    {
        try
        {
            await half.ConfigureAwait(false);
        }
        catch (Exception fault) when (fault is IOException or OperationCanceledException)
        {
            // The client has gone, and the connection ends.
        }

        Close();
    }

    private async Task Read(NetworkStream stream, Func<string, bool> hear)
    {
        var buffer = new byte[LongestLine];
        int length = 0;

        // This ends when the client has gone, and also when its line fills the whole buffer.
        while (length < buffer.Length && await stream.ReadAsync(buffer.AsMemory(length), end.Token).ConfigureAwait(false) is > 0 and var count)
        {
            length += count;
            while (Array.IndexOf(buffer, (byte)'\n', 0, length) is >= 0 and var lineEnd)
            {
                if (lineEnd > 0 && !hear(Encoding.UTF8.GetString(buffer, 0, lineEnd)))
                {
                    return;
                }

                // The rest of the buffer moves to its beginning.
                length -= lineEnd + 1;
                Array.Copy(buffer, lineEnd + 1, buffer, 0, length);
                await Task.Delay(LinePause, end.Token).ConfigureAwait(false);
            }

            if (UserKey > 0)
            {
                end.CancelAfter(LongestSilence);
            }
        }
    }

    private async Task Write(NetworkStream stream)
    {
        await foreach (byte[] line in outgoing.Reader.ReadAllAsync(end.Token).ConfigureAwait(false))
        {
            await stream.WriteAsync(line, end.Token).ConfigureAwait(false);
        }
    }
}
