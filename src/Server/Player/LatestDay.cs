namespace Hollin.TovRPG.Server;

/// <summary>The latest day that the server has seen. A clock that is set back doesn't bring an earlier day or season again.</summary>
[Stored("latest-day")]
internal sealed class LatestDay
{
    public DateTime day;

    public DateTime Reach(DateTime now) => day = now.Date > day ? now.Date : day;
}
