using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The button of the newcomers' track in the lobby and on the campaign's map, with the days that are left.</summary>
public sealed class Tov_NewbieDay : Component
{
    public Text remainDay;
    public Node redMark;

    private static Tov_NewbieMissionManager Track => Tov_UserInfo.Instance.newbieMission;

    /// <summary>Shows whether a reward waits.</summary>
    public void CheckEventMissionReward() => redMark.SetActive(Track.eventEnable && Track.eventMissions.Exists(static step => step.CanBeClaimed));

    /// <summary>Opens the track's popup, as the lobby does it.</summary>
    public void Open() => Tov_LobbyUI.InstanceOrNone?.CheckNewbieMission();

    protected override void OnEnabled()
    {
        int days = Math.Max(0, (Track.endTime.Date - Stage.Clock.Now.Date).Days);
        remainDay.Value = days > 0
            ? Tov_Language.STR("value_popup_Guild_ItemGetTime", Tov_Language.STR("value_Day", Format.Number(days)))
            : Tov_Language.STR("value_last_day");
        CheckEventMissionReward();
    }

    /// <summary>
    /// Looks in each frame, because the steps come after the screen has opened, and a claim may have begun at either of the two buttons.
    /// </summary>
    protected override void OnUpdate() => CheckEventMissionReward();
}
