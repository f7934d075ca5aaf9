using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The shop: five tabs, each with a panel of its own.</summary>
public sealed class Tov_ShopMenuUI : Tov_MenuUI
{
    public TabGroup shopTab;

    /// <summary>The panels, in the order of <see cref="Tov_ShopType"/>.</summary>
    public Tov_ShopPanelUI[] shopPanel = [];

    public Purse gold, gem, heart;

    /// <summary>The red mark on the mailbox's button. Most goods arrive in the mailbox.</summary>
    public Node mailMark;

    [State]
    public Tov_ShopType curShopType;

    public override int Deep => (int)curShopType;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private Tov_ShopPanelUI Panel => shopPanel[(int)curShopType];

    public override void Init()
    {
        base.Init();
        shopTab.Changed = ChangeTab;
        Array.ForEach(shopPanel, panel => panel.mainMenu = this);
    }

    /// <param name="deep">The tab to show, a <see cref="Tov_ShopType"/>. Any other number shows the first one.</param>
    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        ShowTab(Enum.IsDefined((Tov_ShopType)deep) ? deep : 0);
        Tov_MainUI.Instance.CheckNewMaile();

        // The shop's red mark shows on each day until the first visit.
        Tov_MainUI.Instance.redMark_shop.SetActive(false);
        Stage.Preferences.Set(PreferenceKey.ShopSeenDay, Stage.Clock.Now.Day);
    }

    public void ChangeTab(int tab)
    {
        if (tab != (int)curShopType)
        {
            ShowTab(tab);
        }
    }

    /// <summary>Buys a row of the gold tab or the item tab. The answer goes to that tab, even if another one shows by then.</summary>
    public void RequestPurchaseItem(Tov_ShopType type, int idx) => this.Ask(
        new Tov_NetShopBuyItem { data = new() { type = (int)type, idx = idx } },
        apply: static answer =>
        {
            Player.cash = answer.cash_count;
            Player.gold = answer.money_count;
            Player.heart = answer.friendship_point;
            Player.mileage = answer.mileage;
        },
        show: answer => ResultPurchaseItem(type, answer),
        known: new()
        {
            [Tov_NetErrorCode.DO_NOT_REWARD] = () =>
            {
                // It was sold out already. The tab showed an older stock, and loads the present one.
                Popups.Refuse(Tov_Language.STR("value_Shop_purchase_over"));
                shopPanel[(int)type].SetShopItem();
            },
        });

    public void ShortagePopup(int costType) => Popups.Shortage((Tov_Property)costType);

    public void UpdateMoney() => Array.ForEach([gold, gem, heart], static purse => purse.Refresh());

    public void MileageInfoPopup() => Popups.Open<Tov_Popup_MileageInfo>();

    public void ShowHeartInfo() => Popups.Open<Tov_Popup_HeartInfoDetail>();

    public void OnEventShop() => Tov_GameEventManager.Instance.OpenEventPopup(Tov_GameEventManager.EventType.Event_Shop, deep: 0);

    public void OnBtnMailBox() => Tov_MainUI.Instance.OpenSentGifts();

    public void OnBtnBack() => Tov_MainUI.Instance.BackMenu();

    public override void BackButton()
    {
        if (!Panel.BackButton())
        {
            base.BackButton();
        }
    }

    private void ShowTab(int tab)
    {
        curShopType = (Tov_ShopType)tab;
        shopTab.Select(tab);

        // The plus beside a currency would lead to the tab that is open already.
        gold.plus?.Node.SetActive(curShopType != Tov_ShopType.GoldShop);
        gem.plus?.Node.SetActive(curShopType != Tov_ShopType.GemShop);
        Panel.SetShopItem();
    }

    private void ResultPurchaseItem(Tov_ShopType type, Tov_NetShopBuyItem.ResultInfo answer)
    {
        UpdateMoney();
        shopPanel[(int)type].PurchaseResult(answer);
    }
}

/// <summary>Explains the stamps that draws bring.</summary>
public sealed class Tov_Popup_MileageInfo : Tov_Popup;
