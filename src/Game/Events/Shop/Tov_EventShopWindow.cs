using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A window of the event shop, with a page for each of its rows.</summary>
public class Tov_EventShopWindow : Tov_PageUI
{
    /// <summary>The shop's windows, in the order of its tabs. The pages within a window have plain numbers.</summary>
    public enum PageType
    {
        None = -1,
        package = 0,
        Pass = 1,

        /// <summary>The tour: several stops with packages, one after the other.</summary>
        Continue = 2,
    }

    public Tov_EventShopPage[] pages = [];

    /// <summary>The tabs of the pages. A window with one page has none.</summary>
    public TabGroup? tabs;

    /// <summary>The rows of the event shops that the pages show.</summary>
    public int[] shopId = [];

    /// <summary>The number of the page that opens first, unless the popup was opened for another one or a single other one is marked.</summary>
    public int deep;

    [State]
    public Tov_Event_Shop eventShopUI;

    /// <summary>The numbers of the page before, which nothing reads, and of the open one.</summary>
    [State]
    public int prePageType = -1, curPageType = -1;

    public Tov_EventShopPage? curPage => pages.ElementAtOrDefault(curPageType);

    public override void InitPanel()
    {
        tabs?.Changed = ChangeTab;
        foreach ((Tov_EventShopPage page, int id) in pages.Zip(shopId))
        {
            page.Node.SetActive(false);
            page.eventShopWindow = this;
            page.shopData = eventShopUI.shopData.Find(row => row.id == id);
            page.InitPanel();
        }
    }

    public override void Open()
    {
        base.Open();

        // The popup may have been opened by the banner of one of these pages, or it may have been open at midnight.
        int askedPage = Array.IndexOf(shopId, eventShopUI.shopRow?.id ?? -1);
        ChangeTab(askedPage >= 0 ? askedPage : tabs?.OnlyMarked ?? deep);
    }

    public override void Close()
    {
        curPage?.Close();
        base.Close();
    }

    public void ChangeTab(int tab)
    {
        curPage?.Close();
        prePageType = curPageType;
        curPageType = tab;

        // When the popup is filled anew at midnight, it opens here again.
        eventShopUI.shopRow = curPage?.shopData;

        // This only shows the tab as chosen, and doesn't call this method again.
        tabs?.Select(tab);
        curPage?.Open();
    }
}

/// <summary>A page of the event shop: the goods of one row.</summary>
public abstract class Tov_EventShopPage : Tov_PageUI
{
    public Tov_EventShop_GoodsInfo[] goodsInfos = [];

    [State]
    public Tov_EventShopWindow eventShopWindow;

    [State]
    public EventShopData.Param? shopData;

    [State]
    public List<EventShopItem.Param> shopItemData = [];

    protected static Tov_EventShopManager Shop => Tov_GameEventManager.Instance.EventShop;

    /// <summary>The goods of a row of the event shops, without those that the table doesn't know.</summary>
    public static List<EventShopItem.Param> GoodsOf(EventShopData.Param? row) =>
        [.. (row?.gid ?? []).Select(Tov_Data.Instance.GetEventShopItem).OfType<EventShopItem.Param>()];

    public override void InitPanel() => shopItemData = GoodsOf(shopData);
}

/// <summary>A page of plain goods.</summary>
public sealed class Tov_EventShop_Single : Tov_EventShopPage
{
    public override void Open()
    {
        base.Open();
        Tov_EventShop_GoodsInfo.ShowAll(goodsInfos, shopItemData);
    }
}
