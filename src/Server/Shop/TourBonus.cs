namespace Hollin.TovRPG.Server;

/// <summary>A tour of three stops: whoever buys something at a stop gets its encore for nothing, and the next stop opens.</summary>
[Stored("tour")]
internal sealed class TourBonus : IInitializable
{
    private static readonly TimeSpan Length = TimeSpan.FromDays(28);

    public DateTime begun;

    /// <summary>The stop that is open, from 0.</summary>
    public int stop;

    /// <summary>The goods that were bought at this stop.</summary>
    public List<int> bought = [];

    /// <summary>The player's tour. If its time is over, it begins anew. An encore that wasn't claimed comes by letter before that.</summary>
    public static TourBonus UpToDate(Call call)
    {
        TourBonus tour = call.Get<TourBonus>();
        if (call.Now >= tour.begun + Length)
        {
            tour.SendEncore(call);
            tour.begun = call.Today;
            tour.stop = 0;
            tour.bought.Clear();
        }

        return tour;
    }

    public void Initialize(Call call, int owner) => begun = call.Today;

    /// <summary>Notes a purchase, if its goods belong to the stop.</summary>
    public void Note(int goods, Call call)
    {
        if (Stops(call).ElementAtOrDefault(stop) is { } here && here.gid.Contains(goods))
        {
            bought.Add(goods);
        }
    }

    /// <summary>The tour as clients read it.</summary>
    public Tov_NetCashEventShopList.ContinueBonus Row() => new()
    {
        now_bonus_step = stop,
        next_bonus_step = stop + 1,
        is_bonus = bought.Count > 0 ? 1 : 0,
        buy_tid_list = [.. bought],
        continue_bonus_end_dt = Wire.WriteTime(begun + Length),
    };

    /// <summary>Sends the encore and goes on to the next stop.</summary>
    public void Claim(Call call)
    {
        if (!SendEncore(call))
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"stop {stop} has no encore yet");
        }

        stop++;
        bought.Clear();
    }

    private static EventShopData.Param[] Stops(Call call) => [.. call.Data.GetEventShopDataType(EventShopData.TourStop).OrderBy(static row => row.id)];

    /// <summary>Sends the stop's encore. Returns false if nothing was bought there.</summary>
    private bool SendEncore(Call call)
    {
        if (bought.Count == 0 || Stops(call).ElementAtOrDefault(stop) is not { } here)
        {
            return false;
        }

        // The encore stands among the stop's goods, and is known by its id.
        int id = here.gid.FirstOrDefault(static id => id >= EventShopItem.FirstFree);
        if (call.Data.GetEventShopItem(id) is not { } encore)
        {
            return false;
        }

        foreach ((Tov_Property item, int count) in encore.Contents())
        {
            call.Get<Mailbox>().Send("letter_encore", item, count, call);
        }

        return true;
    }
}

[Endpoint("user/continue/free/reward")]
internal sealed class TourReward : Handler<NoData, Tov_NetContinueBonusReward.ResultInfo>
{
    protected override Tov_NetContinueBonusReward.ResultInfo Answer(NoData body, Call call)
    {
        var tour = TourBonus.UpToDate(call);
        tour.Claim(call);
        return new() { now_reward_step = tour.stop, next_step = tour.stop + 1 };
    }
}
