using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The filters of the hero list. The elements have the numbers of the hero table.</summary>
public enum Tov_InvenHeroSort
{
    All,
    Fire,
    Light,
    Water,
    Dark,
}

/// <summary>The list of the player's heroes, with its filter, its marks and the way to more slots.</summary>
public sealed partial class Tov_InventoryUI : Component
{
    /// <summary>
    /// The plain list, and the one whose cells have the marks of the modes. Only one of them shows. Cells with marks take long to make, so they
    /// aren't used where nobody needs them.
    /// </summary>
    public CellList cardList, modeList;

    /// <summary>The filters, in the order of <see cref="Tov_InvenHeroSort"/>.</summary>
    public TabGroup sortTabs;

    /// <summary>One switch marks the heroes who could take a step of overpower, and the other one shows in which modes each hero serves.</summary>
    public Toggle overpowerView, equipModeView;

    /// <summary>The number of listed heroes, and of the slots for all.</summary>
    public Text invenCount;

    /// <summary>The modes above the list, in the order of the cells' marks.</summary>
    public SquadMark[] squads = [];

    /// <summary>The parent of the modes. It shows while the cells have marks.</summary>
    public Node squadRow;

    /// <summary>The least number of cells. Empty ones fill the list up.</summary>
    public int initCount;

    /// <summary>Runs when a cell is pressed, for the screen that holds the list.</summary>
    [State]
    public Action<Tov_HeroInvenItem>? eventAction;

    /// <summary>The key of the selected hero. The hero's entry wouldn't do, because every load replaces it.</summary>
    private int selectedKey;

    /// <summary>The place of the mode whose heroes are picked out, or -1 for none.</summary>
    private int pickedMode = -1;

    /// <summary>The player's heroes by their hero id, as they were when the list was last made.</summary>
    private ILookup<int, Tov_InvenHeroData> copies = Array.Empty<Tov_InvenHeroData>().ToLookup(static hero => hero.heroId);

    public CellList scrollView => equipModeView.IsChecked ? modeList : cardList;

    public Tov_InvenHeroSort curSort => (Tov_InvenHeroSort)sortTabs.Selected;

    public IEnumerable<Tov_HeroInvenItem> items => scrollView.Cells<Tov_HeroInvenItem>();

    public Tov_HeroInvenItem? selectItem => GetInvenItem(selectedKey);

    /// <summary>The listed heroes in their order.</summary>
    public Tov_InvenHeroData[] Heroes { get; private set; } = [];

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void Init(Action<Tov_HeroInvenItem> action)
    {
        eventAction = action;
        sortTabs.Changed = _ => ShowFromTop();

        // Empty cells fill the plain list up to the end of its view. The other list has none.
        cardList.ViewChanged = ResetInven;
    }

    /// <summary>Opens the list: all heroes from the top, without the marks of the modes. The first one is selected.</summary>
    public void SetInven()
    {
        sortTabs.Select((int)Tov_InvenHeroSort.All);
        equipModeView.IsChecked = false;
        ShowFromTop();
    }

    /// <summary>Lists the heroes anew, because something has changed. The selection and the scroll position stay.</summary>
    public void ResetInven()
    {
        Tov_InvenHeroData[] all = Player.heroInven.BestFirst();
        copies = all.ToLookup(static hero => hero.heroId);

        // The inventory counts the elements from 0, and the filters count them from 1.
        Heroes = [.. all.Where(hero => curSort == Tov_InvenHeroSort.All || hero.element + 1 == (int)curSort)];
        invenCount.Value = Format.Fraction(Heroes.Length, Player.heroInven.MaxCount);
        ShowSquads(all);
        cardList.Node.SetActive(scrollView == cardList);
        modeList.Node.SetActive(scrollView == modeList);

        int leastCells = equipModeView.IsChecked ? 0 : Math.Max(initCount, scrollView.CountInView);
        scrollView.Show<Tov_HeroInvenItem, Tov_InvenHeroData?>(
            Heroes.PadTo(leastCells),
            Fill,
            hero => SelectItem(GetInvenItem(hero?.invenKey ?? 0)));

        void Fill(Tov_HeroInvenItem cell, Tov_InvenHeroData? hero)
        {
            cell.Show(hero);
            cell.Select(hero?.invenKey == selectedKey);
            cell.ViewEquipMode(equipModeView.IsChecked);
            bool isPickedOut = hero != null && pickedMode >= 0 && Tov_HeroInvenItem.Modes(hero)[pickedMode];
            cell.lit?.SetActive(isPickedOut);
            bool isMarkedForOverpower = overpowerView.IsChecked && hero != null && HasMaterial(hero);
            cell.OverpowerView(isMarkedForOverpower);
        }
    }

