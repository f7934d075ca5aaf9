using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A banner of the lobby for something in the event shop.</summary>
public sealed class Tov_Event_Banner : Component
{
    public Text title;
    public Text? info;
    public int shopId;

    public void SetBanner()
    {
        if (Tov_Data.Instance.GetEventShopData(shopId) is not { } row)
        {
            return;
        }

        title.Value = Tov_Language.STR_Data(row.title);
        if (info != null)
        {
            info.Value = Tov_Language.STR_Data(row.option);
        }
    }

    public void OnClickBanner()
    {
        if (Tov_Data.Instance.GetEventShopData(shopId) is { } row)
        {
            Tov_GameEventManager.Instance.OpenEventShopPopup(row.popup, shopId, Tov_GameEventManager.EventType.Event_Shop);
        }
    }
}
