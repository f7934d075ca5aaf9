namespace Hollin.TovRPG;

// What the server answers.
public sealed partial class Tov_ShopPanel_Gatcha
{
    private static void TakeDraw(ShopData.Param row, Tov_NetShopBuyGotcha.ResultInfo answer)
    {
        Player.SetAmount((Tov_Property)row.costtype, answer.now_money);
        DrawnGoods.TakeHeroes(answer.UserGeneral);
        DrawnGoods.TakeEquipment(answer.UserEquip);
        if (answer.UserItem is { reward_tid: > 0 } drawn)
        {
            // A box comes by mail, and Add ignores it. Everything else is credited here. The answer always names the new total of gold.
            Player.Add((Tov_Property)drawn.reward_tid, drawn.reward_cnt);
            Player.gold = drawn.now_gold;
        }
        else
        {
            // The draw has brought stamps, whose number the answer doesn't tell.
            Player.Ask(new Tov_NetShopList { data = new() { type = (int)Tov_ShopType.Gotcha } }, apply: Stamps.Take, busy: false, quiet: true);
        }
    }

    /// <summary>Shows how the gauges stand when the tab opens.</summary>
    private void ResultInfo(Tov_NetShopList.ResultInfo answer)
    {
        foreach ((DrawGauge gauge, Tov_NetShopList.DoubleData rate) in gauges.Zip(answer.double_rate_list))
        {
            gauge.ShowDoubleRate(rate.gacha_cnt, rate.is_next_double);
        }

        gauges[HeroGauge].ShowMileage(answer.general_mileage, answer.general_reward > 0);
        gauges[EquipmentGauge].ShowMileage(answer.treasure_mileage, answer.treasure_reward > 0);
    }

    private void ResultShopGotch(ShopData.Param row, Tov_NetShopBuyGotcha.ResultInfo answer)
    {
        mainMenu.UpdateMoney();
        if (answer.UserItem is { reward_tid: > 0 } drawn)
        {
            ResultEffectHeartItem(row, drawn.reward_tid, drawn.reward_cnt);
        }
        else if (answer.UserGeneral.Length > 0)
        {
            ShowGauge(gauges[HeroGauge], answer);
            PrepareEffect(row, answer.double_rate).ShowHeroes(DrawnGoods.Heroes(answer.UserGeneral));
        }
        else
        {
            ShowGauge(gauges[EquipmentGauge], answer);
            PrepareEffect(row, answer.double_rate).ShowEquipment(DrawnGoods.Equipment(answer.UserEquip));
        }
    }

    /// <summary>Shows what a lucky letter holds. The letter costs hearts, hence the name.</summary>
    private void ResultEffectHeartItem(ShopData.Param row, int itemId, int itemCount)
    {
        PrepareEffect(row, rate: null).ShowItem(itemId, itemCount);
        Tov_MainUI.Instance.CheckNewMaile();
    }

    private static void ShowGauge(DrawGauge gauge, Tov_NetShopBuyGotcha.ResultInfo answer)
    {
        if (answer is { double_rate: { } rate, mileage: { } mileage })
        {
            gauge.ShowDoubleRate(rate.gacha_cnt, rate.is_next_double);
            gauge.ShowMileage(mileage.mileage_pt, mileage.mileage_reward > 0);
        }
    }

    /// <summary>Tells the presentation what the draw costs and how near the better chances are. It is made at the first draw.</summary>
    private Tov_GotchaEffect PrepareEffect(ShopData.Param row, Tov_NetShopBuyGotcha.DoubleRateData? rate)
    {
        effect ??= Tov_GotchaEffect.Make(mainMenu.Node);
        effect.regotchaAction = ReGotcha;
        effect.allOpenAction = GotchaAllOpen;
        effect.removeReGotcha = false;
        effect.cost = row.cost;
        effect.costType = (Tov_Property)row.costtype;

        bool isSingle = row.count <= 1;
        if (rate == null || isSingle)
        {
            // Single draws bring the better chances no nearer, so their results don't mention them.
            effect.gatcha_cnt = 0;
            effect.gatcha_double = DrawRules.NoDoubling;
        }
        else
        {
            effect.gatcha_cnt = rate.gacha_cnt;
            effect.gatcha_double = rate.is_next_double;
        }

        return effect;
    }

    /// <param name="place">The place of the gauge that has given its box.</param>
    /// <param name="answer">The gauges after that.</param>
    private void ResultMileageReward(int place, Tov_NetShopMileageReward.ResultInfo answer)
    {
        int points = place == HeroGauge ? answer.general_mileage_pt : answer.treasure_mileage_pt;
        gauges[place].ShowMileage(points, isFull: points >= DrawRules.FullGauge);
        Popups.Open<Tov_Popup_Mileage_Reward>(popup => popup.mileageType = place);
        Tov_MainUI.Instance.CheckNewMaile();
    }
}
