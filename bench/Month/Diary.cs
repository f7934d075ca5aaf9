using System.Text.Json.Serialization;
using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>What the player has done so far. It is saved with every day.</summary>
internal sealed class Diary
{
    public List<DayRecord> Days { get; init; } = [];

    /// <summary>
    /// The missions whose reward was taken at least once. An entry is the mission's <see cref="MissionSheet"/> and its id there, such as "2 13".
    /// </summary>
    public HashSet<string> Missions { get; init; } = [];

    /// <summary>The time and the battles of each habit on all days together, by its name.</summary>
    public Dictionary<string, HabitTotal> Habits { get; init; } = [];

    [JsonIgnore]
    public DayRecord Today => Days[^1];

    public void CountMission(Tov_MissionData mission) => Missions.Add($"{mission.type} {mission.id}");

    public bool HasFinished(int list, int id) => Missions.Contains($"{list} {id}");

    public void CountBattle(string habit, BattleRecord battle)
    {
        Today.Battles++;
        Today.HabitOf(habit).Battles.Add(battle);
        TotalOf(habit).Battles++;
        TotalOf(habit).Won += battle.Won ? 1 : 0;
    }

    public void CountTime(string habit, TimeSpan time)
    {
        TotalOf(habit).Time += time;
        Today.HabitOf(habit).Minutes += time.TotalMinutes;
    }

    private HabitTotal TotalOf(string habit) => Habits.TryGetValue(habit, out HabitTotal? known) ? known : Habits[habit] = new();
}

/// <summary>The time and the battles of a habit on all days together.</summary>
internal sealed class HabitTotal
{
    public TimeSpan Time { get; set; }

    public int Battles { get; set; }

    public int Won { get; set; }
}

/// <summary>One day of the player. On days before the player began it is empty.</summary>
internal sealed class DayRecord
{
    public TimeSpan Played { get; set; }

    public int Battles { get; set; }

    /// <summary>How far the player has come by the end of the day.</summary>
    public Standing? Evening { get; set; }

    /// <summary>The time and the battles of each habit on this day, by its name.</summary>
    public Dictionary<string, HabitDay> Habits { get; init; } = [];

    public HabitDay HabitOf(string habit) => Habits.TryGetValue(habit, out HabitDay? known) ? known : Habits[habit] = new();
}

/// <summary>The time and the battles of a habit on one day.</summary>
internal sealed class HabitDay
{
    public double Minutes { get; set; }

    public List<BattleRecord> Battles { get; init; } = [];

    /// <summary>The worth in gold of what letters pay for the day's battles.</summary>
    public int Letters { get; set; }
}

/// <summary>One battle of the player.</summary>
/// <param name="Won">Whether the player has won.</param>
/// <param name="Seconds">The seconds from the moment when the battle began to load to the menu afterwards.</param>
/// <param name="Earned">The worth in gold of what it has brought, as <see cref="Earnings"/> counts it.</param>
/// <param name="Opponent">In the arena the opponent's power as a part of the player's, in dungeons the difficulty from 1, and elsewhere 0.</param>
internal sealed record BattleRecord(bool Won, double Seconds, long Earned, double Opponent);

/// <summary>How far the player has come.</summary>
/// <param name="Stages">The number of won stages of the campaign.</param>
/// <param name="Power">The squad's power.</param>
/// <param name="HeroLevel">The mean level of the squad, counted from 1.</param>
/// <param name="Rarity">The mean rarity of the squad, from 0 for D to 5 for S+.</param>
/// <param name="Equipment">The mean grade of what the squad wears, from 0 for D to 5 for S+. An empty slot counts as -1.</param>
/// <param name="Lantern">The highest level of the airship's lanterns.</param>
/// <param name="Level">The player's own level.</param>
/// <param name="Guide">The number of the guide mission.</param>
/// <param name="Gold">The player's gold.</param>
/// <param name="Elixir">The player's elixir.</param>
/// <param name="Gems">The player's gems.</param>
/// <param name="Stones">The player's stones for promotions, of all elements.</param>
internal sealed record Standing(
    int Stages,
    int Power,
    double HeroLevel,
    double Rarity,
    double Equipment,
    int Lantern,
    int Level,
    int Guide,
    int Gold,
    int Elixir,
    int Gems,
    int Stones)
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
