namespace Hollin.TovRPG;

/// <summary>
/// The money that the player can spend in the store. A small sum comes every week and can be saved. All accounts of a save share it.
/// </summary>
internal sealed class PocketMoney(PublisherMemory memory)
{
    /// <summary>The money that comes in a week, in won. It buys a handful of gems.</summary>
    public const int AWeek = 6_000;

    /// <summary>The most money that can be saved, which is enough for anything in the store.</summary>
    public const int Most = 10 * AWeek;

    private static readonly TimeSpan Week = TimeSpan.FromDays(7);

    /// <summary>The money at hand.</summary>
    public int At(DateTime now) => Fill(now).Money;

    /// <summary>The day of the week on which money comes.</summary>
    public DayOfWeek DayAt(DateTime now) => Fill(now).MoneyCame.DayOfWeek;

    /// <summary>The record with what has come since the last time. That isn't stored before something is bought, since it can be worked out again.</summary>
    public PublisherRecord Fill(DateTime now)
    {
        PublisherRecord record = memory.Record;
        if (record.MoneyCame == default)
        {
            // The weeks count from this first look on, even if the player buys nothing yet. So it has to be stored.
            memory.Change(Begin);
            return Begin(record);
        }

        // A clock that was set back brings nothing.
        int weeks = Math.Max(0, (int)((now - record.MoneyCame) / Week));
        long saved = Math.Min(Most, record.Money + ((long)weeks * AWeek));

        // The limit never takes money away, not even if it was higher when the money came.
        return record with { Money = Math.Max(record.Money, (int)saved), MoneyCame = record.MoneyCame + (weeks * Week) };

        PublisherRecord Begin(PublisherRecord fresh) => fresh with { Money = AWeek, MoneyCame = now };
    }
}
