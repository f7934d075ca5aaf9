using System.Collections.Concurrent;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle;

public class WholeBattleTests
{
    private const int Stages = 8;
    private const int Seeds = 20;

    [Fact]
    public void Every_stage_of_the_first_chapter_comes_to_its_end()
    {
        var faults = new ConcurrentDictionary<string, string>();
        int won = 0;
        int lost = 0;
        Parallel.For(0, Stages * Seeds, Playing.FewAtOnce, i =>
        {
            // The squads grow stronger from seed to seed. Every third battle is fought by one to five beginners.
            var trial = new BattleTrial { Stage = (i % Stages) + 1, Seed = i + 1, Level = 1 + (i / Stages) };
            trial = i % 3 == 0 ? trial with { Squad = trial.Squad[..(1 + (i % 5))], Level = 1 } : trial;
            WholeBattle battle = WholeBattle.Fight(trial);
            foreach (string fault in battle.Result == null ? [.. battle.Faults, "It finds no end."] : battle.Faults)
            {
                faults.TryAdd(fault, $"stage {trial.Stage}, seed {trial.Seed}");
            }

            Interlocked.Increment(ref battle.Result is { clear: true } ? ref won : ref lost);
        });
        Assert.Empty(faults);

        // Both ends must have come often, or the battles have tested only one of them.
        const int Often = Stages * Seeds / 20;
        Assert.True(won > Often && lost > Often, $"{won} won, {lost} lost");
    }

    [Fact]
    public void The_same_seed_gives_the_same_battle()
    {
        var trial = new BattleTrial { Seed = 7 };
        int first = WholeBattle.Fight(trial).Trace;
        Assert.Equal(first, WholeBattle.Fight(trial).Trace);
        Assert.NotEqual(first, WholeBattle.Fight(trial with { Seed = 8 }).Trace);
    }

    /// <param name="package">The package that lacks something.</param>
    /// <param name="entry">What it lacks, or null if the whole package is missing.</param>
    /// <param name="name">The name that the log must have.</param>
    /// <param name="won">Whether the squad still wins. Without a map or a formation there is nobody on the field, and the battle is lost.</param>
    [Theory]
    [InlineData("chapter01", "template/Map_Stage01", "Map_Stage01", false, Label = "the map")]
    [InlineData("soldier", "template/11001", "11001", true, Label = "a soldier of the enemy")]
    [InlineData("hero", "template/3011", "3011", true, Label = "the boss")]
    [InlineData("hero", "template/2017", "2017", true, Label = "the squad's leader")]
    [InlineData("formation", null, "formation", false, Label = "the formation")]
    [InlineData("interface", "template/ScenarioUI", "ScenarioUI", true, Label = "the screen")]
    [InlineData("skill", null, "skill", true, Label = "all skills")]
    [InlineData("effect", null, "effect", true, Label = "all effects")]
    [InlineData("ingameui", null, "ingameui", true, Label = "all signs over units")]
    public void What_is_missing_is_named_and_the_battle_goes_on(string package, string? entry, string name, bool won)
    {
        // One missing piece brings many errors, which the test looks through itself.
        Errors.Allow("");
        WholeBattle battle = WholeBattle.Fight(new BattleTrial { Level = 10 }, WholeBattle.ContentWithout(package, entry));
        Assert.Contains(battle.Faults, fault => fault.Contains(name, StringComparison.Ordinal));
        Assert.DoesNotContain(battle.Faults, static fault => fault.Contains("Exception", StringComparison.Ordinal));
        Assert.Equal(won, battle.Result?.clear);
    }
}
