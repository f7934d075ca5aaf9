using System.Globalization;
using Bench.Month;

namespace Bench.Town;

/// <summary>Lives through the first weeks of many players in their towns, and checks that wars, contests and the arena are fair ("bench -- town").</summary>
internal static class TownBench
{
    private const int Days = 70;

    private static readonly TownLife.Ways[] Players =
    [
        new("idle", Fights: false),
        new("plays", Fights: true),
        new("away", Fights: true, Leaves: 20, Away: 30),
        new("away early", Fights: true, Leaves: 6, Away: 30),
    ];

    public static bool Run(string[] words)
    {
        int lives = words.Length > 0 ? int.Parse(words[0], CultureInfo.InvariantCulture) : 16;
        int days = words.Length > 1 ? int.Parse(words[1], CultureInfo.InvariantCulture) : Days;
        var all = Players.SelectMany(ways => Enumerable.Range(1, lives).Select(seed => (ways, seed)));
        var results = Jobs.Run(all, life =>
        {
            using var town = new TownLife(life.seed, life.ways);
            return (life.ways, town.Run(days));
        });
        foreach (var group in results.GroupBy(static result => result.ways, static result => result.Item2))
        {
            TownLife[] towns = [.. group];
            Console.WriteLine($"\n== {group.Key.Name}");
            var wars = towns.SelectMany(static life => life.Wars).ToArray();
            foreach (var span in wars.GroupBy(static war => war.Day <= 8 ? 8 : war.Day <= 22 ? 22 : war.Day <= 45 ? 45 : 70).OrderBy(static span => span.Key))
            {
                var fights = span.SelectMany(static war => war.Fights).ToArray();
                Console.WriteLine($"wars to day {span.Key}: won {span.Count(static war => war.Won)} of {span.Count()}, fleets {Median(span.Select(static war => war.Fleets)):0.00}"
                    + $" ({span.Min(static war => war.Fleets):0.00}-{span.Max(static war => war.Fleets):0.00}), rivals {Median(span.Select(static war => war.Rivals)):0.00} ({span.Min(static war => war.Rivals):0.00}-{span.Max(static war => war.Rivals):0.00}), ships {span.Average(static war => war.Ships):0.0}"
                    + $", fights {fights.Count(static fight => fight.Won)} of {fights.Length} against {Median(fights.Select(static fight => fight.Enemy)):0.00}");
            }

            foreach (var week in towns.SelectMany(static life => life.Contests).GroupBy(static contest => contest.Week).OrderBy(static week => week.Key))
            {
                Console.Write($"week {week.Key}: {week.Count(static contest => contest.Won)} of {week.Count()} ({week.Count(static contest => contest.Broken)} broken); ");
            }

            Console.WriteLine();
            foreach (var span in towns.SelectMany(static life => life.Duels).GroupBy(static duel => (duel.Day + 9) / 10 * 10).OrderBy(static span => span.Key))
            {
                Console.Write($"duels to {span.Key}: {span.Count(static duel => duel.Stars == 2) / (double)span.Count():P0} even, {span.Count(static duel => duel.Won) / (double)span.Count():P0} won; ");
            }

            Console.WriteLine();
        }

        return true;
    }

    private static double Median(IEnumerable<double> values) => values.Order().ToArray() is { Length: > 0 } all ? all[all.Length / 2] : 0;
}
