using System.Net;
using System.Net.Sockets;
using Stagecraft;

namespace Tests.Net;

/// <summary>Takes web requests on a free port of this machine, and has them answered one after the other.</summary>
internal sealed class WebListener : IDisposable
{
    private readonly HttpListener listener;

    public WebListener(Func<HttpListenerContext, Task> answer)
    {
        listener = Listen();
        Address = listener.Prefixes.Single();
        _ = Task.Run(() => Serve(answer));
    }

    public string Address { get; }

    public void Dispose() => listener.Abort();

    private static HttpListener Listen(int attempts = 5)
    {
        var listener = new HttpListener();
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            listener.Prefixes.Add($"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/");
        }

        try
        {
            listener.Start();
            return listener;
        }
        catch (HttpListenerException) when (attempts > 1)
        {
            // Another test has taken the port since it was found free.
            return Listen(attempts - 1);
        }
    }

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

            try
            {
                await answer(context);
            }
            catch (Exception fault) when (fault is HttpListenerException or ObjectDisposedException or IOException)
            {
                // The client has given up, or the test is over.
            }
            catch (Exception fault)
            {
                // Otherwise the test would only wait for its time-out.
                Log.Exception($"The test's answer to {context.Request.Url?.AbsolutePath} failed: {fault.Message}", fault);
                context.Response.Abort();
            }
        }
    }
}
