using Stagecraft;

namespace Hollin.TovRPG;

// The lists as the server sends them.
public sealed partial class Tov_MissionManager
{
    /// <summary>Whether a reward of any list can be claimed.</summary>
    public bool CheckMissionClear() => Enumerable.Range(0, missionDatas.Length).Any(CheckMissionClear);

    /// <summary>Whether a reward of a list can be claimed.</summary>
    /// <param name="index">A <see cref="MissionSheet"/>.</param>
    public bool CheckMissionClear(int index) => missionListLoad && GeMissionData(index)?.Exists(static mission => mission.rewardEnable) == true;

    /// <summary>
    /// One of the lists, or null if the server hasn't sent it yet. The guide's missions come one by one, so for them it is always null. Not to be confused with
    /// <see cref="GetMissionData"/>, which gives a single mission.
    /// </summary>
    /// <param name="type">A <see cref="MissionSheet"/>.</param>
    public List<Tov_MissionData>? GeMissionData(int type) => missionDatas.ElementAtOrDefault(type);

    /// <summary>One mission of a list, or null if there is none.</summary>
    /// <param name="type">A <see cref="MissionSheet"/>.</param>
    /// <param name="index">The mission's place in the list, from 0.</param>
    public Tov_MissionData? GetMissionData(int type, int index) => GeMissionData(type)?.ElementAtOrDefault(index);

    /// <summary>
    /// Asks for all three lists. Until they are there, no reward counts as ready. Afterwards it asks for the missions of the festival and of the newcomers too,
    /// even if the first request has failed. So a reload renews all missions.
    /// </summary>
    /// <param name="busy">Shows the busy sign meanwhile.</param>
    public Wait RequestMissionList(bool busy = false)
    {
        missionListLoad = false;
        return Tov_UserInfo.Instance.Ask(
            new Tov_NetMissionList(),
            busy: busy,
            apply: SetLists,
            show: _ => RequestEventLists(),
            failed: _ => RequestEventLists());
    }

    private static void RequestEventLists()
    {
        Tov_UserInfo.Instance.eventMission.RequestEventMissionList();
        Tov_UserInfo.Instance.newbieMission.RequestMissionList();
    }

    private void SetLists(Tov_NetMissionList.ResultInfo answer)
    {
        SetMissions(MissionSheet.Daily, answer.UserMissionByDaily);
        SetMissions(MissionSheet.Weekly, answer.UserMissionByWeekly);
        missionDatas[MissionSheet.Continuing] = [.. answer.USerMissionByContinue.Select(Tov_MissionData.FromContinuing)];
        endTime[MissionSheet.Daily] = Wire.ReadTime(answer.UserMissionEndtimeByDaily);
        endTime[MissionSheet.Weekly] = Wire.ReadTime(answer.UserMissionEndtimeByWeekly);
        for (int list = 0; list < missionDatas.Length; list++)
        {
            SetMark(list);
        }

        missionListLoad = true;
        Tov_MainUI.InstanceOrNone?.SetRedMark_Mission(CheckMissionClear());
    }
}
