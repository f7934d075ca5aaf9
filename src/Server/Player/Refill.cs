namespace Hollin.TovRPG.Server;

/// <summary>Something that comes back with time, up to a highest number.</summary>
internal class Refill
{
    public int count;

    /// <summary>The time at which the last one came back, or at which the highest number was last there.</summary>
    public DateTime last;

    /// <summary>Brings the count up to date.</summary>
    public void Refresh(int most, TimeSpan every, Call call)
    {
        double back = Math.Floor((call.Now - last) / every);

        // If the clock was set back, the time until the next one begins anew.
        if (back < 0)
        {
            last = call.Now;
            return;
        }

        if (count + back >= most)
        {
            // Gifts may have brought more than the highest number, and those stay.
            count = Math.Max(count, most);
            last = call.Now;
            return;
        }

        count += (int)back;
        last += back * every;
    }

    /// <summary>Takes some away. The request is refused if there are too few.</summary>
    protected void Spend(int price)
    {
        if (count < price)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_TICKET);
        }

        count -= price;
    }
}

/// <summary>The tickets of a mode of play, with a fixed highest number and a fixed time.</summary>
internal abstract class ModeTickets(int most, TimeSpan every) : Refill, IInitializable
{
    public void Initialize(Call call, int owner)
    {
        count = most;
        last = call.Now;
    }

    /// <summary>The number of tickets, brought up to date.</summary>
    public int Left(Call call)
    {
        Refresh(most, every, call);
        return count;
    }

    /// <summary>The time at which the next one comes, in whole seconds, or the present time while there are enough.</summary>
    public DateTime NextAt(Call call) => Left(call) >= most ? call.Now : Wire.WholeSecondAfter(last + every);

    public void Add(int more, Call call) => count = Left(call) + more;

    public void Take(int price, Call call)
    {
        Refresh(most, every, call);
        Spend(price);
    }
}
