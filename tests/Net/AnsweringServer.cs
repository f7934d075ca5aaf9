using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Hollin.TovRPG;
using Stagecraft;

namespace Tests.Net;

/// <summary>A game server that answers what a test wants, and a stage whose requests go there.</summary>
internal sealed class AnsweringServer : IDisposable
{
    private const string Pages = "Vorbin/v1/";

    private readonly Func<string, string, (int Status, string? Text)> answer;
    private readonly WebListener listener;

    /// <param name="answer">Gets path and body, and gives status and text. Without a text the server never answers.</param>
    /// <param name="timeOut">Seconds after which the client gives up.</param>
    /// <param name="firstTimeOut">The same for the first request, if it is longer.</param>
    /// <param name="content">Where the stage's packages lie, if it needs any.</param>
    public AnsweringServer(
        Func<string, string, (int Status, string? Text)> answer,
        float timeOut = OutsideWork.Patience,
        float firstTimeOut = 0,
        string? content = null)
    {
        this.answer = answer;
        listener = new WebListener(Answer);
        Stage = new Stage(new StageSetup { Seed = 1, ContentFolder = content, FirstTimeOut = firstTimeOut });
        var network = new Tov_Network { netEnable = true, developmentURL = listener.Address + Pages, timeOut = timeOut };
        Network = (Tov_Network)Stage.Create("Network").Add(network);
    }

    public Stage Stage { get; }

    public Tov_Network Network { get; }

    /// <summary>What has arrived: path below the base address, and body.</summary>
    public ConcurrentQueue<(string Path, string Body)> Received { get; } = [];

    public IEnumerable<string> Paths => Received.Select(static request => request.Path);

    /// <summary>Ends the server alone. The stage goes on, and its requests reach nobody.</summary>
    public void End() => listener.Dispose();

    public void Dispose()
    {
        Stage.Dispose();
        listener.Dispose();
    }

    private async Task Answer(HttpListenerContext context)
    {
        using var reader = new StreamReader(context.Request.InputStream, Encoding.UTF8);
        string body = await reader.ReadToEndAsync();
        string path = context.Request.Url!.AbsolutePath.Replace($"/{Pages}", "", StringComparison.Ordinal);
        Received.Enqueue((path, body));
        (int status, string? text) = answer(path, body);
        if (text != null)
        {
            context.Response.StatusCode = status;
            context.Response.Close(Encoding.UTF8.GetBytes(text), willBlock: false);
        }
    }
}
