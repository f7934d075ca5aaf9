using System.Globalization;

namespace Bench.Month;

/// <summary>
/// Sends the players of a kept month into the arena again, on the days around the judged ones, several times with other random numbers. So a change to
/// the arena shows in hundreds of fights, without another month.
/// </summary>
internal static class ArenaBench
{
    private const int Rounds = 2;

    /// <summary>
    /// Runs "bench -- arena FOLDER [ROUNDS]" with a folder that "bench -- month" has kept. Returns false after a fault, or if a bound was broken.
    /// </summary>
    public static bool Run(string[] words)
    {
        int rounds = words is [_, var given] ? int.Parse(given, CultureInfo.InvariantCulture) : Rounds;
        (int Judged, int Day, SavedDays Saves)[] visits =
        [
            .. from judged in ModeReport.Days
               from day in Enumerable.Range(judged - ModeReport.AroundDuels, (2 * ModeReport.AroundDuels) + 1)
               from folder in Directory.GetDirectories(words[0])
               let saves = new SavedDays(folder)
               where saves.HasEvening(day - 1)
               from round in Enumerable.Range(0, rounds)
               select (judged, day, saves),
        ];

        // The number of the visit is the player's seed, so each visit has a chance of its own.
        (int Judged, string? Fault, BattleRecord[] Duels)[] results = Jobs.Play([.. Enumerable.Range(0, visits.Length)], (number, log) =>
        {
            var player = new MonthPlayer(number, log, MonthOptions.Read([]));
            player.Duel(visits[number].Day, visits[number].Saves);
            return (visits[number].Judged, player.Fault, player.Diary.Today.HabitOf(nameof(Duelling)).Battles.ToArray());
        });

        string[] faults = [.. results.Select(static result => result.Fault).OfType<string>()];
        Array.ForEach(faults, Console.WriteLine);
        MonthReport.PrintTable("Day | Opponent | Won | Fights | Off");
        bool isFair = true;
        foreach (IGrouping<int, BattleRecord[]> day in results.GroupBy(static result => result.Judged, static result => result.Duels))
        {
            BattleRecord[] duels = [.. day.SelectMany(static visit => visit)];
            string[] off = [.. ModeReport.DuelFaults(duels, day.Key, areMade: false)];
            isFair &= off.Length == 0;
            Console.WriteLine($"| {day.Key} | {ModeReport.Opponent(duels):0.00} | {ModeReport.Won(duels):0 %} | {duels.Length} | {string.Join(", ", off)} |");
        }

        return isFair && faults.Length == 0;
    }
}
