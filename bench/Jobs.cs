using System.Collections.Concurrent;
using System.Globalization;
using Stagecraft;

namespace Bench;

/// <summary>Runs long pieces of work, such as a battle or a player's month, on all processors at once.</summary>
internal static class Jobs
{
    /// <summary>The watch of the player whose job is running. Each job has its own, also on the threads that it starts.</summary>
    private static readonly AsyncLocal<LogWatch> Watch = new();

    /// <summary>Reads a number or a range of numbers, such as "7" or "1-20".</summary>
    public static int[] Range(string words)
    {
        int[] ends = [.. words.Split('-').Select(static word => int.Parse(word, CultureInfo.InvariantCulture))];
        return [.. Enumerable.Range(ends[0], ends[^1] - ends[0] + 1)];
    }

    /// <summary>Runs all jobs and gives their results in the order of the jobs.</summary>
    /// <param name="jobs">What the jobs are about.</param>
    /// <param name="run">Does one job.</param>
    /// <param name="atOnce">
    /// The most jobs at a time, or null for one on each processor. Jobs wait for their content to load, and without a limit the pool would answer
    /// that with hundreds of threads.
    /// </param>
    public static TResult[] Run<TJob, TResult>(IEnumerable<TJob> jobs, Func<TJob, TResult> run, int? atOnce = null)
    {
        TJob[] all = [.. jobs];
        var results = new TResult[all.Length];
        Parallel.ForEach(
            Partitioner.Create(Enumerable.Range(0, all.Length), EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = atOnce ?? Environment.ProcessorCount },
            i => results[i] = run(all[i]));
        return results;
    }

    /// <summary>Lets one player play for each seed. Each has a watch on what its own client and server log.</summary>
    public static TPlayer[] Play<TPlayer>(int[] seeds, Func<int, LogWatch, TPlayer> play, int? atOnce = null)
    {
        LogWatch.Finder = static () => Watch.Value;
        return Run(seeds, seed => play(seed, Watch.Value = new LogWatch()), atOnce);
    }
}
