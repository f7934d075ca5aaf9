namespace Hollin.TovRPG;

// Takes over the counts of missions that answers carry. The answer to a battle's report has several, and the answer to a single mission's report has one.
public sealed partial class Tov_MissionManager
{
    /// <summary>Takes over all counts that the answer to a battle's report carries.</summary>
    public void MissionClearResult(IEnumerable<Mission>? counts)
    {
        foreach (Mission mission in counts ?? [])
        {
            MissionClearResult(mission.type, mission.idx, mission.cnt);
        }
    }

    /// <summary>Takes over a count that the answer to a report carries, and offers the reward of a mission that is done.</summary>
    /// <param name="type">The list, from 1.</param>
    /// <param name="idx">The mission, from 1.</param>
    /// <param name="count">The new total.</param>
    public void MissionClearResult(int type, int idx, int count)
    {
        if (GetMissionData(type - 1, idx - 1) is not { } mission)
        {
            return;
        }

        // Two kinds get their counts only with the lists: continuing missions, and the one that counts how many others of its list are done.
        if (type != (int)MissionType.Continue && mission.counted != MissionEvent.OthersFinished)
        {
            mission.curCount = count;
        }

        // A mission whose last reward was taken doesn't offer it again.
        if (!mission.isActive)
        {
            return;
        }

        if (mission.curCount >= mission.maxCount)
        {
            mission.rewardEnable = true;
        }

        // The lobby's red mark doesn't wait for the lists. The panel asks for them when it opens.
        if (mission.rewardEnable || count >= mission.maxCount)
        {
            Tov_MainUI.InstanceOrNone?.SetRedMark_Mission(true);
        }
    }
}
