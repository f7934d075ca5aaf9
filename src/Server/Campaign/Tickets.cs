namespace Hollin.TovRPG.Server;

/// <summary>The player's tickets for the campaign. One comes back every three minutes until there are as many as the player's level allows.</summary>
[Stored("tickets")]
internal sealed class Tickets : Refill, IPlayerState, IInitializable
{
    private static readonly TimeSpan Every = Tov_Data.TicketInterval;

    /// <summary>The number up to which tickets come back. A player can have more, from gifts.</summary>
    public static int Most(Call call) => MostOf(call.UserKey, call);

    public void Initialize(Call call, int owner)
    {
        count = MostOf(owner, call);
        last = call.Now;
    }

    public void Refresh(Call call) => Refresh(Most(call), Every, call);

    public void Add(int more, Call call)
    {
        Refresh(call);
        count += more;
    }

    public bool IsFull(Call call)
    {
        Refresh(call);
        return count >= Most(call);
    }

    public bool IsHalfFull(Call call)
    {
        Refresh(call);
        return count * 2 >= Most(call);
    }

    /// <summary>Fills the tickets up to what the player's level allows, and returns their number.</summary>
    public int FillUp(Call call)
    {
        Refresh(call);
        return count = Math.Max(count, Most(call));
    }

    /// <summary>Takes the tickets for a start. The request is refused if there are too few.</summary>
    public void Take(int price, Call call)
    {
        Refresh(call);
        Spend(price);
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        Refresh(call);
        user.ticket_count = count;
        user.ticket_max_count = Most(call);
        user.ticket_last_time = Wire.WriteTime(last);
        user.ticket_current_time = Wire.WriteTime(call.Now);
    }

    /// <summary>The number up to which the tickets of any player come back, who needn't be the one that asks.</summary>
    private static int MostOf(int player, Call call) => call.Data.GetUserLevelData(call.Of<PlayerProgress>(player).level)?.maxticket ?? 0;
}

[Endpoint("user/ticket/check")]
internal sealed class TicketCheck : Handler<NoData, Tov_NetTicketCheck.ResultInfo>
{
    protected override Tov_NetTicketCheck.ResultInfo Answer(NoData body, Call call)
    {
        Tickets tickets = call.Get<Tickets>();
        tickets.Refresh(call);
        return new()
        {
            ticket_count = tickets.count,
            ticket_max_count = Tickets.Most(call),
            ticket_last_time = Wire.WriteTime(tickets.last),
            ticket_current_time = Wire.WriteTime(call.Now),
        };
    }
}
