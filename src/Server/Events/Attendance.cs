namespace Hollin.TovRPG.Server;

/// <summary>A card that is stamped once a day. The day after its last stamp a new one begins.</summary>
internal sealed class AttendanceCard
{
    public int stamps;
    public DateTime stamped;

    /// <summary>The number of stamps that the player can have today. It is one more than the present number while today's stamp is missing.</summary>
    public int Today(Call call) => stamps + (stamped == call.Today ? 0 : 1);

    public void Renew(int days, Call call)
    {
        if (stamps >= days && stamped != call.Today)
        {
            stamps = 0;
        }
    }
}

/// <summary>The cards of the month and of the week.</summary>
[Stored("attendance")]
internal sealed class Attendance
{
    /// <summary>The cards' numbers in requests. Their sheets in the table count from 0.</summary>
    public const int Month = 1;
    public const int Week = 2;

    public AttendanceCard month = new();

    public AttendanceCard week = new();

    public AttendanceCard Of(int number, Call call)
    {
        AttendanceCard card = number == Month ? month : week;
        card.Renew(Days(number, call).Count, call);
        return card;
    }

    public Tov_NetGameEventList.AttendanceData Row(int number, Call call)
    {
        AttendanceCard card = Of(number, call);
        return new() { event_idx = number, today_cnt = card.Today(call), count = card.stamps, start_dt = "", end_dt = "" };
    }

    /// <summary>Stamps a card for today and sends the reward. The request is refused if that was done today.</summary>
    public AttendanceCard Stamp(int number, Call call)
    {
        if (number is not (Month or Week))
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"there is no card {number}");
        }

        AttendanceCard card = Of(number, call);
        if (card.stamped == call.Today || Days(number, call).ElementAtOrDefault(card.stamps) is not { } day)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, $"card {number} has its stamp of today");
        }

        call.Get<Mailbox>().Send("letter_attendance", (Tov_Property)day.reward, day.rewardCount, call);
        card.stamps++;
        card.stamped = call.Today;
        return card;
    }

    private static List<AttendanceData.Param> Days(int number, Call call) => call.Table<AttendanceData>("event").Rows(number - 1);
}

[Endpoint("event/mission/attend/reward")]
internal sealed class AttendanceReward : Handler<Tov_NetAttendanceReward.userData, Tov_NetAttendanceReward.ResultInfo>
{
    protected override Tov_NetAttendanceReward.ResultInfo Answer(Tov_NetAttendanceReward.userData body, Call call)
    {
        AttendanceCard card = call.Get<Attendance>().Stamp(body.event_idx, call);
        return new() { today_cnt = card.Today(call), count = card.stamps };
    }
}
