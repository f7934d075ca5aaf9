using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>What the open missions ask for. The player does some things only when a mission pays for them.</summary>
internal static class Wishes
{
    /// <summary>The daily and weekly missions that the player would not finish anyway, by list and number.</summary>
    private static readonly Dictionary<MissionEvent, (int List, int Id)> Recurring = new()
    {
        [MissionEvent.HeroDrawn] = (0, 7),
        [MissionEvent.EquipmentCombined] = (1, 7),
    };

    /// <summary>The guide mission, while it is still to be done.</summary>
    public static MissionData.Param? Guide =>
        Missions.guideMissionData is { isActive: true, rewardEnable: false } open ? Tov_Data.Instance.GetMissionDataId(Tov_MissionData.Guide, open.id) : null;

    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    public static bool Include(MissionEvent deed) =>
        (Guide is { goal: GuideGoal.Count } guide && guide.counted == deed)
        || (Recurring.TryGetValue(deed, out (int List, int Id) row) && Missions.GetMissionData(row.List, row.Id - 1) is { } mission && mission.curCount < mission.maxCount);
}
