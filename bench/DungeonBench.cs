using System.Globalization;
using Bench.Campaign;
using Hollin.TovRPG;

namespace Bench;

/// <summary>
/// Fights all weekday dungeons ("bench -- dungeons [SEEDS] [MIGHT]"). A dungeon is meant to fall to three quarters of its strength, so each is fought by the
/// squads that players have at a stage of that strength. Each must be won more often than lost, and none may stand still or log a fault.
/// </summary>
internal static class DungeonBench
{
    private const float DesignedMight = 0.75f;

    public static bool Run(string[] words)
    {
        int seeds = words is [var given, ..] ? int.Parse(given, CultureInfo.InvariantCulture) : 9;
        float might = words is [_, var factor] ? float.Parse(factor, CultureInfo.InvariantCulture) : DesignedMight;
        var stages = new StageSheet();
        bool holds = true;
        foreach ((int id, int difficulty, float strength) in Dungeons())
        {
            int stage = Enumerable.Range(1, stages.Count).MinBy(stage => Math.Abs(stages.Strength(stage) - (might * strength)));
            FightResult[] fights = Jobs.Run(Enumerable.Range(1, seeds), seed =>
                new CampaignFight(stage, seed % CampaignBench.Squads, seed, might * strength) { Elsewhere = trial => InDungeon(trial, id, difficulty) }.Fight());
            int won = fights.Count(static fight => fight.Won);
            string[] faults = [.. fights.SelectMany(static (fight, i) => fight.Faults.Select(fault => $"  seed {i + 1}: {fault}"))];
            bool good = won > seeds - won && faults.Length == 0;
            holds &= good;
            Console.WriteLine($"{(good ? "ok  " : "OFF ")} Day_{id}{difficulty}, squads of stage {stage}: {won} of {seeds} won, "
                + $"{fights.Min(static fight => fight.Seconds):0} to {fights.Max(static fight => fight.Seconds):0} s");
            Array.ForEach(faults, Console.WriteLine);
        }

        return holds;
    }

    /// <summary>The design's table begins with the columns id, note and strength.</summary>
    private static IEnumerable<(int Id, int Difficulty, float Strength)> Dungeons() =>
        from line in File.ReadLines(BenchStage.DesignTable("weekdungeons")).Skip(1)
        let columns = line.Split(',')
        from strength in columns[2].Split('|').Index()
        select (int.Parse(columns[0], CultureInfo.InvariantCulture), strength.Index, float.Parse(strength.Item, CultureInfo.InvariantCulture));

    /// <summary>The heroes cast as soon as they can, as for a player who never misses a press.</summary>
    private static BattleTrial InDungeon(BattleTrial trial, int id, int difficulty) => trial with
    {
        Open = () =>
        {
            Tov_WeekDungeonManager choice = Tov_UserInfo.Instance.weekDungeonManager;
            (choice.dungeonId, choice.difficulty) = (id, difficulty);
            foreach ((int slot, int key) in PlayerSquad.Campaign(0).Keys.Index())
            {
                PlayerSquad.WeekDungeon.Set(slot, key);
            }

            Tov_GameManager.Instance.SetWeekScene();
            Tov_GameManager.Instance.StartRoutine(SlotPresser.PressAll());
        },
    };
}
