using System.Text.Json.Serialization;
using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>What the player has done so far. It is saved with every day.</summary>
internal sealed class Diary
{
    public List<DayRecord> Days { get; init; } = [];

    /// <summary>The missions whose reward was taken at least once, as "list number".</summary>
    public HashSet<string> Missions { get; init; } = [];

    /// <summary>By the name of the habit.</summary>
    public Dictionary<string, HabitRecord> Habits { get; init; } = [];

    [JsonIgnore]
    public DayRecord Today => Days[^1];

    public void CountMission(Tov_MissionData mission) => Missions.Add($"{mission.type} {mission.id}");

    public bool HasFinished(int list, int id) => Missions.Contains($"{list} {id}");

    public void CountBattle(string habit, BattleRecord battle)
    {
        Today.Battles++;
        Today.Of(habit).Battles.Add(battle);
        Of(habit).Battles++;
        Of(habit).Won += battle.Won ? 1 : 0;
    }

    public void CountTime(string habit, TimeSpan time)
    {
        Of(habit).Time += time;
        Today.Of(habit).Minutes += time.TotalMinutes;
    }

    private HabitRecord Of(string habit) => Habits.TryGetValue(habit, out HabitRecord? known) ? known : Habits[habit] = new();
}

internal sealed class HabitRecord
{
    public TimeSpan Time { get; set; }

    public int Battles { get; set; }

    public int Won { get; set; }
}

internal sealed class DayRecord
{
    public TimeSpan Played { get; set; }

    public int Battles { get; set; }

    public Standing? Evening { get; set; }

    /// <summary>By the name of the habit.</summary>
    public Dictionary<string, ModeRecord> Modes { get; init; } = [];

    public ModeRecord Of(string habit) => Modes.TryGetValue(habit, out ModeRecord? known) ? known : Modes[habit] = new();
}

/// <summary>What a habit took and brought on one day.</summary>
internal sealed class ModeRecord
{
    public double Minutes { get; set; }

    public List<BattleRecord> Battles { get; init; } = [];

    /// <summary>What letters pay for the day's battles, in gold.</summary>
    public int Letters { get; set; }
}

/// <param name="Won">By the player.</param>
/// <param name="Seconds">From the first touch to the menu afterwards.</param>
/// <param name="Earned">In gold, as <see cref="Earnings"/> counts.</param>
/// <param name="Opponent">Power as a part of the player's, or the difficulty from 1, in the modes that have it.</param>
internal sealed record BattleRecord(bool Won, double Seconds, long Earned, double Opponent);

/// <summary>How far the player has come. Rarity and equipment are the squad's means, from 0 for D to 5 for S+; an empty slot counts as -1.</summary>
internal sealed record Standing(
    int Stages, int Power, double HeroLevel, double Rarity, double Equipment, int Lantern, int Level, int Guide, int Gold, int Elixir, int Gems, int Stones)
{
    public static Standing Now()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        Tov_InvenHeroData[] squad = Company.Squad;
        return new(
            player.scenarioManager.CurOpenStage,
            SquadRules.Power(squad),
            squad.Average(static hero => hero.level + 1),
            squad.Average(static hero => hero.worth),
            squad.SelectMany(static hero => hero.equipInvenKey).Average(key => player.equipInven.GetItem(key)?.grade ?? -1),
            player.skillPoint.Max(),
            player.level + 1,
            player.missionManager.guideMissionData.id,
            player.gold,
            player.Amount(Tov_Property.Upgrade_1),
            player.cash,
            Enumerable.Range(0, 4).Sum(element => player.Amount(Tov_Property.Promotion_1 + element)));
    }
}
