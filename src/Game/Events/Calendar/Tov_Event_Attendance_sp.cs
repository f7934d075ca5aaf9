using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The card of a special attendance, which shows the days that the player has received. No button leads here.</summary>
public sealed class Tov_Event_Attendance_sp : Tov_Event_Popup
{
    /// <summary>The two marks of each day: received earlier, and received just now.</summary>
    public Node[] getIcon = [], getNow = [];

    /// <summary>The kind of attendance: 0 special, 1 monthly, 2 limited.</summary>
    public int eventType;

    /// <summary>1 when today's gift has just been received. Otherwise it shows like those of earlier days.</summary>
    [State]
    public int rewardResult;

    /// <summary>The number of days before today that have brought a gift. So it is also the place of today's gift, counted from 0.</summary>
    public int rewardCount => eventType switch
    {
        0 => Tov_UserInfo.Instance.dayCount,
        1 => Tov_UserInfo.Instance.dayCountMonth,
        2 => Tov_UserInfo.Instance.dayCountLimit,
        _ => 0,
    };

    public override void SetPopup()
    {
        for (int day = 0; day < getIcon.Length; day++)
        {
            bool isNew = day == rewardCount && rewardResult == 1;
            getIcon[day].SetActive(day <= rewardCount && !isNew);
            getNow[day].SetActive(isNew);
        }
    }

    /// <summary>Reserved: nothing calls it, since the button that closes the popup is bound by its base class.</summary>
    public void ClosePopup() => Close();
}
