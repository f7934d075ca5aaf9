using System.Globalization;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>
/// Finds out how well each hero does in duels for its power, and writes it into the column "duel" of the design's heroes: "bench -- duels --tune [DUELS]".
/// Squads drawn by chance from all heroes fight each other, and the factors are those that explain the results best.
/// </summary>
internal static class DuelTuning
{
    private const int UsualDuels = 8000;

    /// <summary>How often all duels are gone through to find the factors. With twice as many, no factor changes by more than 0.01.</summary>
    private const int Rounds = 400;

    /// <summary>
    /// How many average duels each hero is taken to have fought beside its own. It keeps the factors of heroes who were seldom drawn from running away.
    /// </summary>
    private const float Prior = 20;

    public static void Run(string[] words)
    {
        int count = words is [var given, ..] ? int.Parse(given, CultureInfo.InvariantCulture) : UsualDuels;
        Duel[] duels = Jobs.Run(Enumerable.Range(1, count), Fight);
        Dictionary<int, float> factors = Explain(duels);
        foreach ((int hero, float factor) in factors.OrderBy(static hero => hero.Value))
        {
            Console.WriteLine(FormattableString.Invariant($"{hero}: {factor:0.00}"));
        }

        Write(factors);
    }

    private static Duel Fight(int seed)
    {
        using Stage stage = BenchStage.Open(seed);
        var dice = new Random(seed);
        int[] heroes = [.. Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes).Select(static row => row.id)];
        dice.Shuffle(heroes);
        int grade = dice.Next(1, 5);
        int level = Tov_Data.Instance.GetHeroParam(heroes[0])!.maxLevel[grade];
        int[] own = heroes[..SquadRules.Size];
        int[] rivals = heroes[SquadRules.Size..(2 * SquadRules.Size)];
        new DuelTrial(own, rivals, level, grade).Begin(stage);
        float advantage = MathF.Log(HeroPower.Of(Tov_SideLayer.Player) / HeroPower.Of(Tov_SideLayer.Enemy));
        return new Duel(own, rivals, advantage, LeaderBench.PlayToEnd(stage));
    }

    /// <summary>
    /// The factors of all heroes who were drawn. The odds of a victory are taken to be e to the power of: the advantage in power times a slope, plus what the own heroes are
    /// worth, minus what the rivals are. All of these numbers begin at 0, and each round moves them towards those that make the results most likely.
    /// </summary>
    private static Dictionary<int, float> Explain(Duel[] duels)
    {
        // A change in one number also moves the odds for all others of a duel: ten heroes and the slope.
        const float Caution = 11;
        Dictionary<int, float> worth = duels.SelectMany(static duel => duel.Own.Concat(duel.Rivals)).Distinct().ToDictionary(static hero => hero, static _ => 0f);
        Dictionary<int, int> fights = duels.SelectMany(static duel => duel.Own.Concat(duel.Rivals)).CountBy(static hero => hero).ToDictionary();
        float slope = 0;
        float spread = duels.Sum(static duel => duel.Advantage * duel.Advantage);
        for (int round = 0; round < Rounds; round++)
        {
            Dictionary<int, float> pull = worth.ToDictionary(static hero => hero.Key, static hero => -hero.Value * Prior / 4);
            float slopePull = 0;
            foreach (Duel duel in duels)
            {
                float odds = MathF.Exp((slope * duel.Advantage) + duel.Own.Sum(hero => worth[hero]) - duel.Rivals.Sum(hero => worth[hero]));
                float surprise = (duel.IsWon ? 1 : 0) - (odds / (1 + odds));
                slopePull += surprise * duel.Advantage;
                Array.ForEach(duel.Own, hero => pull[hero] += surprise);
                Array.ForEach(duel.Rivals, hero => pull[hero] -= surprise);
            }

            // A result changes the odds most where they are even, and then a quarter of the change counts.
            slope += 4 * slopePull / (spread * Caution);
            foreach ((int hero, float change) in pull)
            {
                worth[hero] += 4 * change / ((fights[hero] + Prior) * Caution);
            }
        }

        // A hero has a fifth of the squad's power, so its factor weighs a fifth of what a factor on the whole squad would.
        return worth.ToDictionary(static hero => hero.Key, hero => MathF.Exp(SquadRules.Size * hero.Value / slope));
    }

    private static void Write(Dictionary<int, float> factors)
    {
        string file = BenchStage.DesignTable("heroes");
        string[] lines = File.ReadAllLines(file);
        int column = lines[0].Split(',').IndexOf("duel");
        for (int i = 1; i < lines.Length; i++)
        {
            // After few duels some heroes may never have been drawn. They keep what they have.
            string[] cells = lines[i].Split(',');
            if (factors.TryGetValue(int.Parse(cells[0], CultureInfo.InvariantCulture), out float factor))
            {
                cells[column] = factor.ToString("0.##", CultureInfo.InvariantCulture);
                lines[i] = string.Join(',', cells);
            }
        }

        File.WriteAllText(file, string.Join('\n', lines) + '\n');
    }

    /// <param name="Own">The ids of the player's heroes.</param>
    /// <param name="Rivals">The ids of the opponent's heroes.</param>
    /// <param name="Advantage">The logarithm of the player's power as a part of the opponent's.</param>
    /// <param name="IsWon">Whether the player has won.</param>
    private sealed record Duel(int[] Own, int[] Rivals, float Advantage, bool IsWon);
}
