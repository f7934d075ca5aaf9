namespace Hollin.TovRPG.Server;

/// <summary>One of the two passes: a free row of rewards, and one for those who have bought it.</summary>
internal sealed class Pass
{
    /// <summary>The number of steps whose free gift the player has got.</summary>
    public int free;

    /// <summary>The number of steps whose gift for buyers the player has got.</summary>
    public int premium;

    public bool isBought;

    /// <summary>Sends the gifts of every step that wasn't taken yet. The request is refused if there is none.</summary>
    /// <param name="reached">All steps up to the player's, also those that were taken.</param>
    public void Claim(PassReward.Param[] reached, Call call)
    {
        bool hasFreeGift = free < reached.Length;
        bool hasPremiumGift = isBought && premium < reached.Length;
        if (!hasFreeGift && !hasPremiumGift)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, "there is no new step");
        }

        SendRest(reached, call);
    }

    /// <summary>Sends the gifts of every step that wasn't taken yet, if there are any.</summary>
    public void SendRest(PassReward.Param[] reached, Call call)
    {
        foreach (PassReward.Param step in reached.Skip(free))
        {
            call.Get<Mailbox>().Send("letter_pass", (Tov_Property)step.reward, step.rewardCount, call);
        }

        free = Math.Max(free, reached.Length);
        PayPremium(reached, call);
    }

    /// <summary>Opens the premium row, and sends its gifts of the steps so far.</summary>
    public void Buy(PassReward.Param[] reached, Call call)
    {
        isBought = true;
        PayPremium(reached, call);
    }

    /// <summary>Sends the premium gifts that the player has paid for but hasn't got yet.</summary>
    private void PayPremium(PassReward.Param[] reached, Call call)
    {
        if (!isBought)
        {
            return;
        }

        foreach (PassReward.Param step in reached.Skip(premium))
        {
            call.Get<Mailbox>().Send("letter_pass", (Tov_Property)step.premium, step.premiumCount, call);
        }

        premium = Math.Max(premium, reached.Length);
    }
}

/// <summary>The pass of attendance, with a step for each day on which the player comes, and that of the player's level.</summary>
[Stored("passes")]
internal sealed class Passes
{
    /// <summary>The number of days of this round on which the player has come.</summary>
    public int visits;

    /// <summary>The last of these days.</summary>
    public DateTime visited;

    public Pass attendance = new();

    /// <summary>The pass of the player's level.</summary>
    public Pass growth = new();

    /// <summary>The steps of the level pass up to the player's level.</summary>
    public static PassReward.Param[] LevelsReached(Call call)
    {
        int level = call.Get<PlayerProgress>().ShownLevel;
        return [.. Steps(PassReward.Level, call).Where(step => step.step <= level)];
    }

    /// <summary>
    /// Counts today's visit, if it isn't counted yet, and returns the passes. After the last step another round begins, with nothing taken and nothing
    /// bought.
    /// </summary>
    public Passes CountVisit(Call call)
    {
        if (visited == call.Today)
        {
            return this;
        }

        // Older data only have the number of steps that were taken.
        visits = Math.Max(visits, attendance.free);
        if (visits >= Steps(PassReward.Attendance, call).Count)
        {
            // Gifts that weren't claimed in time are sent before the round is forgotten.
            attendance.SendRest(DaysReached(call), call);
            attendance = new Pass();
            visits = 0;
        }

        visits++;
        visited = call.Today;
        return this;
    }

    /// <summary>The time at which the round ends for a player who comes every day: the midnight after the last step.</summary>
    public DateTime End(Call call) => call.Today.AddDays(Steps(PassReward.Attendance, call).Count - visits + 1);

    /// <summary>The steps of the pass of attendance up to today's.</summary>
    public PassReward.Param[] DaysReached(Call call) => [.. Steps(PassReward.Attendance, call).Take(visits)];

    private static List<PassReward.Param> Steps(int sheet, Call call) => call.Table<PassReward>("event").Rows(sheet);
}

[Endpoint("user/pass/attend/reward")]
internal sealed class AttendPassReward : Handler<NoData, Tov_NetAttendPassReward.ResultInfo>
{
    protected override Tov_NetAttendPassReward.ResultInfo Answer(NoData body, Call call)
    {
        Passes passes = call.Get<Passes>().CountVisit(call);
        passes.attendance.Claim(passes.DaysReached(call), call);
        return new() { today_cnt = passes.visits, now_attend_step = passes.attendance.free, cash_attend_step = passes.attendance.premium };
    }
}

[Endpoint("user/pass/level/reward")]
internal sealed class LevelPassReward : Handler<NoData, Tov_NetLevelUpReward.ResultInfo>
{
    protected override Tov_NetLevelUpReward.ResultInfo Answer(NoData body, Call call)
    {
        Passes passes = call.Get<Passes>();
        passes.growth.Claim(Passes.LevelsReached(call), call);
        return new()
        {
            now_reward_step = passes.growth.free,

            // In spite of its name, this is the number of steps that were reached.
            next_step = Passes.LevelsReached(call).Length,
            cash_reward_step = passes.growth.premium,
        };
    }
}
