using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A second guild shop, in which members pay with gold or gems and each purchase brings the guild coins. Reserved: no screen opens it.</summary>
public sealed class Tov_GuildMemberShop : Component
{
    /// <summary>The row, counted from 0, whose goods also bring the player experience.</summary>
    public const int ExperienceRow = 1;

    /// <summary>The experience that they bring.</summary>
    public const int Experience = 300;

    public CellList shopItems, historyList;

    /// <summary>Runs after a purchase, and gets the guild's coins.</summary>
    [State]
    public Action<int>? actionSetRedGem;

    /// <summary>The number of purchases of each row.</summary>
    [State]
    public int[] buyCount = [];

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>
    /// Whether the guild's level is too low for some goods. By the rules of the game this shop offers them one level earlier than the guild shop, although its
    /// cards tell the same level.
    /// </summary>
    public static bool IsLocked(GuildShopData.Param row, int guildLevel) => guildLevel + 1 < row.level;

    public static GuildShopData.Param Row(int index) => Tov_Data.Instance.GetGuildShopData(Tov_GuildShopUI.ItemTab, index)!;

    public static (Tov_Property Currency, int Price) PriceOf(GuildShopData.Param row) =>
        row.gold > 0 ? (Tov_Property.GoldCoin, row.gold) : (Tov_Property.Gem, row.gem);

    /// <param name="bought">The number of purchases of each row so far.</param>
    public void SetShopItem(int[] bought)
    {
        buyCount = bought;
        shopItems.Show(Enumerable.Range(0, bought.Length), (Tov_GuildMemberShopItem card, int index) =>
        {
            card.actionPurchase = () => PurchaseItem(index);
            card.SetItem(Row(index), buyCount[index]);
        });
    }

    /// <summary>Shows the members' purchases, the latest one first.</summary>
    public void SetHistoryData(BuyHistoryData[] history) =>
        historyList.Show(Enumerable.Reverse(history), static (Tov_GuildShopHistory line, BuyHistoryData purchase) => line.SetHistory(purchase));

    private void PurchaseItem(int index)
    {
        GuildShopData.Param row = Row(index);
        (Tov_Property currency, int price) = PriceOf(row);
        if (Player.Amount(currency) < price)
        {
            Popups.Shortage(currency);
            return;
        }

        Popups.Open<Tov_Popup_PurchaseItem>(popup =>
        {
            popup.iconId = popup.itemId = row.itemtype;
            popup.itemName = row.name;
            popup.itemCount = row.value;
            popup.itemCostType = (int)currency;
            popup.itemCost = price;
            popup.actionOk = () => RequestPurchase(index);
        });
    }

    private void RequestPurchase(int index) => this.Ask(
        new Tov_NetGuildUserShopBuy { data = new() { idx = index + 1, guild_key = Player.guildManager.guildInfo.guildId } },
        known: new() { [Tov_NetErrorCode.OUT_OF_GUILD] = Tov_GuildUI.ShowRemoved },
        apply: answer =>
        {
            Player.gold = answer.money_count;
            Player.cash = answer.cash_count;
            if (index == ExperienceRow)
            {
                Player.exp += Experience;
            }
        },
        show: answer =>
        {
            Tov_SoundManager.Play(SoundId.Purchase);
            Popups.Message(Tov_Language.STR(index == ExperienceRow ? MessageKey.BoughtWithExperience : MessageKey.Bought));
            buyCount[index] = answer.buy_cnt;
            shopItems.Refresh();
            SetHistoryData(answer.UserGuildShopBuyHistory);
            actionSetRedGem?.Invoke(answer.guild_coin);
        });
}

/// <summary>The card of some goods.</summary>
public sealed class Tov_GuildMemberShopItem : Component
{
    public Picture itemIcon;
    public Text itemName, itemExplain, limitCount, guildCoinMileage, level;
    public PriceButton btnPurchase;
    public Node levelLimit, soldOutImage;

    [State]
    public Action? actionPurchase;

    public void SetItem(GuildShopData.Param row, int bought)
    {
        bool isLocked = Tov_GuildMemberShop.IsLocked(row, Tov_UserInfo.Instance.guildManager.guildInfo.level);
        int left = Math.Max(0, row.limit - bought);
        (Tov_Property currency, int price) = Tov_GuildMemberShop.PriceOf(row);
        itemIcon.Sprite = Tov_GuildShopItem.Icon(Tov_GuildShopUI.ItemTab, row);
        itemIcon.IsGrey = isLocked || left == 0;
        itemName.Value = Tov_Language.STR_Data(row.name) + (row.value > 1 ? $" {Format.Count(row.value)}" : "");
        itemExplain.Value = row.explain.Length > 0 ? Tov_Language.STR_Data(row.explain) : "";
        limitCount.Value = PurchaseLimit.Text(ShopRenewal.GuildShop, row.index, bought, row.limit);
        guildCoinMileage.Value = Format.Gain(row.guildCoin);
        level.Value = Tov_Language.STR("value_Guild_Shop_levelLimit", Format.Number(row.level));
        btnPurchase.Show(currency, price);
        btnPurchase.WhenShort = actionPurchase;
        btnPurchase.Node.SetActive(!isLocked && left > 0);
        levelLimit.SetActive(isLocked);
        soldOutImage.SetActive(!isLocked && left == 0);
    }

    public void OnPurchase() => actionPurchase?.Invoke();
}

/// <summary>A purchase in the list of the members' purchases.</summary>
public sealed class Tov_GuildShopHistory : Component
{
    public Text historyText, redGemCount;

    public void SetHistory(BuyHistoryData purchase)
    {
        string goods = Tov_Language.STR_Data(Tov_GuildMemberShop.Row(purchase.shop_key - 1).name);
        historyText.Value = $"<color={Ink.OnDark}>{Text.Escape(purchase.nickname)}</color>\n{Tov_Language.STR("value_Guild_Shop_history", goods)}";
        redGemCount.Value = Format.Gain(purchase.guild_coin);
    }
}
