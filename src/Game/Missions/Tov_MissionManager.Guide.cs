namespace Hollin.TovRPG;

// The one mission that leads newcomers on.
public sealed partial class Tov_MissionManager
{
    /// <summary>The server is asked for the reward.</summary>
    public bool isGuideClaimed;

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
            }
            else if (guideMissionData.id == id)
            {
                SetGuideCount(request.resultInfo.count);
            }
        });
        request.Request(Tov_UserInfo.Instance.userKey);
    }

    /// <param name="id">The next guide mission, or below 0 after the last one.</param>
    public void SetGuideMission(int id)
    {
        if (id < 0 || Tov_Data.Instance.GetMissionDataId(Tov_MissionData.Guide, id) is not { } row)
        {
            guideMissionData.rewardEnable = guideMissionData.isActive = false;
            guideMissionData.isGetReward = true;
            return;
        }

        guideMissionData = new Tov_MissionData { maxLevel = 1, isActive = true };
        guideMissionData.SetData(Tov_MissionData.Guide, row);
    }

    private void SetGuideCount(int count)
    {
        guideMissionData.curCount = count;
        if (count < guideMissionData.maxCount)
        {
            return;
        }

        guideMissionData.rewardEnable = true;
        guideMissionData.isActive = false;
        Tov_MessageManager.Instance.ShowToast(Tov_Language.STR("ToastMessage_68"), 0);
        if (Tov_MainUI.InstanceOrNone?.curMenu is Tov_LobbyUI lobby)
        {
            lobby.guideMissionPanel.SetMissionInfo();
        }
    }
}
