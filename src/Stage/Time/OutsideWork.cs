namespace Stagecraft;

/// <summary>Counts what runs outside the frames: an exchange with a server, a download. A program without a window waits for it before it plays on.</summary>
public sealed class OutsideWork
{
    private const int Patience = 10_000;

    private readonly Lock gate = new();
    private readonly ManualResetEventSlim idle = new(initialState: true);
    private int count;

    public bool IsUnderWay => !idle.IsSet;

    /// <summary>Counts a task until it ends, well or not.</summary>
    public T Track<T>(T task)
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

    /// <summary>Waits, at most ten seconds, until nothing is under way.</summary>
    public void Wait() => idle.Wait(Patience);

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
