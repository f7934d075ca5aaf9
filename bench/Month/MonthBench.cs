using System.Collections.Concurrent;
using System.Globalization;
using Playtest;
using Stagecraft;

namespace Bench.Month;

/// <summary>A sensible player lives through the game from an empty folder, an hour a day, and is measured against <see cref="Curve"/>.</summary>
internal sealed class MonthBench(GameRun game, int seed, string[] options)
{
    private readonly LogWatch log = new();

    /// <summary>month [DAYS] [SEED] [OPTIONS], as docs/balance.md describes them. False after a fault or a dead end, or if an evening was off the curve.</summary>
    public static bool Run(string[] arguments)
    {
        int[] numbers = [.. arguments.TakeWhile(static word => !word.StartsWith('-')).Select(static word => int.Parse(word, CultureInfo.InvariantCulture))];
        SavedDays? saves = arguments.SkipWhile(static word => word != "--keep").ElementAtOrDefault(1) is { } folder ? new(folder) : null;
        var game = new GameRun { ShowsDayPopups = true };
        try
        {
            return new MonthBench(game, numbers is [_, var seed] ? seed : 1, arguments).Live(numbers is [var days, ..] ? days : 30, saves);
        }
        catch (PlaytestException fault)
        {
            Console.WriteLine($"\n{game.Now:dddd, d MMMM, HH:mm}: {fault.Message}\n{fault.StackTrace}");
            return false;
        }
        finally
        {
            game.DisposeAsync().AsTask().Wait();
        }
    }

    private bool Live(int days, SavedDays? saves)
    {
        LogWatch.Finder = () => log;
        Diary diary = saves?.LoadBefore(days, game.Folder) ?? new Diary();
        MonthReport.PrintHead();
        for (int day = 1; day <= days; day++)
        {
            if (day > diary.Days.Count)
            {
                PlayDay(diary, day);
                saves?.Save(game.Folder, diary);
            }

            MonthReport.PrintDay(day, diary.Days[day - 1]);
        }

        MonthReport.PrintHabits(diary);
        MonthReport.PrintUnfinishedMissions(diary);
        int[] off = [.. Enumerable.Range(1, days).Where(day => !Curve.IsMet(day, diary.Days[day - 1].Evening!.Stages))];
        Console.WriteLine(off.Length == 0 ? "Every evening was within a fifth of the curve." : $"More than a fifth off the curve on the days {string.Join(", ", off)}.");
        return off.Length == 0 || options.Contains("--faults-only");
    }

    private void PlayDay(Diary diary, int day)
    {
        diary.Days.Add(new DayRecord());
        foreach ((int number, int hour) in Visit.Hours.Index())
        {
            // Client and server start anew for every visit, as the program does, and must not draw the same lots each time.
            game.Seed = (seed * 1000) + (day * Visit.Hours.Length) + number;
            game.Now = GameRun.Start.Date.AddDays(day - 1).AddHours(hour);
            game.StartServer();
            game.Restart("en");
            var hands = new Hands(game) { Trace = options.Contains("--trace") ? touch => Console.WriteLine($"{game.Now:HH:mm:ss} {touch}") : null };
            Play(new Visit(game, diary, day, number) { Hands = hands, IsKeen = options.Contains("--keen") });
            game.EndServer();
        }

        diary.Today.Evening = Standing.Now();
    }

    /// <summary>Fails if client or server log a warning or worse, or if they disagree afterwards.</summary>
    private void Play(Visit visit)
    {
        var warnings = new ConcurrentQueue<string>();
        game.Stage.Logged += Note;
        game.ServerStage.Logged += Note;
        try
        {
            visit.Play();
            game.AssertMatchesServer();
        }
        finally
        {
            // A fault in the log explains a dead end better than the dead end does.
            string[] faults = [.. log.TakeFaults(), .. warnings.Distinct()];
            PlaytestException.ThrowUnless(faults.Length == 0, $"The game logged:\n{string.Join('\n', faults)}");
        }

        void Note(LogKind kind, string message, string trace)
        {
            if (kind == LogKind.Warning)
            {
                warnings.Enqueue(message);
            }
        }
    }
}
