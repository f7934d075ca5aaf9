using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

public sealed class ShopTests : IDisposable
{
    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    public ShopTests()
    {
        player = server.Join("7", "Cinder");
        server.Touch(player, static (Bag bag, Call _) =>
        {
            bag.Add(Tov_Property.Gem, 9_700);
            bag.Add(Tov_Property.Heart, 100);
            return true;
        });
    }

    private Tov_UserGame.ResultInfo State => server.Load(player);

    public void Dispose() => server.Dispose();

    [Fact]
    public void Tickets_and_gold_are_sold_within_the_days_limit()
    {
        Assert.Equal((9_950, 13_000), Buy(0, 0).Answer is { } gold ? (gold.cash_count, gold.money_count) : default);
        Assert.Equal((80, 1), Buy(2, 1).Answer is { } tickets ? (tickets.friendship_point, tickets.buy_cnt) : default);
        Assert.Equal(51, State.User!.ticket_count);
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, Buy(2, 1).Result);
        Assert.Equal(80, State.User!.friendship_point);
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Buy(2, 1).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_GOLD, Buy(2, 4).Result);
        Assert.All([(1, 0), (2, 99), (0, -1), (3, 0)], goods => Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Buy(goods.Item1, goods.Item2).Result));

        (int Result, Tov_NetShopBuyItem.ResultInfo Answer) Buy(int shop, int place) => server.Ask(new Tov_NetShopBuyItem { data = { type = shop, idx = place } }, player);
    }

    [Fact]
    public void Draws_fill_their_gauge()
    {
        int[] next = [.. Enumerable.Range(0, 5).Select(_ => Draw(0).Answer.double_rate!.is_next_double)];
        Assert.Equal([0, 0, 0, 1, 0], next);
        Tov_UserGame.ResultInfo state = State;
        Assert.Equal((2_500, 75, 59), (state.User!.cash_count, state.User.mileage, state.UserGeneral.Length));
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_INVENTORY, Draw(0).Result);
        Assert.Equal(2_500, State.User!.cash_count);
        Assert.Equal([Tov_NetErrorCode.SUCCESS, Tov_NetErrorCode.DO_NOT_REWARD], new[] { 1, 1 }.Select(type =>
            server.Ask(new Tov_NetShopMileageReward { data = { type = type } }, player).Result));

        Assert.Equal((11, 11), Draw(2).Answer is { } pieces ? (pieces.UserEquip.Length, pieces.mileage!.mileage_pt) : default);
        Assert.Equal(50, Draw(3).Answer.now_money);

        (int Result, Tov_NetShopBuyGotcha.ResultInfo Answer) Draw(int kind) => server.Ask(new Tov_NetShopBuyGotcha { data = { type = 3, idx = kind } }, player);
    }

    [Fact]
    public void A_purchase_is_credited_once_and_only_with_its_receipt()
    {
        const int AlreadyCredited = -1200;
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Buy("tov.gems.1", "a", "forged").Result);
        Assert.Equal((1, 1), Buy("tov.gems.1", "a").Answer is { } gems ? (gems.tid, gems.buy_cnt) : default);
        Assert.Equal(AlreadyCredited, Buy("tov.gems.1", "a").Result);
        Assert.Equal(AlreadyCredited, server.Ask(Order("tov.gems.1", "a"), server.Join("8", "Sorrel")).Result);
        Assert.Equal([(2, 120)], server.Ask(new Tov_NetMailboxList(), player).Answer.UserMailBox.Select(static letter => (letter.item_key_01, letter.item_count_01)));

        // A stop of the tour opens its encore; a pass pays what was reached.
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetContinueBonusReward(), player).Result);
        Buy("tov.goods.112", "b");
        Assert.Equal(1, server.Ask(new Tov_NetContinueBonusReward(), player).Answer.now_reward_step);
        Buy("tov.goods.109", "c");
        Assert.Equal((1, 1), server.Ask(new Tov_NetAttendPassReward(), player).Answer is { } pass ? (pass.now_attend_step, pass.cash_attend_step) : default);

        (int Result, Tov_NetCashShopBuy.ResultInfo Answer) Buy(string product, string transaction, string? token = null) =>
            server.Ask(Order(product, transaction, token), player);

        static Tov_NetCashShopBuy Order(string product, string transaction, string? token = null) =>
            new() { data = { pid = product, transaction_id = transaction, purchase_token = token ?? Receipt.Token(product, transaction, StoreSecret.Of(null)) } };
    }
}
