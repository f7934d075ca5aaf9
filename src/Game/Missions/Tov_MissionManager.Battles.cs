namespace Hollin.TovRPG;

// What battles tell of missions.
public sealed partial class Tov_MissionManager
{
    private const int CountingMissions = 7;

    /// <summary>Takes over all counts that the answer to a battle's report carries.</summary>
    public void MissionClearResult(IEnumerable<Mission>? counts)
    {
        foreach (Mission mission in counts ?? [])
        {
            MissionClearResult(mission.type, mission.idx, mission.cnt);
        }
    }

    /// <summary>Takes over a count that the answer to a battle's report carries.</summary>
    /// <param name="type">The list, from 1.</param>
    /// <param name="idx">The mission, from 1.</param>
    /// <param name="count">The new total.</param>
    public void MissionClearResult(int type, int idx, int count)
    {
        if (GetMissionData(type - 1, idx - 1) is not { } mission)
        {
            return;
        }

        if (type != (int)MissionType.Continue && idx <= CountingMissions)
        {
            mission.curCount = count;
        }

        // What was claimed for good stays so.
        if (mission.isActive && mission.curCount >= mission.maxCount)
        {
            mission.rewardEnable = true;
            Tov_MainUI.InstanceOrNone?.SetRedMark_Mission(true);
        }
    }
}
