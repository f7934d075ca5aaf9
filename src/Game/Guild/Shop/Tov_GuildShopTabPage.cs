using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One tab of the guild shop; its page type says which.</summary>
public sealed class Tov_GuildShopTabPage : Tov_Guild_ShopPage
{
    /// <summary>The seconds between the notice of a purchase and the one of a gift that came with it.</summary>
    private const float ExtraToastDelay = 0.5f;

    private const string TicketsAreFull = "value_Guild_Shop_tickets_full";

    public CellList shopItems;

    [State]
    public ShopItem shopItemData;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_GuildManager Guild => Player.guildManager;

    private bool SellsBuffs => pageType != Tov_GuildShopUI.ItemTab;

    /// <summary>Whether goods fill up the player's tickets.</summary>
    public static bool AreTickets(int tab, GuildShopData.Param goods) => tab == Tov_GuildShopUI.ItemTab && goods.itemtype == (int)Tov_Property.Ticket;

    public void SetPage(ShopItem data)
    {
        shopItemData = data;
        shopItems.Show(Enumerable.Range(0, data.shopData.Length), (Tov_GuildShopItem card, int index) =>
        {
            card.index = index;
            card.actionPurchase = OnPurchaseItem;
            card.SetItem(data.shopData[index], data.count[index]);
        });
    }

    private void OnPurchaseItem(int index)
    {
        GuildShopData.Param goods = shopItemData.shopData[index];
        if (WhyNot(goods, shopItemData.count[index]) is { } refusal)
        {
            Popups.Refuse(Tov_Language.STR(refusal));
        }
        else
        {
            Popups.Open<Tov_Popup_GuildShopPurchase>(popup =>
            {
                popup.type = pageType;
                popup.shopData = goods;
                popup.actionOk = () => Purchase(index);
            });
        }
    }

    /// <summary>The key of the message that says why the player can't buy something now; null when nothing is in the way.</summary>
    /// <param name="goods">The table's row.</param>
    /// <param name="count">
    /// For an item the purchases since its limit was renewed, and for a buff its state, such as <see cref="Tov_Guild_ShopPage.ShopItem.Active"/>.
    /// </param>
    private string? WhyNot(GuildShopData.Param goods, int count)
    {
        if (Guild.guildCoin < goods.guildCoin)
        {
            return MessageKey.NotEnoughGuildCoins;
        }

        if (SellsBuffs)
        {
            return count == ShopItem.Barred ? MessageKey.OnlyOneGuildBuff : null;
        }

        if (count >= goods.limit)
        {
            return "value_Shop_purchase_over";
        }

        bool hasAllTickets = AreTickets(pageType, goods) && Player.ticket >= Player.maxTicket;
        return hasAllTickets ? TicketsAreFull : null;
    }

    private void Purchase(int index)
    {
        int number = index + 1;
        Dictionary<int, Action> known = new(Tov_GameManager.TellsNotStored)
        {
            [Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer,
            [GuildErrorCode.LevelTooLow] = static () => Popups.Toast(Tov_Language.STR(MessageKey.GuildCannotBuyYet)),
            [Tov_NetErrorCode.OUT_OF_GUILD] = static () =>
            {
                Tov_GuildUI.ShowRemoved();
                TellFailure();
            },
            [Tov_NetErrorCode.NOT_POSSIBLE] = () =>
            {
                // The shop on the screen must be out of date, so it is loaded again. The last ticket may have come back while the player was asked.
                shopUI.RequestShopInfo();
                Popups.Toast(Tov_Language.STR(AreTickets(pageType, shopItemData.shopData[index]) ? TicketsAreFull : MessageKey.PurchaseFailed));
            },
        };
        Action<int> failed = known.IfNotListed(TellFailure);
        if (SellsBuffs)
        {
            var request = new Tov_NetGuildShopPurchaseBuff { data = new() { tid = number } };
            this.Ask(request, apply: TakeBuff, show: ShowBuff, known: known, failed: failed, quiet: true);
        }
        else
        {
            var request = new Tov_NetGuildShopPurchaseItem { data = new() { tid = number } };
            this.Ask(request, apply: TakeItem, show: ShowItem, known: known, failed: failed, quiet: true);
        }
    }

    private static void TellFailure() => Popups.Toast(Tov_Language.STR(MessageKey.PurchaseFailed));

    private static void TakeBuff(Tov_NetGuildShopPurchaseBuff.ResultInfo answer)
    {
        Guild.guildCoin = answer.now_money;
        Guild.SetBuff(answer.shop_tid, answer.end_dt);
    }

    /// <summary>Credits bought goods. The answer doesn't name them, so they are those of the table's row. Tickets are always filled up.</summary>
    private static void TakeItem(Tov_NetGuildShopPurchaseItem.ResultInfo answer)
    {
        GuildShopData.Param goods = Tov_Data.Instance.GetGuildShopData(Tov_GuildShopUI.ItemTab, answer.shop_tid - 1)!;
        Guild.guildCoin = answer.now_money;
        if (goods.itemtype == (int)Tov_Property.Ticket)
        {
            Player.ticket = Player.maxTicket;
        }
        else if (!goods.byMail)
        {
            Player.Add((Tov_Property)goods.itemtype, goods.value);
        }
    }

    private void ShowBuff(Tov_NetGuildShopPurchaseBuff.ResultInfo answer)
    {
        shopItemData.SetBuff(answer.shop_tid, answer.end_dt);
        Flourish.Burst(IconOf(answer.shop_tid));
        ResultPurchase(Tov_Language.STR("value_popup_Guild_buybuff"), answer.daily_reward_cnt);
    }

    private void ShowItem(Tov_NetGuildShopPurchaseItem.ResultInfo answer)
    {
        int index = answer.shop_tid - 1;
        GuildShopData.Param goods = shopItemData.shopData[index];
        shopItemData.count[index] = answer.limit_cnt;
        string notice = Tov_Language.STR(MessageKey.BoughtToast);
        if (goods.byMail)
        {
            notice += " " + Tov_Language.STR(MessageKey.GoodsComeByMail);
            Flourish.ToMailbox(IconOf(answer.shop_tid), (Tov_Property)goods.itemtype, goods.value);
            Tov_MainUI.Instance.CheckNewMaile();
        }
        else
        {
            Flourish.ToPurse(IconOf(answer.shop_tid), (Tov_Property)goods.itemtype, goods.value);
        }

        ResultPurchase(notice, answer.daily_reward_cnt);
    }

    /// <param name="notice">What the player is told.</param>
    /// <param name="extra">The number of gifts that came with the purchase.</param>
    private void ResultPurchase(string notice, int extra)
    {
        Popups.Toast(notice);

        // The coins that were spent may be missing for goods of either tab.
        Array.ForEach(shopUI.shopPage, static page => page.shopItems.Refresh());
        if (extra > 0)
        {
            // The player may have left this tab by then.
            Tov_MainUI.Instance.After(ExtraToastDelay, static () => Popups.Toast(Tov_Language.STR(MessageKey.FirstPurchaseBringsGift)));
        }
    }

    /// <param name="number">The number of the goods, counted from 1 as in requests.</param>
    private Node IconOf(int number) => shopItems.Cells<Tov_GuildShopItem>().ElementAt(number - 1).itemIcon.Node;
}
