namespace Stagecraft;

/// <summary>Counts what runs outside the frames: an exchange with a server, a download.</summary>
public sealed class OutsideWork
{
    private const int Patience = 10_000;

    private readonly Lock gate = new();
    private readonly ManualResetEventSlim idle = new(initialState: true);
    private int count;

    public bool IsUnderWay => !idle.IsSet;

    /// <summary>Begins a piece of work; disposing of the result ends it, on any thread.</summary>
    public IDisposable Begin()
    {
        lock (gate)
        {
            count++;
            idle.Reset();
        }

        return new Piece(this);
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

    private sealed class Piece(OutsideWork work) : IDisposable
    {
        private int isEnded;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref isEnded, 1) == 0)
            {
                work.End();
            }
        }
    }
}
