using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An offer: the goods of one row of the event shops, for players of certain levels and a limited number of times.</summary>
public sealed class Tov_EventPopup : Tov_Event_Popup
{
    /// <summary>What the popup presents. Every offer is an <see cref="EventShop"/>.</summary>
    public enum EventPopupType
    {
        EventShop = 0,
        EventMission = 1,
        NewUpdate = 2,
        NewHero = 3,
    }

    public EventPopupType eventPopupType;

    /// <summary>The row's three texts. The second one is reserved: no template has it.</summary>
    public Text? shopTitle, eventName, optionName;

    /// <summary>The texts of each of the goods.</summary>
    public Text[] cost = [], limitCount = [], levels = [], explanation = [];

    public GoodsDisplay[] contents = [];

    /// <summary>The buttons that buy the goods, and the pale ones that take their place while the goods can't be had.</summary>
    public Button[] purchseButton = [], soldout = [];

    /// <summary>
    /// Shows how long the goods are still sold. There is one countdown for the whole offer, since each offer sells only one thing. Of several goods the last
    /// one would decide what it shows.
    /// </summary>
    public Countdown? purchaseTerm;

    /// <summary>The text that takes the button's place when the sale is over.</summary>
    public Text? ended;

    /// <summary>
    /// The check mark of "not again today", and its two looks. An offer has it in place of <see cref="Tov_Event_Popup.dayViewButton"/>, so that the player can
    /// go on looking at the goods.
    /// </summary>
    public Picture? checkView;

    public Sprite checkOff, checkOn;

    /// <summary>The place of the goods that are being bought.</summary>
    [State]
    public int selectIndex;

    /// <summary>Whether "not again today" is checked.</summary>
    [State]
    public bool selectViewDay;

    public EventShopData.Param? shopData => shopRow;

    /// <summary>The ids of the goods.</summary>
    public int[] gid => shopData?.gid ?? [];

    /// <summary>The player's record of the goods that are being bought.</summary>
    public Tov_EventShopProduct? product => Products.GetProduct(gid[selectIndex]);

    /// <summary>The id of these goods at the first of the two stores, which is the one that the game uses.</summary>
    public string purchaseItemId => Goods(selectIndex)?.pid.FirstOrDefault() ?? "";

    private static Tov_EventShopInfo Products => Tov_UserInfo.Instance.eventShop;

    /// <summary>
    /// The preference that holds the day of the month on which "not again today" was checked. The first two keys are reserved, since every offer is an
    /// <see cref="EventPopupType.EventShop"/>.
    /// </summary>
    private string HiddenKey => eventPopupType switch
    {
        EventPopupType.NewHero => "new_hero_popup",
        EventPopupType.NewUpdate => "new_popup",
        _ => PreferenceKey.OfferHidden(shopData?.id ?? 0),
    };

    /// <summary>Shows the offer of another row. Reserved: nothing calls it, since openers set <see cref="Tov_Event_Popup.shopRow"/>.</summary>
    public void SetPopup(EventShopData.Param? row)
    {
        shopRow = row;
        SetPopup();
    }

    public override void SetPopup()
    {
        if (shopData is not { } row)
        {
            return;
        }

        shopTitle?.Value = Tov_Language.STR_Data(row.title);
        eventName?.Value = Tov_Language.STR_Data(row.name);
        optionName?.Value = Tov_Language.STR_Data(row.option);
        purchaseTerm?.Stop();
        selectViewDay = Stage.Preferences.GetInt(HiddenKey) == Stage.Clock.Now.Day;
        checkView?.Sprite = selectViewDay ? checkOn : checkOff;
        for (int slot = 0; slot < purchseButton.Length; slot++)
        {
            ShowGoods(slot);
        }
    }

    /// <summary>Asks whether to buy, or says why the goods can't be had.</summary>
    public void OnPurchase(int itemId)
    {
        selectIndex = Array.IndexOf(gid, itemId);
        bool isLeft = product is { IsSoldOut: false };
        EventShopItem.Param? goods = Goods(selectIndex);
        if (!isLeft || goods == null)
        {
            Popups.Message(Tov_Language.STR(MessageKey.SoldOut));
        }
        else if (!Tov_EventShopInfo.FitsLevel(goods))
        {
            Tov_EventShopInfo.TellLevels(goods);
        }
        else
        {
            Popups.Open<Tov_Popup_EventPurcahse>(Tov_PopupType.Popup_EventPurchase, popup =>
            {
                popup.title = Tov_Language.STR_Data(goods.name);
                popup.cost = Price(goods);
                popup.actionOk = PurchaseItem;
            });
        }
    }

