using System.Globalization;
using Bench.Campaign;
using ContentBuilder.Tables;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>
/// Fights each of the 250 floors ("bench -- towers [ROUNDS]"). A squad of the floor's strength should win about every other time, and one with a
/// quarter more nine times in ten. No fight may stand still or log a fault. A floor's strength is the power of the squads for which it is made, and stays
/// as it is. A squad's might is its own power as a part of that strength. With --tune the bench finds the factor on each floor's enemies with which these
/// squads win every other time, and writes it into the design's table.
/// </summary>
internal static class TowerBench
{
    private const int Towers = Tov_TopManager.TowerCount, Floors = 50, FloorsInColumn = 10;

    /// <summary>The game seconds after which a fight is given up.</summary>
    private const float Longest = 300;

    /// <summary>The rounds of the tuning. They have numbers of their own, so that a measurement never uses the same seeds.</summary>
    private const int FirstTuningRound = 1000, TuningRounds = 32;

    /// <summary>
    /// The part of a floor's strength with which a squad should win every other time. With the whole strength it then wins a little more often.
    /// </summary>
    private const float EvenMight = 0.99f;

    /// <summary>The squad's power as a part of the floor's strength, with the least and the most part of the fights that it should win.</summary>
    private static readonly (float Might, float LeastWon, float MostWon)[] Goals = [(1, 0.43f, 0.56f), (1.25f, 0.84f, 0.96f)];

    public static bool Run(string[] words)
    {
        if (words is ["--tune"])
        {
            Tune();
            return true;
        }

        int rounds = words is [var given] ? int.Parse(given, CultureInfo.InvariantCulture) : 4;

        // All goals are measured, even if the first one is missed.
        return Goals.Count(goal => Measure(goal, rounds)) == Goals.Length;
    }

    private static bool Measure((float Might, float LeastWon, float MostWon) goal, int rounds)
    {
        Outcome[] FightRounds(int tower, int floor) => [.. Enumerable.Range(0, rounds).Select(round => Fight(tower, floor, goal.Might, round))];
        Outcome[] fights = [.. OnEachFloor(FightRounds).SelectMany(static ofFloor => ofFloor)];
        foreach (IGrouping<int, Outcome> tower in fights.GroupBy(static fight => fight.Tower))
        {
            IEnumerable<string> columns = tower.Chunk(FloorsInColumn * rounds).Select(static ten => $"{Won(ten),5:P0}");
            Console.WriteLine($"tower {tower.Key}, by ten floors: {string.Join(' ', columns)}  {tower.Average(static fight => fight.Seconds):0} s");
        }

        string[] faults =
        [
            .. fights.SelectMany(static fight => fight.Faults.Select(fault => $"  tower {fight.Tower}, floor {fight.Floor}: {fault}")),
        ];
        Array.ForEach(faults, Console.WriteLine);
        bool holds = faults.Length == 0 && Won(fights) >= goal.LeastWon && Won(fights) <= goal.MostWon;
        Console.WriteLine($"{(holds ? "ok  " : "OFF ")} strength x{goal.Might:0.00}: {Won(fights):P1} of {fights.Length} won; "
            + $"the longest fight took {fights.Max(static fight => fight.Seconds):0} s");
        return holds;

        static float Won(Outcome[] fights) => fights.Average(static fight => fight.Won ? 1f : 0);
    }

    /// <summary>
    /// Rewrites the column "tuning" of the design's table, whose rows go by tower and floor. Its factor makes a floor's enemies stronger or weaker.
    /// </summary>
    private static void Tune()
    {
        const int Tuning = 2;
        string file = BenchStage.DesignTable("towers");
        string[] lines = File.ReadAllLines(file);
        foreach ((int i, float even) in OnEachFloor(FindEvenMight).Index())
        {
            string[] columns = lines[i + 1].Split(',');
            float value = float.Parse(columns[Tuning], CultureInfo.InvariantCulture) * EvenMight / even;
            columns[Tuning] = value.ToString("0.##", CultureInfo.InvariantCulture);
            lines[i + 1] = string.Join(',', columns);
        }

        File.WriteAllText(file, string.Join('\n', lines) + '\n');
    }

