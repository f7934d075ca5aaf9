namespace Hollin.TovRPG;

/// <summary>The mission of an event, which runs for a limited time: one counter, cut into steps with a reward each.</summary>
public sealed class Tov_EventMissionManager
{
    /// <summary>The event's number, and its kind, as requests name them.</summary>
    public int id, type;

    /// <summary>When the event began. Reserved: nothing reads it.</summary>
    public DateTime startTime;

    public DateTime endTime;

    /// <summary>How often the player has done what the event counts.</summary>
    public int curCount;

    /// <summary>Whether the event was running when the server was last asked. If that request fails, it counts as over.</summary>
    public bool eventEnable;

    public List<Tov_EventMission> eventMissions = [];

    /// <summary>Whether the reward of any step can be claimed.</summary>
    public bool HasReward => eventEnable && eventMissions.Exists(static step => step.CanBeClaimed);

    public void RequestEventMissionList() =>
        Tov_UserInfo.Instance.Ask(new Tov_NetEventMissionList(), busy: false, quiet: true, apply: SetMission, failed: _ => SetMission(null));

    /// <summary>
    /// Takes the mission over from an answer, or ends it if there is none. An answer has two lists, the steps and how far the player is with each, in the same
    /// order.
    /// </summary>
    private void SetMission(Tov_NetEventMissionList.ResultInfo? answer)
    {
        eventMissions = [];
        if (answer != null)
        {
            // A step's "measure" is what it alone asks for, and its "save_measure" what all steps up to it ask for together.
            eventMissions.AddRange(answer.EventMission.Zip(answer.UserEventMission, static (step, state) => new Tov_EventMission
            {
                level = state.level,
                startCount = step.save_measure - step.measure,
                targetCount = step.save_measure,
                rewardType = step.reward_key,
                rewardCount = step.reward_count,
                rewardState = state.reward,
            }));
        }

        eventEnable = eventMissions.Count > 0;
        if (answer is { EventMission: [var first, ..], UserEventMission: [var own, ..] })
        {
            // These numbers are the same at each step.
            id = first.idx;
            type = first.type;
            curCount = own.count;
            startTime = Wire.ReadTime(first.start_time);
            endTime = Wire.ReadTime(first.end_time);
        }

        Tov_LobbyUI.InstanceOrNone?.ShowEventButtons();
    }
}

/// <summary>A step of the mission of an event.</summary>
public sealed class Tov_EventMission
{
    public int level;

    /// <summary>The counts at which the step begins and ends.</summary>
    public int startCount;

    public int targetCount;
    public int rewardType;
    public int rewardCount;

    /// <summary>Below 0 not reached, 0 to be claimed, above 0 claimed.</summary>
    public int rewardState;

    /// <summary>Whether the reward waits for the player.</summary>
    public bool CanBeClaimed => rewardState == 0;
}
