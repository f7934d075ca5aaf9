namespace Hollin.TovRPG.Server;

/// <summary>The latest day that the server has seen. A clock that is set back doesn't bring an earlier day or season again.</summary>
[Stored("latest-day")]
internal sealed class LatestDay
{
    public DateTime day;

    /// <summary>
    /// Takes over a new day, and returns the latest one. Days belong to no time zone, so that none comes twice when somebody travels.
    /// </summary>
    public DateTime Reach(DateTime now)
    {
        DateTime date = DateTime.SpecifyKind(now.Date, DateTimeKind.Unspecified);

        // A day that is more than a lifetime ahead was never real, so the present one replaces it.
        bool wasNeverReal = day.Year > date.Year + GameCalendar.Furthest;
        if (date > day || wasNeverReal)
        {
            day = date;
        }

        return day;
    }
}
