using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The list of the player's equipment, with a filter for each kind.</summary>
public sealed class Tov_EquipInvenUI : Component
{
    public CellList items;

    /// <summary>The least number of cells. Empty ones fill the list up.</summary>
    public int initCount;

    /// <summary>The filter, in the order of <see cref="Tov_EquipType"/>.</summary>
    public TabGroup sortImage;
    public Text invenCount;

    [State]
    public Tov_InvenEquipData? selectItem;

    [State]
    public Tov_EquipType curSortType;

    /// <summary>Gets the selected piece, or none when the list is empty.</summary>
    [State]
    public Action<Tov_InvenEquipData?>? actionSelect;

    /// <summary>The pieces of the chosen kind, in their order.</summary>
    private Tov_InvenEquipData[] listed = [];

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private bool ListsAllKinds => curSortType == Tov_EquipType.Other;

    public void Init(Action<Tov_InvenEquipData?> action) => actionSelect = action;

    /// <summary>Lists the pieces of all kinds.</summary>
    public void SetInven() => OnSortType((int)Tov_EquipType.Other);

    /// <param name="type">A <see cref="Tov_EquipType"/>.</param>
    public void OnSortType(int type)
    {
        curSortType = (Tov_EquipType)type;
        sortImage.Select(type);
        ResetInven();
    }

    /// <summary>Lists the pieces of the chosen kind, the worn and the best ones first, selects one and scrolls to it.</summary>
    /// <param name="selected">The piece to select. Without it, or if it is gone, the first one is selected.</param>
    public void ResetInven(Tov_InvenEquipData? selected = null)
    {
        Tov_InvenEquipData[] all = Player.equipInven.BestFirst();
        listed = [.. all.Where(piece => ListsAllKinds || piece.type == (int)curSortType)];
        Tov_InvenEquipData? kept = Array.Find(listed, piece => piece.invenKey == selected?.invenKey);
        MoveSelection(kept ?? listed.FirstOrDefault());
        LoadEquipItem();
        items.ScrollTo(Array.IndexOf(listed, selectItem));
        ShowCount();
    }

    /// <summary>
    /// Shows the number of pieces of the chosen kind. Without a filter it is hidden, since the menu shows the number of all pieces.
    /// </summary>
    public void ShowCount()
    {
        invenCount.Value = Format.Fraction(listed.Length, Player.equipInven.MaxCount);
        invenCount.Node.SetActive(!ListsAllKinds);
    }

    /// <summary>Selects the piece whose cell was pressed. An empty cell selects nothing.</summary>
    public void SelectItem(Tov_InvenEquipData? piece)
    {
        if (piece != null)
        {
            MoveSelection(piece);
            items.Refresh();
        }
    }

    /// <summary>Draws the list anew after a piece was locked or unlocked.</summary>
    public void LockItem() => items.Refresh();

    protected override void OnCreated()
    {
        sortImage.Changed = OnSortType;
        items.ViewChanged = LoadEquipItem;
    }

    /// <summary>Tells the server that the player has seen a new piece.</summary>
    private static void RequestEquipConfirm(Tov_InvenEquipData piece) =>
        Player.Ask(new Tov_NetEquipConfirm { data = new() { idx = piece.invenKey } }, busy: false, quiet: true);

    /// <summary>Fills the cells, of which there are always enough to fill the view.</summary>
    private void LoadEquipItem() => items.Show<Tov_EquipInvenItem, Tov_InvenEquipData?>(
        listed.PadTo(Math.Max(initCount, items.CountInView)),
        (cell, piece) => cell.Show(piece, isSelected: piece == selectItem),
        SelectItem);

    /// <summary>Makes a piece the selected one, which also counts as having seen it.</summary>
    private void MoveSelection(Tov_InvenEquipData? piece)
    {
        selectItem = piece;
        actionSelect?.Invoke(piece);
        if (piece is { isNew: true })
        {
            piece.isNew = false;
            RequestEquipConfirm(piece);
        }
    }
}
