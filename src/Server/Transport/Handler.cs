using System.Reflection;

namespace Hollin.TovRPG.Server;

/// <summary>Names the endpoint that a handler answers. A handler for two modes of play has two of them.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
internal sealed class EndpointAttribute(string path) : Attribute
{
    public string Path => path;
}

/// <summary>Answers an endpoint. All requests share one object of it, so it must not keep anything.</summary>
internal abstract class Handler
{
    /// <summary>The handlers by the paths of their endpoints.</summary>
    public static IReadOnlyDictionary<string, Handler> All { get; } = Find();

    /// <summary>Whether the body comes in an envelope. Only the first request of a run has none.</summary>
    public virtual bool HasEnvelope => true;

    /// <summary>
    /// Whether the endpoint only reads. After such a request only new records are stored, unless it has called <see cref="Call.MustStore"/>. What follows
    /// from the time alone, such as tickets that came back, can be worked out again. This saves time where an endpoint looks at many records. Those that read
    /// only a few needn't say it.
    /// </summary>
    public virtual bool OnlyReads => false;

    /// <summary>Whether the request needs an account. Some are sent before there is one.</summary>
    protected virtual bool NeedsAccount => true;

    public static Handler? Of(string endpoint) => All.GetValueOrDefault(endpoint);

    /// <summary>Answers with the record that the client expects, or throws a <see cref="Refusal"/>, which undoes all changes.</summary>
    /// <param name="body">The body as it has come: a text, an element of the envelope, or null.</param>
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

/// <summary>The typed base of all endpoints. It uses the client's own records for the body and the answer.</summary>
internal abstract class Handler<TBody, TAnswer> : Handler
    where TBody : class, new()
    where TAnswer : class, new()
{
    public sealed override object Answer(object? body, Call call)
    {
        if (NeedsAccount)
        {
            // Refuses the request if there is no account.
            _ = call.Account;
        }

        TBody? record = null;
        if (body != null && !Wire.TryRead(body, out record))
        {
            throw Refusal.Unreadable("the body can't be read");
        }

        return Answer(record ?? Wire.Blank<TBody>(), call);
    }

    /// <param name="body">The body, without nulls. It is empty if nothing was sent.</param>
    protected abstract TAnswer Answer(TBody body, Call call);
}

/// <summary>Refuses a request. The client gets the code, and nothing that the request has changed is stored.</summary>
internal sealed class Refusal(int code, string why = "") : Exception(why.Length == 0 ? $"{code}" : $"{code}, {why}")
{
    public int Code => code;

    /// <summary>A refusal for everything that has no code of its own. The player is shown a plain message and stays logged in.</summary>
    public static Refusal NotPossible(string why) => new(Tov_NetErrorCode.NOT_POSSIBLE, why);

    public static Refusal Unreadable(string why) => new(Tov_NetErrorCode.NOT_COLLECT_CONNECT, why);
}
