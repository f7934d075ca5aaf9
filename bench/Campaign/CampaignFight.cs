using System.Diagnostics;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Campaign;

/// <summary>The result of one fight.</summary>
/// <param name="Won">Whether the squad has won.</param>
/// <param name="Seconds">The game seconds from the squad's first step to the decision.</param>
/// <param name="RealSeconds">The seconds that the machine took for it.</param>
/// <param name="Units">The most units that stood on the field at the same time.</param>
/// <param name="Faults">The faults that a <see cref="BattleWatch"/> has noted.</param>
internal sealed record FightResult(bool Won, float Seconds, double RealSeconds, int Units, IReadOnlyCollection<string> Faults)
{
    /// <summary>The attack skills that both sides have cast.</summary>
    public IReadOnlyList<Cast> Casts { get; init; } = [];

    /// <summary>The squad's health before and after each cast of the boss, as parts of its full health.</summary>
    public IReadOnlyList<(float Before, float After)> Blows { get; init; } = [];
}

/// <summary>One fight for a stage of the campaign, without graphics. All heroes cast as soon as they can.</summary>
/// <param name="StageNumber">The stage, counted from 1.</param>
/// <param name="SquadNumber">The squad among those of the stage, counted from 0.</param>
/// <param name="Seed">The seed of the random numbers.</param>
/// <param name="Strength">The stage's strength in the design's table, from which the squad's power is worked out.</param>
internal sealed record CampaignFight(int StageNumber, int SquadNumber, int Seed, float Strength)
{
    /// <summary>The game seconds after which a fight is given up.</summary>
    private const float Longest = 400;

    /// <summary>The levels by which the squad is above what is expected, or below it if the number is negative.</summary>
    public int Levels { get; init; }

    /// <summary>A factor on the squad's attack and health.</summary>
    public float Might { get; init; } = 1;

    /// <summary>The number of enemies that stand where the map has one. The boss and its escort stay as they are.</summary>
    public int Crowd { get; init; } = 1;

    /// <summary>A factor on the strength of the stage's captains and boss.</summary>
    public float Heroes { get; init; } = 1;

    /// <summary>Whether this is the first stage, which new players fight in the guide, with the three heroes that they are given.</summary>
    private bool IsNewcomer => StageNumber == 1;

    /// <summary>Fights it to the end. One that takes too long counts as lost, and as a fault.</summary>
    public FightResult Fight()
    {
        var kit = new CampaignKit(Progress.At(StageNumber));
        using Stage stage = BenchStage.Open(Seed);
        var watch = new BattleWatch(stage);
        var casts = new CastWatch();
        TrialWith(kit).Begin();
        watch.AwaitBattle();
        Tov_SceneController conductor = Tov_SceneController.Instance;
        AddCrowd(conductor.sceneMap!);
        SetStrength(kit);

        // The squad's first step comes a moment after the loading.
        if (!stage.RunUntil(() => conductor.bStart))
        {
            throw new InvalidOperationException($"The fight for stage {StageNumber} doesn't begin.");
        }

        Tov_UnitManager all = Tov_UnitManager.Instance;
        var blows = new BlowWatch();
        float begin = stage.Clock.Time;
        long real = Stopwatch.GetTimestamp();
        int units = 0;
        while (!conductor.bWillEnd && stage.Clock.Time - begin < Longest)
        {
            stage.Outside.Wait();
            stage.RunFrame();
            watch.CheckUnits();
            casts.Check();
            blows.Check();
            units = Math.Max(units, all.GetActiveUnitCount(Tov_SideLayer.Player) + all.GetActiveUnitCount(Tov_SideLayer.Enemy));
        }

        if (!conductor.bWillEnd)
        {
            watch.Faults.Add("It finds no end.");
        }

        bool won = conductor.bWillEnd && all.PlayerHeroCount > 0;
        double realSeconds = Stopwatch.GetElapsedTime(real).TotalSeconds;
        return new FightResult(won, stage.Clock.Time - begin, realSeconds, units, watch.Faults) { Casts = casts.End(), Blows = blows.Blows };
    }

    /// <summary>The battle as it begins, before both sides get the strength that is asked for.</summary>
    private BattleTrial TrialWith(CampaignKit kit) => IsNewcomer
        ? new() { Squad = Progress.FirstHeroes }
        : new()
        {
            Stage = StageNumber,
            Squad = Progress.Squads(StageNumber)[SquadNumber],
            Level = kit.Level,
            Grade = kit.Grade,
            Prepare = kit.Fit,
        };

    /// <summary>
    /// Loads more units at each place of the map, except in the boss's group. Wares and walkers have groups of their own, which stay as they are.
    /// </summary>
    private void AddCrowd(Tov_Map map)
    {
        foreach (Node group in map.pointsRoot.Children.Where(static group => group.Name != Squad.BossGroup && group.GetBelow<Tov_MapUnitPoint>() != null))
        {
            for (int i = 1; i < Crowd; i++)
            {
                map.LoadUnit(group);
            }
        }
    }

    /// <summary>Brings both sides to the strength that is asked for.</summary>
    private void SetStrength(CampaignKit kit)
    {
        IEnumerable<Node> nodes = Tov_UnitManager.Instance.GetUnits(Squad.Group) ?? [];
        Tov_Soldier[] squad = [.. nodes.Select(static node => node.Get<Tov_Soldier>()!)];

        // New players all have the same heroes, which need no change. All others get the power that players have by then.
        float power = HeroPower.Of(squad);
        float expected = IsNewcomer ? power : kit.Progress.PowerPerStrength * Strength * FactorOfLevels(squad, kit.Level);
        float factor = Might * expected / power;
        foreach (Tov_Soldier hero in squad)
        {
            HeroPower.Multiply(hero, factor, factor);
        }

        // The column "heroes" of the design's table works in the same way: health gets only the root, or fights would take too long.
        IEnumerable<Tov_Soldier_Hero> heroes = Tov_UnitManager.Instance.unitGroup.Values
            .SelectMany(static group => group)
            .Select(static node => node.Get<Tov_Soldier>())
            .OfType<Tov_Soldier_Hero>();
        foreach (Tov_Soldier_Hero hero in heroes.Where(static hero => hero.sideLayer == Tov_SideLayer.Enemy))
        {
            HeroPower.Multiply(hero, attack: Heroes, health: MathF.Sqrt(Heroes));
        }
    }

    /// <summary>The factor by which its additional <see cref="Levels"/> make the squad stronger.</summary>
    private float FactorOfLevels(Tov_Soldier[] squad, int level)
    {
        return PowerAt(level + Levels) / PowerAt(level);

        float PowerAt(int at) => squad.Sum(hero =>
        {
            var numbers = new Tov_UnitStatus();
            HeroStatistics.SetLevel(numbers, Tov_Data.Instance.GetHeroParam(hero.unit.id)!, Math.Max(0, at - 1));
            return HeroPower.Of(numbers);
        });
    }
}
