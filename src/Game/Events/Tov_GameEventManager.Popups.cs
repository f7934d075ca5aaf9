using Stagecraft;

namespace Hollin.TovRPG;

// Opening the events' popups: at a press, and one after the other at the first visit of the lobby.
public sealed partial class Tov_GameEventManager
{
    /// <summary>Whether the popup that was opened last has been closed. It stays false for one that has ended with its scene.</summary>
    [State]
    public bool popupClose = true;

    /// <summary>The event whose popup was opened last.</summary>
    [State]
    public EventType openEventType;

    private Tov_Event_Popup? openPopup;

    /// <summary>Tells when a new day has brought new stamps and goods for the open popup.</summary>
    private readonly Renewal renewal = new();

    /// <summary>
    /// Whether this run began with the tutorial. Then no popups open by themselves, even if the player leaves the tutorial at once.
    /// </summary>
    private bool beganInTutorial;

    public Tov_GameEventInfo? openEventInfo => gameEventList.GetValueOrDefault(openEventType);

    /// <summary>The number that <see cref="Tov_GameEventInfo.showDay"/> and <see cref="PreferenceKey.OfferHidden"/> keep.</summary>
    private int DayOfMonth => Stage.Clock.Now.Day;

    /// <param name="eventType">The event.</param>
    /// <param name="deep">The event's page.</param>
    /// <param name="isReturn">Whether the player comes back to that page. Otherwise page 0 gives way to one on which something waits.</param>
    public void OpenEventPopup(EventType eventType, int deep, bool isReturn = false)
    {
        if (gameEventList.GetValueOrDefault(eventType) is { } info)
        {
            WhenLoaded(() => Open(info.eventInfoData.templateName, eventType, deep, shop: null, isReturn));
        }
    }

    /// <summary>Opens the popup of one row of the event shops, at the page that the row names.</summary>
    public void OpenEventShopPopup(int shopId)
    {
        if (Tov_Data.Instance.GetEventShopData(shopId) is { } row)
        {
            WhenLoaded(() => Open(row.popup, EventType.Event_Shop, row.page, row));
        }
    }

    /// <summary>Remembers that the player has closed the open popup. It won't open by itself again in this run.</summary>
    public void ClosePopup()
    {
        popupClose = true;
        openEventInfo?.checkOnceDay = true;
    }

    /// <summary>Remembers that the player wants to see no more of the open popup today.</summary>
    /// <param name="check">Always true, and not used.</param>
    public void CheckShowDay(bool check)
    {
        ClosePopup();
        if (openEventInfo is { } info)
        {
            info.showDay = DayOfMonth;
            Stage.Preferences.Set(info.eventInfoData.name, info.showDay);
        }
    }

    /// <summary>Shows the day's popups, each when the one before has been closed, and then the banner of the pass.</summary>
    public IEnumerator<Wait> CheckOpenEvent()
    {
        // A purchase that was cut off may still be credited, and its offer is sold out then. Only the lobby looks for such purchases.
        Tov_LobbyUI? lobby = Lobby;
        Tov_PurchaseManager purchases = Tov_PurchaseManager.Instance;
        yield return Wait.Until(() => !lobby.Exists() || purchases.restoreEnd);
        if (lobby.Exists() && purchases.restorePurchaseData.Length > 0)
        {
            RequestEventList();
            yield return lobby.CheckEventPurchase();
        }

        if (!Tov_GameManager.Instance.showsDayPopups || beganInTutorial)
        {
            yield break;
        }

        foreach (Tov_GameEventInfo info in DayPopups())
        {
            bool followsAnother = !IsPopupClosed();

            // A popup must not cover what the player has opened meanwhile. It also waits while the lobby loads the events anew: the calendar would claim its
            // gift before the answer comes, and the answer, which doesn't know that yet, would offer the gift again.
            yield return Wait.Until(() => !lobby.Exists() || (IsPopupClosed() && !isLoading && Tov_MainUI.Instance.IsIdleInLobby));
            if (!lobby.Exists())
            {
                // The player has gone into a battle, perhaps even before the events were loaded. This is the mark that the popups of the day were shown.
                // Without it the next visit shows the others.
                isLoadShopData = false;
                yield break;
            }

            if (!info.checkOnceDay)
            {
                // Over the idle lobby a popup comes unexpected, so a press that was meant for the lobby mustn't hit it.
                if (!followsAnother)
                {
                    Stage.Input.TakeBySurprise();
                }

                OpenDayPopup(info.eventInfoData);
            }
        }

        yield return Wait.Until(IsPopupClosed);
        if (lobby.Exists() && EventRedMarks.PassWaits)
        {
            lobby.PassBanner();
        }

        bool IsPopupClosed() => popupClose || !openPopup.Exists();
    }

