using Stagecraft;

namespace Hollin.TovRPG;

// The lists as the server sends them.
public sealed partial class Tov_MissionManager
{
    /// <summary>The list of continuing missions.</summary>
    public const int Continuing = 2;

    /// <summary>A reward of any list can be claimed.</summary>
    public bool CheckMissionClear() => Enumerable.Range(0, missionDatas.Length).Any(CheckMissionClear);

    /// <param name="index">0 daily, 1 weekly, 2 continuing.</param>
    public bool CheckMissionClear(int index) => missionListLoad && missionDatas[index]?.Exists(static mission => mission.rewardEnable) == true;

    /// <param name="type">0 daily, 1 weekly, 2 continuing.</param>
    public List<Tov_MissionData>? GeMissionData(int type) => missionDatas.ElementAtOrDefault(type);

    /// <param name="type">0 daily, 1 weekly, 2 continuing.</param>
    /// <param name="index">Place in the list.</param>
    public Tov_MissionData? GetMissionData(int type, int index) => GeMissionData(type)?.ElementAtOrDefault(index);

    /// <summary>Asks for all three lists; until they are there nothing counts as ready to claim.</summary>
    /// <param name="busy">Shows the busy sign meanwhile.</param>
    public Wait RequestMissionList(bool busy = false)
    {
        missionListLoad = false;
        return Tov_UserInfo.Instance.Ask(new Tov_NetMissionList(), busy: busy, apply: SetLists, show: _ => RequestEventLists(), failed: _ => RequestEventLists());
    }

    private static void RequestEventLists()
    {
        Tov_UserInfo.Instance.eventMission.RequestEventMissionList();
        Tov_UserInfo.Instance.newbieMission.RequestMissionList();
    }

    private void SetLists(Tov_NetMissionList.ResultInfo answer)
    {
        SetMissions(0, answer.UserMissionByDaily);
        SetMissions(1, answer.UserMissionByWeekly);
        missionDatas[Continuing] = [.. answer.USerMissionByContinue.Select(Tov_MissionData.FromContinuing)];
        endTime[0] = Wire.ReadTime(answer.UserMissionEndtimeByDaily);
        endTime[1] = Wire.ReadTime(answer.UserMissionEndtimeByWeekly);
        for (int list = 0; list < missionDatas.Length; list++)
        {
            SetMark(list);
        }

        missionListLoad = true;
        Tov_MainUI.InstanceOrNone?.SetRedMark_Mission(CheckMissionClear());
    }
}
