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

    public void CountBattle(string habit, bool won)
    {
        Today.Battles++;
        Of(habit).Battles++;
        Of(habit).Won += won ? 1 : 0;
    }

    public void CountTime(string habit, TimeSpan time) => Of(habit).Time += time;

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
}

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
