namespace Hollin.TovRPG;

/// <summary>The days of the week on which wars begin.</summary>
public static class WarCalendar
{
    /// <summary>The days, counted from Monday as 0. The server needs two of them, and the first must be Monday, since it counts the wars by weeks.</summary>
    public static readonly int[] Days = [0, 3];

    /// <summary>The name of the day on which the next war begins, such as "Thursday". It is never today.</summary>
    public static string NextDay(DateTime now)
    {
        int today = Tov_WeekDungeonManager.DayOf(now) - 1;
        int firstOfNextWeek = Days[0];
        int next = Days.FirstOrDefault(day => day > today, firstOfNextWeek);
        return Tov_Language.STR($"value_week_{next}");
    }
}
