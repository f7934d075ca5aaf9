using System.Reflection;

namespace Stagecraft;

/// <summary>Something that happens on a widget. All listeners run: first the template's calls, and then those that code has added, in their order.</summary>
public sealed class Signal
{
    private readonly List<BoundCall> bound = [];
    private readonly List<Action> listeners = [];

    /// <summary>The calls that a template binds.</summary>
    public IReadOnlyList<BoundCall> Bound => bound;

    /// <summary>Whether anybody listens.</summary>
    internal bool IsHeard => bound.Count > 0 || listeners.Count > 0;

    public void Add(Action listener) => listeners.Add(listener);

    public void Remove(Action listener) => listeners.Remove(listener);

    /// <summary>Removes the listeners that code has added. Those of the template stay.</summary>
    public void Clear() => listeners.Clear();

    public void Bind(BoundCall call) => bound.Add(call);

    public void Raise()
    {
        foreach (BoundCall call in bound.ToArray())
        {
            Run(call.Run);
        }

        foreach (Action listener in listeners.ToArray())
        {
            Run(listener);
        }
    }

    /// <summary>The signal for a copy of the widget. It calls the copies of the template's targets, and none of the listeners that code has added.</summary>
    /// <param name="repoint">Gives the copy of a target, or the target itself if it wasn't copied.</param>
    internal Signal CopyFor(Func<Component, Component> repoint)
    {
        var copy = new Signal();
        foreach (BoundCall call in bound)
        {
            copy.Bind(call with { Target = repoint(call.Target) });
        }

        return copy;
    }

    private static void Run(Action listener)
    {
        try
        {
            listener();
        }
        catch (Exception fault)
        {
            Log.Exception($"A listener failed: {fault.Message}", fault);
        }
    }
}

/// <summary>A call that stands in a template: <c>click="menu.ShopMenu(2)"</c>.</summary>
public sealed record BoundCall(Component Target, MethodInfo Method, object?[] Arguments)
{
    public void Run()
    {
        if (!Target.Exists())
        {
            return;
        }

        try
        {
            Method.Invoke(Target, Arguments);
        }
        catch (TargetInvocationException fault) when (fault.InnerException != null)
        {
            Guard.Report(Target, fault.InnerException);
        }
    }
}
