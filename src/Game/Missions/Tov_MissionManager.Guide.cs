namespace Hollin.TovRPG;

// The guide mission, which leads newcomers on.
public sealed partial class Tov_MissionManager
{
    /// <summary>Whether any of the panels has asked for the guide mission's reward and still waits for the answer.</summary>
    public bool isClaimingGuide;

    /// <summary>Reports progress of a guide mission, if it is the present one and not done yet.</summary>
    /// <param name="id">The mission.</param>
    /// <param name="count">How much was done; 0 only asks how it stands.</param>
    /// <param name="counted">Runs when the server has said how it stands.</param>
    public void GuideMissionClear(int id, int count, Action? counted = null)
    {
        bool isReached = guideMissionData.rewardEnable || guideMissionData.curCount >= guideMissionData.maxCount;
        if (id != guideMissionData.id || isReached)
        {
            return;
        }

        // A battle sends this just before its own report, which tells the player when the connection is lost. So this request needn't.
        var report = new Tov_NetGuideMissionClear { data = new() { idx = id, count = count } };
        Tov_UserInfo.Instance.Ask(report, busy: false, quiet: true, apply: answer =>
        {
            if (guideMissionData.id == id)
            {
                SetGuideCount(answer.count);
                counted?.Invoke();
            }
        });
    }

    /// <summary>Whether the guide mission is about doing this.</summary>
    public bool GuideCounts(MissionEvent done)
    {
        if (!guideMissionData.isActive)
        {
            return false;
        }

        MissionData.Param? row = Tov_Data.Instance.GetMissionDataId(MissionSheet.Guide, guideMissionData.id);
        return row?.goal == GuideGoal.Count && row.counted == done;
    }

    /// <summary>Reports progress of the guide mission, if it counts this or if its goal is reached.</summary>
    public void CountForGuide(MissionEvent done, int times = 1)
    {
        if (GuideCounts(done) || HasReachedGoal())
        {
            GuideMissionClear(guideMissionData.id, times);
        }

        bool HasReachedGoal() => guideMissionData.isActive && GuideMissionWay.IsDone(guideMissionData.id);
    }

    /// <summary>Goes on to another guide mission.</summary>
    /// <param name="id">The next one, or below 0 after the last one.</param>
    public void SetGuideMission(int id)
    {
        if (id < 0 || Tov_Data.Instance.GetMissionDataId(MissionSheet.Guide, id) is not { } row)
        {
            guideMissionData.isActive = false;
            guideMissionData.rewardEnable = false;
            guideMissionData.isGetReward = true;
            return;
        }

        guideMissionData = new Tov_MissionData { maxLevel = 1, isActive = true };
        guideMissionData.SetData(MissionSheet.Guide, row);
    }

    /// <summary>Takes over the count, and if the mission is done with it, tells the player so.</summary>
    private void SetGuideCount(int count)
    {
        guideMissionData.curCount = count;
        if (count < guideMissionData.maxCount)
        {
            return;
        }

        guideMissionData.rewardEnable = true;
        guideMissionData.isActive = false;
        Popups.Toast(Tov_Language.STR(MessageKey.GuideMissionComplete));
        if (Tov_MainUI.InstanceOrNone?.curMenu is Tov_LobbyUI lobby)
        {
            lobby.guideMissionPanel.SetMissionInfo();
        }
    }
}
