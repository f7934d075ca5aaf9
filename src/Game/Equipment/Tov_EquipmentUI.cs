using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The equipment menu: the inventory, crafting and combining, each on a page of its own.</summary>
public sealed class Tov_EquipmentUI : Tov_MenuUI
{
    /// <summary>The pages that other screens lead to.</summary>
    public const int Crafting = 1, Combining = 2;

    public TabGroup tabs;

    /// <summary>The page of each tab.</summary>
    public Tov_PageUI[] tabPanel = [];

    /// <summary>The number of pieces that the player has, and that there is room for.</summary>
    public Text invenCount;

    /// <summary>The red mark with the number of rewards that wait in the collection.</summary>
    public Node redMark;

    /// <summary>The page that is open, counted from 0.</summary>
    [State]
    public int curSelectTab;

    public override int Deep => curSelectTab;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void Init()
    {
        base.Init();
        Array.ForEach(tabPanel, static page => page.InitPanel());
        tabs.Changed = OnSelectTap;
    }

    /// <param name="deep">The page to open, counted from 0.</param>
    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        OpenPage(Math.Clamp(deep, 0, tabPanel.Length - 1));

        // The mark waits for the server's answer.
        RedMark.Hide(redMark);
        RefreshCounts();
    }

    public void OnSelectTap(int tab)
    {
        if (tab != curSelectTab)
        {
            tabPanel[curSelectTab].Close();
            OpenPage(tab);
        }
    }

    /// <summary>Writes how many pieces the player has.</summary>
    public void ResetInven() => invenCount.Value = Format.Fraction(Player.equipInven.Count, Player.equipInven.MaxCount);

    public void OnViewCollection() => Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.EquipCollection);

    /// <summary>Brings the number of pieces up to date, and that of the collection's rewards, since a piece of a new kind brings one.</summary>
    public void RefreshCounts()
    {
        ResetInven();
        CheckCollectionRedMark();
    }

    /// <summary>Asks the server how many rewards wait in the collection, and shows the number at its button.</summary>
    public void CheckCollectionRedMark() =>
        this.Ask(new Tov_NetEquipCollectionList(), apply: Player.equipCollection.Merge, show: _ => ResultCollectionList(), busy: false, quiet: true);

    public void OnInventoryUp() => InventoryExpansion.Offer(InventoryExpansion.Equipment, Player.equipInven.MaxCount, RequestInvenUp);

    public override void BackButton()
    {
        ConfirmNewPieces();
        base.BackButton();
    }

    public override void HomeButton()
    {
        ConfirmNewPieces();
        base.HomeButton();
    }

    public override void HideMenu()
    {
        tabPanel[curSelectTab].Close();
        base.HideMenu();
    }

    /// <summary>
    /// Takes the mark "new" away from all pieces, for a player who leaves the menu by its own buttons. On the way to the collection the pieces keep it.
    /// </summary>
    private static void ConfirmNewPieces()
    {
        if (EquipmentRedMarks.NewPieces > 0)
        {
            Array.ForEach(Player.equipInven.GetItems(), static piece => piece.isNew = false);
            Player.Ask(new Tov_NetEquipConfirmAll(), busy: false, quiet: true);
        }
    }

    private void OpenPage(int tab)
    {
        curSelectTab = tab;
        tabs.Select(tab);
        tabPanel[tab].Open();
    }

    /// <summary>Buys more room. The request says how much there is now, so that one that is sent twice is paid for only once.</summary>
    private void RequestInvenUp() => this.Ask(
        new Tov_NetTreasureInvenUpgrade { data = new() { max_treasure_inven = Player.equipInven.MaxCount } },
        apply: static answer =>
        {
            Player.equipInven.MaxCount = answer.max_treasure_inven;
            Player.SetAmount(Tov_Property.Gem, answer.cash_count);
        },
        show: ResultInvenUp);

    private void ResultInvenUp(Tov_NetTreasureInvenUpgrade.ResultInfo answer)
    {
        ResetInven();

        // The list on the first page also says how many pieces there is room for.
        tabPanel.OfType<Tov_EquipInfoTab>().Single().invenUI.ShowCount();
        InventoryExpansion.Announce(answer.max_treasure_inven);
    }

    private void ResultCollectionList() => RedMark.Show(redMark, EquipmentRedMarks.WaitingRewards);
}
