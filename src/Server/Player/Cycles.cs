namespace Hollin.TovRPG.Server;

/// <summary>Counts what repeats every so many days for all players at once: seasons, wars, goods that come back.</summary>
internal static class Cycles
{
    public const int Week = 7;

    /// <summary>A Monday, from which all cycles are counted.</summary>
    private static readonly DateTime First = new(2026, 1, 5);

    /// <summary>The number of the present cycle, counted from 1.</summary>
    public static int Number(int days, DateTime now) => (int)Math.Floor((now - First).TotalDays / days) + 1;

    /// <summary>The day on which a cycle begins.</summary>
    public static DateTime FirstDay(int days, int number) => First.AddDays((number - 1) * days);
}
