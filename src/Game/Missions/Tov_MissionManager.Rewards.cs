namespace Hollin.TovRPG;

// What becomes of a mission when its reward is taken.
public sealed partial class Tov_MissionManager
{
    /// <summary>Notes that a reward was taken. A continuing mission goes on to its next level and keeps its count.</summary>
    /// <param name="type">The list, as a <see cref="MissionType"/>.</param>
    /// <param name="index">The mission's place in the list, from 0.</param>
    public void GetReward(int type, int index)
    {
        int list = type - 1;
        if (GetMissionData(list, index) is not { } mission)
        {
            return;
        }

        mission.rewardEnable = false;
        mission.isGetReward = true;
        bool hasNextLevel = list == MissionSheet.Continuing && mission.level < mission.maxLevel - 1;
        if (hasNextLevel && Tov_Data.Instance.GetMissionDataId(MissionSheet.Continuing, index + 1, mission.level + 1) is { } next)
        {
            // The levels of a mission differ only in the count and in the amount of the reward.
            mission.isGetReward = false;
            mission.level++;
            mission.maxCount = next.count;
            mission.rewardCount = next.rewardCount;
            mission.rewardEnable = mission.curCount >= mission.maxCount;
        }
        else
        {
            mission.isActive = false;
        }

        SetMark(list);
    }

    /// <summary>Notes that a reward was taken earlier, as the server has just said.</summary>
    /// <inheritdoc cref="GetReward"/>
    public void ResetReward(int type, int index)
    {
        int list = type - 1;
        if (GetMissionData(list, index) is not { } mission)
        {
            return;
        }

        mission.rewardEnable = false;
        mission.isGetReward = true;

        // A continuing mission may have further levels, so it isn't over. The server says this only of the others.
        mission.isActive = mission.isActive && list == MissionSheet.Continuing;
        SetMark(list);
    }

    /// <summary>Notes whether a reward of the list waits now. A mission's own field of the same name says that its reward was taken.</summary>
    private void SetMark(int list) => isGetReward[list] = missionDatas[list]?.Exists(static mission => mission.rewardEnable) == true;
}
