using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// The places of the map, with their buttons.
public sealed partial class Tov_WorldMenuUI
{
    public void OnBtnScenario() => Enter(stages: 0, () => mainUI.ChangeMenu(Tov_MenuType.ScenarioMap));

    public void OnBtnExploration() => Enter(UnlockStage.Exploration, () => mainUI.ChangeMenu(Tov_MenuType.Exploration));

    public void OnBtnWeekDungeon() => Enter(UnlockStage.WeekDungeon, () => mainUI.ChangeMenu(Tov_MenuType.WeekDungeon));

    public void OnBtnGuild() => Enter(UnlockStage.Guild, () =>
    {
        ShowGuildWorld(true);
        PrepareGuildWorld();
    });

    public void OnBtnTower() => Enter(UnlockStage.Tower, () =>
    {
        towerSelect.actionSelectMode = () => mainUI.ChangeMenu(Tov_MenuType.Top);
        towerSelect.OpenPage();
    });

    /// <summary>
    /// Leads to the arena. The sign that it is closed doesn't stop somebody who is only passing through this map, as after a match at the end of a season.
    /// </summary>
    public void OnBtnPvp()
    {
        // This sign shows only to players with tickets. The others go on here, and hear from the server that the arena is closed.
        bool isKnownAsClosed = pvpAdjust.ActiveSelf;
        bool isPassingThrough = isDeep;
        if (!IsOpen(UnlockStage.Arena))
        {
            TellClosed(UnlockStage.Arena);
            mainUI.HideStartLoading();
        }
        else if (isPassingThrough || !isKnownAsClosed)
        {
            OnBtnEnterPvpMode2();
        }
        else
        {
            Popups.Toast(Tov_Language.STR(MessageKey.SeasonIsBeingSetUp));
        }
    }

    /// <param name="tab">The tab of the shop that opens.</param>
    public void OnBtnShop(int tab) => mainUI.ShopMenu(tab);

    // The map has no buttons for these two.

    public void OnBtnPowerTest() => Tov_MainUI.ShowNotOpen();

    public void OnBtnDummy() => Tov_MainUI.ShowNotOpen();

    /// <summary>Enters the regular arena.</summary>
    public void OnBtnEnterPvpMode2() => Online(() =>
    {
        Player.pvpMode = Tov_PvpManager.RegularArena;
        RequestPvpInfo();
    });

    public void RequestPvpInfo() => this.Ask(
        new Tov_NetPvpInfo(),
        apply: Player.pvpManager.SetInfo,
        show: _ => ResultPvpInfo(),
        known: new() { [Tov_NetErrorCode.PVP_SEASON_END] = static () => Popups.Message(Tov_Language.STR("value_popup_Guild_season_end")) },
        failed: _ => mainUI.HideStartLoading());

    private void ResultPvpInfo() => mainUI.PassOn(Tov_MenuType.Pvp);

    /// <summary>Enters a place if there is a connection and the player has cleared enough stages.</summary>
    private void Enter(int stages, Action enter) => Online(() =>
    {
        if (IsOpen(stages))
        {
            enter();
        }
        else
        {
            TellClosed(stages);
        }
    });

    /// <summary>Whether the player has cleared enough stages for a place.</summary>
    /// <param name="stages">The number of stages that open it, such as <see cref="UnlockStage.Arena"/>.</param>
    internal static bool IsOpen(int stages) => Campaign.CurOpenStage >= stages;

    /// <summary>Says how many stages it takes to open a place.</summary>
    internal static void TellClosed(int stages) =>
        Popups.Toast(Tov_Language.STR(MessageKey.ClearStageToUnlock, stages.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Goes on if there is a connection. Otherwise a loading screen that waits for the next menu is taken down.</summary>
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
