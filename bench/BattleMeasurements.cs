using System.Diagnostics;
using System.Numerics;
using Bench.Campaign;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>Measures battles without graphics: two armies of soldiers, and stages of the campaign.</summary>
internal static class BattleMeasurements
{
    private const int Sword = 11001;
    private const int Archer = 13001;

    public static readonly Measurement[] All =
    [
        new("battle of 100 against 100 units, one update", Bound: 2, "ms", static () => Update(100)),
        new("one minute of an ordinary stage", Bound: 1.2, "s", StageMinute),
        new("20 units on the march, garbage a frame", Bound: 1, "KB", Garbage),
        new("of 100 attack skills, those that hit nobody", Bound: 2, "", SkillsInVain),
    ];

    private static double Update(int units)
    {
        const float SecondsUntilTheyMeet = 4;
        using Stage stage = Begin(units, distance: 4);
        stage.RunSeconds(SecondsUntilTheyMeet);
        return Measurements.Median(repeats: 10, rounds: 60, stage.RunFrame);
    }

    /// <summary>The real seconds for a minute of the game, measured over half a minute with waves and skills.</summary>
    private static double StageMinute()
    {
        const int Loading = 10, Measured = 30;
        using Stage stage = BenchStage.Open();
        new BattleTrial { Stage = 5 }.Begin();
        stage.RunSeconds(Loading);
        var watch = Stopwatch.StartNew();
        stage.RunSeconds(Measured);
        return watch.Elapsed.TotalSeconds * 60 / Measured;
    }

    /// <summary>The kilobytes that a frame allocates while two armies march towards each other and raise dust.</summary>
    private static double Garbage()
    {
        // They are too far apart to meet.
        using Stage stage = Begin(10, distance: 400);

        // By then each puff of dust in the pool has been used once.
        stage.RunSeconds(10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        const int Frames = 240;
        for (int frame = 0; frame < Frames; frame++)
        {
            stage.RunFrame();
        }

        return (GC.GetAllocatedBytesForCurrentThread() - before) / 1024.0 / Frames;
    }

    /// <summary>
    /// The percentage of attack skills that strike nobody, in all stages of the campaign. In a few stages alone, a single skill more or less would
    /// move the result by half a percent.
    /// </summary>
    private static double SkillsInVain()
    {
        var sheet = new StageSheet();
        CampaignFight[] fights = [.. Enumerable.Range(1, sheet.Count)
            .Select(stage => new CampaignFight(stage, stage % CampaignBench.Squads, Seed: 1, sheet.Strength(stage)))];
        Cast[] casts = [.. Jobs.Run(fights, static fight => fight.Fight()).SelectMany(static result => result.Casts)];
        return 100.0 * casts.Count(static cast => !cast.Landed) / casts.Length;
    }

    /// <summary>Sets up two armies in rows of ten, in which every third unit is an archer. They can't die.</summary>
    /// <param name="units">The number of units on each side.</param>
    /// <param name="distance">The distance between the armies, in world units.</param>
    private static Stage Begin(int units, float distance)
    {
        const int RowLength = 10;
        const float RowGap = 0.8f, PlaceGap = 0.2f, LowestPlace = -3, EndlessHealth = 1e6f;
        Stage stage = BenchStage.Open();
        stage.Create("Camera").Add<Camera>().Size = 20;
        Tov_SceneController.Instance.sceneGameType = Tov_SceneGameType.PVP;
        Tov_UnitManager.Instance.focus = stage.Create("Focus");
        Tov_AssetLoader.Instance.InstantiateFromFile("field", "spacing");
        for (int i = 0; i < units * 2; i++)
        {
            Tov_SideLayer side = i % 2 == 0 ? Tov_SideLayer.Player : Tov_SideLayer.Enemy;
            int number = i / 2;
            (int row, int place) = Math.DivRem(number, RowLength);
            int kind = number % 3 == 2 ? Archer : Sword;
            Node node = Tov_AssetLoader.Instance.InstantiateFromFile("soldier", $"{kind}")!;
            float x = (distance / 2) + (row * RowGap);
            node.Position = new Vector2(side == Tov_SideLayer.Player ? -x : x, LowestPlace + (place * PlaceGap));
            Tov_Soldier soldier = node.Get<Tov_Soldier>()!;
            soldier.JoinSide(side);
            soldier.SetSoldier();
            soldier.status.health = soldier.originalStatus.health = EndlessHealth;
            Tov_UnitManager.Instance.AddUnit(node, hero: false);

            // Its states are there once it has started, which takes a frame.
            soldier.After(0.1f, () => soldier.SetFsmState("Idle"));
        }

        return stage;
    }
}
