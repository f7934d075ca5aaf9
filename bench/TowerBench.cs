using System.Globalization;
using Bench.Campaign;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>
/// Fights each of the 250 floors once: towers [MIGHT] [THREADS]. None may stand still or log a fault, and a squad with 1.25 times the floor's
/// strength should win nine times in ten.
/// </summary>
internal static class TowerBench
{
    private const int Towers = 5, Floors = 50, FloorsInColumn = 10;
    private const float DesignedMight = 1.25f, LeastWon = 0.84f, MostWon = 0.96f;

    /// <summary>Game seconds after which nobody expects an end any more.</summary>
    private const float Longest = 300;

    /// <summary>Three heroes of one element have this much more than their power says.</summary>
    private const float ElementBonus = 1.1f;

    public static bool Run(string[] words)
    {
        float might = words.Length > 0 ? float.Parse(words[0], CultureInfo.InvariantCulture) : DesignedMight;
        int threads = words.Length > 1 ? int.Parse(words[1], CultureInfo.InvariantCulture) : Environment.ProcessorCount;
        Outcome[] fights = [.. Enumerable.Range(0, Towers * Floors).AsParallel().AsOrdered().WithDegreeOfParallelism(threads).Select(i => Fight(i / Floors, (i % Floors) + 1, might))];
        foreach (IGrouping<int, Outcome> tower in fights.GroupBy(static fight => fight.Tower))
        {
            IEnumerable<string> columns = tower.Chunk(FloorsInColumn).Select(static ten => string.Concat(ten.Select(static fight => fight.Won ? '+' : '-')));
            Console.WriteLine($"tower {tower.Key}: {string.Join(' ', columns)}  {tower.Average(static fight => fight.Seconds):0} s");
        }

        string[] faults = [.. fights.SelectMany(static fight => fight.Faults.Select(fault => $"  tower {fight.Tower}, floor {fight.Floor}: {fault}"))];
        Array.ForEach(faults, Console.WriteLine);
        float won = fights.Average(static fight => fight.Won ? 1f : 0);
        bool holds = faults.Length == 0 && (might != DesignedMight || won is >= LeastWon and <= MostWon);
        Console.WriteLine($"{(holds ? "ok  " : "OFF ")} strength x{might:0.00}: {won:P0} won; the longest fight took {fights.Max(static fight => fight.Seconds):0} s");
        return holds;
    }

    /// <summary>The power that the design measures a floor by.</summary>
    private static float Power(int tower, int floor) => 4500 * MathF.Pow(1 + (0.16f * (floor - 1)), 1.2f) * (tower == 0 ? 1 : 0.8f);

    private static Outcome Fight(int tower, int floor, float might)
    {
        int seed = (tower * Floors) + floor;
        int campaignStage = Math.Min(120, UnlockStage.Tower + (2 * floor));
        var kit = new CampaignKit(Progress.At(campaignStage));
        using var stage = new Stage(new StageSetup { ContentFolder = BenchStage.ContentFolder, Seed = seed });
        var faults = new HashSet<string>();
        BenchStage.CollectFaults(stage, faults);
        stage.Preferences.Set(PreferenceKey.TowerAuto, 1);
        new BattleTrial
        {
            Squad = tower == 0 ? Progress.Squads(campaignStage)[floor % CampaignBench.Squads] : OfElement(tower, new Random(seed)),
            Level = kit.Level,
            Grade = kit.Grade,
            Fit = player =>
            {
                kit.Fit(player);
                Enter(player, tower, floor);
            },
            Open = static () => Tov_GameManager.Instance.SetTowerScene(),
        }.Begin();
        while (Tov_SceneController.InstanceOrNone is not { bInit: true })
        {
            stage.Outside.Wait();
            stage.RunFrame();
        }

        bool hasBonus = SquadRules.SharedElement(PlayerSquad.Tower(tower).Heroes) >= 0;
        BenchStage.SetPlayerPower(might * Power(tower, floor) * (hasBonus ? ElementBonus : 1));
        var watch = new UnitWatch(fault => faults.Add(fault));
        float begin = stage.Clock.Time;
        while (!Tov_SceneController.Instance.bWillEnd)
        {
            stage.RunFrame();
            watch.Check();
            if (stage.Clock.Time - begin > Longest)
            {
                faults.Add("It finds no end.");
                break;
            }
        }

        Tov_UnitManager units = Tov_UnitManager.Instance;
        return new Outcome(tower, floor, units.EnemyHeroCount == 0 && units.PlayerHeroCount > 0, stage.Clock.Time - begin, faults);
    }

    /// <summary>Any five of the tower's element from rank B up.</summary>
    private static int[] OfElement(int tower, Random dice)
    {
        int[] heroes = [.. Tov_Data.Instance.GetCollectionBookData(0).Where(row => row.worth >= 2 && Tov_Data.Instance.GetHeroParam(row.id)!.nation == tower).Select(static row => row.id)];
        dice.Shuffle(heroes);
        return heroes[..Squad.Size];
    }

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
