using Stagecraft;

namespace Hollin.TovRPG;

// Progress on its way to the server. One report at a time is out, in the order in which they were made, whatever becomes of each.
public sealed partial class Tov_MissionManager
{
    public readonly Queue<NetMissionData> missionClearQueue = new();

    /// <summary>Runs while there is something to report.</summary>
    private Routine? queueCo;

    /// <summary>The player has done something. The server has counted it already, so every mission that counts it asks for its new count.</summary>
    public void Count(MissionEvent done, int times = 1)
    {
        foreach (MissionType type in (ReadOnlySpan<MissionType>)[MissionType.Daily, MissionType.Week, MissionType.Continue])
        {
            foreach (MissionData.Param mission in Tov_Data.Instance.GetMissions((int)type - 1).Where(mission => mission.counted == done))
            {
                MissionClear(type, mission.id, times, 0);
            }
        }

        CountForGuide(done, times);
    }

    /// <summary>Tells of something that counts for a mission. What doesn't count any more is dropped.</summary>
    /// <param name="mType">The list.</param>
    /// <param name="id">The mission, from 1.</param>
    /// <param name="count">How much more.</param>
    /// <param name="lap">How often.</param>
    public void MissionClear(MissionType mType, int id, int count, int lap)
    {
        int list = (int)mType - 1;
        if (GetMissionData(list, id - 1) is not { isActive: true } mission || (list != Continuing && mission.curCount >= mission.maxCount))
        {
            return;
        }

        missionClearQueue.Enqueue(new NetMissionData(list, id, count, lap));
        if (queueCo == null || queueCo.IsDone)
        {
            // The player outlives all scenes, and so do the reports.
            queueCo = Tov_UserInfo.Instance.StartRoutine(ProcessQueue());
        }
    }

    private IEnumerator<Wait> ProcessQueue()
    {
        while (missionClearQueue.TryDequeue(out NetMissionData? report))
        {
            var request = new Tov_NetMissionClear { data = new() { idx = report.id, type = report.type + 1, count = report.count, lap = report.lap } };
            yield return Tov_UserInfo.Instance.Ask(request, busy: false, quiet: true, apply: ResultMissionClear, failed: _ => ResultMissionClear(null));
        }
    }

    private void ResultMissionClear(Tov_NetMissionClear.ResultInfo? answer)
    {
        if (answer == null)
        {
            Log.Error("resultInfo null");
        }
        else if (GetMissionData(answer.type - 1, answer.idx - 1) == null)
        {
            Log.Error("missionData null");
        }
        else
        {
            MissionClearResult(answer.type, answer.idx, answer.count);
        }
    }

    /// <summary>A report that waits.</summary>
    public sealed record NetMissionData(int type, int id, int count, int lap);
}