    /// <summary>Buys the goods, after the player has agreed.</summary>
    public void PurchaseItem()
    {
        Tov_PurchaseManager.Instance.actionPurchaseFinished = PurchaseComplete;
        Tov_PurchaseManager.Instance.PurchaseEventGoods(purchaseItemId);
    }

    /// <summary>Counts a purchase, and shows what is left.</summary>
    public void PurchaseComplete()
    {
        Products.CountPurchase(gid[selectIndex]);
        Tov_LobbyUI.InstanceOrNone?.ShowEventMarks();
        if (!IsDestroyed)
        {
            ShowGoods(selectIndex);
        }
    }

    /// <summary>Checks or unchecks "not again today".</summary>
    public void CheckView()
    {
        selectViewDay = !selectViewDay;
        Stage.Preferences.Set(HiddenKey, selectViewDay ? Stage.Clock.Now.Day : 0);
        checkView?.Sprite = selectViewDay ? checkOn : checkOff;
    }

    /// <summary>Opens the terms of purchase.</summary>
    public void ViewPolish() => Tov_MainUI.Instance.ViewPurchaseTerms();

    /// <summary>Opens the odds of the boxes.</summary>
    public void ViewChance() => Tov_MainUI.Instance.ViewChance();

    /// <summary>Reserved: nothing calls it, since the back key closes the web page.</summary>
    public void CloseWebView() => Tov_MainUI.Instance.CloseWebView();

    /// <summary>Reserved: nothing calls it, since the button that closes the popup is bound by its base class.</summary>
    public void ClosePopup() => Close();

    protected override void OnCreated()
    {
        base.OnCreated();

        // A pale button does the same as the green one, since OnPurchase says why the goods can't be had.
        foreach ((int slot, Button button) in purchseButton.Index().Concat(soldout.Index()))
        {
            button.Click.Add(() => OnPurchase(gid[slot]));
        }
    }

    private static string Price(EventShopItem.Param goods) => Tov_Language.STR("currency", Format.Number(goods.cost));

    private EventShopItem.Param? Goods(int slot) => Tov_Data.Instance.GetEventShopItem(gid.ElementAtOrDefault(slot));

    /// <summary>Shows one of the goods: what it holds, its price, how many are left, and whether the player can have it.</summary>
    private void ShowGoods(int slot)
    {
        Tov_EventShopProduct? state = Products.GetProduct(gid.ElementAtOrDefault(slot));
        if (state == null || Goods(slot) is not { } goods)
        {
            purchseButton[slot].Node.SetActive(false);
            soldout[slot].Node.SetActive(false);
            return;
        }

        bool isOffered = !state.IsSoldOut && Tov_EventShopInfo.FitsLevel(goods);
        purchseButton[slot].Node.SetActive(isOffered);
        soldout[slot].Node.SetActive(!isOffered);
        string whyNot = state.IsSoldOut ? "Text_event_sold_out" : "Text_event_other_level";
        soldout[slot].Node.GetBelow<Text>()?.Value = Tov_Language.STR_UI(whyNot);

        contents[slot].Show(goods);
        cost[slot].Value = Price(goods);
        explanation[slot].Value = Tov_Language.STR_Data(goods.explain);

        // The green button shows the price. The pale one says why the goods can't be had, so the price stands beside the levels then.
        string level = Tov_EventShopInfo.Levels(goods);
        levels[slot].Value = isOffered ? level : $"{level} · {Price(goods)}";

        Text? stock = limitCount.ElementAtOrDefault(slot);
        int left = Math.Max(0, state.limitCount - state.buyCount);
        stock?.Node.SetActive(isOffered);
        stock?.Value = Tov_Language.STR("value_Shop_purchase_limit", Format.Number(left));
        ShowSaleEnd(slot, goods, stock);
    }

    /// <summary>Shows until when the goods are sold. After that they have neither a button nor a stock.</summary>
    private void ShowSaleEnd(int slot, EventShopItem.Param goods, Text? stock)
    {
        if (Tov_EventShopInfo.HasEnded(goods))
        {
            purchseButton[slot].Node.SetActive(false);
            soldout[slot].Node.SetActive(false);
            stock?.Value = "";
            purchaseTerm?.Stop();
            ended?.Value = Tov_Language.STR("value_event_end");
        }
        else if (Tov_EventShopInfo.SaleEnd(goods) is { } end)
        {
            purchaseTerm?.Run(end, static time => Tov_Language.STR("value_Shop_purchase_term", time), () => ShowGoods(slot));
        }
    }
}

public static partial class PreferenceKey
{
    /// <summary>The day of the month on which an offer has last opened by itself.</summary>
    public const string OfferShown = "event_popup_shown";

    /// <summary>The day of the month on which the player has checked "not again today" for an offer.</summary>
    public static string OfferHidden(int shopId) => $"event_popup_{shopId}";
}
