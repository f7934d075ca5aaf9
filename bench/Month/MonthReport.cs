using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>What the month prints.</summary>
internal static class MonthReport
{
    private static readonly string[] MissionLists = ["daily", "weekly", "continuing", "guide"];

    public static void PrintHead()
    {
        Console.WriteLine("| Day | Stages | Curve | Power | Curve | Hero level | Rarity | Equipment | Lantern | Level | Guide | Gold | Elixir | Gems | Stones | Battles | Minutes |");
        Console.WriteLine($"|{string.Concat(Enumerable.Repeat("---|", 17))}");
    }

    public static void PrintDay(int day, DayRecord record)
    {
        Standing now = record.Evening!;
        Console.WriteLine(
            $"| {day} | {now.Stages} | {Curve.Stages(day):0} | {now.Power:N0} | {Curve.Power(day):N0} "
            + $"| {now.HeroLevel:0} | {now.Rarity:0.0} | {now.Equipment:0.0} | {now.Lantern} | {now.Level} "
            + $"| {now.Guide} | {now.Gold:N0} | {now.Elixir:N0} | {now.Gems:N0} | {now.Stones} | {record.Battles} | {record.Played.TotalMinutes:0} |");
    }

    public static void PrintHabits(Diary diary)
    {
        Console.WriteLine("\n| Habit | Minutes a day | Battles | Won |\n|---|---|---|---|");
        foreach ((string name, HabitRecord habit) in diary.Habits.OrderByDescending(static habit => habit.Value.Time))
        {
            Console.WriteLine($"| {name} | {habit.Time.TotalMinutes / diary.Days.Count:0.0} | {habit.Battles} | {habit.Won} |");
        }
    }

    /// <summary>Needs a running game, whose tables name the missions.</summary>
    public static void PrintUnfinishedMissions(Diary diary)
    {
        Console.WriteLine();
        foreach ((int list, string kind) in MissionLists.Index())
        {
            string[] unfinished =
            [
                .. Enumerable.Range(1, int.MaxValue - 1).Select(id => Tov_Data.Instance.GetMissionDataId(list, id)).TakeWhile(static row => row != null)
                    .Where(row => !diary.HasFinished(list, row!.id)).Select(static row => $"{row!.id} ({Tov_Language.STR_Data(row.name)})"),
            ];

            // Guide missions come one after the other.
            string which = list == Tov_MissionData.Guide && unfinished.Length > 1 ? $"{unfinished[0]} and the {unfinished.Length - 1} after it" : string.Join(", ", unfinished);
            Console.WriteLine(unfinished.Length == 0 ? $"All {kind} missions were finished." : $"Never finished of the {kind} missions: {which}.");
        }
    }
}
