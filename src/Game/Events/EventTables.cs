namespace Hollin.TovRPG;

/// <summary>The tables of package "event".</summary>
internal static class EventTables
{
    private const string Package = "event";

    /// <summary>The popups of the lobby's events.</summary>
    public static List<GameEventInfo.Param> Popups =>
        Tov_AssetLoader.Instance.GetScriptableFromFile<GameEventInfo>(Package, nameof(GameEventInfo))?.Rows(0) ?? [];

    /// <summary>The steps of the lantern festival.</summary>
    public static List<EventMissionData.Param> FestivalSteps =>
        Tov_AssetLoader.Instance.GetScriptableFromFile<EventMissionData>(Package, nameof(EventMissionData))?.Rows(0) ?? [];

    /// <param name="sheet">0 for the month, 1 for the week.</param>
    public static List<AttendanceData.Param> AttendanceDays(int sheet) =>
        Tov_AssetLoader.Instance.GetScriptableFromFile<AttendanceData>(Package, nameof(AttendanceData))?.Rows(sheet) ?? [];

    /// <param name="sheet">0 for the attendance pass, 1 for the level pass.</param>
    public static List<PassReward.Param> PassSteps(int sheet) =>
        Tov_AssetLoader.Instance.GetScriptableFromFile<PassReward>(Package, nameof(PassReward))?.Rows(sheet) ?? [];
}
