namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>
/// Asks for the attendance cards of the week and the month, and for the lantern festival. The server always sends all three. A festival is over once its
/// <c>end_dt</c> has passed.
/// </summary>
public class Tov_NetGameEventList() : Tov_NetRequest<Tov_NetGameEventList.ResultInfo>("event/mission/list")
{
    public class ResultInfo { public AttendanceData? week, month; public EventMissionData? collect; }

    public class AttendanceData
    {
        /// <summary>The card: 1 of the month, 2 of the week.</summary>
        public int event_idx;

        /// <summary>The stamps that the player has earned by today. Those beyond <see cref="count"/> wait to be taken.</summary>
        public int today_cnt;

        /// <summary>The stamps that are on the card already.</summary>
        public int count;

        public string start_dt, end_dt;
    }

    /// <summary>How far the player is in the lantern festival. <see cref="Tov_NetEventMissionList"/> calls a step of its track the same.</summary>
    public class EventMissionData
    {
        public int event_idx;

        /// <summary>The lanterns that the player has collected.</summary>
        public int collect_cnt;

        /// <summary>Whether the reward of each step was taken: 1 for yes.</summary>
        public int reward_1, reward_2, reward_3, reward_4, reward_5, reward_6, reward_7, reward_8, reward_9,
            reward_10, reward_11, reward_12, reward_13, reward_14, reward_15, reward_16, reward_17, reward_18, reward_19, reward_20;
        public string start_dt, end_dt;
    }
}

/// <summary>Takes all stamps that wait, with their rewards. The record and the answer are as in <see cref="Tov_NetGameEventList.AttendanceData"/>.</summary>
public class Tov_NetAttendanceReward()
    : Tov_NetRequest<Tov_NetAttendanceReward.userData, Tov_NetAttendanceReward.ResultInfo>("event/mission/attend/reward")
{
    public class userData { public int event_idx; }
    public class ResultInfo { public int today_cnt, count; }
}

/// <summary>Takes the reward of a step of the lantern festival, counted from 1.</summary>
public class Tov_NetEventMissionReward()
    : Tov_NetRequest<Tov_NetEventMissionReward.userData, Tov_NetEventMissionReward.ResultInfo>("event/mission/collect/reward")
{
    public class userData { public int reward_no; }
    public class ResultInfo { public int reward_no; }
}

/// <summary>
/// Asks for the festival's other part, its track: a row of steps, each of which asks for more cleared stages and gives a reward. The second list says how
/// far the player is with each step, in the same order.
/// </summary>
public class Tov_NetEventMissionList() : Tov_NetRequest<Tov_NetEventMissionList.ResultInfo>("user/event/mission/list")
{
    public class ResultInfo { public EventMissionData[] EventMission; public Tov_NetMissionList.UserMissionData[] UserEventMission; }

    public class EventMissionData
    {
        /// <summary>The number of the festival, which <see cref="type"/> has too.</summary>
        public int idx;

        /// <summary>The step, from 1.</summary>
        public int no;

        public int type;

        /// <summary>What this step alone asks for, and what all steps up to it ask for together.</summary>
        public int measure, save_measure;

        /// <summary>The item that the step gives, and how many.</summary>
        public int reward_key, reward_count;

        public string start_time, end_time;
    }
}

/// <summary>Takes the reward of a step of the track. <c>lv</c> is the step, from 1.</summary>
public class Tov_NetEventMissionGetReward() : Tov_NetRequest<Tov_NetEventMissionGetReward.userData, NoData>("user/mission/event/reward")
{
    public class userData { public int idx, type, lv; }
}

/// <summary>
/// Asks for the steps of the newcomers' star event. A reward is -1 while the step isn't reached, 0 while it waits and 1 once it was taken.
/// </summary>
public class Tov_NetNewbieMissionList() : Tov_NetRequest<Tov_NetNewbieMissionList.ResultInfo>("user/scenario/star/event/list")
{
    public class ResultInfo { public StarEventMissionData[] ScenarioStarEvent; }
    public class StarEventMissionData { public int idx, reward; }
}

/// <summary>Takes the reward of a step of the newcomers' star event.</summary>
public class Tov_NetNewbieMissionGetReward() : Tov_NetRequest<Tov_NetNewbieMissionGetReward.userData, NoData>("user/scenario/star/event/reward")
{
    public class userData { public int idx; }
}

/// <summary>Takes the daily reward of an attendance product that the player has bought. The shop sells none, so the server refuses it.</summary>
public class Tov_NetEventAttendanceReward() : Tov_NetRequest<Tov_NetEventAttendanceReward.userData, NoData>("event/fifteen/attendance/reward")
{
    public class userData { public int idx; }
}
