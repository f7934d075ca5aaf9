namespace Hollin.TovRPG.Server;

/// <summary>Something that comes back with time until there are as many as there may be.</summary>
internal class Refill
{
    public int count;

    /// <summary>When the last one came back, or when they were full for the last time.</summary>
    public DateTime last;

    /// <summary>Brings the count up to date.</summary>
    public void Refresh(int most, TimeSpan every, Call call)
    {
        double back = Math.Floor((call.Now - last) / every);

        // After the clock was set back, the waiting begins anew.
        if (back < 0)
        {
            last = call.Now;
            return;
        }

        if (count + back >= most)
        {
            // Gifts may have made more of them, and those stay.
            count = Math.Max(count, most);
            last = call.Now;
            return;
        }

        count += (int)back;
        last += back * every;
    }

    /// <summary>Takes some away, or refuses.</summary>
    protected void Spend(int price)
    {
        if (count < price)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_TICKET);
        }

        count -= price;
    }
}

/// <summary>Tickets of a mode of play, with a fixed number and time.</summary>
internal abstract class ModeTickets(int most, TimeSpan every) : Refill, IBegins
{
    public void Begin(Call call, int owner)
    {
        count = most;
        last = call.Now;
    }

    public int Now(Call call)
    {
        Refresh(most, every, call);
        return count;
    }

    /// <summary>
    /// When the next one comes; the present time while there are enough. The wire has whole seconds, so this rounds up: a client that asks at that
    /// moment finds its ticket.
    /// </summary>
    public DateTime Next(Call call)
    {
        if (Now(call) >= most)
        {
            return call.Now;
        }

        DateTime next = last + every;
        long fraction = next.Ticks % TimeSpan.TicksPerSecond;
        return fraction == 0 ? next : next.AddTicks(TimeSpan.TicksPerSecond - fraction);
    }

    public void Add(int more, Call call) => count = Now(call) + more;

    public void Take(int price, Call call)
    {
        Now(call);
        Spend(price);
    }
}

/// <summary>How often a player did something today.</summary>
internal sealed class Daily
{
    public DateTime day;
    public int count;

    public int Today(Call call) => day == call.Today ? count : 0;

    public void Add(int more, Call call)
    {
        count = Today(call) + more;
        day = call.Today;
    }
}
