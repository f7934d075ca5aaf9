namespace Hollin.TovRPG.Server;

/// <summary>
/// A card that gets a stamp for each day on which the player comes. Stamps of days on which the card stayed shut wait until it opens. The day after
/// its last stamp a new card begins.
/// </summary>
internal sealed class AttendanceCard
{
    /// <summary>The stamps on the card.</summary>
    public int stamps;

    /// <summary>The day of the last stamps. Only cards of earlier versions have noted it.</summary>
    public DateTime stamped;

    /// <summary>The number of days on which the player came since the card began.</summary>
    public int days;

    /// <summary>The last of those days.</summary>
    public DateTime came;

    /// <summary>Counts today, if it isn't counted yet. If the card is full, a new one begins with it.</summary>
    /// <param name="length">The number of days on the card.</param>
    public void CountToday(int length, Call call)
    {
        CompleteOldCard();
        if (came == call.Today)
        {
            return;
        }

        if (stamps >= length)
        {
            // Visits for which the old card had no place count on the new one.
            stamps = 0;
            days -= length;
        }

        days++;
        came = call.Today;
    }

    /// <summary>Cards of earlier versions have noted only stamps, and no visits. There was one for each stamp.</summary>
    private void CompleteOldCard()
    {
        days = Math.Max(days, stamps);
        came = came < stamped ? stamped : came;
    }
}

/// <summary>The cards of the month and of the week.</summary>
[Stored("attendance")]
internal sealed class Attendance
{
    /// <summary>The cards' numbers in requests. Their sheets in the table count from 0.</summary>
    public const int MonthCard = 1;
    public const int WeekCard = 2;

    public AttendanceCard month = new();

    public AttendanceCard week = new();

    /// <summary>Counts today on both cards, if it isn't counted yet.</summary>
    public void CountVisit(Call call)
    {
        month.CountToday(DaysOnCard(MonthCard, call).Count, call);
        week.CountToday(DaysOnCard(WeekCard, call).Count, call);
    }

    /// <summary>A card as clients read it. The cards have no dates, since they come again and again.</summary>
    public Tov_NetGameEventList.AttendanceData Row(int number, Call call)
    {
        AttendanceCard card = CardOf(number);
        return new() { event_idx = number, today_cnt = Reached(number, card, call), count = card.stamps, start_dt = "", end_dt = "" };
    }

    /// <summary>The number of stamps that the player can have by today.</summary>
    public static int Reached(int number, AttendanceCard card, Call call) => Math.Min(card.days, DaysOnCard(number, call).Count);

    /// <summary>Gives a card all stamps that wait, and sends their rewards. The request is refused if none waits.</summary>
    public AttendanceCard Stamp(int number, Call call)
    {
        if (number is not (MonthCard or WeekCard))
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"there is no card {number}");
        }

        CountVisit(call);
        AttendanceCard card = CardOf(number);
        int reached = Reached(number, card, call);
        if (card.stamps >= reached)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, $"card {number} has its stamp of today");
        }

        foreach (AttendanceData.Param day in DaysOnCard(number, call).Take(card.stamps..reached))
        {
            call.Get<Mailbox>().Send("letter_attendance", (Tov_Property)day.reward, day.rewardCount, call);
        }

        card.stamps = reached;
        return card;
    }

    private AttendanceCard CardOf(int number) => number == MonthCard ? month : week;

    /// <summary>The rewards of a card's days, as the table has them.</summary>
    private static List<AttendanceData.Param> DaysOnCard(int number, Call call) => call.Table<AttendanceData>("event").Rows(number - 1);
}

[Endpoint("event/mission/attend/reward")]
internal sealed class AttendanceReward : Handler<Tov_NetAttendanceReward.userData, Tov_NetAttendanceReward.ResultInfo>
{
    protected override Tov_NetAttendanceReward.ResultInfo Answer(Tov_NetAttendanceReward.userData body, Call call)
    {
        AttendanceCard card = call.Get<Attendance>().Stamp(body.event_idx, call);
        return new() { today_cnt = Attendance.Reached(body.event_idx, card, call), count = card.stamps };
    }
}
