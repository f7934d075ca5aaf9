using System.Globalization;
using Bench.Campaign;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>
/// Fights the weekday dungeons ("bench -- dungeons [SEEDS [FIRST-LAST]]", difficulties from 1) with squads of the power that players have on the day for which a difficulty is made.
/// Three heroes who beat the boss's element should mostly win, and on the last difficulty nobody should do so without them. No fight may stand still
/// or log a fault.
/// </summary>
internal static class DungeonBench
{
    /// <summary>Game seconds after which nobody expects an end any more.</summary>
    private const float Longest = 400;

    /// <summary>Heroes of one element, who have a bonus together.</summary>
    private const int Trio = 3;

    /// <summary>For each difficulty the squad's power, and the stage of the campaign at which players have it.</summary>
    private static readonly (float Power, int Stage)[] Days = [(4_000, 24), (6_000, 34), (13_000, 58), (21_000, 76), (38_000, 98)];

    private const float LeastWonByFitting = 0.6f, MostWonByOthers = 0.4f, ShortestMaster = 60, LongestMaster = 150;

    public static bool Run(string[] words)
    {
        int seeds = words is [var given, ..] ? int.Parse(given, CultureInfo.InvariantCulture) : 24;
        bool holds = true;
        foreach (int level in words is [_, var named, ..] ? Jobs.Range(named).Select(static number => number - 1) : Enumerable.Range(0, Days.Length))
        {
            Outcome[] Fights(bool fits) => Jobs.Run(Enumerable.Range(1, seeds), seed => Fight(level, fits, seed));
            Outcome[] fitting = Fights(fits: true), others = Fights(fits: false);
            float median = fitting.Select(static fight => fight.Seconds).Order().ElementAt(seeds / 2);
            string[] faults = [.. fitting.Concat(others).SelectMany(static fight => fight.Faults).Distinct()];
            bool good = faults.Length == 0 && Won(fitting) >= LeastWonByFitting
                && (level < Days.Length - 1 || (Won(others) <= MostWonByOthers && median is >= ShortestMaster and <= LongestMaster));
            holds &= good;
            Console.WriteLine($"{(good ? "ok  " : "OFF ")} difficulty {level + 1}, power {Days[level].Power:N0}: {Won(fitting):0 %} won with three fitting heroes, "
                + $"{Won(others):0 %} without; {median:0} s");
            Array.ForEach(faults, static fault => Console.WriteLine($"  {fault}"));
        }

        return holds;
    }

    private static float Won(Outcome[] fights) => fights.Average(static fight => fight.Won ? 1f : 0);

    private static Outcome Fight(int difficulty, bool fits, int seed)
    {
        (float power, int campaignStage) = Days[difficulty];
        var kit = new CampaignKit(Progress.At(campaignStage));
        using var stage = new Stage(new StageSetup { ContentFolder = BenchStage.ContentFolder, Seed = seed });
        var watch = new BattleWatch(stage);
        int dungeon = 1 + (seed % 4);
        new BattleTrial { Stage = campaignStage, Squad = Squad(dungeon, fits, new Random(seed)), Level = kit.Level, Grade = kit.Grade, Fit = kit.Fit, Open = () => Enter(dungeon, difficulty) }.Begin();
        watch.AwaitBattle();

        HeroPower.SetPlayers(power);
        float seconds = watch.RunToEnd(Longest);
        return new Outcome(Tov_UnitManager.Instance.PlayerHeroCount > 0, seconds, watch.Faults);
    }

    /// <summary>Three heroes of one element and two of others. Only a fitting squad has any who beat the boss.</summary>
    private static int[] Squad(int dungeon, bool fits, Random dice)
    {
        int boss = Tov_Data.Instance.GetWeekDungeonInfoData(dungeon)!.nation;
        int beater = boss switch { 1 => 3, 2 => 4, 3 => 2, _ => 1 };
        int[] elements = [1, 2, 3, 4];
        int first = fits ? beater : dice.GetItems([.. elements.Where(element => element != beater)], 1)[0];
        int[] Heroes(Func<int, bool> isOf)
        {
            int[] all = [.. Tov_Data.Instance.GetCollectionBookData(0).Where(row => row.worth is 2 or 3 && isOf(Tov_Data.Instance.GetHeroParam(row.id)!.nation)).Select(static row => row.id)];
            dice.Shuffle(all);
            return all;
        }

        return [.. Heroes(element => element == first).Take(Trio), .. Heroes(element => element != first && element != beater).Take(Hollin.TovRPG.Squad.Size - Trio)];
    }

    /// <summary>The heroes cast as soon as they can, as for a player who never misses a press.</summary>
    private static void Enter(int dungeon, int difficulty)
    {
        Tov_WeekDungeonManager choice = Tov_UserInfo.Instance.weekDungeonManager;
        (choice.dungeonId, choice.difficulty) = (dungeon, difficulty);
        foreach ((int slot, int key) in PlayerSquad.Campaign(0).Keys.Index())
        {
            PlayerSquad.WeekDungeon.Set(slot, key);
        }

        Tov_GameManager.Instance.SetWeekScene();
        Tov_GameManager.Instance.StartRoutine(SlotPresser.PressAll());
    }

    private sealed record Outcome(bool Won, float Seconds, HashSet<string> Faults);
}
