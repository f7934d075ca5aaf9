using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page with the shared pieces that have behaviour, each used as a screen would use it.</summary>
public sealed class PiecesPage : Component
{
    public TabGroup tabs;
    public CellList goods, letters, rewards;
    public Countdown reset;
    public PriceButton buy;

    public void Buy()
    {
        Tov_UserInfo.Instance.Add(buy.item, -buy.price);
        Tov_UserInfo.Instance.Add(Tov_Property.Gem, 50);
        Flourish.ToPurse(buy.Node, Tov_Property.Gem, 50);
    }

    public void Close() => Node.Destroy();

    protected override void OnCreated() => new CampaignSample().FillPlayer();

    protected override void OnStarted()
    {
        // All that lies in the bag, from elixir to materials, again and again. The counts grow fast, so that short numbers show as well as long ones.
        const int Kinds = Tov_Property.Equip_Material_4 - Tov_Property.Upgrade_1 + 1;
        goods.Show(Enumerable.Range(0, 240), (RewardCell cell, int i) => cell.Show(Tov_Property.Upgrade_1 + (i % Kinds), 1 + (i * i)));
        goods.Select(2);

        // This list shows what an empty one looks like.
        letters.Show([], (RewardCell cell, Tov_Property item) => cell.Show(item, 1));
        rewards.Show(
            Enum.GetValues<RewardState>(),
            (RewardCell cell, RewardState state) => cell.Show(Tov_Property.Gem, 120, state),
            onTap: _ => Flourish.ToMailbox(rewards.Node, Tov_Property.Gem, 120));
        tabs.SetMark(1, on: true);
        buy.Show(Tov_Property.GoldCoin, 1200);
        reset.Run(Stage.Clock.Now.AddMinutes(342), left => Tov_Language.STR("value_menu_mission_daily_time", left));
    }
}
