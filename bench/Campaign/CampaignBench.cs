using System.Collections.Concurrent;
using System.Globalization;

namespace Bench.Campaign;

/// <summary>
/// Fights the whole campaign with the squads that a player has by then, and compares it with what is wanted:
/// campaign [FROM-TO] [SEEDS] [--levels N] [--might FACTOR].
/// </summary>
internal static class CampaignBench
{
    private const int StagesInChapter = 8;

    /// <summary>The machine is shared.</summary>
    private static readonly ParallelOptions Threads = new() { MaxDegreeOfParallelism = 4 };

    public static void Run(string[] words)
    {
        var sheet = new StageSheet();
        string range = words.FirstOrDefault(static word => word.Contains('-') && char.IsDigit(word[0])) ?? $"1-{sheet.Count}";
        int[] ends = [.. range.Split('-').Select(static end => int.Parse(end, CultureInfo.InvariantCulture))];
        int seeds = words.FirstOrDefault(static word => int.TryParse(word, out _)) is { } number ? int.Parse(number, CultureInfo.InvariantCulture) : 10;
        CampaignFight[] fights = [.. from stage in Enumerable.Range(ends[0], ends[^1] - ends[0] + 1)
            from seed in Enumerable.Range(1, seeds)
            select new CampaignFight(stage, seed % 3, seed, sheet.Strength(stage)) { Levels = (int)Option(words, "--levels", 0), Might = Option(words, "--might", 1) }];
        var results = Fight(fights);
        Print(fights, results);
    }

    public static FightResult[] Fight(CampaignFight[] fights)
    {
        var results = new FightResult[fights.Length];
        Parallel.ForEach(Partitioner.Create(Enumerable.Range(0, fights.Length), EnumerablePartitionerOptions.NoBuffering), Threads, i => results[i] = fights[i].Fight());
        return results;
    }

    private static float Option(string[] words, string name, float other) =>
        Array.IndexOf(words, name) is >= 0 and var place ? float.Parse(words[place + 1], CultureInfo.InvariantCulture) : other;

    private static void Print(CampaignFight[] fights, FightResult[] results)
    {
        foreach (var chapter in fights.Zip(results).GroupBy(static pair => (pair.First.Stage - 1) / StagesInChapter))
        {
            Console.Write($"| {chapter.Key + 1} |");
            foreach (var stage in chapter.GroupBy(static pair => pair.First.Stage))
            {
                Console.Write(string.Create(CultureInfo.InvariantCulture, $" {stage.Average(static pair => pair.Second.Won ? 100 : 0):0} {stage.Average(static pair => pair.Second.Seconds):0} |"));
            }

            Console.WriteLine();
        }

        foreach (var fault in fights.Zip(results).SelectMany(static pair => pair.Second.Faults.Select(fault => (fault, pair.First))).GroupBy(static pair => pair.fault))
        {
            Console.WriteLine($"{fault.Count()} times, first at stage {fault.First().First.Stage}, seed {fault.First().First.Seed}: {fault.Key}");
        }

        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{results.Sum(static result => result.Seconds) / results.Sum(static result => result.RealSeconds):0} times faster than real time; at most {results.Max(static result => result.Units)} units"));
    }
}
