namespace Hollin.TovRPG;

/// <summary>
/// The money that the player can spend in the store. A small sum comes every week and can be saved. All accounts of this machine share it.
/// </summary>
internal sealed class PocketMoney(string? folder)
{
    /// <summary>The money that comes in a week, in won. It buys a handful of gems.</summary>
    public const int AWeek = 6_000;

    /// <summary>The most money that can be saved, which is enough for anything in the store.</summary>
    private const int Most = 10 * AWeek;

    private static readonly TimeSpan Week = TimeSpan.FromDays(7);

    private readonly PlayerFile<Purse> file = new(folder, "purse.json");

    /// <summary>The money at hand, to which this first adds what has come since the last time.</summary>
    public int At(DateTime now)
    {
        Purse purse = file.Content;
        if (purse.Paid == default)
        {
            // The weeks count from this first look on, even if the player buys nothing yet. So it has to be stored.
            purse.Money = AWeek;
            purse.Paid = now;
            file.Save();
        }

        // A clock that was set back brings nothing.
        int weeks = Math.Max(0, (int)((now - purse.Paid) / Week));
        long saved = Math.Min(Most, purse.Money + ((long)weeks * AWeek));

        // The limit never takes money away, not even if it was higher when the money came. The new sum isn't stored here, since the next run can work it out
        // again.
        purse.Money = Math.Max(purse.Money, (int)saved);
        purse.Paid += weeks * Week;
        return purse.Money;
    }

    /// <summary>The day of the week on which money comes.</summary>
    public DayOfWeek DayAt(DateTime now)
    {
        // A purse that has never been looked at begins to count its weeks now.
        At(now);
        return file.Content.Paid.DayOfWeek;
    }

    /// <summary>Takes the price of something. Returns false and takes nothing if there isn't enough money, or if the change can't be stored.</summary>
    public bool Pay(int price, DateTime now)
    {
        if (At(now) < price)
        {
            return false;
        }

        file.Content.Money -= price;
        if (file.Save())
        {
            return true;
        }

        file.Content.Money += price;
        return false;
    }

    /// <summary>Gives the player as much as can be saved.</summary>
    public void Fill(DateTime now)
    {
        file.Content.Money = Most;
        file.Content.Paid = now;
        file.Save();
    }

    internal sealed class Purse
    {
        public int Money { get; set; }

        /// <summary>The time at which money last came. A new purse has none yet.</summary>
        public DateTime Paid { get; set; }
    }
}
