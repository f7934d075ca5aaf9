using Stagecraft;

internal static class OutsideTasks
{
    /// <summary>Lets a program without a window wait for the task before it plays the next frame.</summary>
    public static T Track<T>(this OutsideWork outside, T task)
        where T : Task
    {
        IDisposable work = outside.Begin();
        _ = task.ContinueWith(_ => work.Dispose(), TaskContinuationOptions.ExecuteSynchronously);
        return task;
    }
}
