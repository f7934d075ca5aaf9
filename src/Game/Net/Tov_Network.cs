using System.Net.Http.Headers;
using System.Text;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Which of the network's base addresses is asked first. LOCAL and DEV share one, <see cref="Tov_Network.developmentURL"/>.</summary>
public enum ServerType
{
    LOCAL = 0,
    DEV = 1,

    /// <summary>The server of those who test the game, at <see cref="Tov_Network.qaURL"/>.</summary>
    DQ = 2,

    LIVE = 3,
}

/// <summary>The one road to the game server: requests go out one at a time, in the order in which they came.</summary>
public sealed class Tov_Network : kISingleton<Tov_Network>
{
    public enum NetState
    {
        Idle = 0,
        Busy = 1,
    }

    /// <summary>The longest answer that is accepted, in bytes. A full account takes a few hundred thousand.</summary>
    private const int LongestAnswer = 1 << 24;

    /// <summary>The game seconds between two exchanges. While the game stands still, they don't pass, so at most one request goes out.</summary>
    private const float Pause = 0.2f;

    public ServerType serverType;

    /// <summary>Whether requests are sent. If not, <see cref="Tov_NetProtocol"/> lets every request succeed at once.</summary>
    public bool netEnable;

    /// <summary>The base addresses of the kinds of server. Each ends with the version of the protocol and a slash.</summary>
    public string developmentURL = "http://127.0.0.1:8080/Vorbin/v1/";

    public string qaURL = "http://127.0.0.1:8080/Vorbin/v1/";

    public string liveURL = "http://127.0.0.1:8080/Vorbin/v1/";

    /// <summary>The client's user name and password for the server, in Base64 as the Authorization header needs them. The server's own default is the same.</summary>
    public string credential = "Y2xpZW50OnRv";

    /// <summary>Real seconds that an answer may take. The run's first one may take longer, if the stage allows it.</summary>
    public float timeOut = 5;

    [State]
    public NetState state;

    [State]
    public Queue<Tov_NetProtocol> netQueue = new();

    /// <summary>The base address that is used. The answer to the run's first request replaces it.</summary>
    [State]
    public string serverURL = "";

    /// <summary>Text of the last exchange, for whoever debugs.</summary>
    [State]
    public string resultString = "";

    /// <summary>The requests that <see cref="Asking.Ask"/> has sent and that aren't answered yet, the oldest first.</summary>
    internal readonly List<OpenRequest> openRequests = [];

    private HttpClient http;

    /// <summary>Tells the outcome of an exchange to the request that was sent, which is added for that moment. Nobody else listens.</summary>
    public event NetEvent? netEvent;

    /// <summary>Whether no request is waiting or on its way.</summary>
    public bool IsIdle => state == NetState.Idle && netQueue.Count == 0;

    public void AddProtocol(Tov_NetProtocol request) => netQueue.Enqueue(request);

    /// <summary>
    /// Forgets the requests that haven't left yet. No screen hears of them again, nor of the one that is on its way. A busy sign that they hold stays until the
    /// scene ends.
    /// </summary>
    public void DropWaiting()
    {
        netQueue.Clear();
        openRequests.Clear();
    }

    protected override void OnCreated()
    {
        Node.Root.SurvivesScenes = true;
        serverURL = serverType switch
        {
            ServerType.DQ => qaURL,
            ServerType.LIVE => liveURL,
            _ => developmentURL,
        };
        http = Web.NewClient();
        http.MaxResponseContentBufferSize = LongestAnswer;
        StartRoutine(SendLoop());
    }

    protected override void OnDestory() => http.Dispose();

    private IEnumerator<Wait> SendLoop()
    {
        float limit = Math.Max(timeOut, Stage.Setup.FirstTimeOut);
        while (true)
        {
            if (!netQueue.TryDequeue(out Tov_NetProtocol? request))
            {
                yield return Wait.Frame;
                continue;
            }

            state = NetState.Busy;

            // All that the request needs is read here, since it is sent on another thread.
            string address = serverURL + request.page;
            string body = request.dataString;
            TimeSpan patience = Stage.Setup.TimeOut(limit);
            limit = timeOut;
            Task<(int Ok, string Text)> exchange = Stage.Outside.ScriptsWaitFor(Task.Run(() => Post(address, body, patience)));
            yield return Wait.For(exchange);
            Deliver(request, exchange.Result);
            yield return Wait.Seconds(Pause);
        }
    }

    /// <summary>
    /// Sends a request's body, and gives 1 with the answer's text, or 0 with what went wrong. The text of an error page counts as an answer.
    /// </summary>
    private async Task<(int Ok, string Text)> Post(string address, string body, TimeSpan patience)
    {
        try
        {
            using var deadline = new CancellationTokenSource(patience);
            using var message = new HttpRequestMessage(HttpMethod.Post, address);
            message.Headers.Authorization = new AuthenticationHeaderValue("Basic", credential);
            message.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(body));
            message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
            using HttpResponseMessage answer = await http.SendAsync(message, deadline.Token).ConfigureAwait(false);
            byte[] text = await answer.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
            return (1, Encoding.UTF8.GetString(text));
        }
        catch (Exception fault)
        {
            return (0, fault.Message);
        }
    }

    private void Deliver(Tov_NetProtocol request, (int Ok, string Text) outcome)
    {
        resultString = outcome.Text;
        netEvent += request.Result;
        try
        {
            netEvent(outcome.Ok, outcome.Text);
        }
        catch (Exception fault)
        {
            Log.Exception($"The answer of {request.page} could not be handled: {fault.Message}", fault);
        }
        finally
        {
            netEvent -= request.Result;
            state = NetState.Idle;
        }
    }
}
