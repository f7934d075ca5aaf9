using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Prints what players have reached and done in a month.</summary>
internal static class MonthReport
{
    /// <summary>The names of the lists of missions, in the order of their numbers.</summary>
    private static readonly string[] MissionLists = ["daily", "weekly", "continuing", "guide"];

    public static void PrintHead() => PrintTable(
        "Seed | Day | Stages | Power | Hero level | Rarity | Equipment | Lantern | Level | Guide "
        + "| Gold | Elixir | Gems | Stones | Battles | Minutes");

    public static void PrintDay(int seed, int day, DayRecord record)
    {
        Standing now = record.Evening!;
        Console.WriteLine(
            $"| {seed} | {day} | {now.Stages} | {now.Power:N0} | {now.HeroLevel:0} | {now.Rarity:0.0} | {now.Equipment:0.0} "
            + $"| {now.Lantern} | {now.Level} | {now.Guide} | {now.Gold:N0} | {now.Elixir:N0} | {now.Gems:N0} | {now.Stones} "
            + $"| {record.Battles} | {record.Played.TotalMinutes:0} |");
    }

    /// <summary>Begins a table of the report.</summary>
    /// <param name="columns">The names of the columns, with a line between them.</param>
    public static void PrintTable(string columns) =>
        Console.WriteLine($"\n| {columns} |\n|{string.Concat(columns.Split('|').Select(static _ => "---|"))}");

    /// <summary>Prints how much time the players spend on each habit, as the mean of all of them.</summary>
    public static void PrintHabits(Diary[] players)
    {
        // An account that was made for a later day begins with empty days.
        int days = players.Sum(static player => player.Days.Count(static day => day.Evening != null));
        PrintTable("Habit | Minutes a day | Battles a day | Won");
        static double Minutes(IEnumerable<HabitTotal> habit) => habit.Sum(static record => record.Time.TotalMinutes);
        IEnumerable<IGrouping<string, HabitTotal>> habits = players
            .SelectMany(static player => player.Habits)
            .GroupBy(static habit => habit.Key, static habit => habit.Value);
        foreach (IGrouping<string, HabitTotal> habit in habits.OrderByDescending(Minutes))
        {
            double battles = habit.Sum(static record => record.Battles);
            string won = battles > 0 ? $"{habit.Sum(static record => record.Won) / battles:0 %}" : "";
            Console.WriteLine($"| {habit.Key} | {Minutes(habit) / days:0.0} | {battles / days:0.0} | {won} |");
        }
    }

    /// <summary>For each list the missions whose reward was never taken. It needs a running game, since their names stand in its tables.</summary>
    public static string[][] Unfinished(Diary diary)
    {
        return [.. Enumerable.Range(0, MissionLists.Length).Select(UnfinishedOf)];

        string[] UnfinishedOf(int list)
        {
            IEnumerable<MissionData.Param> unfinished = Tov_Data.Instance.GetMissions(list).Where(row => !diary.HasFinished(list, row.id));
            return [.. unfinished.Select(static row => $"{row.id} ({Tov_Language.STR_Data(row.name)})")];
        }
    }

    /// <summary>Prints the missions that none of the players has finished.</summary>
    public static void PrintUnfinishedMissions(MonthPlayer[] players)
    {
        Console.WriteLine();
        foreach ((int list, string kind) in MissionLists.Index())
        {
            string[] unfinished = players.Select(player => player.Unfinished[list]).Aggregate(static (one, other) => [.. one.Intersect(other)]);

            // Guide missions come one after the other, so naming the first is enough.
            string which = list == MissionSheet.Guide && unfinished.Length > 1
                ? $"{unfinished[0]} and the {unfinished.Length - 1} after it"
                : string.Join(", ", unfinished);
            Console.WriteLine(unfinished.Length == 0 ? $"All {kind} missions were finished." : $"Nobody finished these {kind} missions: {which}.");
        }
    }

    /// <summary>Compares the mean of all players with the curve. Returns false if the stages of an evening were off it.</summary>
    public static bool PrintMeans(Diary[] players)
    {
        PrintTable("Day | Stages, mean | Curve | Least | Most | Power, mean | Curve");
        var off = new List<int>();
        foreach (int day in Enumerable.Range(1, players[0].Days.Count).Where(day => players[0].Days[day - 1].Evening != null))
        {
            Standing[] evenings = [.. players.Select(player => player.Days[day - 1].Evening!)];
            double stages = evenings.Average(static evening => evening.Stages);
            (int least, int most) = (evenings.Min(static evening => evening.Stages), evenings.Max(static evening => evening.Stages));
            Console.WriteLine($"| {day} | {stages:0.0} | {Curve.Stages(day):0} | {least} | {most} "
                + $"| {evenings.Average(static evening => evening.Power):N0} | {Curve.Power(day):N0} |");
            if (!Curve.IsMet(day, stages))
            {
                off.Add(day);
            }
        }

        Console.WriteLine(off.Count == 0
            ? $"\nThe stages of every evening were within {Curve.Tolerance:0 %} of the curve."
            : $"\nThe stages were more than {Curve.Tolerance:0 %} off the curve on the days {string.Join(", ", off)}.");
        return off.Count == 0;
    }
}
