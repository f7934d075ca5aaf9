using System.Net;
using System.Net.Sockets;

namespace Tests.App;

/// <summary>A web server with a few files, which may break off in the middle of one.</summary>
internal sealed class FileServer : IDisposable
{
    private readonly HttpListener listener = new();

    public FileServer()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}";
        probe.Stop();
        listener.Prefixes.Add(Address + "/");
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    /// <summary>By the last part of their path.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>The file whose transfer breaks off.</summary>
    public string? Broken { get; set; }

    public List<string> Asked { get; } = [];

    public void Dispose() => listener.Abort();

    private async Task Serve()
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

            string name = Uri.UnescapeDataString(context.Request.Url!.Segments[^1]);
            Asked.Add(name);
            if (!Files.TryGetValue(name, out byte[]? bytes))
            {
                context.Response.StatusCode = 404;
                context.Response.Close("Not here"u8.ToArray(), willBlock: false);
            }
            else if (name == Broken)
            {
                context.Response.ContentLength64 = bytes.Length;
                context.Response.OutputStream.Write(bytes, 0, bytes.Length / 2);
                context.Response.Abort();
            }
            else
            {
                context.Response.Close(bytes, willBlock: false);
            }
        }
    }
}
