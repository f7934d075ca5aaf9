using System.Net;
using Tests.Net;

namespace Tests.App;

/// <summary>A web server with a few files, which may break off in the middle of one.</summary>
internal sealed class FileServer : IDisposable
{
    private readonly WebListener listener;

    public FileServer() => listener = new WebListener(Answer);

    public string Address => listener.Address.TrimEnd('/');

    /// <summary>The files by the last part of their path.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>The file whose transfer breaks off.</summary>
    public string? Broken { get; set; }

    public List<string> Asked { get; } = [];

    public void Dispose() => listener.Dispose();

    private Task Answer(HttpListenerContext context)
    {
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

        return Task.CompletedTask;
    }
}
