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

    public Button btnOk;

    [State]
    public int selectItemIndex;

    /// <summary>Number of the chosen portrait.</summary>
    [State]
    public int selectId;

    [State]
    public Tov_Popup_ProfileItem? selectItem;

    [State]
    public Tov_NetHeroCollectionList? netHeroCollectionList;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void SetPopup()
    {
        btnOk.Click.Add(() => actionOk?.Invoke());
        selectId = Math.Max(Player.profile, 1);
        Tov_MainUI.Instance.ShowIndicator();
        netHeroCollectionList = new Tov_NetHeroCollectionList();
        netHeroCollectionList.ResultEvent(ResultCollection);
        netHeroCollectionList.Request(Player.userKey);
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

    private void ResultCollection(bool success)
    {
        Tov_MainUI.Instance.HideIndicator();
        if (IsDestroyed)
        {
            return;
        }

        if (!success)
        {
            Tov_GameManager.Instance.NetErrorMessage(netHeroCollectionList!.ResultCode);
            return;
        }

        foreach (Tov_NetHeroCollectionList.UserGeneralBookData row in netHeroCollectionList!.resultInfo.UserGeneralBook)
        {
            if (Player.heroCollection.GetBookInfo(row.general_key) is { } book)
            {
                (book.index, book.isGetReward, book.isComplete) = (row.idx, row.reward > 0, true);
            }
        }

        SetProfileList();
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
