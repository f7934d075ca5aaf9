using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The button of the newcomers' track in the lobby and on the campaign's map, with the days that are left.</summary>
public sealed class Tov_NewbieDay : Component
{
    public Text remainDay;
    public Node redMark;

    /// <summary>The day on which the text was written.</summary>
    private DateTime shownOn;

    private static Tov_NewbieMissionManager Track => Tov_UserInfo.Instance.newbieMission;

    /// <summary>Shows whether a reward waits.</summary>
    public void CheckEventMissionReward() => redMark.SetActive(Track.eventEnable && Track.eventMissions.Exists(static step => step.CanBeClaimed));

    /// <summary>Opens the track's popup, as the lobby does it.</summary>
    public void Open() => Tov_LobbyUI.InstanceOrNone?.CheckNewbieMission();

    protected override void OnEnabled()
    {
        ShowDaysLeft();
        CheckEventMissionReward();
    }

    /// <summary>
    /// Looks in each frame. The steps come only after the screen has opened, the reward may be claimed meanwhile, and a new day may begin.
    /// </summary>
    protected override void OnUpdate()
    {
        if (shownOn != Stage.Clock.Now.Date)
        {
            ShowDaysLeft();
        }

        CheckEventMissionReward();
        if (!Track.eventEnable)
        {
            Node.SetActive(false);
        }
    }

    private void ShowDaysLeft()
    {
        shownOn = Stage.Clock.Now.Date;
        int days = Math.Max(0, (Track.endTime.Date - shownOn).Days);
        remainDay.Value = days > 0
            ? Tov_Language.STR("value_popup_Guild_ItemGetTime", Tov_Language.STR("value_Day", Format.Number(days)))
            : Tov_Language.STR("value_last_day");
    }
}
