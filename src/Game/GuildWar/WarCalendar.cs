namespace Hollin.TovRPG;

/// <summary>On which days of the week wars begin, for client and server.</summary>
public static class WarCalendar
{
    /// <summary>From 0 for Monday.</summary>
    public static readonly int[] Days = [0, 3];

    /// <summary>"Thursday": the day after today on which the next war begins.</summary>
    public static string NextDay(DateTime now)
    {
        int today = Tov_WeekDungeonManager.DayOf(now) - 1;
        return Tov_Language.STR($"value_week_{Days.FirstOrDefault(day => day > today, Days[0])}");
    }
}
