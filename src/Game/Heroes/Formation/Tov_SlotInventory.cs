using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The heroes beside a squad: everybody who may join it, with marks on those who stand in it already. Whoever shows it says what a chosen hero means,
/// writes the squad, and has the marks follow.
/// </summary>
public sealed partial class Tov_SlotInventory : Component
{
    /// <summary>The filter's values; the buttons begin with the first. A hero passes whose row names the nation one above.</summary>
    public enum SortType
    {
        ALL = -1,
        FIRE = 0,
        WATER = 1,
        LIGHT = 2,
        DARK = 3,
        Other = 4,
    }

    /// <summary>Whose squad gives the marks.</summary>
    public Tov_SceneGameType gameType;

    /// <summary>The model of a cell: a button with a hero icon as its first child.</summary>
    public Node slotObject;

    public ScrollView scrollView;

    /// <summary>Holds the cells.</summary>
    public Node contents;

    /// <summary>All, then one for each element.</summary>
    public Picture[] attributeButton = [];

    /// <summary>The cells that show, in their order.</summary>
    [State]
    public List<Tov_InventorySlotInfo> slotInfos = [];

    /// <summary>Every cell that was ever made; they are used again.</summary>
    [State]
    public List<Node> slotObjectList = [];

    [State]
    public int curSortIndex = (int)SortType.ALL;

    /// <summary>For modes with several squads.</summary>
    [State]
    public int selectSquad;

    /// <summary>A hero was chosen.</summary>
    [State]
    public Action<Tov_InventorySlotInfo>? eventAction;

    [State]
    public string[] spAttributeOff = ["UI_Menu03", "UI_Menu05", "UI_Menu07", "UI_Menu09", "UI_Menu11"];

    [State]
    public string[] spAttributeOn = ["UI_Menu04", "UI_Menu06", "UI_Menu08", "UI_Menu10", "UI_Menu12"];

    /// <summary>Keys of the heroes in the expedition that is being manned, and its chapter from 1.</summary>
    [State]
    public int[] expInvenKey = new int[3];

    [State]
    public int expChapter;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Shows everybody, the rarest first.</summary>
    public void SetInven()
    {
        LightButton(0);
        Begin(LoadHeroItem());
    }

    /// <summary>Shows those of one element, or with -1 all, the free and strong ones first.</summary>
    public void SetSortInven(int filter)
    {
        LightButton(filter + 1);
        Begin(LoadSortHeroItem(filter));
    }

    /// <summary>A filter's button.</summary>
    public void OnSortAttribute(int filter)
    {
        curSortIndex = filter;
        ResetInven();
        SetSortInven(curSortIndex);
    }

    public void ResetInven()
    {
        filling?.Stop();
        foreach (Node cell in slotObjectList.Take(slotInfos.Count))
        {
            cell.SetActive(false);
        }

        slotInfos.Clear();
    }

    public Tov_InventorySlotInfo? GetInvenItem(int invenKey) => slotInfos.Find(cell => cell.heroIcon.invenId == invenKey);

    /// <summary>A hero has gone into the squad.</summary>
    public void SetDuplicated(int heroId, int invenKey)
    {
        foreach (Tov_InventorySlotInfo cell in CopiesOf(heroId, invenKey))
        {
            bool isSame = cell.heroIcon.invenId == invenKey;
            cell.Mark(cell.isEquip || isSame, cell.isDuplicate || !isSame);
        }
    }

    /// <summary>A hero has left the squad.</summary>
    public void UnsetDuplicated(int heroId, int invenKey)
    {
        foreach (Tov_InventorySlotInfo cell in CopiesOf(heroId, invenKey))
        {
            cell.Mark(equip: false, duplicate: false);
        }
    }

    /// <summary>Sets the marks of all cells anew, after the squad has changed or another one has come into view.</summary>
    public void SetSlotInto()
    {
        Tov_HeroSlotManager squad = Squad();
        slotInfos.ForEach(cell => Mark(cell, squad));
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

    /// <summary>A cell was touched.</summary>
    public void SelectItem(Tov_InventorySlotInfo cell)
    {
        if (!cell.heroIcon.Node.IsActive)
        {
            return;
        }

        eventAction?.Invoke(cell);
        foreach (Tov_InventorySlotInfo other in slotInfos)
        {
            other.heroIcon.SelectIcon(other == cell);
        }
    }

    private IEnumerable<Tov_InventorySlotInfo> CopiesOf(int heroId, int invenKey) =>
        slotInfos.Where(cell => cell.heroIcon.invenId == invenKey || cell.heroIcon.heroId == heroId);

    private void LightButton(int lit)
    {
        foreach ((int i, Picture button) in attributeButton.Index())
        {
            button.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", (i == lit ? spAttributeOn : spAttributeOff)[i]);
        }
    }
}
