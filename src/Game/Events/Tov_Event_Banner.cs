using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A banner that stands in the lobby's template and leads to something in the event shop.</summary>
public sealed class Tov_Event_Banner : Component
{
    public Text title;
    public Text? info;

    /// <summary>The row of the event shops to which the banner leads. The template names one of the right type.</summary>
    public int shopId;

    /// <summary>
    /// Changes <see cref="shopId"/> to the row of its type that the player can use now. Returns false if there is none, because no offer fits or the festival
    /// is over.
    /// </summary>
    public bool ChooseCurrent()
    {
        if (Tov_Data.Instance.GetEventShopData(shopId) is not { } row)
        {
            return false;
        }

        // A row without goods leads to a page of the calendar. Only the festival's page ends.
        if (Tov_EventShopPage.GoodsOf(row).Count == 0)
        {
            return !Tov_GameEventManager.Instance.HasEnded(row);
        }

        List<EventShopData.Param> rows = Tov_Data.Instance.GetEventShopDataType(row.type);
        EventShopData.Param? current = rows.Find(static other => Tov_UserInfo.Instance.eventShop.IsOnOffer(other.id));
        shopId = current?.id ?? shopId;
        return current != null;
    }

    public void SetBanner()
    {
        if (Tov_Data.Instance.GetEventShopData(shopId) is not { } row)
        {
            return;
        }

        title.Value = Tov_Language.STR_Data(row.title);
        info?.Value = Tov_Language.STR_Data(row.option);
    }

    public void OnClickBanner() => Tov_GameEventManager.Instance.OpenEventShopPopup(shopId);
}
