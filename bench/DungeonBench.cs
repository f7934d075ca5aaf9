using System.Globalization;
using Bench.Campaign;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>
/// Fights the weekday dungeons: "bench -- dungeons [SEEDS [FIRST-LAST]]", where difficulties count from 1. The squads have the power for which
/// the menu says that a difficulty is made. With three heroes who beat the boss's element they should mostly win, and on the last difficulty
/// they should mostly lose without them. No fight may stand still or log a fault.
/// </summary>
internal static class DungeonBench
{
    /// <summary>The game seconds after which a fight is given up. On the last difficulty a squad that loses in the end can hold out for 400.</summary>
    private const float Longest = 600;

    private const int Dungeons = 4, DefaultSeeds = 24;

    /// <summary>For each difficulty the stage of the campaign at which players have the power for which it is made.</summary>
    private static readonly int[] CampaignStages = [16, 34, 58, 76, 98];

    /// <summary>
    /// The part of the fights that squads with three fitting heroes win at least, and the part that others win at most on the last difficulty.
    /// </summary>
    private const float LeastWonByFitting = 0.6f, MostWonByOthers = 0.4f;

    /// <summary>The bounds for the median length of the fights of fitting squads on the last difficulty, in game seconds.</summary>
    private const float ShortestOnLast = 60, LongestOnLast = 150;

    public static bool Run(string[] words)
    {
        int seeds = words is [var given, ..] ? int.Parse(given, CultureInfo.InvariantCulture) : DefaultSeeds;
        int[] difficulties = words is [_, var named, ..] ? Jobs.Range(named) : [.. Enumerable.Range(1, CampaignStages.Length)];

        // All difficulties are measured, even if the first one is off.
        return difficulties.Count(number => Measure(number - 1, seeds)) == difficulties.Length;
    }

    /// <summary>Fights one difficulty and prints how that went. Returns false if it is off.</summary>
    private static bool Measure(int difficulty, int seeds)
    {
        Outcome[] fitting = Fights(fits: true), others = Fights(fits: false);
        float median = fitting.Select(static fight => fight.Seconds).Order().ElementAt(seeds / 2);
        string[] faults = [.. fitting.Concat(others).SelectMany(static fight => fight.Faults).Distinct()];
        bool isLast = difficulty == CampaignStages.Length - 1;
        bool isFitForLast = Won(others) <= MostWonByOthers && median is >= ShortestOnLast and <= LongestOnLast;
        bool good = faults.Length == 0 && Won(fitting) >= LeastWonByFitting && (!isLast || isFitForLast);
        Console.WriteLine($"{(good ? "ok  " : "OFF ")} difficulty {difficulty + 1}, power {fitting[0].Power:N0}: "
            + $"{Won(fitting):0 %} won with three fitting heroes in a median of {median:0} s, {Won(others):0 %} without");
        Array.ForEach(faults, static fault => Console.WriteLine($"  {fault}"));
        return good;

        Outcome[] Fights(bool fits) => Jobs.Run(Enumerable.Range(1, seeds), seed => Fight(difficulty, fits, seed));
    }

    private static float Won(Outcome[] fights) => fights.Average(static fight => fight.Won ? 1f : 0);

    private static Outcome Fight(int difficulty, bool fits, int seed)
    {
        int campaignStage = CampaignStages[difficulty];
        var kit = new CampaignKit(Progress.At(campaignStage));
        using Stage stage = BenchStage.Open(seed);
        var watch = new BattleWatch(stage);
        int dungeon = 1 + (seed % Dungeons);
        new BattleTrial
        {
            Stage = campaignStage,
            Squad = Squad(dungeon, fits, new Random(seed)),
            Level = kit.Level,
            Grade = kit.Grade,
            Prepare = kit.Fit,
            ChangeScene = () => Enter(dungeon, difficulty),
        }.Begin();
        watch.AwaitBattle();

        int power = Tov_Data.Instance.GetWeekDungeonInfoData(dungeon)!.power[difficulty];

        // The menu counts a squad's power without the bonus of a shared element. All squads here have that bonus already, and would lose it otherwise.
        HeroPower.SetPlayers(power * (1 + HeroPower.SharedElementBonus));
        float seconds = watch.RunToEnd(Longest);
        return new Outcome(power, Tov_UnitManager.Instance.PlayerHeroCount > 0, seconds, watch.Faults);
    }

    /// <summary>Three heroes of one element and two of others, all of rank B or A. Only a fitting squad has any who beat the boss.</summary>
    private static int[] Squad(int dungeon, bool fits, Random dice)
    {
        var boss = (Tov_Nation)Tov_Data.Instance.GetWeekDungeonInfoData(dungeon)!.nation;
        Tov_Nation[] elements = [Tov_Nation.CHU, Tov_Nation.WEI, Tov_Nation.WU, Tov_Nation.OTHER];
        Tov_Nation beater = elements.Single(element => Tov_Soldier_Hero.Beats(element, boss));
        Tov_Nation first = fits ? beater : dice.GetItems([.. elements.Where(element => element != beater)], 1)[0];
        return
        [
            .. Heroes(element => element == first).Take(SquadRules.NeededForBonus),
            .. Heroes(element => element != first && element != beater).Take(SquadRules.Size - SquadRules.NeededForBonus),
        ];

        int[] Heroes(Func<Tov_Nation, bool> isOf)
        {
            const int RankB = 2, RankA = 3;
            int[] all = [.. Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes)
                .Where(row => row.worth is RankB or RankA && isOf((Tov_Nation)Tov_Data.Instance.GetHeroParam(row.id)!.nation))
                .Select(static row => row.id)];
            dice.Shuffle(all);
            return all;
        }
    }

    /// <summary>Enters a dungeon with the trial's squad, whose heroes cast as soon as they can.</summary>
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

    private sealed record Outcome(int Power, bool Won, float Seconds, HashSet<string> Faults);
}
