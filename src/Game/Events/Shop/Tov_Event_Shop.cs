using Stagecraft;
using static Hollin.TovRPG.Tov_EventShopWindow;

namespace Hollin.TovRPG;

/// <summary>A popup that sells event goods, with the ways to the odds and to the terms of purchase.</summary>
public abstract class EventSalePopup : Tov_Event_Popup
{
    public void OnGotchaGuide() => Tov_Popup_GotchaGuide.OpenAtBoxes();

    /// <summary>Opens the terms of purchase.</summary>
    public void OnPublish() => Tov_MainUI.Instance.ViewPurchaseTerms();

    /// <summary>Reserved: nothing calls it, since the back key closes the web page.</summary>
    public void CloseWebView() => Tov_MainUI.Instance.CloseWebView();
}

/// <summary>
/// The event shop: a window each for the packages, the passes and the tour. The tour's window is called "Continue". At each stop of the tour an encore can be
/// claimed once something was bought there.
/// </summary>
public sealed class Tov_Event_Shop : EventSalePopup
{
    /// <summary>The windows in the order of <see cref="PageType"/>.</summary>
    public Tov_EventShopWindow[] windows = [];

    public TabGroup tabs;

    /// <summary>The window before, which nothing reads, and the open one.</summary>
    [State]
    public PageType prePageType = PageType.None, curPageType = PageType.None;

    public Tov_EventShopWindow? curPage => windows.ElementAtOrDefault((int)curPageType);

    public List<EventShopData.Param> shopData => Tov_GameEventManager.Instance.EventShop.shopDataList;

    public override void SetPopup()
    {
        foreach (Tov_EventShopWindow window in windows)
        {
            window.Node.SetActive(false);
            window.eventShopUI = this;
            window.InitPanel();
        }

        tabs.Changed = ChangeTab;
        ShowMarks();

        // At midnight the shop is filled anew, and then it stays where it is.
        bool hasJustOpened = curPageType == PageType.None;
        bool isWindowChosen = isReturn || deep != 0 || shopRow != null;
        ChangeTab(hasJustOpened && !isWindowChosen ? tabs.OnlyMarked ?? 0 : deep);
        base.SetPopup();
    }

    public void ChangeTab(int tab)
    {
        curPage?.Close();
        prePageType = curPageType;
        curPageType = (PageType)tab;
        deep = tab;

        // This only shows the tab as chosen, and doesn't call this method again.
        tabs.Select(tab);
        curPage?.Open();
    }

    /// <summary>Marks the tabs behind which a gift waits, and the tab of each pass.</summary>
    public void ShowMarks()
    {
        TabGroup passes = windows[(int)PageType.Pass].tabs!;
        passes.SetMark(0, EventRedMarks.PassWaits);
        passes.SetMark(1, EventRedMarks.LevelPassWaits);
        tabs.SetMark((int)PageType.Pass, EventRedMarks.AnyPassWaits);
        tabs.SetMark((int)PageType.Continue, EventRedMarks.EncoreWaits);
    }

    /// <summary>Opens the mailbox, which lies below all popups. When it is closed, the shop comes back with the same window.</summary>
    public void OnMailBox()
    {
        int window = deep;
        Close();
        Tov_MainUI.Instance.OpenSentGifts(
            back: () => Tov_GameEventManager.Instance.OpenEventPopup(Tov_GameEventManager.EventType.Event_Shop, window, isReturn: true));
    }
}

/// <summary>The goods of a single row of the event shops.</summary>
public sealed class Tov_Event_Shop_Popup : EventSalePopup
{
    public Tov_EventShop_GoodsInfo[] goodsInfos = [];
    public Text title;

    public EventShopData.Param? shopData => shopRow;

    public override void SetPopup()
    {
        title.Value = Tov_Language.STR_Data(shopData?.title ?? "");
        Tov_EventShop_GoodsInfo.ShowAll(goodsInfos, Tov_EventShopPage.GoodsOf(shopData));
        base.SetPopup();
    }
}
