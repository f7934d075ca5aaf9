using System.Reflection;

namespace Hollin.TovRPG.Server;

/// <summary>The endpoint that a handler answers. One that serves two modes of play carries it twice.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
internal sealed class EndpointAttribute(string path) : Attribute
{
    public string Path => path;
}

/// <summary>Answers one endpoint. There is one object of each for all requests, so it keeps nothing.</summary>
internal abstract class Handler
{
    private static readonly Dictionary<string, Handler> Known = Find();

    public static IReadOnlyDictionary<string, Handler> All => Known;

    /// <summary>False for the first request of a run, whose body comes bare.</summary>
    public virtual bool HasEnvelope => true;

    /// <summary>
    /// True for endpoints after which nothing needs to be written but records that have just begun. What follows from the time alone, such as
    /// tickets that came back, may wait for the next change.
    /// </summary>
    public virtual bool OnlyReads => false;

    /// <summary>False for endpoints that are asked before there is an account.</summary>
    protected virtual bool NeedsAccount => true;

    public static Handler? Of(string endpoint) => Known.GetValueOrDefault(endpoint);

    /// <summary>Answers with the client's record of the endpoint, or throws a <see cref="Refusal"/>, and then nothing has changed.</summary>
    /// <param name="body">As it came: text, an element of the envelope, or null.</param>
    public abstract object Answer(object? body, Call call);

    private static Dictionary<string, Handler> Find()
    {
        var endpoints = new Dictionary<string, Handler>();
        foreach (Type type in typeof(Handler).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Handler)) && !type.IsAbstract))
        {
            var handler = (Handler)Activator.CreateInstance(type)!;
            foreach (EndpointAttribute attribute in type.GetCustomAttributes<EndpointAttribute>())
            {
                endpoints.Add(attribute.Path, handler);
            }
        }

        return endpoints;
    }
}

/// <summary>The typed form that all endpoints use: the client's own records for the body and the answer.</summary>
internal abstract class Handler<TBody, TAnswer> : Handler
    where TBody : class, new()
    where TAnswer : class, new()
{
    public sealed override object Answer(object? body, Call call)
    {
        if (NeedsAccount)
        {
            _ = call.Account;
        }

        TBody? record = null;
        if (body != null && !Wire.TryRead(body, out record))
        {
            throw Refusal.Unreadable("the body can't be read");
        }

        return Answer(record ?? Wire.Blank<TBody>(), call);
    }

    /// <param name="body">Without nulls; empty when nothing was sent.</param>
    protected abstract TAnswer Answer(TBody body, Call call);
}

/// <summary>Says no to a request: the client gets the code, and nothing of what the request did is stored.</summary>
internal sealed class Refusal(int code, string why = "") : Exception(why.Length == 0 ? $"{code}" : $"{code}, {why}")
{
    public int Code => code;

    /// <summary>For everything that has no code of its own. The player reads a plain message and stays logged in.</summary>
    public static Refusal NotPossible(string why) => new(Tov_NetErrorCode.NOT_POSSIBLE, why);

    public static Refusal Unreadable(string why) => new(Tov_NetErrorCode.NOT_COLLECT_CONNECT, why);
}
