using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The guild shop: a tab of goods with limits that are renewed, and a tab of buffs of which the guild has one at a time.</summary>
public sealed class Tov_GuildShopUI : Tov_MenuUI
{
    public const int ItemTab = 0, BuffTab = 1;

    public TabGroup shopTab;
    public Tov_GuildShopTabPage[] shopPage = [];

    private readonly Renewal renewal = new();

    public override void Init()
    {
        base.Init();
        foreach (Tov_GuildShopTabPage page in shopPage)
        {
            page.menuUI = this;
            page.InitPanel();
        }
    }

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        ChangeTab(ItemTab);
        RequestShopInfo();
    }

    public void ChangeTab(int tab) => shopTab.Select(tab);

    public void RequestShopInfo()
    {
        renewal.Restart();
        this.Ask(
            new Tov_NetGuildShopInfo(),
            apply: Tov_UserInfo.Instance.guildManager.SetShop,
            show: ResultShopInfo,
            known: new() { [Tov_NetErrorCode.OUT_OF_GUILD] = Tov_GuildUI.ShowRemoved },
            quiet: true);
    }

    /// <summary>Asks the server again at midnight, which brings new stock, and when the running buff ends.</summary>
    protected override void OnUpdate()
    {
        if (renewal.IsDue)
        {
            RequestShopInfo();
        }
    }

    private void ResultShopInfo(Tov_NetGuildShopInfo.ResultInfo answer)
    {
        var items = new Tov_Guild_ShopPage.ShopItem(ItemTab);
        foreach (UserItemData bought in answer.limit_list.Where(row => row.item_key >= 1 && row.item_key <= items.count.Length))
        {
            items.count[bought.item_key - 1] = bought.item_count;
        }

        var buffs = new Tov_Guild_ShopPage.ShopItem(BuffTab);
        buffs.SetBuff(answer.buff_tid, answer.buff_end_dt);
        shopPage[ItemTab].SetPage(items);
        shopPage[BuffTab].SetPage(buffs);
        renewal.ComeSooner(buffs.endTime);
    }
}
