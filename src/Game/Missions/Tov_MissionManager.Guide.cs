namespace Hollin.TovRPG;

// The guide mission, which leads newcomers on.
public sealed partial class Tov_MissionManager
{
    /// <summary>Whether any of the panels has asked for the guide mission's reward, and the next mission hasn't begun yet.</summary>
    public bool isClaimingGuide;

    /// <summary>Reports progress of a guide mission, if it is the present one and not done yet.</summary>
    /// <param name="id">The mission.</param>
    /// <param name="count">How much was done. The server believes it only for skills cast by hand, and has counted everything else already.</param>
    public void GuideMissionClear(int id, int count)
    {
        bool isReached = guideMissionData.rewardEnable || guideMissionData.curCount >= guideMissionData.maxCount;
        if (id != guideMissionData.id || isReached)
        {
            return;
        }

        // The player needn't read that this has failed, since every entry to the lobby loads the server's count. Only skills cast by hand are lost with it.
        var report = new Tov_NetGuideMissionClear { data = new() { idx = id, count = count } };
        Tov_UserInfo.Instance.Ask(report, busy: false, quiet: true, apply: answer =>
        {
            if (guideMissionData.id == id)
            {
                SetGuideCount(answer.count);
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
        if (GuideCounts(done))
        {
            GuideMissionClear(guideMissionData.id, times);
        }
        else
        {
            CheckGuideGoal();
        }
    }

    /// <summary>Asks the server for the guide mission's count if its goal is reached, such as a hero's level.</summary>
    public void CheckGuideGoal()
    {
        if (guideMissionData.isActive && GuideMissionWay.IsDone(guideMissionData.id))
        {
            // The server sees for itself how far a goal is reached, so the number doesn't matter.
            GuideMissionClear(guideMissionData.id, count: 1);
        }
    }

    /// <summary>Goes on to the next guide mission after a reward. Part of it, or all, may have been done before.</summary>
    /// <param name="id">The next one, or below 0 after the last one.</param>
    public void BeginGuideMission(int id)
    {
        if (id < 0)
        {
            Begin(id, done: 0);
            return;
        }

        // Only the server knows how much was done, and a report of 0 asks for that. The old mission stays until the answer has come, so that no screen shows
        // a wrong count.
        Tov_UserInfo.Instance.Ask(
            new Tov_NetGuideMissionClear { data = new() { idx = id, count = 0 } },
            busy: false,
            quiet: true,
            apply: answer => Begin(answer.idx, answer.count),
            failed: _ => Begin(id, GuideMissionWay.Progress(id) ?? 0));

        void Begin(int mission, int done)
        {
            isClaimingGuide = false;
            SetGuideMission(mission, done);
        }
    }

    /// <summary>Makes a guide mission the present one.</summary>
    /// <param name="id">The mission, or below 0 if none is left.</param>
    /// <param name="done">How much of it was done before.</param>
    public void SetGuideMission(int id, int done = 0)
    {
        if (id < 0 || Tov_Data.Instance.GetMissionDataId(MissionSheet.Guide, id) == null)
        {
            guideMissionData.isActive = false;
            guideMissionData.rewardEnable = false;
            guideMissionData.isGetReward = true;
            return;
        }

        guideMissionData = Tov_MissionData.From(MissionSheet.Guide, new() { idx = id, count = done });
    }

    /// <summary>Takes over the count, and if the mission is done with it, tells the player so.</summary>
    private void SetGuideCount(int count)
    {
        guideMissionData.curCount = count;

        // A battle's end can ask twice before the first answer has come, but the player is told once.
        if (count < guideMissionData.maxCount || guideMissionData.rewardEnable)
        {
            return;
        }

        guideMissionData.rewardEnable = true;
        guideMissionData.isActive = false;
        Popups.Toast(Tov_Language.STR(MessageKey.GuideMissionComplete));
    }
}
