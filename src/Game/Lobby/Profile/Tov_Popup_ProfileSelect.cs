using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The choice of the player's portrait: three for everybody, and each hero whose entry in the book is complete.</summary>
public sealed class Tov_Popup_ProfileSelect : Tov_Popup
{
    /// <summary>Their numbers are 1, 2 and 3.</summary>
    private const int ForEverybody = 3;

    /// <summary>The chosen portrait in large.</summary>
    public Picture selectIcon;

    /// <summary>The first one is the model of those that are missing.</summary>
    public List<Tov_Popup_ProfileItem> items = [];

    [State]
    public int selectItemIndex;

    /// <summary>Number of the chosen portrait.</summary>
    [State]
    public int selectId;

    [State]
    public Tov_Popup_ProfileItem? selectItem;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void SetPopup()
    {
        selectId = Math.Max(Player.profile, 1);
        this.Ask(new Tov_NetHeroCollectionList(), apply: ResultCollection, show: _ => SetProfileList());
    }

    public void SelectProfile(int index)
    {
        if (index == selectItemIndex && selectItem != null)
        {
            return;
        }

        selectItem?.UnselectItem();
        selectItemIndex = index;
        selectItem = items[index];
        selectId = selectItem.profileId;
        selectIcon.Sprite = Tov_Popup_ProfileItem.Portrait(selectId);
    }

    /// <summary>The opener closes the popup when the server has taken the choice.</summary>
    protected override void PressOk() => actionOk?.Invoke();

    private static void ResultCollection(Tov_NetHeroCollectionList.ResultInfo answer)
    {
        foreach (Tov_NetHeroCollectionList.UserGeneralBookData row in answer.UserGeneralBook)
        {
            if (Player.heroCollection.GetBookInfo(row.general_key) is { } book)
            {
                (book.index, book.isGetReward, book.isComplete) = (row.idx, row.reward > 0, true);
            }
        }
    }

    private void SetProfileList()
    {
        (int Id, bool IsLocked)[] portraits =
        [
            .. Enumerable.Range(1, ForEverybody).Select(static id => (id, false)),
            .. Player.heroCollection.collections.Select(static book => (book.bookId, !book.isComplete)),
        ];
        while (items.Count < portraits.Length)
        {
            items.Add(Stage.Copy(items[0].Node, items[0].Node.Parent).Get<Tov_Popup_ProfileItem>()!);
        }

        for (int i = 0; i < portraits.Length; i++)
        {
            items[i].actionSelect = SelectProfile;
            items[i].SetItem(i, portraits[i].Id, portraits[i].IsLocked);
        }

        // A portrait that is no longer there leaves the first one chosen.
        items[Math.Max(0, Array.FindIndex(portraits, static portrait => portrait.Id == Player.profile))].SelectItem();
    }
}
