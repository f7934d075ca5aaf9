using Stagecraft;
using WarState = Hollin.TovRPG.Tov_GuildWarManager.WarState;

namespace Hollin.TovRPG;

// The door to the guild war.
public sealed partial class Tov_GuildWorld
{
    public Text warState;

    /// <summary>Names the day of the next war while there is none. It stands in the middle of the door.</summary>
    public Text peace;

    public Countdown stateTime;

    /// <summary>Shows while the war is being fought.</summary>
    public Node warMark;

    private static Tov_GuildWarManager War => Player.guildWarManager;

    public void OnBtnGuildWar()
    {
        if (!TryEnter())
        {
            return;
        }

        switch (War.warState)
        {
            case WarState.NONE or WarState.off:
                Popups.Toast(Tov_Language.STR("value_Guild_war_state_off_msg", WarCalendar.NextDay(Stage.Clock.Now)));
                break;
            case WarState.setting or WarState.ready:
                // Before the war there is a menu, in which the members set their squads.
                RequestGuildWarMatch();
                break;
            case WarState.war:
                Tov_GameManager.Instance.SetGuildWarMapScene();
                break;
            case WarState.result:
                Popups.Toast(Tov_Language.STR("value_Guild_war_state_result_msg", WarCalendar.NextDay(Stage.Clock.Now)));
                break;
        }
    }

    /// <summary>Shows at the door how the war stands.</summary>
    private void SetWarInfo()
    {
        WarState phase = War.warState;
        warMark.SetActive(phase == WarState.war);
        warState.Value = phase switch
        {
            WarState.setting or WarState.ready => Tov_Language.STR("value_Guild_war_state_ready"),
            WarState.war => Tov_Language.STR("value_Guild_war_state_battle"),
            WarState.result => Tov_Language.STR("value_Guild_war_state_result"),
            _ => "",
        };
        bool isWarTime = phase is not (WarState.NONE or WarState.off);
        peace.Value = isWarTime ? "" : Tov_Language.STR("value_Guild_war_state_off", WarCalendar.NextDay(Stage.Clock.Now));
        if (isWarTime)
        {
            stateTime.Run(War.endTime, static left => $"{Tov_Language.STR("value_remain_Time")} {left}", onEnd: RequestGuildInfo);
        }
        else
        {
            stateTime.Stop();
        }
    }

    /// <summary>Lets the war's map give its hints anew, for whoever visits the hub in the last hours before a war.</summary>
    private void RenewWarHints()
    {
        if (War.warState == WarState.ready)
        {
            Stage.Preferences.Set(PreferenceKey.GuideArrows, 0);
            Stage.Preferences.Set(PreferenceKey.ShipMoved, 0);
        }
    }

    private void HideWarInfo()
    {
        warState.Value = peace.Value = "";
        stateTime.Stop();
        warMark.SetActive(false);
    }

    private void RequestGuildWarMatch() => this.Ask(new Tov_NetGuildWarMatchInfo(), apply: War.SetStandby, show: _ => ResultGuildWarMatch());

    private void ResultGuildWarMatch() => mainUI.ChangeMenu(Tov_MenuType.GuildWar);

    private void RequestWarReward() => this.Ask(new Tov_NetGuildWarEndResult(), show: ResultWarReward, quiet: true);

    /// <summary>Shows the result of the war. A player who is no longer in the hub, as on the way back from a raid, sees it at the next visit.</summary>
    private void ResultWarReward(Tov_NetGuildWarEndResult.ResultInfo answer)
    {
        if (Node.IsActive)
        {
            StartRoutine(ShowWarReward(answer));
        }
    }

    /// <summary>Shows the result of the war. If the raid's season has ended too, that result comes first and alone.</summary>
    private IEnumerator<Wait> ShowWarReward(Tov_NetGuildWarEndResult.ResultInfo answer)
    {
        Node parent = Node.Parent!;
        yield return Wait.Until(() => parent.GetBelow<Tov_GuildSeasonEnd_Effect>() == null);
        Tov_WarEndEffect.Show(parent, answer);
    }
}
