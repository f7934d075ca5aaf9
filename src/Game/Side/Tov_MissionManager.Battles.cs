namespace Hollin.TovRPG;

// What battles tell of missions.
public sealed partial class Tov_MissionManager
{
    private const int CountingMissions = 7;

    /// <summary>Takes over a count that the answer to a battle's report carries.</summary>
    /// <param name="type">The list, from 1.</param>
    /// <param name="idx">The mission, from 1.</param>
    /// <param name="count">The new total.</param>
    public void MissionClearResult(int type, int idx, int count)
    {
        if (missionDatas.ElementAtOrDefault(type - 1)?.ElementAtOrDefault(idx - 1) is not { } mission)
        {
            return;
        }

        if (type != (int)MissionType.Continue && idx <= CountingMissions)
        {
            mission.curCount = count;
        }

        mission.rewardEnable |= mission.curCount >= mission.maxCount;
    }

    /// <summary>Reports progress of the guide mission, if it is that one.</summary>
    public void GuideMissionClear(int id, int count)
    {
        if (id != guideMissionData.id || guideMissionData.rewardEnable || guideMissionData.curCount >= guideMissionData.maxCount)
        {
            return;
        }

        var request = new Tov_NetGuideMissionClear { data = new Tov_NetGuideMissionClear.userData { idx = id, count = count } };
        request.ResultEvent(success =>
        {
            if (!success)
            {
                Tov_GameManager.Instance.NetErrorMessage(request.ResultCode);
                return;
            }

            guideMissionData.curCount = request.resultInfo.count;
            if (guideMissionData.curCount >= guideMissionData.maxCount)
            {
                guideMissionData.rewardEnable = true;
                guideMissionData.isActive = false;
                Tov_MessageManager.Instance.ShowToast(Tov_Language.STR("ToastMessage_68"), 0);
            }
        });
        request.Request(Tov_UserInfo.Instance.userKey);
    }
}
