using System.Globalization;
using Playtest;
using Stagecraft;

namespace Bench;

/// <summary>
/// Lets 20 random players play for 30 minutes each: random [SEED | FIRST-LAST] [THREADS]. None may meet a fault or a screen without a way out, and
/// together they must reach every screen that isn't dormant. One seed alone prints all that its player does.
/// </summary>
internal static class RandomBench
{
    private const int Seeds = 20, Minutes = 30;

    public static bool Run(string[] words)
    {
        int[] seeds = words is [var named, ..] ? Jobs.Range(named) : [.. Enumerable.Range(1, Seeds)];
        int? threads = words is [_, var count] ? int.Parse(count, CultureInfo.InvariantCulture) : null;

        // The players report what is logged.
        Log.ConsoleFrom = LogKind.Error;
        RandomPlayer[] players = Jobs.Play(seeds, static (seed, _) => Play(seed), threads);
        if (players is [var only])
        {
            only.Findings.Acts.ForEach(Console.WriteLine);
        }

        int faults = players.Sum(static player => player.Findings.Faults.Count);
        int Total(Func<RandomPlayer, int> count) => players.Sum(count);
        Console.WriteLine($"{(faults == 0 ? "ok  " : "OFF ")} {faults} faults in {Total(static player => player.Findings.Acts.Count):N0} acts, with "
            + $"{Total(static player => player.ClockJumps)} jumps of the clock, {Total(static player => player.Outages)} outages of the server "
            + $"and {Total(static player => player.Comparisons):N0} comparisons with it");

        bool reachAll = seeds.Length > 1 && CheckScreens(players);

        // Fewer players than usual can't be expected to get everywhere.
        return faults == 0 && (reachAll || seeds.Length < Seeds);
    }

    private static RandomPlayer Play(int seed)
    {
        var start = RandomStart.Of(seed);
        GameRun game = start.Begin(seed);
        var player = new RandomPlayer(game, seed, start.Liking);
        player.Play(Minutes);
        game.DisposeAsync().AsTask().Wait();
        string line = $"seed {seed,2}, {start.Days,2} days, {start.Name,-24} {player.Findings.Acts.Count,5} acts "
            + $"{player.Reached.Count,4} screens {player.Findings.Faults.Count,2} faults";
        Console.WriteLine(string.Join("\n  ", [line, .. player.Findings.Faults]));
        return player;
    }

    /// <summary>Prints which screens were reached. Returns whether these are all that are live, and no others.</summary>
    private static bool CheckScreens(RandomPlayer[] players)
    {
        SortedSet<string> all = Screens.All();
        ILookup<string, string> visits = players.SelectMany(static player => player.Reached).ToLookup(static screen => screen);
        foreach ((string reason, string[] screens) in DormantScreens.Groups)
        {
            Console.WriteLine($"Dormant: {reason}\n  {string.Join(", ", screens)}");
        }

        Console.WriteLine($"Reached by one player only: {string.Join(", ", all.Where(screen => visits[screen].Count() == 1))}");
        string[] live = [.. all.Where(static screen => !DormantScreens.Has(screen))];
        string[] dormant = [.. all.Where(DormantScreens.Has)];
        IEnumerable<string> unlisted = visits.Select(static visit => visit.Key).Union(DormantScreens.All).Except(all);
        bool[] checks =
        [
            IsEmpty($"{live.Count(visits.Contains)} of {live.Length} live screens were reached", live.Where(screen => !visits.Contains(screen))),
            IsEmpty($"{dormant.Count(visits.Contains)} of {dormant.Length} dormant screens were reached", dormant.Where(visits.Contains)),
            IsEmpty("every screen that was reached or is called dormant is on the game's list", unlisted),
        ];
        return checks.All(static holds => holds);
    }

    /// <summary>Prints the result of a check, which holds if there are no exceptions from it, and returns whether it holds.</summary>
    private static bool IsEmpty(string check, IEnumerable<string> exceptions)
    {
        string names = string.Join(", ", exceptions);
        Console.WriteLine(names.Length == 0 ? $"ok   {check}" : $"OFF  {check}; see {names}");
        return names.Length == 0;
    }
}
