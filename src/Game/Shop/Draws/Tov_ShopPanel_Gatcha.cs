using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The tab with the draws: of heroes, of equipment and of a lucky letter.</summary>
public sealed class Tov_ShopPanel_Gatcha : Tov_ShopPanelUI
{
    private const int HeroGauge = 0;

    /// <summary>One card for each row of the table.</summary>
    public ShopCard[] cards = [];

    /// <summary>Of the heroes, and of the equipment.</summary>
    public DrawGauge[] gauges = [];

    /// <summary>Made at the first draw.</summary>
    [State]
    public Tov_GotchaEffect? effect;

    /// <summary>The row that is being drawn, or was drawn last.</summary>
    [State]
    public int gotchaIndex;

    /// <summary>For a guide: runs when the question before a draw shows.</summary>
    [State]
    public Action? actionShowconfirmPopup;

    /// <summary>For a guide: runs when the results of a draw are open.</summary>
    [State]
    public Action<Tov_GotchaEffect>? actionGotchaAllOpen;

    public override void SetShopItem()
    {
        foreach ((int index, (ShopCard card, ShopData.Param row)) in cards.Zip(Rows).Index())
        {
            card.Pressed = () => Purchase(index);
            card.Show(row, Tov_Popup_GotchaConfirm.PictureOf(row));
        }

        this.Ask(new Tov_NetShopList { data = new() { type = (int)shopType } }, apply: Stamps.Take, show: ResultInfo);
    }

    public override void Purchase(int index)
    {
        ShopData.Param row = Rows[index];
        var drawn = (Tov_Property)row.itemid;
        if (CheckPrice(row) && DrawnGoods.CheckRoom(heroes: drawn == Tov_Property.Hero ? row.count : 0, pieces: drawn == Tov_Property.Treasure ? row.count : 0))
        {
            gotchaIndex = index;
            Popups.Open<Tov_Popup_GotchaConfirm>(popup => (popup.shopInfo, popup.actionOk) = (row, RequestGotcha));
            actionShowconfirmPopup?.Invoke();
        }
    }

    public void RequestGotcha()
    {
        ShopData.Param row = Rows[gotchaIndex];
        this.Ask(
            new Tov_NetShopBuyGotcha { data = new() { type = (int)shopType, idx = gotchaIndex } },
            apply: answer => TakeDraw(row, answer),
            show: answer => ResultShopGotch(row, answer));
    }

    public void ReGotcha()
    {
        effect?.Close();
        Purchase(gotchaIndex);
    }

    public void GotchaAllOpen() => actionGotchaAllOpen?.Invoke(effect!);

    /// <param name="shop">0 for the heroes' gauge, 1 for that of the equipment.</param>
    public void OnRewardMileage(int shop)
    {
        if (gauges[shop].IsFull)
        {
            this.Ask(new Tov_NetShopMileageReward { data = new() { type = shop + 1 } }, show: answer => ResultMileageReward(shop, answer));
        }
        else
        {
            Popups.Toast(Tov_Language.STR("value_draw_gauge", Format.Number(DrawRules.FullGauge)));
        }
    }

    public void OnGotchaGuide() => Popups.Open<Tov_Popup_GotchaGuide>();

    public override bool BackButton()
    {
        if (effect is not { IsShown: true })
        {
            return false;
        }

        effect.BackButton();
        return true;
    }

    protected override void OnDisabled() => effect?.Close();

    private static void TakeDraw(ShopData.Param row, Tov_NetShopBuyGotcha.ResultInfo answer)
    {
        Player.SetAmount((Tov_Property)row.costtype, answer.now_money);
        DrawnGoods.TakeHeroes(answer.UserGeneral);
        DrawnGoods.TakeEquipment(answer.UserEquip);
        if (answer.UserItem is { reward_tid: > 0 } letter)
        {
            // A box comes by letter, and adding it does nothing.
            Player.Add((Tov_Property)letter.reward_tid, letter.reward_cnt);
            Player.gold = letter.now_gold;
        }
        else
        {
            Player.Ask(new Tov_NetShopList { data = new() { type = (int)Tov_ShopType.Gotcha } }, apply: Stamps.Take, busy: false, quiet: true);
        }
    }

    private bool CheckPrice(ShopData.Param row)
    {
        if (Player.Amount((Tov_Property)row.costtype) >= row.cost)
        {
            return true;
        }

        if (row.costtype == (int)Tov_Property.Heart)
        {
            Popups.Message(Tov_Language.STR("NET_NOT_ENOUGH_Heart"));
        }
        else
        {
            mainMenu.ShortagePopup(row.costtype);
        }

        return false;
    }

    private void ResultInfo(Tov_NetShopList.ResultInfo answer)
    {
        foreach ((DrawGauge gauge, Tov_NetShopList.DoubleData rate) in gauges.Zip(answer.double_rate_list))
        {
            gauge.ShowDoubleRate(rate.gacha_cnt, rate.is_next_double);
        }

        gauges[0].ShowMileage(answer.general_mileage, answer.general_reward > 0);
        gauges[1].ShowMileage(answer.treasure_mileage, answer.treasure_reward > 0);
    }

    private void ResultShopGotch(ShopData.Param row, Tov_NetShopBuyGotcha.ResultInfo answer)
    {
        mainMenu.UpdateMoney();
        effect ??= Tov_GotchaEffect.Make(mainMenu.Node);
        (effect.regotchaAction, effect.allOpenAction, effect.removeReGotcha) = (ReGotcha, GotchaAllOpen, false);
        (effect.cost, effect.costType, effect.gatcha_double) = (row.cost, (Tov_Property)row.costtype, DrawRules.NoDoubling);
        if (answer.UserItem is { reward_tid: > 0 } letter)
        {
            effect.ShowItem(letter.reward_tid, letter.reward_cnt);
            mainMenu.CheckMail();
            return;
        }

        bool areHeroes = row.itemid == (int)Tov_Property.Hero;
        if (answer is { double_rate: { } rate, mileage: { } mileage })
        {
            DrawGauge gauge = gauges[areHeroes ? 0 : 1];
            gauge.ShowDoubleRate(rate.gacha_cnt, rate.is_next_double);
            gauge.ShowMileage(mileage.mileage_pt, mileage.mileage_reward > 0);

            // Drawing a single hero again would bring the better chances no nearer.
            (effect.gatcha_cnt, effect.gatcha_double) = (rate.gacha_cnt, row.count > 1 ? rate.is_next_double : DrawRules.NoDoubling);
        }

        if (areHeroes)
        {
            effect.ShowHeroes(DrawnGoods.Heroes(answer.UserGeneral));
        }
        else
        {
            effect.ShowEquipment(DrawnGoods.Equipment(answer.UserEquip));
        }
    }

    private void ResultMileageReward(int shop, Tov_NetShopMileageReward.ResultInfo answer)
    {
        int points = shop == HeroGauge ? answer.general_mileage_pt : answer.treasure_mileage_pt;
        gauges[shop].ShowMileage(points, points >= DrawRules.FullGauge);
        Popups.Open<Tov_Popup_Mileage_Reward>(popup => popup.mileageType = shop);
        mainMenu.CheckMail();
    }
}
