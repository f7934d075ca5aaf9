namespace Hollin.TovRPG.Server;

/// <summary>Counts for missions, in one short call.</summary>
internal static class MissionEvents
{
    /// <summary>To be called by whatever a player does, once it is done.</summary>
    public static void Count(this Call call, MissionEvent missionEvent, int times = 1) => call.Get<MissionBook>().Count(missionEvent, times, call);
}
