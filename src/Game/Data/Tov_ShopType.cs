namespace Hollin.TovRPG;

/// <summary>
/// The tabs of the shop. The number is also the sheet of the tab's table and the type that requests send, but the event shop has a table and requests of its
/// own.
/// </summary>
public enum Tov_ShopType
{
    GoldShop,
    GemShop,
    ItemShop,
    Gotcha,
    EventShop,
}
