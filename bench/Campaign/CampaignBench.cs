using System.Globalization;
using Hollin.TovRPG;

namespace Bench.Campaign;

/// <summary>
/// Fights stages of the campaign with the squads that players have when they come there:
/// "bench -- campaign [FROM-TO] [SEEDS] [--first SEED] [--might FACTOR] [--levels N] [--heroes FACTOR] [--crowd N]".
/// The last four change both sides, as <see cref="CampaignFight"/> tells at the properties of these names.
/// With --tune it looks for better values of the column "heroes" in the design's table of stages, and writes them there.
/// </summary>
internal static class CampaignBench
{
    /// <summary>The number of different squads that take turns in each stage.</summary>
    public const int Squads = 3;

    public static void Run(string[] words)
    {
        // A range such as "1-20" names stages. A single number before the options says how many seeds there are.
        var sheet = new StageSheet();
        int[] stages = Jobs.Range(words.FirstOrDefault(static word => char.IsDigit(word[0]) && word.Contains('-')) ?? $"1-{sheet.Count}");
        if (words.Contains("--tune"))
        {
            new CampaignTuning(sheet, stages).Run();
            return;
        }

        int seeds = words.TakeWhile(static word => word[0] != '-').Where(static word => word.All(char.IsDigit)).Select(Whole).FirstOrDefault(10);
        int first = Whole(Option("--first") ?? "1");
        int crowd = Whole(Option("--crowd") ?? "1");
        int levels = Whole(Option("--levels") ?? "0");
        float might = Factor(Option("--might") ?? "1");
        float heroes = Factor(Option("--heroes") ?? "1");
        CampaignFight[] fights = [.. stages.SelectMany(stage => Enumerable.Range(first, seeds).Select(seed =>
            new CampaignFight(stage, SquadNumber: seed % Squads, seed, sheet.Strength(stage))
            {
                Might = might,
                Heroes = heroes,
                Crowd = crowd,
                Levels = levels,
            }))];
        (CampaignFight, FightResult)[] all = [.. fights.Zip(Jobs.Run(fights, static fight => fight.Fight()))];
        List<string> missed = PrintStages(all);
        Console.WriteLine($"\n{string.Join('\n', missed.Concat(Faults(all)))}");
        PrintCasts(all);
        PrintBlows(all);
        PrintPace(all);

        // The word after an option's name, or null if the option isn't given.
        string? Option(string name) => words.SkipWhile(word => word != name).ElementAtOrDefault(1);
    }

    private static int Whole(string word) => int.Parse(word, CultureInfo.InvariantCulture);

    private static float Factor(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    /// <summary>Prints a row for each chapter, with its stages side by side. Gives a line for each stage that misses its goal.</summary>
    private static List<string> PrintStages((CampaignFight Fight, FightResult Result)[] all)
    {
        var missed = new List<string>();
        Console.WriteLine("Percent won, then seconds; at the end the chapter's means.\n");
        foreach (var chapter in all.GroupBy(static pair => (pair.Fight.StageNumber - 1) / Tov_Data.StagesInChapter))
        {
            Console.Write($"| {chapter.Key + 1} |");
            foreach (var stage in chapter.GroupBy(static pair => pair.Fight.StageNumber))
            {
                (float won, float seconds) = Means(stage);
                Console.Write(FormattableString.Invariant($" {100 * won:0} {seconds:0} |"));
                Goal goal = Goal.At(stage.Key);
                if (goal.IsMissed(won, seconds))
                {
                    missed.Add(FormattableString.Invariant(
                        $"Stage {stage.Key}: won {won:0.00} in {seconds:0} s, should be {goal.Won:0.00} in {goal.Seconds:0} s"));
                }
            }

            (float part, float mean) = Means(chapter);
            Console.WriteLine(FormattableString.Invariant($" {100 * part:0} {mean:0} |"));
        }

        return missed;
    }

    /// <summary>A line for each fault, with the first fight that had it.</summary>
    private static IEnumerable<string> Faults((CampaignFight Fight, FightResult Result)[] all) => all
        .SelectMany(static pair => pair.Result.Faults.Select(fault => (Fault: fault, pair.Fight)))
        .GroupBy(static pair => pair.Fault)
        .Select(static same => $"{same.Count()} times, first in stage {same.First().Fight.StageNumber}, seed {same.First().Fight.Seed}: {same.Key}");

    /// <summary>Prints for each side how many attack skills hit nobody, and whose.</summary>
    private static void PrintCasts((CampaignFight Fight, FightResult Result)[] all)
    {
        foreach (var side in all.SelectMany(static pair => pair.Result.Casts).GroupBy(static cast => cast.Side))
        {
            Cast[] inVain = [.. side.Where(static cast => !cast.Landed)];
            IEnumerable<string> byHero = inVain.CountBy(static cast => cast.Hero).OrderByDescending(static hero => hero.Value)
                .Select(static hero => $"{hero.Key}: {hero.Value}");
            Console.WriteLine($"{side.Key}: {side.Count()} attack skills, {inVain.Length} hit nobody {string.Join(", ", byHero)}");
        }
    }

    /// <summary>Prints the stages whose bosses take most of the squad's health with a single skill.</summary>
    private static void PrintBlows((CampaignFight Fight, FightResult Result)[] all)
    {
        const int Listed = 12;
        Console.WriteLine("The bosses' hardest skills: the squad's health before and after a cast, as parts of its full health.");
        var stages = all.GroupBy(static pair => pair.Fight.StageNumber, static pair => pair.Result.Blows)
            .Select(static stage => (Number: stage.Key, Blows: stage.SelectMany(static blows => blows).ToArray()))
            .Where(static stage => stage.Blows.Length > 0)
            .OrderByDescending(static stage => stage.Blows.Average(static blow => blow.Before - blow.After));
        foreach ((int stage, (float Before, float After)[] blows) in stages.Take(Listed))
        {
            Console.WriteLine($"  stage {stage}: {blows.Average(static blow => blow.Before):P0} to {blows.Average(static blow => blow.After):P0}, "
                + $"and nobody was left after {blows.Count(static blow => blow.After <= 0)} of {blows.Length} casts");
        }
    }

    /// <summary>Prints how fast this machine fights, which tells whether battles have become slower to play.</summary>
    private static void PrintPace((CampaignFight Fight, FightResult Result)[] all)
    {
        double pace = all.Sum(static pair => pair.Result.Seconds) / all.Sum(static pair => pair.Result.RealSeconds);
        int mostUnits = all.Max(static pair => pair.Result.Units);
        Console.WriteLine(FormattableString.Invariant($"{pace:0} times as fast as real time, at most {mostUnits} units"));
    }

    private static (float Won, float Seconds) Means(IEnumerable<(CampaignFight Fight, FightResult Result)> fights) =>
        (fights.Average(static pair => pair.Result.Won ? 1f : 0), fights.Average(static pair => pair.Result.Seconds));
}
