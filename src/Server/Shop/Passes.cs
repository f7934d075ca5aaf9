namespace Hollin.TovRPG.Server;

/// <summary>One of the two passes: a free row of rewards, and one for those who have bought it.</summary>
internal sealed class Pass
{
    public int free;
    public int premium;
    public bool isBought;

    /// <summary>Sends everything up to a step that was not taken yet. Refused when there is nothing.</summary>
    public void Claim(IEnumerable<PassReward.Param> reached, Call call)
    {
        PassReward.Param[] steps = [.. reached];
        if (free >= steps.Length && (!isBought || premium >= steps.Length))
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, "there is no new step");
        }

        foreach (PassReward.Param step in steps.Skip(free))
        {
            call.Get<Mailbox>().Send("letter_pass", (Tov_Property)step.reward, step.rewardCount, call);
        }

        free = Math.Max(free, steps.Length);
        if (isBought)
        {
            foreach (PassReward.Param step in steps.Skip(premium))
            {
                call.Get<Mailbox>().Send("letter_pass", (Tov_Property)step.premium, step.premiumCount, call);
            }

            premium = Math.Max(premium, steps.Length);
        }
    }
}

/// <summary>The pass of attendance, a step a day for four weeks, and that of the player's level.</summary>
[Stored("passes")]
internal sealed class Passes : IBegins
{
    public DateTime begun;

    public Pass attendance = new();

    public Pass growth = new();

    public void Begin(Call call, int owner) => begun = call.Today;

    /// <summary>After the last day another round begins, with nothing taken and nothing bought.</summary>
    public int Day(Call call)
    {
        int days = Math.Max(1, call.Table<PassReward>().Rows(0).Count);
        int passed = Math.Max(0, (call.Today - begun).Days);
        if (passed >= days)
        {
            begun = begun.AddDays(passed / days * days);
            attendance = new Pass();
        }

        return (passed % days) + 1;
    }

    /// <summary>The passes of today's round.</summary>
    public Passes Current(Call call)
    {
        Day(call);
        return this;
    }

    public DateTime End(Call call) => begun.AddDays(call.Table<PassReward>().Rows(0).Count);

    public IEnumerable<PassReward.Param> DaysReached(Call call) => call.Table<PassReward>().Rows(0).Take(Day(call));

    public IEnumerable<PassReward.Param> LevelsReached(Call call) =>
        call.Table<PassReward>().Rows(1).Where(step => step.step <= call.Get<PlayerProgress>().level + 1);
}

[Endpoint("user/pass/attend/reward")]
internal sealed class AttendPassReward : Handler<NoData, Tov_NetAttendPassReward.ResultInfo>
{
    protected override Tov_NetAttendPassReward.ResultInfo Answer(NoData body, Call call)
    {
        Passes passes = call.Get<Passes>();
        int day = passes.Day(call);
        passes.attendance.Claim(passes.DaysReached(call), call);
        return new() { today_cnt = day, now_attend_step = passes.attendance.free, cash_attend_step = passes.attendance.premium };
    }
}

[Endpoint("user/pass/level/reward")]
internal sealed class LevelPassReward : Handler<NoData, Tov_NetLevelUpReward.ResultInfo>
{
    protected override Tov_NetLevelUpReward.ResultInfo Answer(NoData body, Call call)
    {
        Passes passes = call.Get<Passes>();
        passes.growth.Claim(passes.LevelsReached(call), call);
        return new() { now_reward_step = passes.growth.free, next_step = passes.LevelsReached(call).Count(), cash_reward_step = passes.growth.premium };
    }
}
