using System.Text.Json.Serialization;
using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>What the player has done so far. It is saved with every day.</summary>
internal sealed class Diary
{
    public List<DayRecord> Days { get; init; } = [];

    /// <summary>The missions whose reward was taken at least once, as "list number".</summary>
    public HashSet<string> Missions { get; init; } = [];

    /// <summary>What each habit took and brought on all days together, by its name.</summary>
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

    /// <summary>What each habit took and brought on this day, by its name.</summary>
    public Dictionary<string, HabitDay> Habits { get; init; } = [];

    public HabitDay Of(string habit) => Habits.TryGetValue(habit, out HabitDay? known) ? known : Habits[habit] = new();
}

/// <summary>What a habit took and brought on one day.</summary>
internal sealed class HabitDay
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
            Stages: player.scenarioManager.CurOpenStage,
            Power: SquadRules.Power(squad),
            HeroLevel: squad.Average(static hero => hero.level + 1),
            Rarity: squad.Average(static hero => hero.worth),
            Equipment: squad.SelectMany(static hero => hero.equipInvenKey).Average(key => player.equipInven.GetItem(key)?.grade ?? -1),
            Lantern: player.skillPoint.Max(),
            Level: player.level + 1,
            Guide: player.missionManager.guideMissionData.id,
            Gold: player.gold,
            Elixir: player.Amount(Tov_Property.Upgrade_1),
            Gems: player.cash,
            Stones: Enumerable.Range(0, 4).Sum(element => player.Amount(Tov_Property.Promotion_1 + element)));
    }
}
