using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The card of one of the event shop's goods, with the button that buys it.</summary>
public sealed class Tov_EventShop_GoodsInfo : Component
{
    public Text goodsName, goodsPrice;
    public Text? goodsInfo, goodsLimit;
    public GoodsDisplay? contents;

    /// <summary>Covers the button if the goods aren't for the player's level. It shows the price too, and says for which levels they are.</summary>
    public Node closed;
    public Text levels;

    /// <summary>The text that says why the goods can't be had. It lies behind the button, and shows once that is hidden.</summary>
    public Text? gone;

    /// <summary>The button, which shows while the goods can be had.</summary>
    public Node btnOn;

    /// <summary>Whether the goods cost nothing. A press then only runs <see cref="actionFree"/>.</summary>
    public bool freeItem;

    /// <summary>The goods' id, and how often a player can buy them.</summary>
    [State]
    public int id, limit;

    /// <summary>Runs after a purchase, and gets the number of times that the goods have been bought by now.</summary>
    [State]
    public Action<int>? actionBuy;

    /// <summary>Runs when free goods are pressed.</summary>
    [State]
    public Action? actionFree;

    private static Tov_EventShopManager Shop => Tov_GameEventManager.Instance.EventShop;

    /// <summary>Fills the cards in order. A card is hidden when it has no goods, or the server doesn't sell them.</summary>
    public static void ShowAll(Tov_EventShop_GoodsInfo[] cards, List<EventShopItem.Param> goods)
    {
        foreach ((int i, Tov_EventShop_GoodsInfo card) in cards.Index())
        {
            Tov_NetCashShopList.ShopData? sale = i < goods.Count ? Shop.GetNetShopData(goods[i].id) : null;
            card.Node.SetActive(sale != null);
            if (sale != null)
            {
                card.SetGoodsInfo(goods[i], sale.buy_cnt, enable: sale.buy_cnt < sale.limit_cnt);
            }
        }
    }

    /// <param name="shopItem">The goods.</param>
    /// <param name="count">How often the player has bought them.</param>
    /// <param name="enable">Whether the player can have them now.</param>
    public void SetGoodsInfo(EventShopItem.Param shopItem, int count, bool enable)
    {
        id = shopItem.id;
        limit = shopItem.limit;
        goodsName.Value = Tov_Language.STR_Data(shopItem.name);
        goodsInfo?.Value = Tov_Language.STR_Data(shopItem.explain);
        contents?.Show(shopItem);
        closed.SetActive(!freeItem && !Tov_EventShopInfo.FitsLevel(shopItem));
        ShowStock(count, enable);
        if (!freeItem)
        {
            goodsPrice.Value = Tov_PurchaseManager.Instance.GetPrice(shopItem.pid.FirstOrDefault() ?? "");
            levels.Value = $"<size=20>{goodsPrice.Value}</size>\n{Tov_EventShopInfo.Levels(shopItem)}";
        }
    }

    /// <summary>Shows what is left after a purchase.</summary>
    /// <param name="count">How often the player has now bought the goods.</param>
    public void SetLimit(int count)
    {
        if (!IsDestroyed)
        {
            ShowStock(count, count < limit);
            actionBuy?.Invoke(count);
        }
    }

    public void OnPress()
    {
        if (freeItem)
        {
            actionFree?.Invoke();
        }
        else
        {
            BuyItem();
        }
    }

    /// <summary>
    /// Asks whether to buy the goods if the player's level allows it. That is checked here, before anything is paid, since the server accepts every receipt.
    /// </summary>
    public void BuyItem()
    {
        if (Shop.buyItem || Tov_Data.Instance.GetEventShopItem(id) is not { } row)
        {
            return;
        }

        if (Tov_EventShopInfo.FitsLevel(row))
        {
            Popups.Open<Tov_Popup_GoodsInfo>(popup =>
            {
                popup.shopData = row;
                popup.actionOk = BuyOK;
            });
        }
        else
        {
            Tov_EventShopInfo.TellLevels(row);
        }
    }

    /// <summary>Buys the goods after the player has agreed.</summary>
    public void BuyOK()
    {
        if (!Shop.buyItem && Shop.GetNetShopData(id) is { } sale)
        {
            Tov_PurchaseManager.Instance.actionPurchaseFinishedCount = SetLimit;
            Shop.BuyItem(sale);
        }
    }

    private void ShowStock(int count, bool enable)
    {
        goodsLimit?.Value = Tov_Language.STR("value_Shop_purchase_limit_account", Format.Fraction(Math.Max(0, limit - count), limit));
        btnOn.SetActive(enable);
    }
}
