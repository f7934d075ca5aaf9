namespace Stagecraft;

/// <summary>What a routine waits for before it goes on.</summary>
public readonly struct Wait
{
    private static readonly Func<bool> GameRuns = static () => Stage.Current.Clock.Delta > 0;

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

    /// <summary>Waits for the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Waits for the next frame in which game time passes. So what moves frame by frame stands still in a pause.</summary>
    public static Wait GameFrame => Until(GameRuns);

    internal Reason Why { get; }

    internal float Time { get; }

    /// <summary>The condition (a function) or the other routine, if it waits for one of these.</summary>
    internal object? What { get; }

    /// <summary>Waits for some seconds of game time, but at least for a frame.</summary>
    public static Wait Seconds(float seconds) => new(Reason.Seconds, seconds);

    /// <summary>Waits until the condition holds. It is asked once in each frame, for the first time in the next one.</summary>
    public static Wait Until(Func<bool> condition) => new(Reason.Condition, what: condition);

    /// <summary>Waits until a loading operation is done.</summary>
    public static Wait For(Operation operation) => Until(() => operation.IsDone);

    /// <summary>Waits until a task has ended, whatever its outcome.</summary>
    public static Wait For(Task task) => Until(() => task.IsCompleted);

    /// <summary>
    /// Waits until another routine has ended. If that one is stopped meanwhile, the waiting one ends too. If it was over before, the waiting one goes on at once.
    /// </summary>
    public static Wait For(Routine routine) => new(Reason.Routine, what: routine);
}

/// <summary>Something that takes a while and can be looked at meanwhile.</summary>
public abstract class Operation
{
    /// <summary>The part of the work that is done, from 0 to 1.</summary>
    public abstract float Progress { get; }

    public abstract bool IsDone { get; }
}