    /// <summary>Lists the heroes anew and scrolls to the selected one, who counts as seen from now on.</summary>
    public void UpdateItem()
    {
        ResetInven();
        InvenPosition(selectedKey);
    }

    /// <summary>Moves the selection to a hero and scrolls there.</summary>
    public void InvenPosition(int invenKey)
    {
        MoveSelection(invenKey);
        scrollView.ScrollTo(Array.FindIndex(Heroes, hero => hero.invenKey == invenKey));
    }

    public Tov_HeroInvenItem? GetInvenItem(int invenKey) => items.FirstOrDefault(cell => !cell.emptySlot && cell.invenId == invenKey);

    /// <summary>Answers a press on a cell. An empty one is ignored.</summary>
    public void SelectItem(Tov_HeroInvenItem? cell)
    {
        if (cell is { emptySlot: false })
        {
            eventAction?.Invoke(cell);
            MoveSelection(cell.invenId);
        }
    }

    /// <summary>Selects a hero. The one who was selected until now counts as seen, even if it is the same.</summary>
    public void MoveSelection(int invenKey)
    {
        selectItem?.Select(false);
        if (Player.heroInven.GetItem(selectedKey) is { isNew: true } seen)
        {
            seen.isNew = false;
            selectItem?.heroIcon?.NewIcon(false);
            this.Ask(new Tov_NetConfirmHeroTarget { data = new() { user_general_idx = seen.invenKey } }, busy: false, quiet: true);
        }

        selectedKey = invenKey;
        selectItem?.Select(true);
    }

    /// <summary>Marks the heroes who could take a step of overpower, or takes the marks away. If there is nobody to mark, the player reads that.</summary>
    public void OnChangeOverpower()
    {
        ResetInven();
        if (overpowerView.IsChecked && !Array.Exists(Heroes, HasMaterial))
        {
            Popups.Toast(Tov_Language.STR("value_overpower_nobody"));
        }
    }

    /// <summary>Changes between the plain list and the one with the marks of the modes.</summary>
    public void OnChangeEquipMode()
    {
        ResetInven();
        scrollView.ScrollTo(0);
    }

    /// <summary>Lights up the heroes who serve in a mode. The same mode again puts the light out.</summary>
    public void PickOut(int mode)
    {
        pickedMode = pickedMode == mode ? -1 : mode;
        ResetInven();
    }

    /// <summary>Empties both lists when the menu closes.</summary>
    public void RemoveItem()
    {
        selectedKey = 0;
        cardList.Clear();
        modeList.Clear();
    }

    private bool HasMaterial(Tov_InvenHeroData hero) => copies[hero.heroId].Any(copy => OverpowerRules.IsMaterial(copy, hero));

    private void ShowSquads(Tov_InvenHeroData[] heroes)
    {
        squadRow.SetActive(equipModeView.IsChecked);
        foreach ((int mode, SquadMark squad) in squads.Index())
        {
            squad.Show(heroes.Count(hero => Tov_HeroInvenItem.Modes(hero)[mode]), mode == pickedMode);
        }
    }

    private void ShowFromTop()
    {
        ResetInven();
        scrollView.ScrollTo(0);
        MoveSelection(Heroes.FirstOrDefault()?.invenKey ?? 0);
    }

    /// <summary>Presses a filter. Reserved: nothing calls it.</summary>
    public void SortInven(int filter) => sortTabs.Press(filter);
}
