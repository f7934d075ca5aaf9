namespace Hollin.TovRPG;

// The ways out of the list: to the modes in which a hero serves, and to more slots.
public sealed partial class Tov_InventoryUI
{
    /// <summary>For each mode the number of stages that must be won to unlock it, and its menu. The modes stand in the order of a cell's marks.</summary>
    private static readonly (int Stages, Tov_MenuType Menu)[] Modes =
    [
        (0, Tov_MenuType.ScenarioMap),
        (UnlockStage.Arena, Tov_MenuType.Pvp),
        (UnlockStage.WeekDungeon, Tov_MenuType.WeekDungeon),
        (UnlockStage.Tower, Tov_MenuType.Top),
        (UnlockStage.Guild, Tov_MenuType.Guild),
        (UnlockStage.Guild, Tov_MenuType.GuildWar),
        (UnlockStage.Exploration, Tov_MenuType.Exploration),
    ];

    /// <summary>Leads to a mode, or says that it is locked. The way goes over the world's map, as if the player had chosen the mode there.</summary>
    /// <param name="mode">The number of the mode's mark.</param>
    public void OnMoveMode(int mode)
    {
        int wonStages = Player.scenarioManager.CurOpenStage;
        if (wonStages >= Modes[mode].Stages)
        {
            Tov_MainUI.Instance.GoOnErrand(Tov_MenuType.World, (int)Modes[mode].Menu);
        }
        else
        {
            Popups.Toast(Tov_Language.STR("value_memu_lock"));
        }
    }

    public void InventoryUp() => InventoryExpansion.Offer(InventoryExpansion.Heroes, Player.heroInven.MaxCount, RequestInvenUp);

    /// <summary>Buys more slots. The request says how many there are now, so that one that is sent twice is paid for only once.</summary>
    public void RequestInvenUp() => this.Ask(
        new Tov_NetHeroInvenUpgrade { data = new() { max_general_inven = Player.heroInven.MaxCount } },
        apply: static answer =>
        {
            Player.heroInven.MaxCount = answer.max_general_inven;
            Player.cash = answer.cash_count;
        },
        show: answer =>
        {
            ResetInven();
            InventoryExpansion.Announce(answer.max_general_inven);
        });
}
