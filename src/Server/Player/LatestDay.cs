namespace Hollin.TovRPG.Server;

/// <summary>The latest day that the server has seen. A clock that is set back doesn't bring an earlier day or season again.</summary>
[Stored("latest-day")]
internal sealed class LatestDay
{
    public DateTime day;

    /// <summary>Days are dates and belong to no time zone, so that a journey brings none of them twice.</summary>
    public DateTime Reach(DateTime now)
    {
        DateTime date = DateTime.SpecifyKind(now.Date, DateTimeKind.Unspecified);
        return day = date > day || day.Year > date.Year + GameCalendar.Furthest ? date : day;
    }
}
