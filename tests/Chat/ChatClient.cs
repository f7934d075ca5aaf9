using System.Net;
using System.Net.Sockets;
using System.Text;
using Hollin.TovRPG;

namespace Tests.Chat;

/// <summary>A connection to the chat server beside the game's own.</summary>
internal sealed class ChatClient : IDisposable
{
    private readonly TcpClient socket = new() { ReceiveTimeout = 120_000 };
    private readonly StreamReader reader;

    public ChatClient(string firstLine)
    {
        socket.Connect(IPAddress.Loopback, Tov_ChatSystem.Instance.port);
        reader = new StreamReader(socket.GetStream());
        Write(firstLine);
    }

    public void Write(string lines) => socket.GetStream().Write(Encoding.UTF8.GetBytes(lines + "\n"));

    /// <summary>Null when the server has hung up.</summary>
    public string? Read()
    {
        try
        {
            return reader.ReadLine();
        }
        catch (IOException fault) when (fault.InnerException is SocketException { SocketErrorCode: SocketError.ConnectionReset })
        {
            return null;
        }
    }

    /// <summary>Reads lines up to the first one with a text in it, and returns all of them.</summary>
    public string ReadUntil(string part)
    {
        string heard = "";
        while (!heard.Contains(part, StringComparison.Ordinal))
        {
            heard += Read() ?? throw new EndOfStreamException(heard);
        }

        return heard;
    }

    public void Dispose() => socket.Dispose();
}
