using Stagecraft;

namespace Hollin.TovRPG;

// Reports of progress to the server. They are sent one after the other, in the order in which they were made, also when one of them fails.
public sealed partial class Tov_MissionManager
{
    public readonly Queue<NetMissionData> missionClearQueue = new();

    /// <summary>Runs while there is something to report.</summary>
    private Routine? queueCo;

    /// <summary>
    /// To be called when the player has done something that missions count. The server has counted it already, so a report only asks for the new count.
    /// </summary>
    public void Count(MissionEvent done, int times = 1)
    {
        foreach (MissionType type in (ReadOnlySpan<MissionType>)[MissionType.Daily, MissionType.Week, MissionType.Continue])
        {
            foreach (MissionData.Param mission in Tov_Data.Instance.GetMissions(type.Sheet()).Where(mission => mission.counted == done))
            {
                MissionClear(type, mission.id, times, lap: 0);
            }
        }

        CountForGuide(done, times);
    }

    /// <summary>Reports progress of a mission, unless it can make no more.</summary>
    /// <param name="mType">The list.</param>
    /// <param name="id">The mission, from 1.</param>
    /// <param name="count">How much more was done. The server counts by itself and ignores this.</param>
    /// <param name="lap">Is sent along. Reserved: nothing reads it.</param>
    public void MissionClear(MissionType mType, int id, int count, int lap)
    {
        int list = mType.Sheet();
        if (GetMissionData(list, id - 1) is not { isActive: true } mission)
        {
            return;
        }

        // A continuing mission is reported even when its level is done, since the server counts on for the next level.
        bool isOver = list != MissionSheet.Continuing && mission.curCount >= mission.maxCount;
        if (isOver)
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

    /// <summary>Sends the waiting reports, each after the answer to the one before.</summary>
    private IEnumerator<Wait> ProcessQueue()
    {
        while (missionClearQueue.TryDequeue(out NetMissionData? report))
        {
            yield return Tov_UserInfo.Instance.Ask(
                new Tov_NetMissionClear { data = new() { idx = report.id, type = report.type + 1, count = report.count, lap = report.lap } },
                busy: false,
                quiet: true,
                apply: ResultMissionClear,
                failed: _ => ResultMissionClear(null));
        }
    }

    private void ResultMissionClear(Tov_NetMissionClear.ResultInfo? answer)
    {
        if (answer == null)
        {
            // The request has failed. It isn't sent again: the server has counted already, and the answer to a later report has the whole count.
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

    /// <summary>A report that waits. Its type is a <see cref="MissionSheet"/>, and the request counts the same lists from 1.</summary>
    public sealed record NetMissionData(int type, int id, int count, int lap);
}
