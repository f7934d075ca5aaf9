using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets the player choose a portrait. There are three for everybody, and one of each hero whom the player has ever had.</summary>
public sealed class Tov_Popup_ProfileSelect : Tov_Popup
{
    /// <summary>The number of portraits that everybody may choose. They are numbered from 1. The server uses this too.</summary>
    public const int ForEverybody = 3;

    private (int Id, bool IsLocked)[] portraits = [];

    /// <summary>The chosen portrait, larger than in the list.</summary>
    public Picture selectIcon;

    public CellList items;

    /// <summary>The number of the chosen portrait. That of a hero is the hero's id.</summary>
    [State]
    public int selectId;

    public int selectItemIndex => items.SelectedIndex;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void SetPopup()
    {
        // A player who has never chosen a portrait has the number 0 and shows the first one.
        selectId = Math.Max(Player.profile, 1);
        selectIcon.Sprite = HeroPortrait.Small(selectId);
        this.Ask(new Tov_NetHeroCollectionList(), apply: ResultCollection, show: _ => SetProfileList());
    }

    /// <summary>Chooses a portrait by its place in the list, or says how a locked one can be had.</summary>
    public void SelectProfile(int index)
    {
        if (portraits[index].IsLocked)
        {
            // The tap has put the frame around the locked one.
            items.Select(Array.FindIndex(portraits, portrait => portrait.Id == selectId));
            Popups.Refuse(Tov_Language.STR_UI("Text_portraits_hint"));
            return;
        }

        items.Select(index);
        selectId = portraits[index].Id;
        selectIcon.Sprite = HeroPortrait.Small(selectId);
    }

    /// <summary>Hands the choice to the opener, who closes the popup when the server has taken it.</summary>
    protected override void PressOk() => actionOk?.Invoke();

    private static void ResultCollection(Tov_NetHeroCollectionList.ResultInfo answer) => Player.heroCollection.Merge(answer);

    private void SetProfileList()
    {
        portraits =
        [
            .. Enumerable.Range(1, ForEverybody).Select(static id => (Id: id, IsLocked: false)),
            .. Player.heroCollection.collections.Select(static entry => (Id: entry.bookId, IsLocked: !entry.isComplete)),
        ];
        items.Show(
            Enumerable.Range(0, portraits.Length),
            (Tov_Popup_ProfileItem cell, int i) => cell.SetItem(i, portraits[i].Id, portraits[i].IsLocked),
            onTap: SelectProfile);

        // When the player's portrait is not in the list, the first one is chosen.
        SelectProfile(Math.Max(0, Array.FindIndex(portraits, static portrait => portrait.Id == Player.profile)));
        items.ScrollTo(selectItemIndex);
    }

    /// <summary>The cell of the chosen portrait. Reserved: no screen reads it.</summary>
    public Tov_Popup_ProfileItem? selectItem => items.Cells<Tov_Popup_ProfileItem>().ElementAtOrDefault(selectItemIndex);
}