    /// <summary>
    /// The popups of the day: the notice if it has a text that hasn't opened by itself before, the calendar if it has a gift, and the first offer that the
    /// player can buy and pay. The event shop would come every day, but the table doesn't let it open by itself.
    /// </summary>
    private Tov_GameEventInfo[] DayPopups()
    {
        IEnumerable<Tov_GameEventInfo> openingAlone = gameEventList.Values.Where(static info => info.eventInfoData.active != 0);
        Tov_GameEventInfo[] active = [.. openingAlone.OrderBy(static info => info.eventInfoData.order)];
        Tov_GameEventInfo? offer = Array.Find(active, info =>
            info.IsOffer && Tov_UserInfo.Instance.eventShop.IsOnOffer(info.eventInfoData.shopid) && CanPay(info.eventInfoData.shopid));
        return Array.FindAll(active, info => info.showDay != DayOfMonth && HasNews(info));

        bool HasNews(Tov_GameEventInfo info) => (EventType)info.eventInfoData.type switch
        {
            EventType.Game_Event => EventRedMarks.FirstWaitingPage >= 0,
            EventType.Notice_Update => updateNotice.Length > 0 && updateNotice != Stage.Preferences.GetText(PreferenceKey.ShownNotice),
            EventType.Event_Shop => true,

            // An offer's popup has a box to check in place of the button that sets showDay, and it stores the day under a key of its own. Unlike the others, an
            // offer comes only once a day, however often the game is started.
            _ => info == offer
                && Stage.Preferences.GetInt(PreferenceKey.OfferShown) != DayOfMonth
                && Stage.Preferences.GetInt(PreferenceKey.OfferHidden(info.eventInfoData.shopid)) != DayOfMonth,
        };
    }

    /// <summary>Whether the pocket money is enough for any goods of an offer.</summary>
    private bool CanPay(int shopId)
    {
        DesktopPublisher publisher = Stage.Service<DesktopPublisher>();
        int[] goods = Tov_Data.Instance.GetEventShopData(shopId)?.gid ?? [];
        return Array.Exists(goods, id => Tov_Data.Instance.GetEventShopItem(id)?.pid is [var product, ..] && publisher.CanPay(product));
    }

    /// <summary>Fills a popup anew that is open at midnight. A purchase is finished first.</summary>
    protected override void OnUpdate()
    {
        if (renewal.IsDue && openPopup.Exists() && !EventShop.buyItem)
        {
            renewal.Restart();
            Tov_Event_Popup popup = openPopup;
            WhenLoaded(() =>
            {
                if (popup.Exists())
                {
                    popup.SetPopup();
                }
            });
        }
    }

    private void OpenDayPopup(GameEventInfo.Param row)
    {
        var type = (EventType)row.type;
        if (type == EventType.Notice_Update)
        {
            Stage.Preferences.Set(PreferenceKey.ShownNotice, updateNotice);
        }

        if (type >= EventType.Event_Shop_Popup_0)
        {
            Stage.Preferences.Set(PreferenceKey.OfferShown, DayOfMonth);
        }

        int page = type == EventType.Game_Event ? Math.Max(0, EventRedMarks.FirstWaitingPage) : 0;
        bool sellsSomething = type is not (EventType.Game_Event or EventType.Notice_Update);
        Open(row.templateName, type, page, shop: sellsSomething ? EventShop.GetShopData(row.shopid) : null);
    }

    private void Open(string template, EventType type, int page, EventShopData.Param? shop, bool isReturn = false)
    {
        popupClose = false;
        openEventType = type;
        renewal.Restart();
        openPopup = Popups.OpenEvent<Tov_Event_Popup>(template, popup =>
        {
            popup.eventInfo = openEventInfo;
            popup.deep = page;
            popup.isReturn = isReturn;
            popup.shopRow = shop;
            popup.actionClose = ClosePopup;

            // Only what opens by itself can be told to stay away.
            popup.actionCheckDayView = openEventInfo is { eventInfoData.active: not 0 } ? CheckShowDay : null;
        });
    }
}
