using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The heroes beside a squad: everybody who may join it, with marks on those who stand in it already. The list never changes the squad: the screen
/// that owns the list does that in <see cref="eventAction"/>, and then calls <see cref="MarkSquad"/>.
/// </summary>
public sealed partial class Tov_SlotInventory : Component
{
    /// <summary>
    /// The values of the filter, in the order of its buttons. Each but the first and the last is the number of an element. Only the numbers count: the
    /// names of 1 and 2 are the wrong way round, since element 1 is light and element 2 is water.
    /// </summary>
    public enum SortType
    {
        ALL = -1,
        FIRE = 0,
        WATER = 1,
        LIGHT = 2,
        DARK = 3,
        Other = 4,
    }

    /// <summary>The mode whose squad decides which heroes are marked.</summary>
    public Tov_SceneGameType gameType;

    /// <summary>The list, whose cells are buttons with a hero icon.</summary>
    public CellList scrollView;

    /// <summary>The filter: all, then one tab for each element.</summary>
    public TabGroup attributeButton;

    /// <summary>The entries in their order.</summary>
    [State]
    public List<Tov_InventorySlotInfo> slotInfos = [];

    /// <summary>The tab of the filter that was pressed last, a <see cref="SortType"/>. Reserved: nothing reads it.</summary>
    [State]
    public int curSortIndex = (int)SortType.ALL;

    /// <summary>The number of the squad, for modes with several.</summary>
    [State]
    public int selectSquad;

    /// <summary>Runs when a hero is chosen.</summary>
    [State]
    public Action<Tov_InventorySlotInfo>? eventAction;

    /// <summary>Whether the list is just choosing its first hero by itself, as it does whenever it is filled anew.</summary>
    [State]
    public bool isChoosingFirst;

    /// <summary>Runs when the list was filled anew and has nobody to choose.</summary>
    [State]
    public Action? emptied;

    /// <summary>The keys of the heroes in the expedition that the player is preparing.</summary>
    [State]
    public int[] expInvenKey = new int[ExpeditionRules.TeamSize];

    /// <summary>The chapter of that expedition, counted from 1.</summary>
    [State]
    public int expChapter;

    /// <summary>Tells which heroes can't join this squad. They are darkened.</summary>
    [State]
    public Func<Tov_InvenHeroData, bool>? isBarred;

    private Tov_InventorySlotInfo? selected;

    /// <summary>
    /// Whether the player has pressed the chosen hero. Only then is he framed: one who has a frame before the first press would seem to need only one more.
    /// </summary>
    private bool isPressed;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>
    /// Shows the heroes as when a screen opens: the rarest first, and those on expeditions only where an expedition is prepared. Once the player uses the
    /// filter, even its tab "all" has another order, and shows them everywhere.
    /// </summary>
    public void SetInven()
    {
        // The tabs count from 0 and the values of the filter from -1, so a tab is its value plus 1.
        attributeButton.Select((int)SortType.ALL + 1);
        LoadHeroItem();
    }

    /// <summary>
    /// Shows the heroes whom the player has filtered: those of one element, or with -1 all. Those who are in use come first, then the strong ones.
    /// </summary>
    public void SetSortInven(int filter)
    {
        attributeButton.Select(filter + 1);
        LoadSortHeroItem(filter);
    }

    /// <summary>Applies a tab of the filter.</summary>
    /// <param name="filter">A <see cref="SortType"/>.</param>
    public void OnSortAttribute(int filter)
    {
        curSortIndex = filter;
        SetSortInven(filter);
    }

    /// <summary>Empties the list.</summary>
    public void ResetInven()
    {
        slotInfos = [];
        scrollView.Clear();
    }

    /// <summary>Sets all marks anew, after the squad has changed.</summary>
    public void SetSlotInto()
    {
        Mark();
        scrollView.Refresh();
    }

    /// <summary>Makes the marks follow this squad of the list's mode.</summary>
    public void MarkSquad(PlayerSquad squad)
    {
        selectSquad = squad.Index;
        if (gameType == Tov_SceneGameType.Explore)
        {
            expInvenKey = squad.Keys;
        }

        SetSlotInto();
    }

    /// <summary>Chooses an entry, because it was tapped or is the first of a new list. A list that is filled while it is hidden chooses nobody.</summary>
    public void SelectItem(Tov_InventorySlotInfo entry)
    {
        if (Node.IsActive)
        {
            selected = entry;
            isPressed = !isChoosingFirst;
            eventAction?.Invoke(entry);
            scrollView.Refresh();
        }
    }

    protected override void OnCreated() => attributeButton.Changed = tab => OnSortAttribute(tab - 1);

    // The rest is reserved: only tests use any of it. The list fills itself, and MarkSquad sets the marks.

    public Node slotObject => scrollView.Model;

    public Tov_InventorySlotInfo? GetInvenItem(int invenKey) => slotInfos.Find(entry => entry.Hero.invenKey == invenKey);

    /// <summary>Appends an entry.</summary>
    public Tov_InventorySlotInfo AddItem(Tov_InvenHeroData hero)
    {
        var entry = new Tov_InventorySlotInfo(hero);
        slotInfos.Add(entry);
        ShowEntries();
        return entry;
    }

    /// <summary>Marks a hero who has gone into the squad, and its copies.</summary>
    public void SetDuplicated(int heroId, int invenKey) => MarkCopies(heroId, invenKey, isInSquad: true);

    /// <summary>Takes the marks off a hero who has left the squad, and off its copies.</summary>
    public void UnsetDuplicated(int heroId, int invenKey) => MarkCopies(heroId, invenKey, isInSquad: false);

    private void MarkCopies(int heroId, int invenKey, bool isInSquad)
    {
        foreach (Tov_InventorySlotInfo entry in slotInfos.Where(entry => entry.Hero.heroId == heroId))
        {
            bool isSame = entry.Hero.invenKey == invenKey;
            entry.isEquip = isInSquad && isSame;
            entry.isDuplicate = isInSquad && !isSame;
        }

        scrollView.Refresh();
    }
}
