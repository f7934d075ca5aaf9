namespace Hollin.TovRPG;

/// <summary>The tab that sells items, each up to a limit.</summary>
public sealed class Tov_ShopPanel_Item : ShopGoodsPanel
{
    /// <summary>The number of times that each row can still be bought, by the row's id.</summary>
    private readonly Dictionary<int, int> stock = [];

    /// <summary>Tells when a new day has refilled the stock.</summary>
    private readonly Renewal renewal = new();

    /// <summary>Shows the goods and asks for the stock each time, since a new day refills it. The answer also tells how many stamps the player has.</summary>
    public override void SetShopItem()
    {
        renewal.Restart();
        ShowGoods();
        this.Ask(new Tov_NetShopList { data = new() { type = (int)shopType } }, apply: Stamps.Take, show: TakeStock);
    }

    public override void Purchase(int index)
    {
        ShopData.Param row = Rows[index];
        bool isDungeonTicket = row.itemid == (int)Tov_Property.Ticket_Week;
        if (isDungeonTicket && !Tov_WorldMenuUI.IsOpen(UnlockStage.WeekDungeon))
        {
            // Such a ticket is of no use yet.
            Tov_WorldMenuUI.TellClosed(UnlockStage.WeekDungeon);
            return;
        }

        if (StockOf(row) <= 0)
        {
            Popups.Refuse(Tov_Language.STR("value_Shop_purchase_over"));
        }
        else if (Player.Amount((Tov_Property)row.costtype) >= row.cost)
        {
            Confirm(index);
        }
        else if ((Tov_Property)row.costtype is Tov_Property.GoldCoin or Tov_Property.Gem)
        {
            mainMenu.ShortagePopup(row.costtype);
        }
        else
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.NotEnoughOf, ItemIcon.Word((Tov_Property)row.costtype)));
        }
    }

    public override void PurchaseResult(Tov_NetShopBuyItem.ResultInfo answer)
    {
        ShopData.Param row = Rows[selectIndex];
        stock[row.id] = row.limit - answer.buy_cnt;
        ShowGoods();
        Player.missionManager.Count(MissionEvent.ItemBought);
        Receipts.Show(row.ComesByMail);
        if (row.ComesByMail)
        {
            Flourish.ToMailbox(SelectedPicture, (Tov_Property)row.itemid, row.count + row.bonus);
        }
        else
        {
            Flourish.ToPurse(SelectedPicture, (Tov_Property)row.itemid, row.count + row.bonus);

            // The goods may be tickets, whose number the answer doesn't tell.
            Tov_MainUI.Instance.sceneMain?.GetTicketTime();
        }
    }

    protected override void OnUpdate()
    {
        if (renewal.IsDue)
        {
            SetShopItem();
        }
    }

    private int StockOf(ShopData.Param row) => stock.GetValueOrDefault(row.id, row.limit);

    private void ShowGoods() => ShowCards<Tov_ItemShopItem>(shopItems, (card, row) =>
    {
        card.SetItem(row);
        card.SetLimit(row, StockOf(row));
    });

    private void TakeStock(Tov_NetShopList.ResultInfo answer)
    {
        foreach (Tov_NetShopList.ShopData goods in answer.Shop)
        {
            if (Rows.ElementAtOrDefault(goods.idx) is { } row)
            {
                stock[row.id] = goods.buy_limit - goods.buy_cnt;
            }
        }

        ShowGoods();
    }
}
