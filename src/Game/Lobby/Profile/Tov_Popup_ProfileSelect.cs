using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The choice of the player's portrait: three for everybody, and each hero whose entry in the book is complete.</summary>
public sealed class Tov_Popup_ProfileSelect : Tov_Popup
{
    /// <summary>How many portraits everybody may choose. They are numbered from 1.</summary>
    private const int ForEverybody = 3;

    private (int Id, bool IsLocked)[] portraits = [];

    /// <summary>The chosen portrait in large.</summary>
    public Picture selectIcon;

    public CellList items;

    /// <summary>Number of the chosen portrait.</summary>
    [State]
    public int selectId;

    public int selectItemIndex => items.SelectedIndex;

    public Tov_Popup_ProfileItem? selectItem => items.Cells<Tov_Popup_ProfileItem>().ElementAtOrDefault(selectItemIndex);

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void SetPopup()
    {
        selectId = Math.Max(Player.profile, 1);
        selectIcon.Sprite = HeroPortrait.Small(selectId);
        this.Ask(new Tov_NetHeroCollectionList(), apply: ResultCollection, show: _ => SetProfileList());
    }

    public void SelectProfile(int index)
    {
        items.Select(index);
        selectId = portraits[index].Id;
        selectIcon.Sprite = HeroPortrait.Small(selectId);
    }

    /// <summary>The opener closes the popup when the server has taken the choice.</summary>
    protected override void PressOk() => actionOk?.Invoke();

    private static void ResultCollection(Tov_NetHeroCollectionList.ResultInfo answer) => Player.heroCollection.Merge(answer);

    private void SetProfileList()
    {
        portraits =
        [
            .. Enumerable.Range(1, ForEverybody).Select(static id => (id, false)),
            .. Player.heroCollection.collections.Select(static book => (book.bookId, !book.isComplete)),
        ];
        items.Show(
            Enumerable.Range(0, portraits.Length),
            (Tov_Popup_ProfileItem cell, int i) => cell.SetItem(i, portraits[i].Id, portraits[i].IsLocked),
            onTap: SelectProfile);

        // When the player's portrait is not in the list, the first one is chosen.
        SelectProfile(Math.Max(0, Array.FindIndex(portraits, static portrait => portrait.Id == Player.profile)));
        items.ScrollTo(selectItemIndex);
    }
}
