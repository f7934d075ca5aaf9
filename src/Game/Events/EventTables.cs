namespace Hollin.TovRPG;

/// <summary>The tables of package "event".</summary>
internal static class EventTables
{
    private const string Package = "event";

    /// <summary>The lobby's events, each of which has a popup.</summary>
    public static List<GameEventInfo.Param> LobbyEvents =>
        Tov_AssetLoader.Instance.GetScriptableFromFile<GameEventInfo>(Package, nameof(GameEventInfo))?.Rows() ?? [];

    /// <summary>The steps of the lantern festival.</summary>
    public static List<EventMissionData.Param> FestivalSteps =>
        Tov_AssetLoader.Instance.GetScriptableFromFile<EventMissionData>(Package, nameof(EventMissionData))?.Rows() ?? [];

    /// <param name="sheet"><see cref="AttendanceData.Month"/> or <see cref="AttendanceData.Week"/>.</param>
    public static List<AttendanceData.Param> AttendanceDays(int sheet) =>
        Tov_AssetLoader.Instance.GetScriptableFromFile<AttendanceData>(Package, nameof(AttendanceData))?.Rows(sheet) ?? [];

    /// <param name="sheet"><see cref="PassReward.Attendance"/> or <see cref="PassReward.Level"/>.</param>
    public static List<PassReward.Param> PassSteps(int sheet) =>
        Tov_AssetLoader.Instance.GetScriptableFromFile<PassReward>(Package, nameof(PassReward))?.Rows(sheet) ?? [];
}
