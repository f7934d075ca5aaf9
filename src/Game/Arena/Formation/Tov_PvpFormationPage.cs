using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The arena's first page: the player's standing beside the editor of the squad. The menu saves the squad.</summary>
public class Tov_PvpFormationPage : Tov_PvpPage
{
    public Node tierMarkPos;
    public Text pvpPoint, rank;

    /// <summary>The name of the player's tier, and its place in words, such as "Tier 1 from the top" for the best one.</summary>
    public Text tierName, gateName;
    public SquadEditor editor;

    /// <summary>The button that leads to the search. Until the squad is full, it says that five heroes are needed.</summary>
    public ButtonLook find;

    /// <summary>Shows while the player has enough fame for an upgrade.</summary>
    public Node? upgradeMark;

    public override void Open()
    {
        base.Open();

        // The limit battle, to which no screen leads, has a squad of its own, which stays as it is.
        if (!pvpManager.IsLimitBattle && PlayerSquad.Arena.FillFromCampaign())
        {
            MenuUI?.isSquadChanged = true;
        }

        SetInfo();
        SetInven();
    }

    public override void SetInfo()
    {
        Tov_PvpInfo standing = pvpManager.pvpInfo;
        pvpPoint.Value = Format.Number(standing.battlePoint);
        rank.Value = standing.rank > 0 ? Format.Number(standing.rank) : Tov_Language.STR("value_menu_no_rank");
        tierName.Value = ArenaTier.Name(standing.tier);
        gateName.Value = ArenaTier.Gate(standing.tier);
        ArenaTier.ShowMark(tierMarkPos, standing.tier);
        bool canUpgrade = Array.Exists(pvpManager.upgradeInfo, static upgrade => upgrade.NextPrice <= pvpManager.fame);
        upgradeMark?.SetActive(canUpgrade);
        MeasureSquad();
    }

    /// <summary>Opens the editor.</summary>
    public virtual void SetInven()
    {
        editor.changed = () =>
        {
            MenuUI?.isSquadChanged = true;
            MeasureSquad();
        };
        editor.Open(PlayerSquad.Arena);
    }

    public void OnBtnMyRecord() => MenuUI?.ChangePage(Tov_PvpPageType.MyRecord);

    /// <summary>Closes the page, and empties the editor's list of heroes.</summary>
    public override void Close()
    {
        editor.inventory.ResetInven();
        base.Close();
    }

    /// <summary>Works out the squad's power for all pages, and lets the player search an opponent once the squad is full.</summary>
    private void MeasureSquad()
    {
        pvpManager.pvpInfo.powerScore = SquadRules.Power(PlayerSquad.Arena.Heroes);
        MenuUI?.slotBattlePoint = pvpManager.pvpInfo.powerScore;
        find.Show(PlayerSquad.Arena.IsFull);
    }

    // The rest does what presses on heroes and slots do. Reserved: nothing calls it, since the editor hears the presses itself.

    public void SelectHero(Tov_InventorySlotInfo entry) => editor.SelectHero(entry);

    public void SelectSlot(int index) => editor.SelectSlot(index);

    public virtual void EquipSlot(Tov_InventorySlotInfo entry) => editor.EquipSlot(entry, Array.IndexOf(editor.Squad.Heroes, null));

    public virtual void UnsetHeroSlot(int index) => editor.UnsetHeroSlot(index);
}
