namespace Hollin.TovRPG;

/// <summary>
/// The goods of the event shop that cost real money, with the two passes and the tour: a row of stops with offers, of which each opens the next.
/// </summary>
public sealed class Tov_EventShopManager
{
    /// <summary>The rows of the event shops.</summary>
    public List<EventShopData.Param> shopDataList = [];

    /// <summary>The goods as the server offers them.</summary>
    public Tov_NetCashShopList.ShopData[] NetShopDatas = [];

    // What the server said last about the two passes and the tour.
    public Tov_NetCashEventShopList.AttendPass? attendPassData;

    public Tov_NetCashEventShopList.LevelPass? levelPassData;

    /// <summary>The tour.</summary>
    public Tov_NetCashEventShopList.ContinueBonus? continueBonusData;

    /// <summary>
    /// Runs each time that everything has been loaded. There is one such action at a time: the load of all events sets its own, and so does the tour's window
    /// when it opens.
    /// </summary>
    public Action? actionEndLoadData;

    /// <summary>Whether a purchase is under way, from <see cref="BuyItem"/> until the shop has been loaded anew.</summary>
    public bool buyItem;

    /// <summary>The goods that are being bought, or were bought last.</summary>
    public Tov_NetCashShopList.ShopData? buyData;

    private static Tov_GameEventManager Events => Tov_GameEventManager.Instance;

    /// <summary>The goods with an id as the server offers them.</summary>
    public Tov_NetCashShopList.ShopData? GetNetShopData(int id) => Array.Find(NetShopDatas, data => data.tid == id);

    /// <summary>The row of the event shops with an id.</summary>
    public EventShopData.Param? GetShopData(int shopId) => shopDataList.Find(data => data.id == shopId);

    /// <summary>Loads what the server offers, and then the passes and the tour. Only after a purchase does the player have to wait for it.</summary>
    public void LoadShopData()
    {
        shopDataList = Tov_Data.Instance.GetEventShopData();
        Events.Ask(new Tov_NetCashShopList(), apply: ResultShopDataList, failed: FailLoad, busy: buyItem, quiet: true);
    }

    public void RequestPassEventList() =>
        Events.Ask(new Tov_NetCashEventShopList(), apply: ResultPassEventList, failed: FailLoad, busy: buyItem, quiet: true);

    /// <summary>Buys goods in the store, unless another purchase is under way.</summary>
    public void BuyItem(Tov_NetCashShopList.ShopData data)
    {
        if (buyItem)
        {
            return;
        }

        buyItem = true;
        buyData = data;
        Tov_PurchaseManager purchases = Tov_PurchaseManager.Instance;
        purchases.actionPurchaseFinished = EndBuyItem;
        purchases.actionPurchaseFailed = () => buyItem = false;
        purchases.PurchaseItem(data.google_pid, data.tid);
    }

    /// <summary>Counts a purchase and then loads the shop anew. It is counted first, so that it can't be repeated even if the load fails.</summary>
    public void EndBuyItem()
    {
        if (buyData is { } bought)
        {
            bought.buy_cnt++;
            Tov_UserInfo.Instance.eventShop.CountPurchase(bought.tid);
            Tov_LobbyUI.InstanceOrNone?.ShowEventMarks();
        }

        LoadShopData();
    }

    private void ResultShopDataList(Tov_NetCashShopList.ResultInfo answer)
    {
        NetShopDatas = answer.shop_list;
        Tov_PurchaseManager.Instance.LoadPrice(NetShopDatas);
        RequestPassEventList();
    }

    private void ResultPassEventList(Tov_NetCashEventShopList.ResultInfo answer)
    {
        attendPassData = answer.attend_pass;
        levelPassData = answer.level_pass;
        continueBonusData = answer.continue_bonus;
        buyItem = false;
        Tov_LobbyUI.InstanceOrNone?.ShowEventMarks();
        actionEndLoadData?.Invoke();
    }

    private void FailLoad(int code)
    {
        buyItem = false;
        Events.FailLoad(code);
    }
}
