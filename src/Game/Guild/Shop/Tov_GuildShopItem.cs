using Stagecraft;
using ShopItem = Hollin.TovRPG.Tov_Guild_ShopPage.ShopItem;

namespace Hollin.TovRPG;

/// <summary>The card of an item or a buff in the guild shop.</summary>
public sealed class Tov_GuildShopItem : Component
{
    private const float LockedAlpha = 0.55f;

    /// <summary>The number in the name of the first buff's picture. The others follow in the order of the buffs' types.</summary>
    private const int FirstBuffPicture = 3;

    /// <summary>The colour of the words about locked goods. They can still be read, since the player may be saving for them.</summary>
    private static readonly Colour LockedInk = Colour.Parse("#664D3B");

    /// <summary>The tab that the card belongs to.</summary>
    public int type;

    public Picture itemIcon;
    public Text itemName, cost, level, btnText;
    public Text? itemExplain, limitCount;
    public Button btnPurchase;

    /// <summary>The sign that takes the button's place while the guild's level is too low.</summary>
    public Node levelLimit;

    /// <summary>The mark of the buff that runs.</summary>
    public Node? buffText;

    /// <summary>The card's place in its tab, counted from 0.</summary>
    [State]
    public int index;

    [State]
    public Action<int>? actionPurchase;

    public static Sprite? Icon(int tab, GuildShopData.Param goods) => tab == Tov_GuildShopUI.ItemTab
        ? ItemIcon.Sprite((Tov_Property)goods.itemtype)
        : Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"Guild_Shop{FirstBuffPicture + goods.itemtype:00}");

    /// <summary>"×400", or nothing for a buff and for a single thing.</summary>
    public static string Amount(int tab, GuildShopData.Param goods) =>
        tab == Tov_GuildShopUI.ItemTab && goods.value > 1 ? Format.Count(goods.value) : "";

    /// <param name="goods">The table's row.</param>
    /// <param name="count">For an item the number of purchases since its limit was renewed, and for a buff its state, such as <see cref="ShopItem.Active"/>.</param>
    public void SetItem(GuildShopData.Param goods, int count)
    {
        Node.Name = $"goods{goods.index}";
        itemIcon.Sprite = Icon(type, goods);
        itemName.Value = $"{Tov_Language.STR_Data(goods.name)} {Amount(type, goods)}".TrimEnd();
        itemExplain?.Value = Tov_Language.STR_Data(goods.explain);
        limitCount?.Value = PurchaseLimit.Text(ShopRenewal.GuildShop, goods.index, count, goods.limit);
        cost.Value = Format.Number(goods.guildCoin);
        level.Value = Tov_Language.STR("value_Guild_Shop_levelLimit", Format.Number(goods.level));

        bool isLocked = Tov_UserInfo.Instance.guildManager.guildInfo.level < goods.level;
        bool isRunning = type == Tov_GuildShopUI.BuffTab && count == ShopItem.Active;
        bool isTooDear = Tov_UserInfo.Instance.Amount(Tov_Property.GuildPoint) < goods.guildCoin;
        ShowLock(isLocked);
        if (isTooDear && !isLocked)
        {
            cost.Colour = Colour.Parse(Ink.Loss);
        }

        buffText?.SetActive(isRunning);
        btnPurchase.Node.SetActive(!isLocked && !isRunning);
        if (type == Tov_GuildShopUI.ItemTab)
        {
            bool isLeft = count < goods.limit;
            ShowButton(isLeft, isLeft ? "value_Shop_buy" : "value_Shop_soldout");
        }
        else
        {
            bool isOffered = count == ShopItem.Offered;
            ShowButton(isOffered, isOffered ? "value_Guild_Shop_Buff_enable" : "value_Guild_Shop_Buff_disable");
        }
    }

    protected override void OnCreated() => btnPurchase.Click.Add(() => actionPurchase?.Invoke(index));

    /// <summary>Makes goods pale for which the guild's level is too low.</summary>
    private void ShowLock(bool isLocked)
    {
        levelLimit.SetActive(isLocked);
        itemIcon.IsGrey = isLocked;
        itemIcon.Colour = Colour.White.WithAlpha(isLocked ? LockedAlpha : 1);

        // A text whose colour is clear has the colour of its style.
        itemName.Colour = cost.Colour = isLocked ? LockedInk : Colour.Clear;
    }

    /// <summary>Shows on the button whether the goods can be bought now. It is paler if not.</summary>
    private void ShowButton(bool isOn, string caption)
    {
        string picture = isOn ? "UI_Button_31" : "UI_Button_31w";
        btnPurchase.Get<Picture>()!.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", picture);
        btnText.Style = isOn ? "button" : "button-disabled";
        btnText.Value = Tov_Language.STR(caption);
    }
}

/// <summary>Asks whether the player wants to spend guild coins.</summary>
public sealed class Tov_Popup_GuildShopPurchase : Tov_Popup
{
    public PriceButton cost;
    public Text item, amount;
    public Picture icon;

    /// <summary>The tab of the goods.</summary>
    [State]
    public int type;

    [State]
    public GuildShopData.Param shopData;

    /// <summary>The player's tickets when the popup was filled.</summary>
    private int shownTickets;

    public override void SetPopup()
    {
        cost.Show(Tov_Property.GuildPoint, shopData.guildCoin);
        icon.Sprite = Tov_GuildShopItem.Icon(type, shopData);
        amount.Value = Tov_GuildShopItem.Amount(type, shopData);
        string name = Tov_Language.STR_Data(shopData.name);
        if (Tov_GuildShopTabPage.AreTickets(type, shopData))
        {
            // The price is the same however few tickets are missing, so the player sees how many a purchase would bring now.
            Tov_UserInfo player = Tov_UserInfo.Instance;
            shownTickets = player.ticket;
            amount.Value = Format.Gain(Math.Max(0, player.maxTicket - player.ticket));
            name += $" ({Format.Fraction(player.ticket, player.maxTicket)})";
        }

        item.Value = Tov_Language.STR(type == Tov_GuildShopUI.ItemTab ? "value_Shop_purchase" : "value_Guild_Shop_Buff_active", name);
    }

    /// <summary>Tickets come back while the player thinks it over, and each of them makes the purchase worth less.</summary>
    protected override void OnUpdate()
    {
        if (Tov_GuildShopTabPage.AreTickets(type, shopData) && shownTickets != Tov_UserInfo.Instance.ticket)
        {
            SetPopup();
        }
    }
}
