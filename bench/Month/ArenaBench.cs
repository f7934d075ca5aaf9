using System.Globalization;
using Stagecraft;

namespace Bench.Month;

/// <summary>
/// Sends players into the arena and nowhere else, so that a change to it shows in hundreds of fights without another month. These are the players of a
/// kept month, on the days around the judged ones and several times with other random numbers, or accounts that are made for the purpose.
/// </summary>
internal static class ArenaBench
{
    /// <summary>How often each player of a kept month goes there on each day, unless the command says otherwise.</summary>
    private const int Rounds = 2;

    /// <summary>The seeds of the accounts that are made. Each of them fights five times.</summary>
    private const string MadeSeeds = "1-24";

    /// <summary>
    /// Runs "bench -- arena FOLDER [ROUNDS]" with a folder that "bench -- month" has kept, or "bench -- arena --days DAYS [FIRST-LAST]" with accounts as the
    /// game's option --days makes them. Returns false after a fault, if a bound was broken, or if the folder has no day to judge.
    /// </summary>
    public static bool Run(string[] words)
    {
        if (words is [] or ["--days"])
        {
            Console.WriteLine("Name the folder of a kept month, or the number of days after --days.");
            return false;
        }

        bool areMade = words[0] == "--days";
        ArenaResult[] results = areMade ? PlayMade(words[1..]) : PlayKept(words);
        string[] faults = [.. results.Select(static result => result.Fault).OfType<string>()];
        Array.ForEach(faults, Console.WriteLine);
        return PrintDays(results, areMade) && faults.Length == 0 && results.Length > 0;
    }

    private static ArenaResult[] PlayKept(string[] words)
    {
        int rounds = words is [_, var given] ? int.Parse(given, CultureInfo.InvariantCulture) : Rounds;
        ArenaVisit[] visits = [.. Visits(words[0]).SelectMany(visit => Enumerable.Repeat(visit, rounds))];

        // The number of the visit is the player's seed, so each visit has a chance of its own.
        return Jobs.Play([.. Enumerable.Range(0, visits.Length)], (number, log) =>
        {
            var player = new MonthPlayer(number, log, MonthOptions.Read([]));
            player.Duel(visits[number].Day, visits[number].Saves);
            return ResultOf(player, visits[number].JudgedDay);
        });
    }

    private static ArenaResult[] PlayMade(string[] words)
    {
        int days = int.Parse(words[0], CultureInfo.InvariantCulture);

        // The account has played for so many days, so it begins on the day after.
        MonthOptions options = MonthOptions.Read([]) with { FirstDay = days + 1 };
        return Jobs.Play(Jobs.Range(words.ElementAtOrDefault(1) ?? MadeSeeds), (seed, log) =>
        {
            var player = new MonthPlayer(seed, log, options);
            player.Duel();
            return ResultOf(player, days);
        });
    }

    private static ArenaResult ResultOf(MonthPlayer player, int day) => new(day, player.Fault, player.Diary.Today.HabitOf(nameof(Duelling)).Battles);

    /// <summary>
    /// A visit for each day around a judged one and each player whose evening before that day was kept. Players who began with an account for a later day are
    /// left out: they lived through their days on other dates, and so would come back after weeks in which everybody else went on.
    /// </summary>
    /// <param name="month">The folder of the kept month, with a folder for each player.</param>
    private static IEnumerable<ArenaVisit> Visits(string month) =>
        from judged in ModeReport.Days
        from day in Enumerable.Range(judged - ModeReport.AroundDuels, (2 * ModeReport.AroundDuels) + 1)
        from folder in Directory.GetDirectories(month)
        let saves = new SavedDays(folder)
        where saves.HasEvening(1) && saves.HasEvening(day - 1)
        select new ArenaVisit(judged, day, saves);

    /// <summary>Prints a row for each judged day. Returns false if a bound was broken on one of them.</summary>
    private static bool PrintDays(ArenaResult[] results, bool areMade)
    {
        MonthReport.PrintTable("Day | Opponent | Won | Fights | Off");
        bool isFair = true;
        foreach (IGrouping<int, ArenaResult> day in results.GroupBy(static result => result.JudgedDay))
        {
            BattleRecord[] duels = [.. day.SelectMany(static result => result.Duels)];
            string[] off = [.. ModeReport.DuelFaults(duels, day.Key, areMade)];
            isFair &= off.Length == 0;
            Console.WriteLine($"| {day.Key} | {ModeReport.Opponent(duels):0.00} | {ModeReport.Won(duels):0 %} | {duels.Length} | {string.Join(", ", off)} |");
        }

        return isFair;
    }

    /// <summary>A player's visit to the arena.</summary>
    /// <param name="JudgedDay">The day with which its fights are counted.</param>
    /// <param name="Day">The day on which it takes place.</param>
    /// <param name="Saves">The player's kept evenings.</param>
    private sealed record ArenaVisit(int JudgedDay, int Day, SavedDays Saves);

    /// <summary>The fights of a visit, and the fault that stopped the player, or null.</summary>
    private sealed record ArenaResult(int JudgedDay, string? Fault, List<BattleRecord> Duels);
}
