/*
 * Runs queued steps one at a time on a single background thread, which creates the stage, uses it
 * and disposes of it. Run may be called from other threads and returns a task for the step's
 * result. Dispose closes the queue and waits until the steps already in it are done.
 */
using System.Collections.Concurrent;
using Stagecraft;

namespace Hollin.TovRPG.Server;

/// <summary>A thread with a stage, on which work is done in the order in which it comes.</summary>
internal sealed class StageThread : IDisposable
{
    private readonly BlockingCollection<Action> work = [];
    private readonly Thread thread;

    public StageThread(ServerSetup setup)
    {
        thread = new Thread(() => Work(setup)) { IsBackground = true, Name = "Game server" };
        thread.Start();
    }

    public Task<T> Run<T>(Func<T> step)
    {
        // Without this option, code awaiting the task could continue on the stage's thread and
        // hold up the queue.
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        work.Add(() =>
        {
            try
            {
                done.SetResult(step());
            }
            catch (Exception fault)
            {
                // The fault goes to the caller's task; if it escaped, it would end the loop.
                done.SetException(fault);
            }
        });
        return done.Task;
    }

    public void Dispose()
    {
        // Ends the loop in Work once the queue is empty. A step must not call Dispose, since Join
        // would wait for its own thread.
        work.CompleteAdding();
        thread.Join();
        work.Dispose();
    }

    private void Work(ServerSetup setup)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = setup.ContentFolder, Seed = setup.Seed });
        stage.Clock.Calendar = setup.Calendar;
        foreach (Action step in work.GetConsumingEnumerable())
        {
            step();
        }
    }
}
