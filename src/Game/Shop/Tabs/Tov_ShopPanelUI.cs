using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The panel of one tab of the shop.</summary>
public abstract class Tov_ShopPanelUI : Component
{
    public Tov_ShopType shopType;

    [State]
    public Tov_ShopMenuUI mainMenu;

    protected static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>The tab's goods, in the order in which they show.</summary>
    protected ShopData.Param[] Rows => Tov_Data.Instance.GetShopData((int)shopType);

    /// <summary>Shows the tab's goods. It runs whenever the tab is shown.</summary>
    public abstract void SetShopItem();

    /// <summary>Acts on a press on the price of a row.</summary>
    public virtual void Purchase(int index)
    {
    }

    /// <summary>Shows what the server has sold, after the tab has asked the menu to buy it.</summary>
    public virtual void PurchaseResult(Tov_NetShopBuyItem.ResultInfo answer)
    {
    }

    /// <summary>Acts on the back key. Returns true if the tab has used it for something of its own.</summary>
    public virtual bool BackButton() => false;

    /// <summary>Shows the tab's goods as cards. A press on a card's price calls <see cref="Purchase"/>.</summary>
    protected void ShowCards<TCard>(CellList list, Action<TCard, ShopData.Param> fill)
        where TCard : ShopCard => list.Show(Rows.Index(), (TCard card, (int Index, ShopData.Param Row) goods) =>
        {
            card.Pressed = () => Purchase(goods.Index);

            // Tours find the card by this name.
            card.Node.Name = $"{shopType}{goods.Index}";
            fill(card, goods.Row);
        });
}

/// <summary>A tab that sells gold, gems or items. It asks the player before each purchase.</summary>
public abstract class ShopGoodsPanel : Tov_ShopPanelUI
{
    public CellList shopItems;

    /// <summary>The row that is being bought.</summary>
    [State]
    public int selectIndex;

    [State]
    public Tov_Popup_PurchaseItem? purchaseItemPopup;

    /// <summary>The picture of the row that is being bought, from which the goods fly.</summary>
    protected Node SelectedPicture => shopItems.Cells<ShopCard>().ElementAtOrDefault(selectIndex)?.picture.Node ?? Node;

    /// <summary>Buys the selected row, after the player has agreed.</summary>
    public virtual void PurchaseItem() => mainMenu.RequestPurchaseItem(shopType, selectIndex);

    /// <summary>Closes the question whether to buy the row. Reserved: nothing calls it, since the popup closes by its own buttons.</summary>
    public void ClosePopup() => purchaseItemPopup?.Close();

    /// <summary>Asks whether the player wants to buy a row.</summary>
    /// <param name="index">The row.</param>
    /// <param name="strCost">The price as the store writes it, for goods that cost real money.</param>
    protected void Confirm(int index, string strCost = "")
    {
        selectIndex = index;
        ShopData.Param row = Rows[index];
        purchaseItemPopup = Popups.Open<Tov_Popup_PurchaseItem>(popup =>
        {
            popup.iconId = CurrencyCard.IconOf(row);
            popup.itemId = row.itemid;
            popup.itemName = row.name;
            popup.itemCount = row.count + row.bonus;
            popup.itemCost = row.cost;
            popup.itemCostType = row.costtype;
            popup.strCost = strCost;
            popup.actionOk = PurchaseItem;
        });
    }
}
