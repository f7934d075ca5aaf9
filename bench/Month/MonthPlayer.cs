using System.Collections.Concurrent;
using Playtest;
using Stagecraft;

namespace Bench.Month;

/// <summary>One of the players of <see cref="MonthBench"/>, with a game and a server of its own.</summary>
internal sealed class MonthPlayer(int seed, LogWatch log, MonthOptions options)
{
    /// <summary>An account that is made for a later day is made on the day before.</summary>
    private const int DaysToMake = 1;

    private readonly GameRun game = options.FirstDay > 1
        ? GameRun.Grown(options.FirstDay - 1, seed: seed, popups: true)
        : new() { ShowsDayPopups = true };

    public int Seed => seed;

    public Diary Diary { get; private set; } = new();

    /// <summary>The missions whose reward the player never took, as <see cref="MonthReport.Unfinished"/> gives them.</summary>
    public string[][] Unfinished { get; private set; } = [];

    /// <summary>The fault or the dead end that stopped the player, with its time, or null.</summary>
    public string? Fault { get; private set; }

    public void Live(int days, SavedDays? saves)
    {
        int first = options.FirstDay;
        try
        {
            if (first > 1)
            {
                Diary.Days.AddRange(Enumerable.Range(1, first - 1).Select(static _ => new DayRecord()));

                // The making of the account has started it. Each visit starts one of its own.
                game.EndServer();
            }

            Diary = saves?.LoadBefore(days, game.Folder) ?? Diary;
            for (int day = first; day <= days; day++)
            {
                if (day > Diary.Days.Count)
                {
                    PlayDay(day);
                    saves?.Save(game.Folder, Diary);
                }

                MonthReport.PrintDay(seed, day, Diary.Days[day - 1]);
            }

            Unfinished = MonthReport.Unfinished(Diary);
        }
        catch (PlaytestException fault)
        {
            Fault = $"{game.Now:dddd, d MMMM, HH:mm}: {fault.Message}\n{fault.StackTrace}";
        }
        finally
        {
            game.DisposeAsync().AsTask().Wait();
        }
    }

    private void PlayDay(int day)
    {
        Diary.Days.Add(new DayRecord());
        int daysBefore = day - options.FirstDay + (options.FirstDay > 1 ? DaysToMake : 0);
        foreach ((int number, int hour) in Visit.Hours.Index())
        {
            // Client and server start anew for every visit, as the program does. Each start needs other random numbers.
            game.Seed = (seed * 1000) + (day * Visit.Hours.Length) + number;
            game.Now = GameRun.Start.Date.AddDays(daysBefore).AddHours(hour);
            game.StartServer();
            game.Restart("en");
            Action<string>? trace = options.IsTraced ? touch => Console.WriteLine($"{game.Now:HH:mm:ss} {touch}") : null;
            Play(new Visit(game, Diary, day, number) { Hands = new Hands(game) { Trace = trace }, IsKeen = options.IsKeen });
            game.EndServer();
        }

        Diary.Today.Evening = Standing.Now();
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