    /// <summary>
    /// Finds the might that wins a floor every other time. The squad gets weaker after a victory and stronger after a defeat, in ever smaller steps.
    /// </summary>
    private static float FindEvenMight(int tower, int floor)
    {
        float might = 1;
        for (int round = 0; round < TuningRounds; round++)
        {
            // The first step is a twelfth, and the last one less than a hundredth.
            float step = 0.25f / (round + 3);
            might *= MathF.Exp(Fight(tower, floor, might, FirstTuningRound + round).Won ? -step : step);
        }

        return might;
    }

    private static T[] OnEachFloor<T>(Func<int, int, T> work) =>
        Jobs.Run(Enumerable.Range(0, Towers * Floors), i => work(i / Floors, (i % Floors) + 1));

    private static Outcome Fight(int tower, int floor, float might, int round)
    {
        int seed = (((round * Towers) + tower) * Floors) + floor;

        // Players climb about a floor for every two stages that they win.
        int campaignStage = Math.Min(Tov_Data.Stages, UnlockStage.Tower + (2 * floor));
        var kit = new CampaignKit(Progress.At(campaignStage));
        using Stage stage = BenchStage.Open(seed);
        var watch = new BattleWatch(stage);
        stage.Preferences.Set(PreferenceKey.TowerAuto, 1);
        new BattleTrial
        {
            Squad = tower == 0 ? Progress.Squads(campaignStage)[(floor + round) % CampaignBench.Squads] : OfElement(tower, new Random(seed)),
            Level = kit.Level,
            Grade = kit.Grade,
            Prepare = player =>
            {
                kit.Fit(player);
                Enter(player, tower, floor);
            },
            ChangeScene = static () => Tov_GameManager.Instance.SetTowerScene(),
        }.Begin();
        watch.AwaitBattle();

        // A squad's power is counted without the bonus of its element. The heroes have that already, and would lose it here.
        bool hasBonus = SquadRules.SharedElement(PlayerSquad.Tower(tower).Heroes) >= 0;
        float bonus = hasBonus ? 1 + HeroPower.SharedElementBonus : 1;
        HeroPower.SetPlayers(might * Balance.FloorStrength(tower, floor) * Balance.PowerOfStrength * bonus);
        float seconds = watch.RunToEnd(Longest);
        Tov_UnitManager units = Tov_UnitManager.Instance;
        return new Outcome(tower, floor, units.EnemyHeroCount == 0 && units.PlayerHeroCount > 0, seconds, watch.Faults);
    }

    /// <summary>
    /// Draws five heroes of the tower's element, all of rank B or better. The table calls the element a nation, and counts it from 1, like the elements' towers.
    /// </summary>
    private static int[] OfElement(int tower, Random dice)
    {
        const int RankB = 2;
        int[] heroes = [.. Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes)
            .Where(row => row.worth >= RankB && Tov_Data.Instance.GetHeroParam(row.id)!.nation == tower)
            .Select(static row => row.id)];
        dice.Shuffle(heroes);
        return heroes[..SquadRules.Size];
    }

    /// <summary>Puts the trial's squad before a floor.</summary>
    private static void Enter(Tov_UserInfo player, int tower, int floor)
    {
        player.topManager.Init();
        player.topManager.SelectTowerType = player.topSlot.selectSquad = tower;
        player.topManager.SetInfo(tower, new() { floor_tid = floor - 1 });
        foreach ((int slot, int key) in PlayerSquad.Campaign(0).Keys.Index())
        {
            PlayerSquad.Tower(tower).Set(slot, key);
        }
    }

    private sealed record Outcome(int Tower, int Floor, bool Won, float Seconds, HashSet<string> Faults);
}
