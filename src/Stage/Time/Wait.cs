namespace Stagecraft;

/// <summary>What a routine waits for before it goes on.</summary>
public readonly struct Wait
{
    internal enum Reason
    {
        Frame,
        Seconds,
        Condition,
        Routine,
    }

    private Wait(Reason reason, float time = 0, object? what = null)
    {
        Why = reason;
        Time = time;
        What = what;
    }

    /// <summary>Until the next frame.</summary>
    public static Wait Frame => default;

    internal Reason Why { get; }

    internal float Time { get; }

    internal object? What { get; }

    /// <summary>Seconds of game time, at least a frame.</summary>
    public static Wait Seconds(float seconds) => new(Reason.Seconds, seconds);

    /// <summary>Until the condition holds; asked once a frame, first in the next one.</summary>
    public static Wait Until(Func<bool> condition) => new(Reason.Condition, what: condition);

    /// <summary>Until a loading operation is done.</summary>
    public static Wait For(Operation operation) => Until(() => operation.IsDone);

    /// <summary>Until a task ended, whatever its outcome.</summary>
    public static Wait For(Task task) => Until(() => task.IsCompleted);

    /// <summary>Until the other routine ended. When that one is stopped, the waiting one ends too.</summary>
    public static Wait For(Routine routine) => new(Reason.Routine, what: routine);
}

/// <summary>Something that takes a while and can be looked at meanwhile.</summary>
public abstract class Operation
{
    /// <summary>From 0 to 1.</summary>
    public abstract float Progress { get; }

    public abstract bool IsDone { get; }
}
