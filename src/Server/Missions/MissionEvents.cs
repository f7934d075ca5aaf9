namespace Hollin.TovRPG.Server;

/// <summary>Lets every handler count what the player does, without knowing the missions.</summary>
internal static class MissionEvents
{
    /// <summary>Counts something that the player has just done, for all missions that count it.</summary>
    public static void Count(this Call call, MissionEvent missionEvent, int times = 1) => MissionBook.UpToDate(call).Count(missionEvent, times, call);
}
