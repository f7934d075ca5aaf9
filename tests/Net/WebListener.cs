using System.Net;
using System.Net.Sockets;

namespace Tests.Net;

/// <summary>Hears web requests on a free port of this machine, and has them answered one after the other.</summary>
internal sealed class WebListener : IDisposable
{
    private readonly HttpListener listener = new();

    public WebListener(Func<HttpListenerContext, Task> answer)
    {
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/";
        }

        listener.Prefixes.Add(Address);
        listener.Start();
        _ = Task.Run(() => Serve(answer));
    }

    public string Address { get; }

    public void Dispose() => listener.Abort();

    private async Task Serve(Func<HttpListenerContext, Task> answer)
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

            await answer(context);
        }
    }
}
