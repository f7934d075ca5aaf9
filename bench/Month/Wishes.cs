using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>What the open missions ask for. The player does some things only when a mission pays for them.</summary>
internal static class Wishes
{
    /// <summary>What the player would do too rarely for a daily or weekly mission.</summary>
    private static readonly MissionEvent[] Extras = [MissionEvent.HeroDrawn, MissionEvent.EquipmentCombined];

    /// <summary>The guide mission, while it is still to be done.</summary>
    public static MissionData.Param? Guide =>
        Missions.guideMissionData is { isActive: true, rewardEnable: false } open ? Tov_Data.Instance.GetMissionDataId(MissionSheet.Guide, open.id) : null;

    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    public static bool Include(MissionEvent deed) =>
        (Guide is { goal: GuideGoal.Count } guide && guide.counted == deed)
        || (Extras.Contains(deed) && BattleMissions.Counting(deed).Any(static mission => mission.type != (int)MissionType.Continue));
}
