using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One stop of the tour: four packages, and as the last card the encore, a gift for buyers that leads on to the next stop.</summary>
public sealed class Tov_EventShop_Continue : Tov_EventShopPage
{
    /// <summary>The stop that the page shows, counted from 1.</summary>
    public int level;

    /// <summary>The covers of the cards' buttons, which show while a card is locked.</summary>
    public Node[] lockImage = [];

    /// <summary>The current stop, counted from 1 like <see cref="level"/>. The window counts it from 0.</summary>
    public int curLevel => continueWindow.curLevel + 1;

    public Tov_EventShopWindow_Continue continueWindow => (Tov_EventShopWindow_Continue)eventShopWindow;

    private Tov_EventShop_GoodsInfo Encore => goodsInfos[^1];

    private bool IsPassed => level < curLevel;

    private bool IsCurrent => level == curLevel;

    private bool IsAhead => level > curLevel;

    public override void Open()
    {
        base.Open();
        foreach ((int i, EventShopItem.Param goods) in shopItemData.Take(goodsInfos.Length).Index())
        {
            // A stop that was passed sells no more, since a purchase there would bring no encore.
            Tov_EventShop_GoodsInfo card = goodsInfos[i];
            bool isBought = continueWindow.IsPurchase(goods.id);
            card.SetGoodsInfo(goods, count: isBought ? 1 : 0, enable: IsCurrent && !isBought);
            lockImage[i].SetActive(IsAhead);
            if (!card.freeItem)
            {
                // The encore's card keeps its own words: whoever has passed a stop has collected its encore.
                card.gone?.Value = Tov_Language.STR_UI(IsPassed ? "Text_tour_passed" : "Text_event_sold_out");
            }
        }

        Encore.actionFree = BuyItem;
        SetFreeGoodsInfo();
    }

    /// <summary>Shows whether the encore is locked or can be claimed.</summary>
    public void SetFreeGoodsInfo()
    {
        bool canClaim = IsCurrent && continueWindow.isBonus;
        lockImage[^1].SetActive(!canClaim && !IsPassed);
        Encore.btnOn.SetActive(canClaim);
    }

    /// <summary>Answers a press on a padlock.</summary>
    public void TellWhatUnlocks() => Popups.Refuse(IsAhead
        ? Tov_Language.STR("value_tour_locked_stop", Format.Number(level - 1))
        : Tov_Language.STR("value_tour_locked_encore"));

    /// <summary>Claims the encore, which costs nothing. If the stop still has packages to sell, the player is asked first.</summary>
    public void BuyItem()
    {
        // The last of the goods is the encore itself. Of each package the first gift stands for all. The player doesn't have them yet, so their amounts have no
        // minus, which would look like a price.
        LostThing[] left = [.. shopItemData.SkipLast(1)
            .Where(goods => !continueWindow.IsPurchase(goods.id))
            .Select(static goods => goods.Contents().First())
            .Select(static gift => new LostThing(ItemIcon.Sprite(gift.Item), Format.Count(gift.Count)))];
        if (left.Length == 0)
        {
            RequestReward();
        }
        else
        {
            // The tour moves on for good, so whoever still wants a package has to buy it first.
            var loss = new Loss(Tov_Language.STR("value_tour_move_on"), left);
            Popups.Lose(title: "Text_tour_move_on", verb: "Text_tour_end", keep: "Text_tour_stay", loss, ok: RequestReward);
        }
    }

    public void RequestReward() => this.Ask(
        new Tov_NetContinueBonusReward(),
        apply: static answer =>
        {
            Tov_NetCashEventShopList.ContinueBonus tour = Shop.continueBonusData!;
            tour.now_bonus_step = answer.now_reward_step;
            tour.next_bonus_step = answer.next_step;
            tour.is_bonus = 0;
            tour.buy_tid_list = [];
            Tov_LobbyUI.InstanceOrNone?.ShowEventMarks();
        },
        show: _ => ResultReward(),

        // The tour may have begun anew since the page opened.
        known: new() { [Tov_NetErrorCode.DO_NOT_REWARD] = Shop.LoadShopData },
        quiet: true);

    private void ResultReward()
    {
        (Tov_Property item, int count) = shopItemData[^1].Contents().First();
        EventHost.Celebrate(Encore.Node, item, count);
        Popups.Toast(Tov_Language.STR(MessageKey.RewardIsInMailbox));
        continueWindow.RewardBonus();
    }
}
