namespace Hollin.TovRPG.Server;

/// <summary>The lantern festival in a player's first weeks. Won stages bring lanterns, and the festival's missions count the stages.</summary>
[Stored("festival")]
internal sealed class Festival : IInitializable
{
    /// <summary>Names the festival among the events that clients know.</summary>
    public const int Number = 1;

    private const int Days = 28;

    /// <summary>The reward for each step of the missions.</summary>
    private const int GemsForStep = 5;

    /// <summary>The number of steps for which the client's record has a field. The build sees to it that the table has as many.</summary>
    private const int StepsInAnswer = 20;

    public DateTime begun;

    public int lanterns;

    public int stagesWon;

    /// <summary>Steps of the lanterns whose reward was taken, from 1.</summary>
    public List<int> lanternsTaken = [];

    /// <summary>Steps of the missions whose reward was taken, from 1.</summary>
    public List<int> missionsTaken = [];

    public DateTime End => begun.AddDays(Days);

    public void Initialize(Call call, int owner) => begun = call.Today;

    /// <summary>The steps of the festival. Lanterns and missions have the same counts, but only the lanterns' rewards stand in the table.</summary>
    public static List<EventMissionData.Param> Steps(Call call) => call.Table<EventMissionData>("event").Rows();

    public bool IsOn(Call call) => call.Today < End;

    /// <summary>Notes a won stage, and returns the number of lanterns that it brings.</summary>
    /// <param name="found">The lanterns that such a stage brings while the festival is on.</param>
    public int Win(int found, Call call)
    {
        if (!IsOn(call))
        {
            return 0;
        }

        stagesWon++;
        lanterns += found;
        return found;
    }

    public void ClaimLanterns(int step, Call call)
    {
        EventMissionData.Param row = TakeStep(step, lanterns, lanternsTaken, call);
        call.Get<Mailbox>().Send("letter_festival", (Tov_Property)row.reward, row.rewardCount, call);
    }

    public void ClaimMission(int step, Call call)
    {
        TakeStep(step, stagesWon, missionsTaken, call);
        call.Get<Mailbox>().Send("letter_festival", Tov_Property.Gem, GemsForStep, call);
    }

    /// <summary>After the festival, sends what the player has reached and not collected, in one letter for each kind of gift.</summary>
    public void SendRest(Call call)
    {
        if (IsOn(call))
        {
            return;
        }

        List<(int Item, int Count)> rest = [];
        foreach (EventMissionData.Param step in Steps(call))
        {
            if (lanterns >= step.count && !lanternsTaken.Contains(step.level))
            {
                lanternsTaken.Add(step.level);
                rest.Add((step.reward, step.rewardCount));
            }

            if (stagesWon >= step.count && !missionsTaken.Contains(step.level))
            {
                missionsTaken.Add(step.level);
                rest.Add(((int)Tov_Property.Gem, GemsForStep));
            }
        }

        call.Get<Mailbox>().SendTogether("letter_festival", rest, call);
    }

    public Tov_NetGameEventList.EventMissionData Row()
    {
        int[] taken = [.. Enumerable.Range(1, StepsInAnswer).Select(step => lanternsTaken.Contains(step) ? 1 : 0)];
        return new()
        {
            event_idx = Number,
            collect_cnt = lanterns,
            reward_1 = taken[0],
            reward_2 = taken[1],
            reward_3 = taken[2],
            reward_4 = taken[3],
            reward_5 = taken[4],
            reward_6 = taken[5],
            reward_7 = taken[6],
            reward_8 = taken[7],
            reward_9 = taken[8],
            reward_10 = taken[9],
            reward_11 = taken[10],
            reward_12 = taken[11],
            reward_13 = taken[12],
            reward_14 = taken[13],
            reward_15 = taken[14],
            reward_16 = taken[15],
            reward_17 = taken[16],
            reward_18 = taken[17],
            reward_19 = taken[18],
            reward_20 = taken[19],
            start_dt = Wire.WriteTime(begun),
            end_dt = Wire.WriteTime(End),
        };
    }

    /// <summary>
    /// The missions of the festival with the player's state in each. Each asks for some more won stages than the one before. Once the festival is over,
    /// there are none.
    /// </summary>
    public Tov_NetEventMissionList.ResultInfo Missions(Call call)
    {
        List<EventMissionData.Param> steps = IsOn(call) ? Steps(call) : [];
        return new()
        {
            EventMission = [.. steps.Select((step, place) => new Tov_NetEventMissionList.EventMissionData
            {
                idx = Number,
                no = step.level,
                type = Number, // the answer names the event in both fields
                measure = step.count - (place > 0 ? steps[place - 1].count : 0),
                save_measure = step.count,
                reward_key = (int)Tov_Property.Gem,
                reward_count = GemsForStep,
                start_time = Wire.WriteTime(begun),
                end_time = Wire.WriteTime(End),
            })],
            UserEventMission = [.. steps.Select(step => new Tov_NetMissionList.UserMissionData
            {
                idx = Number,
                level = step.level,
                count = stagesWon,
                reward = (int)StepRewards.Of(missionsTaken.Contains(step.level), stagesWon >= step.count),
            })],
        };
    }

    /// <summary>Marks a step as taken and gives its row. The request is refused if the step was taken before or isn't reached, and once the festival is over.</summary>
    private EventMissionData.Param TakeStep(int step, int count, List<int> taken, Call call)
    {
        if (taken.Contains(step))
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, $"step {step} was paid");
        }

        if (!IsOn(call) || Steps(call).Find(row => row.level == step) is not { } found || count < found.count)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"step {step} is not reached");
        }

        taken.Add(step);
        return found;
    }
}

[Endpoint("event/mission/list")]
internal sealed class GameEventList : Handler<NoData, Tov_NetGameEventList.ResultInfo>
{
    protected override Tov_NetGameEventList.ResultInfo Answer(NoData body, Call call)
    {
        // Clients ask when the player comes to the lobby, which is what the cards of attendance count.
        Attendance cards = call.Get<Attendance>();
        cards.CountVisit(call);

        // A calendar that is open at the end asks too. It shows the rest as collected.
        call.Get<Festival>().SendRest(call);
        return new()
        {
            month = cards.Row(Attendance.MonthCard, call),
            week = cards.Row(Attendance.WeekCard, call),
            collect = call.Get<Festival>().Row(),
        };
    }
}

[Endpoint("event/mission/collect/reward")]
internal sealed class LanternReward : Handler<Tov_NetEventMissionReward.userData, Tov_NetEventMissionReward.ResultInfo>
{
    protected override Tov_NetEventMissionReward.ResultInfo Answer(Tov_NetEventMissionReward.userData body, Call call)
    {
        call.Get<Festival>().ClaimLanterns(body.reward_no, call);
        return new() { reward_no = body.reward_no };
    }
}

[Endpoint("user/event/mission/list")]
internal sealed class FestivalMissionList : Handler<NoData, Tov_NetEventMissionList.ResultInfo>
{
    protected override Tov_NetEventMissionList.ResultInfo Answer(NoData body, Call call) => call.Get<Festival>().Missions(call);
}

[Endpoint("user/mission/event/reward")]
internal sealed class FestivalMissionReward : Handler<Tov_NetEventMissionGetReward.userData, NoData>
{
    protected override NoData Answer(Tov_NetEventMissionGetReward.userData body, Call call)
    {
        call.Get<Festival>().ClaimMission(body.lv, call);
        return new();
    }
}
