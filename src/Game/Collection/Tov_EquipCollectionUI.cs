namespace Hollin.TovRPG;

/// <summary>The collection of all equipment, with a tab for each kind.</summary>
public sealed class Tov_EquipCollectionUI : CollectionBookUI
{
    public Tov_CollectionEquipStat equipStat;

    /// <summary>The tabs, in the order of the types of equipment.</summary>
    public enum SortTap
    {
        Sword,
        Amor,
        Helm,
        Ring,
    }

    public SortTap curTap => (SortTap)TabIndex;

    protected override Tov_CollectionBookManager Book => Player.equipCollection;

    protected override BookPage Page => equipStat;

    /// <summary>
    /// Clears the selection after a press beside the cells. By the rules of the game the page still shows the last entry, but its button claims nothing then.
    /// </summary>
    public void Deselect() => colllectionItems.Select(-1);

    protected override void RequestCollectionList() => AskList(new Tov_NetEquipCollectionList(), Player.equipCollection.Merge);

    protected override void RequestCollectionReward(Tov_BookInfo entry) =>
        AskReward(new Tov_NetEquipCollectionReward { data = new() { idx = entry.index } }, entry);

    protected override bool IsOnTab(Tov_BookInfo entry) => TabOf(entry) == (int)curTap;

    /// <summary>Types of equipment count from 1, and tabs from 0.</summary>
    protected override int TabOf(Tov_BookInfo entry) => Tov_Data.Instance.GetTreasureData(entry.bookId)!.type - 1;
}

/// <summary>Shows a piece as the table has it, which is without a level, an element or the values of its extra options.</summary>
public sealed class Tov_CollectionEquipStat : BookPage
{
    public EquipDetails details;

    public override void Show(Tov_BookInfo entry)
    {
        SetEquipStat(entry);
        base.Show(entry);
    }

    public void SetEquipStat(Tov_BookInfo entry) => details.Show(Tov_Data.Instance.GetTreasureData(entry.bookId)!);
}
