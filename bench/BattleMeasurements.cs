using System.Diagnostics;
using System.Numerics;
using Bench.Campaign;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>Armies of the game's own soldiers, without graphics.</summary>
internal static class BattleMeasurements
{
    private const int Sword = 11001;
    private const int Archer = 13001;

    public static readonly Measurement[] All =
    [
        new("battle of 100 against 100 units, one update", 2, "ms", static () => Update(100)),
        new("one minute of an ordinary stage", 1.2, "s", StageMinute),
        new("20 units on the march, garbage a frame", 1, "KB", Garbage),
        new("of 100 attack skills, those that hit nobody", 2, "", SkillsInVain),
    ];

    private static double Update(int units)
    {
        using Stage stage = Begin(units, distance: 4);
        stage.RunSeconds(4);
        return Measurements.Median(10, 60, stage.RunFrame);
    }

    /// <summary>From the squad's first step through waves and skills to the boss.</summary>
    private static double StageMinute()
    {
        using Stage stage = BenchStage.Open();
        new BattleTrial { Stage = 5 }.Begin();
        stage.RunSeconds(10);
        var watch = Stopwatch.StartNew();
        stage.RunSeconds(30);
        return watch.Elapsed.TotalSeconds * 2;
    }

    /// <summary>Far apart, with all the dust that they raise, once each puff in the pool has been used.</summary>
    private static double Garbage()
    {
        using Stage stage = Begin(10, distance: 400);
        stage.RunSeconds(10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        const int Frames = 240;
        for (int frame = 0; frame < Frames; frame++)
        {
            stage.RunFrame();
        }

        return (GC.GetAllocatedBytesForCurrentThread() - before) / 1024.0 / Frames;
    }

    /// <summary>Fights all stages of the campaign. In a sample of them a single skill more or less would move the result by half a percent.</summary>
    private static double SkillsInVain()
    {
        var sheet = new StageSheet();
        CampaignFight[] fights = [.. Enumerable.Range(1, sheet.Count)
            .Select(stage => new CampaignFight(stage, stage % CampaignBench.Squads, Seed: 1, sheet.Strength(stage)))];
        Cast[] casts = [.. Jobs.Run(fights, static fight => fight.Fight()).SelectMany(static result => result.Casts)];
        return 100.0 * casts.Count(static cast => !cast.Landed) / casts.Length;
    }

    /// <summary>Two armies in rows of ten, every third unit an archer. They can't die.</summary>
    private static Stage Begin(int units, float distance)
    {
        const int RowLength = 10;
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
            Node node = Tov_AssetLoader.Instance.InstantiateFromFile("soldier", $"{(number % 3 == 2 ? Archer : Sword)}")!;
            float x = (distance / 2) + (row * 0.8f);
            node.Position = new Vector2(side == Tov_SideLayer.Player ? -x : x, -3 + (place * 0.2f));
            Tov_Soldier soldier = node.Get<Tov_Soldier>()!;
            soldier.JoinSide(side);
            soldier.SetSoldier();
            soldier.status.health = soldier.originalStatus.health = 1e6f;
            Tov_UnitManager.Instance.AddUnit(node, hero: false);
            soldier.After(0.1f, () => soldier.SetFsmState("Idle"));
        }

        return stage;
    }
}
