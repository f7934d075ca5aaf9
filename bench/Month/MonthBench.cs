using System.Collections.Concurrent;
using System.Globalization;
using Playtest;
using Stagecraft;

namespace Bench.Month;

/// <summary>Sensible players live through the game from an empty folder, an hour a day. Together they are measured against <see cref="Curve"/>, since one alone may have luck.</summary>
internal static class MonthBench
{
    private const int Days = 30, Players = 4;

    private static readonly AsyncLocal<LogWatch> Watch = new();

    /// <summary>month [DAYS] [SEED | FIRST-LAST] [OPTIONS], as docs/balance.md describes them. False after a fault or a dead end, or if an evening was off the curve.</summary>
    public static bool Run(string[] arguments)
    {
        int[][] numbers = [.. arguments.TakeWhile(static word => !word.StartsWith('-')).Select(static word => word.Split('-').Select(Number).ToArray())];
        int days = numbers is [[var only], ..] ? only : Days;
        int[] range = numbers is [_, var seeds] ? seeds : [1, Players];
        string? folder = arguments.SkipWhile(static word => word != "--keep").ElementAtOrDefault(1);
        LogWatch.Finder = static () => Watch.Value;
        MonthReport.PrintHead();
        MonthPlayer[] players =
        [
            .. Partitioner.Create(Enumerable.Range(range[0], range[^1] - range[0] + 1), EnumerablePartitionerOptions.NoBuffering).AsParallel().Select(seed =>
            {
                var player = new MonthPlayer(seed, Watch.Value = new LogWatch(), arguments);
                player.Live(days, folder == null ? null : new SavedDays(Path.Combine(folder, $"seed{seed}")));
                return player;
            }),
        ];

        foreach (MonthPlayer player in players.Where(static player => player.Fault != null))
        {
            Console.WriteLine($"\nSeed {player.Seed}: {player.Fault}");
        }

        if (players.Any(static player => player.Fault != null))
        {
            return false;
        }

        MonthReport.PrintHabits([.. players.Select(static player => player.Diary)]);
        MonthReport.PrintUnfinishedMissions([.. players.Select(static player => player.Unfinished)]);
        return MonthReport.PrintMeans([.. players.Select(static player => player.Diary)]);
    }

    private static int Number(string word) => int.Parse(word, CultureInfo.InvariantCulture);
}
