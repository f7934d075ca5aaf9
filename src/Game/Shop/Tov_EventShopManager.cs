namespace Hollin.TovRPG;

/// <summary>The goods of the event shop that cost real money, and the passes.</summary>
public sealed class Tov_EventShopManager
{
    public List<EventShopData.Param> shopDataList = [];

    /// <summary>The goods as the server offers them.</summary>
    public Tov_NetCashShopList.ShopData[] NetShopDatas = [];

    public Tov_NetCashEventShopList.AttendPass? attendPassData;
    public Tov_NetCashEventShopList.LevelPass? levelPassData;
    public Tov_NetCashEventShopList.ContinueBonus? continueBonusData;

    /// <summary>Called when everything has come.</summary>
    public Action? actionEndLoadData;

    /// <summary>A purchase is under way.</summary>
    public bool buyItem;

    public Tov_NetCashShopList.ShopData? buyData;

    public Tov_NetCashShopList.ShopData? GetNetShopData(int id) => Array.Find(NetShopDatas, data => data.tid == id);

    public EventShopData.Param? GetShopData(int shopId) => shopDataList.Find(data => data.id == shopId);
}
