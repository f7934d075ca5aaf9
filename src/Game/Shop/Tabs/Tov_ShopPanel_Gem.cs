using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The tab that sells gems through the store.</summary>
public sealed class Tov_ShopPanel_Gem : ShopGoodsPanel
{
    /// <summary>The price list that the cards show. The purchase manager replaces its list when the prices change.</summary>
    private Dictionary<string, string>? shownPrices;

    private static Tov_PurchaseManager Purchases => Tov_PurchaseManager.Instance;

    public override void SetShopItem()
    {
        ShowPrices();
        if (Purchases.priceList == null)
        {
            this.Ask(new Tov_NetCashShopList(), show: static answer => Purchases.LoadPrice(answer.shop_list));
        }
    }

    public override void Purchase(int index) => Confirm(index, PriceOf(Rows[index]));

    /// <summary>Buys the selected gems, after <see cref="ShopGoodsPanel.Confirm"/> has selected them and the player has agreed.</summary>
    public override void PurchaseItem()
    {
        Purchases.actionPurchaseFinished = EndBuyItem;

        // The server counts the goods of the cash shop from 1.
        Purchases.PurchaseItem(ProductId(Rows[selectIndex]), tid: selectIndex + 1);
    }

    /// <summary>Runs when the server has credited the purchase.</summary>
    public void EndBuyItem()
    {
        ShopData.Param row = Rows[selectIndex];
        Flourish.ToMailbox(SelectedPicture, (Tov_Property)row.itemid, row.count + row.bonus);
    }

    /// <summary>Opens the terms of purchase.</summary>
    public void OnPublish() => Tov_MainUI.Instance.ViewPurchaseTerms();

    /// <summary>Closes the page with the terms. Reserved: nothing calls it, since the page has a button of its own.</summary>
    public void CloseWebView() => Tov_MainUI.Instance.CloseWebView();

    /// <summary>Shows the prices again when they have changed: first they are the server's plain numbers, and then the store's texts with a currency.</summary>
    protected override void OnUpdate()
    {
        if (shownPrices != Purchases.priceList)
        {
            ShowPrices();
        }
    }

    /// <summary>The goods' id at the first of the two stores, which is the one that the game uses.</summary>
    private static string ProductId(ShopData.Param row) => row.pid[0];

    private static string PriceOf(ShopData.Param row) => Purchases.GetPrice(ProductId(row));

    private void ShowPrices()
    {
        shownPrices = Purchases.priceList;
        ShowCards<Tov_GemShopItem>(shopItems, static (card, row) => card.SetItem(row, PriceOf(row)));
    }
}
