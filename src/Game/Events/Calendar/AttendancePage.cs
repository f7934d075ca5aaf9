using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A card with a gift for each day. It claims today's gift by itself when it opens, and stamps the day.</summary>
public abstract class AttendancePage : Tov_GamEventPage
{
    public CellList dayInfos;

    [State]
    public List<AttendanceData.Param> attendanceDataList = [];

    /// <summary>The number of days that show a mark. Today's mark comes only after the stamp.</summary>
    private int marked;

    /// <summary>The page's sheet of the attendance table.</summary>
    protected abstract int Sheet { get; }

    protected bool IsComplete => marked >= attendanceDataList.Count;

    public override void InitPanel() => attendanceDataList = EventTables.AttendanceDays(Sheet);

    public override void Open()
    {
        base.Open();
        int claimed = eventData.count;
        ShowDays(claimed);
        bool hasGift = claimed < eventData.todayCount;
        if (hasGift && !IsComplete)
        {
            RequestReward();
        }
    }

    /// <summary>
    /// Claims today's gift, and with it any earlier one that still waits. If the server has sent them before and its answer was lost, they now show as claimed
    /// too.
    /// </summary>
    public void RequestReward() => this.Ask(
        new Tov_NetAttendanceReward { data = new() { event_idx = eventData.idx } },
        apply: answer => TakeCounts(answer.today_cnt, answer.count),
        show: _ => ResultReward(),
        known: new()
        {
            [Tov_NetErrorCode.ALREADY_REWARD] = () =>
            {
                TakeCounts(eventData.todayCount, claimed: eventData.todayCount);
                ResultReward();
            },
        },
        quiet: true);

    /// <summary>Stamps a day, whose place counts from 0, and celebrates its gift.</summary>
    public IEnumerator<Wait> Stamp(int index)
    {
        yield return Wait.Seconds(RubberStamp.Delay);
        if (dayInfos.Cells<Tov_AttendanceDayInfo>().ElementAtOrDefault(index) is { } day)
        {
            eventUI.SetStamp(day.reward.Node);
            yield return Wait.Seconds(RubberStamp.Delay);
            AttendanceData.Param gift = attendanceDataList[index];
            EventHost.Celebrate(day.reward.Node, (Tov_Property)gift.reward, gift.rewardCount, SoundId.Gift);
        }

        ShowDays(index + 1);
    }

    /// <summary>Shows all days.</summary>
    /// <param name="marks">How many of them have a mark, from the first one on.</param>
    protected virtual void ShowDays(int marks)
    {
        marked = marks;
        dayInfos.Show(attendanceDataList.Index(), (Tov_AttendanceDayInfo cell, (int Index, AttendanceData.Param Item) day) =>
        {
            cell.SetDayInfo(day.Item);
            bool isToday = day.Index == eventData.todayCount - 1;
            cell.today.SetActive(isToday);
            if (day.Index < marked)
            {
                cell.SetMark();
            }
        },
        onTap: static day => Popups.Toast(ItemIcon.Counted(day.Item.reward, day.Item.rewardCount)));
    }

    private void TakeCounts(int reached, int claimed)
    {
        eventData.todayCount = reached;
        eventData.count = claimed;
        Tov_LobbyUI.InstanceOrNone?.ShowEventMarks();
    }

    private void ResultReward()
    {
        eventUI.ShowMarks();
        Tov_MainUI.Instance.CheckNewMaile();
        if (bOpen)
        {
            StartRoutine(Stamp(eventData.count - 1));
        }
    }
}

/// <summary>The card of the month.</summary>
public sealed class Tov_Event_MonthAttendance : AttendancePage
{
    protected override int Sheet => AttendanceData.Month;
}

/// <summary>The card of the week.</summary>
public sealed class Tov_Event_WeekAttendance : AttendancePage
{
    /// <summary>The mark that shows when the card is full.</summary>
    public Node complete;

    protected override int Sheet => AttendanceData.Week;

    protected override void ShowDays(int marks)
    {
        base.ShowDays(marks);
        complete.SetActive(IsComplete);
    }
}

/// <summary>One day of a card.</summary>
public sealed class Tov_AttendanceDayInfo : Component
{
    public Text dayNum;
    public RewardCell reward;

    /// <summary>The mark that shows when the day's gift has been received.</summary>
    public Node Mark;

    /// <summary>The light around the present day.</summary>
    public Node today;

    public void SetDayInfo(AttendanceData.Param row)
    {
        dayNum.Value = Tov_Language.STR("value_event_day", Format.Number(row.day));
        reward.Show((Tov_Property)row.reward, row.rewardCount);
        Mark.SetActive(false);
    }

    public void SetMark() => Mark.SetActive(true);
}
