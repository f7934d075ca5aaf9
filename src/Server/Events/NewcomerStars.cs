namespace Hollin.TovRPG.Server;

/// <summary>The newcomers' star event: in a player's first two weeks the stars of the campaign earn further rewards.</summary>
[Stored("newcomer")]
internal sealed class NewcomerStars : IPlayerState, IInitializable
{
    private const int Days = 14;

    /// <summary>The last day, which counts to its end.</summary>
    public DateTime end;

    /// <summary>The steps whose reward was taken, by their ids in the table.</summary>
    public List<int> taken = [];

    /// <summary>Whether the event is over and the rewards that were left have been sent.</summary>
    public bool isSettled;

    public void Initialize(Call call, int owner) => end = call.Today.AddDays(Days - 1);

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        user.scenario_star_event_cnt = call.Get<CampaignBook>().AllStars;
        user.scenario_star_event_time = Wire.WriteTime(end);
    }

    /// <summary>After the last day, sends what the player has reached and not collected. Stars that are won later don't count any more.</summary>
    public void SendRest(Call call)
    {
        if (IsOver(call) && !isSettled)
        {
            isSettled = true;
            NewbieMissionData.Param[] rest = [.. call.Data.GetNewbieMissionData().Where(step => StateOf(step, call) == StepReward.Waiting)];
            taken.AddRange(rest.Select(static step => step.id));
            call.Get<Mailbox>().SendTogether("letter_newcomer", rest.Select(static step => (step.reward, step.rewardCount)), call);
        }
    }

    /// <summary>Whether the event has ended. It runs to the end of its last day.</summary>
    public bool IsOver(Call call) => end.Date < call.Today;

    public StepReward StateOf(NewbieMissionData.Param step, Call call) =>
        StepRewards.Of(taken.Contains(step.id), call.Get<CampaignBook>().AllStars >= step.count);
}

[Endpoint("user/scenario/star/event/list")]
internal sealed class NewcomerList : Handler<NoData, Tov_NetNewbieMissionList.ResultInfo>
{
    protected override Tov_NetNewbieMissionList.ResultInfo Answer(NoData body, Call call) => new()
    {
        ScenarioStarEvent = [.. call.Data.GetNewbieMissionData().Select(step =>
            new Tov_NetNewbieMissionList.StarEventMissionData { idx = step.id, reward = (int)call.Get<NewcomerStars>().StateOf(step, call) })],
    };
}

[Endpoint("user/scenario/star/event/reward")]
internal sealed class NewcomerReward : Handler<Tov_NetNewbieMissionGetReward.userData, NoData>
{
    protected override NoData Answer(Tov_NetNewbieMissionGetReward.userData body, Call call)
    {
        NewcomerStars stars = call.Get<NewcomerStars>();
        NewbieMissionData.Param? step = call.Data.GetNewbieMissionData().Find(row => row.id == body.idx);

        if (step == null || stars.IsOver(call) || stars.StateOf(step, call) != StepReward.Waiting)
        {
            int code = stars.taken.Contains(body.idx) ? Tov_NetErrorCode.ALREADY_REWARD : Tov_NetErrorCode.DO_NOT_REWARD;
            throw new Refusal(code, $"step {body.idx} can't be taken");
        }

        stars.taken.Add(step.id);
        call.Get<Mailbox>().Send("letter_newcomer", (Tov_Property)step.reward, step.rewardCount, call);
        return new();
    }
}
