namespace Stagecraft;

/// <summary>Counts what runs outside the frames: an exchange with a server, a download. Tests, tours and other scripts wait for it.</summary>
public sealed class OutsideWork
{
    /// <summary>Real seconds after which something counts as hanging, however busy the machine is.</summary>
    public const int Patience = 120;

    private readonly Lock gate = new();
    private readonly ManualResetEventSlim idle = new(initialState: true);
    private int count;

    public bool IsUnderWay => !idle.IsSet;

    /// <summary>Has tours, tests and other scripts play no further frame until a task has ended, well or not. A game with a player goes on meanwhile.</summary>
    public T ScriptsWaitFor<T>(T task)
        where T : Task
    {
        lock (gate)
        {
            count++;
            idle.Reset();
        }

        _ = task.ContinueWith(_ => End(), TaskContinuationOptions.ExecuteSynchronously);
        return task;
    }

    /// <summary>Waits, at most <see cref="Patience"/> seconds, until nothing is under way.</summary>
    public void Wait() => idle.Wait(TimeSpan.FromSeconds(Patience));

    private void End()
    {
        lock (gate)
        {
            if (--count == 0)
            {
                idle.Set();
            }
        }
    }
}
