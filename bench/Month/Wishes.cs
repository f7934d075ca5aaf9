using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Tells what the open missions ask for. The player does some things only if a mission pays for them.</summary>
internal static class Wishes
{
    /// <summary>The deeds that the player does for daily and weekly missions too. All others happen often enough by themselves.</summary>
    private static readonly MissionEvent[] Extras = [MissionEvent.HeroDrawn, MissionEvent.EquipmentCombined];

    /// <summary>The guide mission, or null if it is done already.</summary>
    public static MissionData.Param? Guide => Missions.guideMissionData is { isActive: true, rewardEnable: false } open
        ? Tov_Data.Instance.GetMissionDataId(MissionSheet.Guide, open.id)
        : null;

    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    /// <summary>Whether the guide mission asks for a deed, or an open one of the day or the week for one of the <see cref="Extras"/>.</summary>
    public static bool Include(MissionEvent deed) =>
        (Guide is { goal: GuideGoal.Count } guide && guide.counted == deed)
        || (Extras.Contains(deed) && BattleMissions.Counting(deed).Any(static mission => mission.type != (int)MissionType.Continue));
}
