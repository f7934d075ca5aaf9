/*
 * Plays campaign battles frame by frame with no player at the controls and judges how they end.
 * Both tests hand a trial to Fight, which builds a stage of its own, begins the trial and steps it
 * until there is a result or 240 game seconds have passed. Fight returns the result, the duration,
 * a hash over the units' health and positions, and the logged warnings and errors. One test wants
 * an end without faults, the other compares the hashes of equal and different seeds.
 */
using System.Collections.Concurrent;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle;

/// <summary>Whole battles of the campaign with the game's own content.</summary>
public class CampaignTests
{
    /// <summary>Game seconds within which every battle is over.</summary>
    private const float Longest = 240;

    [Fact]
    public void Every_stage_of_the_first_chapter_comes_to_its_end()
    {
        var faults = new ConcurrentBag<string>();
        var won = new ConcurrentDictionary<int, int>();
        // The index runs from 0 to 7 and gives stages 1 to 8 with seed 1; an index of 8 would be
        // stage 1 with seed 2. One battle runs at a time.
        Parallel.For(0, 8 * 1, new ParallelOptions { MaxDegreeOfParallelism = 1 }, i =>
        {
            (int stage, int seed) = ((i % 8) + 1, (i / 8) + 1);
            BattleEnd end = Fight(new BattleTrial { Stage = stage, Seed = seed, Level = seed });
            foreach (string fault in end.Faults)
            {
                faults.Add($"{stage} {seed}: {fault}");
            }

            if (end.Result == null)
            {
                faults.Add($"{stage} {seed}: stands still");
            }

            won.AddOrUpdate(stage, end.Result?.clear == true ? 1 : 0, (_, count) => count + (end.Result?.clear == true ? 1 : 0));
            Console.WriteLine($"{stage} {seed} {end.Result?.clear} {end.Result?.star} {end.Seconds:0}");
        });
        // Twenty faults are enough for a readable failure, and a single one is enough to fail.
        Assert.Empty(faults.Take(20));
    }

    [Fact]
    public void The_same_seed_gives_the_same_battle()
    {
        var trial = new BattleTrial { Stage = 1, Seed = 7 };
        BattleEnd first = Fight(trial);
        Assert.Equal(first.Trace, Fight(trial).Trace);
        // Another seed must change the hash, or the equality above would also hold for a trace
        // that ignores the battle.
        Assert.NotEqual(first.Trace, Fight(trial with { Seed = 8 }).Trace);
    }

    private static BattleEnd Fight(BattleTrial trial)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = (string)AppContext.GetData("ContentFolder")!, Seed = trial.Seed });
        // A set, so a warning that comes back in every frame is listed once.
        var faults = new HashSet<string>();
        stage.Logged += (kind, message, trace) =>
        {
            if (kind >= LogKind.Warning)
            {
                faults.Add($"{message} {trace}");
            }
        };
        TimeSpan cpu0 = Environment.CpuUsage.UserTime;
        trial.Begin();
        Tov_ResultInfo? result = null;
        var hits = new List<(int, int, float)>();
        var trace = new HashCode();
        float start = stage.Clock.Time;
        while (result == null && stage.Clock.Time - start < Longest)
        {
            stage.Outside.Wait();
            stage.RunFrame();
            // Until the conductor is ready there are no units to record. The time limit still
            // applies, so a battle that never gets ready ends too, with a null result.
            if (Tov_SceneController.InstanceOrNone is not { bInit: true } conductor)
            {
                continue;
            }

            Tov_UnitManager units = Tov_UnitManager.Instance;
            foreach (Tov_Soldier unit in (Tov_Soldier[])[.. units.GetUnits(Tov_SideLayer.Player), .. units.GetUnits(Tov_SideLayer.Enemy)])
            {
                // The order of the units and frames counts in this hash. HashCode is seeded anew
                // in each process, so traces can be compared within one run but not stored.
                trace.Add((unit.status.health, unit.Node.Position));
            }

            if (conductor.gameScene is Tov_ScenarioScene { bGameEnd: true })
            {
                result = conductor.resultInfo;
            }
        }

        Console.WriteLine($"cpu {(Environment.CpuUsage.UserTime - cpu0).TotalSeconds:0.00} s for {stage.Clock.Time - start:0} s");
        return new BattleEnd(result, stage.Clock.Time - start, trace.ToHashCode(), faults);
    }

    /// <param name="Result">Null when the battle found no end.</param>
    private sealed record BattleEnd(Tov_ResultInfo? Result, float Seconds, int Trace, IReadOnlyCollection<string> Faults);
}
