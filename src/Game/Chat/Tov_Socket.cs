using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One connection to the chat server. What arrives waits until the main thread takes it.</summary>
public sealed class Tov_Socket : IDisposable
{
    private const int BufferSize = 4096;
    private static readonly TimeSpan ConnectLimit = TimeSpan.FromSeconds(5);

    private readonly Socket socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly ConcurrentQueue<byte[]> received = new();
    private volatile bool isConnected;

    public bool IsConnected => isConnected;

    /// <summary>Connects, and begins to receive. False if that isn't possible.</summary>
    /// <param name="ip">The server's address as four numbers. Names are not looked up.</param>
    /// <param name="port">The server's port.</param>
    public async Task<bool> Connect(string ip, int port)
    {
        try
        {
            using var limit = new CancellationTokenSource(ConnectLimit);
            await socket.ConnectAsync(new IPEndPoint(IPAddress.Parse(ip), port), limit.Token).ConfigureAwait(false);
            isConnected = true;
            _ = Receive();
            return true;
        }
        catch (Exception fault) when (fault is SocketException or FormatException or OperationCanceledException or ObjectDisposedException or ArgumentException)
        {
            Dispose();
            return false;
        }
    }

    public void Send(string line) => _ = SendLater(Encoding.UTF8.GetBytes(line + "\n"));

    /// <summary>Takes the oldest data that have arrived, if there are any.</summary>
    public bool TryTake([NotNullWhen(true)] out byte[]? data) => received.TryDequeue(out data);

    public void Dispose()
    {
        isConnected = false;
        socket.Dispose();
    }

    private async Task SendLater(byte[] line)
    {
        try
        {
            await socket.SendAsync(line).ConfigureAwait(false);
        }
        catch (Exception fault) when (fault is SocketException or ObjectDisposedException)
        {
            Log.Warn($"A chat line could not be sent: {fault.Message}");
        }
    }

    private async Task Receive()
    {
        var buffer = new byte[BufferSize];
        try
        {
            while (await socket.ReceiveAsync(buffer).ConfigureAwait(false) is > 0 and int count)
            {
                received.Enqueue(buffer[..count]);
            }
        }
        catch (Exception fault) when (fault is SocketException or ObjectDisposedException)
        {
            // The connection has ended, as isConnected says from here on.
        }

        isConnected = false;
    }
}
