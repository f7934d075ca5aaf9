using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// The places of the map.
public sealed partial class Tov_WorldMenuUI
{
    public void OnBtnScenario() => Enter(0, () => mainUI.ChangeMenu(Tov_MenuType.ScenarioMap, 0));

    public void OnBtnExploration() => Enter(UnlockStage.Exploration, () => mainUI.ChangeMenu(Tov_MenuType.Exploration, 0));

    public void OnBtnWeekDungeon() => Enter(UnlockStage.WeekDungeon, () => mainUI.ChangeMenu(Tov_MenuType.WeekDungeon, 0));

    public void OnBtnGuild() => Enter(UnlockStage.Guild, () =>
    {
        ShowGuildWorld(true);
        guildWorld.SetInfo(mainUI, raidAdjust);
    });

    public void OnBtnTower() => Enter(UnlockStage.Tower, () =>
    {
        towerSelect.actionSelectMode = () => mainUI.ChangeMenu(Tov_MenuType.Top, 0);
        towerSelect.OpenPage();
    });

    /// <summary>A player who comes back from a match gets in even when the season has just ended.</summary>
    public void OnBtnPvp()
    {
        if (IsClosed(UnlockStage.Arena))
        {
            mainUI.HideStartLoading();
        }
        else if (isDeep || !pvpAdjust.ActiveSelf)
        {
            OnBtnEnterPvpMode2();
        }
        else
        {
            Popups.Toast(Tov_Language.STR("ToastMessage_81"));
        }
    }

    /// <param name="tab">The tab of the shop that opens.</param>
    public void OnBtnShop(int tab) => mainUI.ShopMenu(tab);

    /// <summary>Nothing calls it at present.</summary>
    public void OnBtnPowerTest() => Tov_MainUI.ShowNotOpen();

    public void OnBtnDummy() => Tov_MainUI.ShowNotOpen();

    public void OnBtnEnterPvpMode2() => Online(() =>
    {
        Player.pvpMode = 1;
        RequestPvpInfo();
    });

    public void RequestPvpInfo() => this.Ask(
        new Tov_NetPvpInfo(),
        apply: Player.pvpManager.SetInfo,
        show: _ => ResultPvpInfo(),
        known: new() { [Tov_NetErrorCode.PVP_SEASON_END] = static () => Popups.Message(Tov_Language.STR("value_popup_Guild_season_end")) },
        failed: _ => mainUI.HideStartLoading());

    private void ResultPvpInfo() => mainUI.ChangeMenu(Tov_MenuType.Pvp, 0);

    private void Enter(int stages, Action enter) => Online(() =>
    {
        if (!IsClosed(stages))
        {
            enter();
        }
    });

    /// <summary>Whether the player has cleared fewer stages than that. If so, a toast says how many it takes.</summary>
    internal static bool IsClosed(int stages)
    {
        if (Campaign.CurOpenStage >= stages)
        {
            return false;
        }

        Popups.Toast(Tov_Language.STR("ToastMessage_35", stages.ToString(CultureInfo.InvariantCulture)));
        return true;
    }

    private void Online(Action step)
    {
        if (Tov_GameManager.Instance.CheckOnline())
        {
            step();
        }
        else
        {
            mainUI.HideStartLoading();
        }
    }
}
