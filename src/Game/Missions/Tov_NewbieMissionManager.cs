using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The stars that newcomers collect for a while.</summary>
public sealed class Tov_NewbieMissionManager
{
    /// <summary>The event's last day, from its beginning. The event runs to the end of that day.</summary>
    public DateTime endTime;

    /// <summary>Stars so far.</summary>
    public int curCount;

    public List<Tov_EventMission> eventMissions = [];

    private List<NewbieMissionData.Param> newbieMissionData = [];

    /// <summary>Whether the event is on for this player. Without steps in the table there is none.</summary>
    public bool eventEnable => newbieMissionData.Count > 0 && endTime >= Stage.Current.Clock.Now.Date;

    /// <summary>Takes over from an answer how far the player is.</summary>
    /// <param name="count">The stars so far.</param>
    /// <param name="end">The event's last day.</param>
    public void SetNewbieMissionManager(int count, string end)
    {
        newbieMissionData = Tov_Data.Instance.GetNewbieMissionData();
        curCount = count;
        endTime = Wire.ReadTime(end);
    }

    public void RequestMissionList()
    {
        if (eventEnable)
        {
            Tov_UserInfo.Instance.Ask(new Tov_NetNewbieMissionList(), busy: false, quiet: true, apply: ResultEventMission);
        }
    }

    /// <summary>Joins the table's steps with the states of their rewards, which the server names in the same order.</summary>
    private void ResultEventMission(Tov_NetNewbieMissionList.ResultInfo answer) => eventMissions =
    [
        .. newbieMissionData.Zip(answer.ScenarioStarEvent, static (row, step) => new Tov_EventMission
        {
            level = step.idx,
            startCount = row.start,
            targetCount = row.count,
            rewardType = row.reward,
            rewardCount = row.rewardCount,
            rewardState = step.reward,
        }),
    ];
}
