namespace Hollin.TovRPG;

/// <summary>
/// What the player can spend in the store: a small sum that comes every week, and what was saved of it. All accounts of this machine share it.
/// </summary>
internal sealed class PocketMoney(string? folder)
{
    /// <summary>In won. It buys a handful of gems.</summary>
    public const int AWeek = 6_000;

    /// <summary>Who saves for so long can buy anything.</summary>
    private const int Most = 10 * AWeek;

    private static readonly TimeSpan Week = TimeSpan.FromDays(7);

    private readonly PlayerFile<Purse> file = new(folder, "purse.json");

    public int At(DateTime now)
    {
        Purse purse = file.Content;
        if (purse.Paid == default)
        {
            (purse.Money, purse.Paid) = (AWeek, now);
        }

        // A clock that was set back brings nothing, and takes nothing away.
        int weeks = Math.Max(0, (int)((now - purse.Paid) / Week));
        purse.Money = Math.Max(purse.Money, (int)Math.Min(Most, purse.Money + ((long)weeks * AWeek)));
        purse.Paid += weeks * Week;
        return purse.Money;
    }

    /// <summary>False, and nothing is taken, when the money isn't enough or the purse can't be written down.</summary>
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

    /// <summary>The player has saved for as long as it makes sense.</summary>
    public void Fill(DateTime now)
    {
        (file.Content.Money, file.Content.Paid) = (Most, now);
        file.Save();
    }

    internal sealed class Purse
    {
        public int Money { get; set; }

        /// <summary>When the last week's money came.</summary>
        public DateTime Paid { get; set; }
    }
}
