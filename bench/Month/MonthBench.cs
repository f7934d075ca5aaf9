using System.Globalization;

namespace Bench.Month;

/// <summary>
/// Lets sensible players play the game for an hour a day, from an empty folder on, or with "--from" on accounts that are made for a later day. The mean of
/// all players is compared with <see cref="Curve"/>, since one alone may have luck.
/// </summary>
internal static class MonthBench
{
    private const int Days = 30, Players = 4;

    /// <summary>
    /// Runs "bench -- month [DAYS] [SEED | FIRST-LAST] [OPTIONS]", whose options docs/balance.md describes. Returns false after a fault or a dead
    /// end, or if an evening was off the curve or the other modes weren't fair.
    /// </summary>
    public static bool Run(string[] arguments)
    {
        string[] numbers = [.. arguments.TakeWhile(static word => !word.StartsWith('-'))];
        int days = numbers is [var given, ..] ? int.Parse(given, CultureInfo.InvariantCulture) : Days;
        int[] seeds = numbers is [_, var named] ? Jobs.Range(named) : [.. Enumerable.Range(1, Players)];
        var options = MonthOptions.Read(arguments);
        MonthReport.PrintHead();
        MonthPlayer[] players = Jobs.Play(seeds, (seed, log) =>
        {
            var player = new MonthPlayer(seed, log, options);
            player.Live(days, options.SavesFolder is { } folder ? new SavedDays(Path.Combine(folder, $"seed{seed}")) : null);
            return player;
        });

        foreach (MonthPlayer player in players.Where(static player => player.Fault != null))
        {
            Console.WriteLine($"\nSeed {player.Seed}: {player.Fault}");
        }

        if (players.Any(static player => player.Fault != null))
        {
            return false;
        }

        Diary[] diaries = [.. players.Select(static player => player.Diary)];
        MonthReport.PrintHabits(diaries);
        MonthReport.PrintUnfinishedMissions(players);
        bool isOnCurve = MonthReport.PrintMeans(diaries);
        bool isFair = ModeReport.Print(diaries, areMade: options.FirstDay > 1);
        return isOnCurve && isFair;
    }
}
