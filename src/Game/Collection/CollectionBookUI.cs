using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The menu of a collection: tabs above a list of all there is to collect, and beside it the selected entry with its reward.</summary>
public abstract class CollectionBookUI : Tov_MenuUI
{
    public CellList colllectionItems;
    public TabGroup tapImage;

    /// <summary>Says how many rewards are waiting.</summary>
    public Text rewardCount;

    /// <summary>Whether the menu still waits for the server's list of what is collected.</summary>
    [State]
    public bool loadCollection;

    /// <summary>The entries of the open tab, in the order of the list.</summary>
    private Tov_BookInfo[] listed = [];

    /// <summary>The number of rewards that are waiting.</summary>
    public int count => Book.WaitingRewards;

    /// <summary>The place of the selected entry in the list, or -1.</summary>
    public int curSelectItem => colllectionItems.SelectedIndex;

    protected static Tov_UserInfo Player => Tov_UserInfo.Instance;

    protected int TabIndex => tapImage.Selected;

    protected abstract Tov_CollectionBookManager Book { get; }

    protected abstract BookPage Page { get; }

    private Tov_BookInfo? Selected => listed.ElementAtOrDefault(curSelectItem);

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        loadCollection = true;
        tapImage.Select(0);
        tapImage.Changed = ChangeTap;
        Page.Node.SetActive(false);
        RequestCollectionList();
    }

    /// <summary>Opens a tab, after a press on it or for an entry that stands there.</summary>
    public void ChangeTap(int index)
    {
        // Changed only runs when the player presses a tab, so this doesn't call the method again.
        tapImage.Select(index);
        SetCollectionList();
    }

    /// <summary>Lists the entries of the tab and selects the first.</summary>
    public void SetCollectionList()
    {
        listed = [.. Book.collections.Where(IsOnTab)];
        colllectionItems.Show(listed, static (BookCell cell, Tov_BookInfo entry) => cell.SetItem(entry), ShowEntry);
        SelectAt(0);
    }

    /// <summary>Claims the selected entry's reward and leads to the next entry with one, or says why there is none to claim.</summary>
    public void GetReward()
    {
        if (Selected is not { } entry)
        {
            return;
        }

        if (entry.State == BookState.Waiting)
        {
            ShowNextReward();
        }
        else
        {
            bool isClaimed = entry.State == BookState.Claimed;
            Popups.Toast(Tov_Language.STR(isClaimed ? MessageKey.RewardAlreadyCollected : MessageKey.NotInCollection));
        }
    }

    /// <summary>
    /// Claims the selected entry's reward if it waits, and leads to the next entry with one. If the tab has no other, it leads to another tab that has.
    /// Without any it says so.
    /// </summary>
    public void ShowNextReward()
    {
        Tov_BookInfo? selected = Selected;
        Tov_BookInfo? justClaimed = selected?.State == BookState.Waiting ? selected : null;
        if (justClaimed != null)
        {
            Page.RewardFX();
            RequestCollectionReward(justClaimed);
        }

        if (Book.collections.Find(IsNext) is not { } first)
        {
            // While the list is loading, nobody knows yet whether there are any.
            if (justClaimed == null && !loadCollection)
            {
                Popups.Refuse(Tov_Language.STR("value_menu_collection_no_reward"));
            }

            return;
        }

        if (!Array.Exists(listed, IsNext))
        {
            ChangeTap(TabOf(first));
            SelectAt(Array.IndexOf(listed, first));
            return;
        }

        int below = Array.FindIndex(listed, curSelectItem + 1, IsNext);
        SelectAt(below >= 0 ? below : Array.FindIndex(listed, IsNext));

        // The claimed reward still counts as waiting until the server has answered.
        bool IsNext(Tov_BookInfo entry) => entry != justClaimed && entry.State == BookState.Waiting;
    }

    /// <summary>Opens the mailbox over the collection, since the rewards go there.</summary>
    public void OnBtnMailBox() => Tov_MainUI.Instance.OpenSentGifts();

    public override void HideMenu()
    {
        base.HideMenu();
        RemoveList();
    }

    /// <summary>Empties the list, whose many cells aren't needed while the menu is closed.</summary>
    public void RemoveList()
    {
        listed = [];
        colllectionItems.Clear();
    }

    /// <summary>Asks which entries are collected, through <see cref="AskList"/>.</summary>
    protected abstract void RequestCollectionList();

    /// <summary>Claims a reward, through <see cref="AskReward"/>.</summary>
    protected abstract void RequestCollectionReward(Tov_BookInfo entry);

    /// <summary>Whether the open tab lists an entry.</summary>
    protected abstract bool IsOnTab(Tov_BookInfo entry);

    /// <summary>The number of the first tab that lists an entry.</summary>
    protected abstract int TabOf(Tov_BookInfo entry);

    protected virtual void ShowEntry(Tov_BookInfo entry)
    {
        Page.Node.SetActive(true);
        Page.Show(entry);
    }

    /// <summary>Selects the entry at a place and scrolls to it. Past either end the list begins again.</summary>
    protected void SelectAt(int place)
    {
        if (listed.Length > 0)
        {
            colllectionItems.Select((place + listed.Length) % listed.Length);
            colllectionItems.ScrollTo(curSelectItem);
            ShowEntry(listed[curSelectItem]);
        }
    }

    /// <summary>Asks the server for the collected entries and then lists all. Without an answer they are listed as the client knows them.</summary>
    protected void AskList<TAnswer>(Tov_NetRequest<TAnswer> request, Action<TAnswer> merge)
        where TAnswer : class, new() => this.Ask(request, apply: merge, show: _ => ResultCollectionList(), failed: _ => ResultCollectionList());

    protected void AskReward<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> request, Tov_BookInfo entry)
        where TBody : class, new()
        where TAnswer : class, new() => this.Ask(
            request,
            apply: _ => entry.isGetReward = true,
            show: _ => ResultCollectionReward(entry),
            known: new()
            {
                [Tov_NetErrorCode.ALREADY_REWARD] = () =>
                {
                    // The server has sent the reward before, and its answer was lost.
                    entry.isGetReward = true;
                    Popups.Toast(Tov_Language.STR(MessageKey.RewardAlreadyCollected));
                    ShowClaimed(entry);
                },
            });

    private void ResultCollectionList()
    {
        loadCollection = false;
        ShowCount();
        SetCollectionList();
    }

    private void ResultCollectionReward(Tov_BookInfo entry)
    {
        Popups.Toast(Tov_Language.STR(MessageKey.RewardIsInMailbox));
        Flourish.ToMailbox(Page.reward.rewardIcon.Node, (Tov_Property)entry.rewardType, entry.rewardCount, SoundId.Sell);
        ShowClaimed(entry);
    }

    private void ShowClaimed(Tov_BookInfo entry)
    {
        colllectionItems.Cells<BookCell>().FirstOrDefault(cell => cell.bookInfo == entry)?.RewardGet();

        // By now the player may have selected another entry, which the page then shows.
        Page.SetReward(Selected ?? entry);
        ShowCount();
    }

    private void ShowCount() => rewardCount.Value = Tov_Language.STR("value_menu_collection_needCount", Format.Number(count));
}
