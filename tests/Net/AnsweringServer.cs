using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Hollin.TovRPG;
using Stagecraft;

namespace Tests.Net;

/// <summary>A web server in the test's process, and a stage whose requests go there.</summary>
internal sealed class AnsweringServer : IDisposable
{
    private readonly HttpListener listener = new();

    /// <param name="answer">From path and body to status and text; no text never answers.</param>
    /// <param name="timeOut">Seconds.</param>
    /// <param name="content">Where the stage's packages lie, if it needs any.</param>
    public AnsweringServer(Func<string, string, (int Status, string? Text)> answer, float timeOut = 5, string? content = null)
    {
        int port = FreePort();
        listener.Prefixes.Add($"http://127.0.0.1:{port}/");
        listener.Start();
        _ = Task.Run(() => Serve(answer));
        Stage = new Stage(new StageSetup { Seed = 1, ContentFolder = content });
        Network = (Tov_Network)Stage.Create("Network").Add(new Tov_Network
        {
            netEnable = true,
            developmentURL = $"http://127.0.0.1:{port}/Vorbin/v1/",
            timeOut = timeOut,
        });
    }

    public Stage Stage { get; }

    public Tov_Network Network { get; }

    /// <summary>What has arrived: path below the base address, and body.</summary>
    public ConcurrentQueue<(string Path, string Body)> Received { get; } = [];

    public IEnumerable<string> Paths => Received.Select(static request => request.Path);

    public void Dispose()
    {
        Stage.Dispose();
        listener.Abort();
    }

    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private async Task Serve(Func<string, string, (int Status, string? Text)> answer)
    {
        while (listener.IsListening)
        {
            HttpListenerContext context;
            try
            {
                context = await listener.GetContextAsync();
            }
            catch (Exception fault) when (fault is HttpListenerException or ObjectDisposedException)
            {
                return;
            }

            using var reader = new StreamReader(context.Request.InputStream, Encoding.UTF8);
            string body = await reader.ReadToEndAsync();
            string path = context.Request.Url!.AbsolutePath.Replace("/Vorbin/v1/", "", StringComparison.Ordinal);
            Received.Enqueue((path, body));
            (int status, string? text) = answer(path, body);
            if (text != null)
            {
                context.Response.StatusCode = status;
                context.Response.Close(Encoding.UTF8.GetBytes(text), willBlock: false);
            }
        }
    }
}
