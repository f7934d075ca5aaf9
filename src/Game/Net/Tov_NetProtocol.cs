namespace Hollin.TovRPG;

/// <summary>The outcome of an exchange: 1 and the answer's text, or 0 and what went wrong on the way.</summary>
public delegate void NetEvent(int ok, string text);

/// <summary>Tells a listener whether the server has done what was asked.</summary>
public delegate void NetResultEvent(bool success);

/// <summary>
/// One call to the game server: it queues itself, reads its answer and tells its listeners. Screens send it with <see cref="Asking.Ask"/>.
/// </summary>
public abstract class Tov_NetProtocol(string page)
{
    /// <summary>The body as it is posted.</summary>
    public string dataString = "";

    /// <summary>Path below the server's base address.</summary>
    public string page = page;

    /// <summary>The answer's data as they have come. The request reads its own record from them.</summary>
    protected object? resultData;

    protected int resultCode;

    private NetResultEvent? resultEvent;

    /// <summary>The result code of the answer: 1 is success, and 0 means that none has come yet. See <see cref="Tov_NetErrorCode"/>.</summary>
    public int ResultCode => resultCode;

    /// <summary>Whether this is a report that counts each time. An equal one right after it is then not dropped as a second press.</summary>
    public virtual bool MayRepeat => false;

    protected abstract object? requestData { get; }

    /// <summary>Adds a listener. It stays, so a request that is sent again calls it again.</summary>
    public virtual void ResultEvent(NetResultEvent listener) => resultEvent += listener;

    /// <summary>Queues the request. Offline it succeeds at once, with an empty answer.</summary>
    public virtual void Request(int userKey)
    {
        Tov_Network network = Tov_Network.Instance;
        if (!network.netEnable)
        {
            Complete(true);
            return;
        }

        dataString = Wire.Write(Envelope(userKey));
        network.AddProtocol(this);
    }

    /// <summary>Takes the outcome from the queue. The classes of requests override it, and then tell the listeners.</summary>
    public virtual void Result(int ok, string text)
    {
        if (ok == 1 && Wire.TryRead(text, out ReciveData? answer))
        {
            resultCode = answer.result;
            resultData = answer.data;
        }
        else
        {
            FailExchange(text);
        }
    }

    protected virtual object Envelope(int userKey) => new SendData { user_key = userKey, data = requestData };

    protected void Complete(bool success) => resultEvent?.Invoke(success);

    /// <summary>Notes that no readable answer came, and reports it to the server, unless the failed request was such a report itself.</summary>
    protected void FailExchange(string text)
    {
        resultCode = Tov_NetErrorCode.CONNECTION_ERROR;
        if (this is not Tov_NetErrorLog)
        {
            Tov_NetErrorLog.Send($"result:0\n{text}");
        }
    }
}
