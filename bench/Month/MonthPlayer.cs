using System.Collections.Concurrent;
using Playtest;
using Stagecraft;

namespace Bench.Month;

/// <summary>One of the players of <see cref="MonthBench"/> or <see cref="ArenaBench"/>, with a game and a server of its own.</summary>
internal sealed class MonthPlayer(int seed, LogWatch log, MonthOptions options)
{
    /// <summary>The days from the making of an account for a later day to the player's first visit.</summary>
    private const int DaysToMake = 1;

    /// <summary>Whether the player begins with an account that was made for a later day.</summary>
    private readonly bool isMade = options.FirstDay > 1;

    private readonly GameRun game = options.FirstDay > 1
        ? GameRun.Grown(options.FirstDay - 1, seed: seed, popups: true)
        : new() { ShowsDayPopups = true };

    public int Seed => seed;

    public Diary Diary { get; private set; } = new();

    /// <summary>For each list of missions those whose reward the player never took, as <see cref="MonthReport.Unfinished"/> gives them.</summary>
    public string[][] Unfinished { get; private set; } = [];

    /// <summary>The fault or the dead end that stopped the player, with its time, or null.</summary>
    public string? Fault { get; private set; }

    /// <summary>Plays until the evening of a day.</summary>
    public void Live(int days, SavedDays? saves) => Run(() =>
    {
        if (isMade)
        {
            Diary.Days.AddRange(Enumerable.Range(1, options.FirstDay - 1).Select(static _ => new DayRecord()));
        }

        Diary = saves?.LoadBefore(days, game.Folder) ?? Diary;
        for (int day = options.FirstDay; day <= days; day++)
        {
            if (day > Diary.Days.Count)
            {
                PlayDay(day);
                saves?.Save(game.Folder, Diary);
            }

            MonthReport.PrintDay(seed, day, Diary.Days[day - 1]);
        }

        Unfinished = MonthReport.Unfinished(Diary);
    });

    /// <summary>
    /// Goes on from the evening before a day, and does nothing on that day but fight in the arena. The kept month must have begun on day 1, since only then
    /// this day's date follows from its number.
    /// </summary>
    public void Duel(int day, SavedDays saves) => Run(() =>
    {
        Diary = saves.LoadBefore(day, game.Folder)!;
        Diary.Days.Add(new DayRecord());
        PlayVisit(day, daysBefore: day - 1, Visit.Arena, static visit => visit.Duel());
    });

    /// <summary>Does nothing but fight in the arena, on the day on which the account is made.</summary>
    public void Duel() => Run(() =>
    {
        Diary.Days.Add(new DayRecord());
        PlayVisit(options.FirstDay, daysBefore: 0, Visit.Arena, static visit => visit.Duel());
    });

    /// <summary>Lets the player live, remembers the fault or the dead end that stops it, and ends the game.</summary>
    private void Run(Action life)
    {
        try
        {
            if (isMade)
            {
                // The account was made on a server that still runs, but each visit starts one of its own.
                game.EndServer();
            }

            life();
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

        int daysBefore = day - options.FirstDay + (isMade ? DaysToMake : 0);
        for (int number = 0; number < Visit.Hours.Length; number++)
        {
            PlayVisit(day, daysBefore, number, static visit => visit.Play());
        }

        Diary.Today.Evening = Standing.Now();
    }

    /// <summary>Starts client and server anew for a visit, as the program does, and ends them after it.</summary>
    /// <param name="day">The day, counted from 1.</param>
    /// <param name="daysBefore">The days that have passed since the game's first start, on which an account for a later day was made.</param>
    /// <param name="number">The number of the visit on its day.</param>
    /// <param name="play">What the player does.</param>
    private void PlayVisit(int day, int daysBefore, int number, Action<Visit> play)
    {
        // Each start needs other random numbers.
        game.Seed = (seed * 1000) + (day * Visit.Hours.Length) + number;
        game.Now = GameRun.Start.Date.AddDays(daysBefore).AddHours(Visit.Hours[number]);
        game.StartServer();
        game.Restart("en");
        Action<string>? trace = options.IsTraced ? touch => Console.WriteLine($"{game.Now:HH:mm:ss} {touch}") : null;
        var hands = new Hands(game) { Trace = trace };
        Watch(() => play(new Visit(game, Diary, day, number) { Hands = hands, IsKeen = options.IsKeen }));
        game.EndServer();
    }

    /// <summary>Fails if client or server log a warning or worse during a visit, or if they disagree afterwards.</summary>
    private void Watch(Action visit)
    {
        var warnings = new ConcurrentQueue<string>();
        game.Stage.Logged += Note;
        game.ServerStage.Logged += Note;
        try
        {
            visit();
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
