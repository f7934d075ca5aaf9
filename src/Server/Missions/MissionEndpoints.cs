/*
 * Answers requests about the daily, weekly and continuing missions and about the guide mission.
 * The handlers hold no state: each works on the MissionBook that UpToDate returns, and leaves
 * progress, claims and the ends of the day and week to it. The list and achievement handlers
 * report progress, and the reward handlers claim. Only the guide's achievement handler passes on a
 * count from the client, and it does so before it reads the progress for its answer.
 */
namespace Hollin.TovRPG.Server;

[Endpoint("user/mission/list")]
internal sealed class MissionList : Handler<NoData, Tov_NetMissionList.ResultInfo>
{
    protected override Tov_NetMissionList.ResultInfo Answer(NoData body, Call call)
    {
        var missions = MissionBook.UpToDate(call);
        return new()
        {
            UserMissionByDaily = missions.Rows(MissionBook.DailyList, call),
            UserMissionByWeekly = missions.Rows(MissionBook.WeeklyList, call),
            USerMissionByContinue = missions.Rows(MissionBook.ContinuingList, call),
            UserMissionEndtimeByDaily = Wire.WriteTime(MissionBook.EndOfDay(call)),
            UserMissionEndtimeByWeekly = Wire.WriteTime(MissionBook.EndOfWeek(call)),
        };
    }
}

/// <summary>Answers the server's own count of a mission. It was counted when it was done, so what the client reports changes nothing.</summary>
[Endpoint("user/mission/achievement")]
internal sealed class MissionClear : Handler<Tov_NetMissionClear.userData, Tov_NetMissionClear.ResultInfo>
{
    /// <summary>
    /// Exists comes first, so an unknown pair of type and idx is refused instead of being answered
    /// with a count.
    /// </summary>
    protected override Tov_NetMissionClear.ResultInfo Answer(Tov_NetMissionClear.userData body, Call call) =>
        MissionBook.Exists(body.type, body.idx, call)
            ? new() { idx = body.idx, type = body.type, count = MissionBook.UpToDate(call).Progress(body.type, body.idx, call) }
            : throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"there is no mission {body.type}/{body.idx}");
}

[Endpoint("user/mission/reward")]
internal sealed class MissionReward : Handler<Tov_NetMissionReward.userData, Tov_NetMissionReward.ResultInfo>
{
    protected override Tov_NetMissionReward.ResultInfo Answer(Tov_NetMissionReward.userData body, Call call)
    {
        // Claim returns nothing that is used here, and the answer merely repeats the request. So a
        // claim that must not succeed has to end in an exception.
        MissionBook.UpToDate(call).Claim(body.type, body.idx, body.lv, call);
        return new() { type = body.type, idx = body.idx };
    }
}

/// <summary>Answers how far the guide mission is. The client's count is believed only for skills cast by hand, which the server can't see.</summary>
[Endpoint("user/guide/continue/mission/achievement")]
internal sealed class GuideMissionClear : Handler<Tov_NetGuideMissionClear.userData, Tov_NetGuideMissionClear.ResultInfo>
{
    protected override Tov_NetGuideMissionClear.ResultInfo Answer(Tov_NetGuideMissionClear.userData body, Call call)
    {
        var missions = MissionBook.UpToDate(call);
        MissionData.Param? mission = call.Data.GetMissionDataId(MissionSheet.Guide, body.idx);
        // A report counts only for the present guide mission, and an unknown idx gives null, which
        // fails the pattern. Other requests just read the progress. A count of -3 becomes 0, and
        // 40000 becomes 32767.
        if (body.idx == missions.guide && mission is { goal: GuideGoal.Count, counted: MissionEvent.SkillCast })
        {
            // The limit keeps made-up counts from overflowing the sum.
            missions.Count(MissionEvent.SkillCast, Math.Clamp(body.count, 0, short.MaxValue), call);
        }

        // The idx is the book's, not the request's, so a client that asks about another mission
        // learns the present one.
        return new() { idx = missions.guide, count = missions.GuideProgress(call) };
    }
}

[Endpoint("user/guide/continue/mission/reward")]
internal sealed class GuideMissionReward : Handler<Tov_NetGuideMissionReward.userData, Tov_NetGuideMissionReward.ResultInfo>
{
    /// <summary>
    /// The idx in the answer is what ClaimGuide returns, which need not be the one claimed.
    /// </summary>
    protected override Tov_NetGuideMissionReward.ResultInfo Answer(Tov_NetGuideMissionReward.userData body, Call call) =>
        new() { idx = MissionBook.UpToDate(call).ClaimGuide(body.idx, call) };
}
