using Hollin.TovRPG;
using Playtest;
using Stagecraft;

namespace Bench;

/// <summary>
/// Fights 4,000 duels between squads drawn by chance ("bench -- duels"). None may stand still or log a fault. With equal power the player should win
/// about half of them, and with a fifth more power at least three in four. Of the fights with equal power, the player should win most of those in which the
/// opponent has one star for its threat, and few of those with three.
/// </summary>
internal static class DuelBench
{
    /// <summary>The duels for each case.</summary>
    private const int DuelsEach = 2000;

    /// <summary>
    /// How far the part of the duels that is won may miss its goal, since chance alone makes that much. It is two standard errors for even fights:
    /// 2 × √(0.5 × 0.5 / 2000) = 0.022. With 100 duels it would be 0.1.
    /// </summary>
    private const float Luck = 0.022f;

    /// <summary>Game seconds without any change of health after which a duel stands still.</summary>
    private const float LongestLull = 15;

    /// <summary>The game seconds after which a duel is given up.</summary>
    private const float LongestDuel = 300;

    /// <summary>The player's power as a part of the opponent's, with the least and the most part of the duels that it should win.</summary>
    private static readonly (float Might, float Least, float Most)[] Goals = [(1, 0.45f, 0.55f), (1.2f, 0.75f, 1)];

    /// <summary>The least part of the fights with one star that the player should win, and the greatest of those with three.</summary>
    private const float LeastWithOneStar = 0.7f, MostWithThree = 0.3f;

    public static bool Run()
    {
        bool holds = true;
        foreach ((float might, float least, float most) in Goals)
        {
            Outcome[] duels = Jobs.Run(Enumerable.Range(1, DuelsEach), seed => Fight(seed, might));
            float won = duels.Count(static duel => duel.Won) / (float)DuelsEach;
            float[] seconds = [.. duels.Select(static duel => duel.Seconds).Order()];
            string[] faults = [.. duels.SelectMany(static (duel, i) => duel.Faults.Select(fault => $"  seed {i + 1}: {fault}"))];
            bool good = won >= least - Luck && won <= most + Luck && faults.Length == 0;
            holds &= good;
            Console.WriteLine($"{(good ? "ok  " : "OFF ")} power x{might:0.0}: {won:P1} won (from {least:P0} to {most:P0}, but for {Luck:P1} of luck); "
                + $"{seconds[0]:0} to {seconds[^1]:0} s, median {seconds[DuelsEach / 2]:0} s");
            Array.ForEach(faults, Console.WriteLine);
            holds &= might != 1 || ForetellsWinner(duels);
        }

        return holds;
    }

    /// <summary>Prints how many of the duels with each number of stars were won. Returns false if the stars promise something else.</summary>
    private static bool ForetellsWinner(Outcome[] duels)
    {
        Dictionary<int, float> won = duels.GroupBy(static duel => duel.Threat)
            .ToDictionary(static stars => stars.Key, static stars => stars.Count(static duel => duel.Won) / (float)stars.Count());
        bool holds = won[1] >= LeastWithOneStar && won[3] <= MostWithThree;
        string rows = string.Join(", ", duels.CountBy(static duel => duel.Threat).OrderBy(static stars => stars.Key)
            .Select(stars => $"{won[stars.Key]:P0} of {stars.Value} with {stars.Key}"));
        Console.WriteLine($"{(holds ? "ok  " : "OFF ")} stars for the threat: {rows} were won (at least {LeastWithOneStar:P0} with 1, at most {MostWithThree:P0} with 3)");
        return holds;
    }

    private static Outcome Fight(int seed, float might)
    {
        using Stage stage = BenchStage.Open(seed);
        var watch = new BattleWatch(stage);
        DuelTrial trial = RandomDuel(new Random(seed));
        trial.Begin(stage);
        int threat = SquadRules.Threat(SquadRules.DuelFactor(trial.Squad), SquadRules.DuelFactor(trial.Rivals));
        HeroPower.SetPlayers(might * HeroPower.Of(Tov_SideLayer.Enemy));
        Tov_UnitManager units = Tov_UnitManager.Instance;

        // The health on the field after its last change, and the time of that change.
        float begin = stage.Clock.Time;
        (float Health, float Time) change = (0, begin);
        while (!Tov_SceneController.Instance.bWillEnd)
        {
            stage.RunFrame();
            watch.CheckUnits();
            if (!DuelWatch.CardsMatchQueue)
            {
                watch.Faults.Add("The cards differ from the queue.");
            }

            float health = units.GetTotalCurHP(Tov_SideLayer.Player) + units.GetTotalCurHP(Tov_SideLayer.Enemy);
            change = health == change.Health ? change : (health, stage.Clock.Time);
            if (stage.Clock.Time - change.Time > LongestLull || stage.Clock.Time - begin > LongestDuel)
            {
                watch.Faults.Add("It finds no end.");
                break;
            }
        }

        bool won = units.GetTotalUnitCount(Tov_SideLayer.Enemy) == 0 && units.GetTotalUnitCount(Tov_SideLayer.Player) > 0;
        return new Outcome(won, stage.Clock.Time - begin, threat, watch.Faults);
    }

    /// <summary>A duel of two random squads of the same rank and level.</summary>
    private static DuelTrial RandomDuel(Random dice)
    {
        // Ranks D to S. Only four heroes have rank S+, too few for a squad.
        int worth = dice.Next(5);
        int[] heroes =
        [
            .. Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes).Where(row => row.worth == worth).Select(static row => row.id),
        ];

        int grade = dice.Next(1, 5);
        return new DuelTrial(Five(), Five(), Tov_Data.Instance.GetHeroParam(heroes[0])!.maxLevel[grade], grade);

        int[] Five()
        {
            dice.Shuffle(heroes);
            return heroes[..SquadRules.Size];
        }
    }

    /// <param name="Threat">The stars that the rivals would have if both squads had the same power.</param>
    private sealed record Outcome(bool Won, float Seconds, int Threat, HashSet<string> Faults);
}
