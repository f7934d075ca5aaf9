using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A tour of three stops: whoever buys something at a stop gets its encore for nothing, and the next stop opens.</summary>
public sealed class Tov_EventShopWindow_Continue : Tov_EventShopWindow
{
    /// <summary>The padlock on the tab of each stop.</summary>
    public Node[] tabLock = [];

    public Countdown remainTime;

    /// <summary>The end of the tour with which the window last opened, as the server writes it.</summary>
    private string? shownEnd;

    /// <summary>The current stop, counted from 0. After the last encore it is the number of stops.</summary>
    public int curLevel => Tour?.now_bonus_step ?? 0;

    /// <summary>Whether the current stop's encore can be claimed.</summary>
    public bool isBonus => EventRedMarks.EncoreWaits;

    /// <summary>The ids of what was bought at the current stop.</summary>
    public int[] buyList => Tour?.buy_tid_list ?? [];

    /// <summary>The place of the current stop's page. After the last encore it is that of the last stop.</summary>
    private int PageOfCurrentStop => Math.Min(curLevel, pages.Length - 1);

    /// <summary>Whether another tour has begun since the window last opened.</summary>
    private bool HasBegunAnew => shownEnd != null && shownEnd != Tour?.continue_bonus_end_dt;

    private static Tov_EventShopManager Shop => Tov_GameEventManager.Instance.EventShop;

    private static Tov_NetCashEventShopList.ContinueBonus? Tour => Shop.continueBonusData;

    public override void Open()
    {
        Shop.actionEndLoadData = BuyItem;
        deep = PageOfCurrentStop;
        if (HasBegunAnew)
        {
            // The stop that was in view may be locked again, so the first one opens.
            eventShopUI.shopRow = null;
        }

        shownEnd = Tour?.continue_bonus_end_dt;
        ShowStops();
        base.Open();
    }

    public override void Close()
    {
        StopListening();
        base.Close();
    }

    public bool IsPurchase(int id) => buyList.Contains(id);

    /// <summary>Shows the tour after the shop was loaded: when something has been bought, or when the tour has begun anew.</summary>
    public void BuyItem()
    {
        if (HasBegunAnew)
        {
            Open();
            return;
        }

        ShowStops();
        curPage?.Open();
    }

    /// <summary>Shows the next stop, after the encore was claimed.</summary>
    public void RewardBonus()
    {
        ShowStops();
        ChangeTab(PageOfCurrentStop);
    }

    protected override void OnDisabled() => StopListening();

    private void StopListening()
    {
        if (Tov_GameEventManager.InstanceOrNone?.EventShop is { } shop && shop.actionEndLoadData == BuyItem)
        {
            shop.actionEndLoadData = null;
        }
    }

    private void ShowStops()
    {
        eventShopUI.ShowMarks();
        for (int stop = 0; stop < tabLock.Length; stop++)
        {
            tabLock[stop].SetActive(curLevel < stop);
        }

        DateTime end = Wire.ReadTime(Tour?.continue_bonus_end_dt ?? "");
        if (end > Stage.Clock.Now)
        {
            remainTime.Run(end, static left => Tov_Language.STR("value_Guild_war_remainTime", left), Shop.LoadShopData);
        }
        else
        {
            remainTime.Stop(Tov_Language.STR("value_event_end"));
        }
    }
}
