using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>Sells the goods of the game's own tables to a player who has 10,000 gems, 3,000 pieces of gold and 100 hearts.</summary>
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
        });
    }

    private Tov_UserGame.ResultInfo State => server.Load(player);

    public void Dispose() => server.Dispose();

    [Fact]
    public void Tickets_and_gold_are_sold_within_the_days_limit()
    {
        // Places in the shop.
        const int PinchOfGold = 0, Tickets = 1, SoldForGold = 4;
        const int TicketsAtFirst = 31;

        // A pinch of gold is 10,000 pieces for 50 gems.
        Tov_NetShopBuyItem.ResultInfo gold = Buy(Tov_ShopType.GoldShop, PinchOfGold).Answer;
        Assert.Equal((10_000 - 50, 3_000 + 10_000), (gold.cash_count, gold.money_count));

        // Twenty tickets cost twenty hearts, once a day.
        Tov_NetShopBuyItem.ResultInfo tickets = Buy(Tov_ShopType.ItemShop, Tickets).Answer;
        Assert.Equal((100 - 20, 1), (tickets.friendship_point, tickets.buy_cnt));
        Assert.Equal(TicketsAtFirst + 20, State.User!.ticket_count);
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, Buy(Tov_ShopType.ItemShop, Tickets).Result);
        Assert.Equal(tickets.friendship_point, State.User!.friendship_point);
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Buy(Tov_ShopType.ItemShop, Tickets).Result);

        // Even with the gold from above the player can't afford this.
        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_GOLD, Buy(Tov_ShopType.ItemShop, SoldForGold).Result);

        // This request sells neither gems nor draws, and nothing that isn't on the shelf.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Buy(Tov_ShopType.GemShop, 0).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Buy(Tov_ShopType.Gotcha, 0).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Buy(Tov_ShopType.ItemShop, 99).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Buy(Tov_ShopType.GoldShop, -1).Result);

        (int Result, Tov_NetShopBuyItem.ResultInfo Answer) Buy(Tov_ShopType shop, int place) =>
            server.Ask(new Tov_NetShopBuyItem { data = { type = (int)shop, idx = place } }, player);
    }

    [Fact]
    public void Draws_cost_gems_bring_mileage_and_fill_a_gauge()
    {
        const int ElevenHeroes = 0, ElevenPieces = 2, Letter = 3;

        // Every fifth draw of eleven has better chances. The fourth one tells that the next will be such a draw.
        int[] next = [.. Enumerable.Range(0, 5).Select(_ => Draw(ElevenHeroes).Answer.double_rate!.is_next_double)];
        Assert.Equal([0, 0, 0, 1, 0], next);

        // Each of the five has cost 1,500 gems, and every hundred of those bring a stamp. The player had four heroes.
        Tov_UserGame.ResultInfo state = State;
        Assert.Equal((10_000 - (5 * 1_500), 5 * 15), (state.User!.cash_count, state.User.mileage));
        Assert.Equal(4 + (5 * 11), state.UserGeneral.Length);

        // There is room for 60.
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_INVENTORY, Draw(ElevenHeroes).Result);
        Assert.Equal(state.User.cash_count, State.User!.cash_count);

        // The gauge is full with 50 drawn heroes. Of the 55 a claim takes 50 away, so there is no second one.
        var claim = new Tov_NetShopMileageReward { data = { type = 1 } };
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(claim, player).Result);
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(claim, player).Result);

        Tov_NetShopBuyGotcha.ResultInfo pieces = Draw(ElevenPieces).Answer;
        Assert.Equal((11, 11), (pieces.UserEquip.Length, pieces.mileage!.mileage_pt));

        // A letter is paid with 50 hearts.
        Assert.Equal(100 - 50, Draw(Letter).Answer.now_money);
    }

    [Fact]
    public void Gems_that_are_too_few_for_a_stamp_count_for_the_next_one()
    {
        // Each draw costs 150 gems, and every hundred of them bring a stamp.
        const int OneHero = 1;
        Draw(OneHero);
        Assert.Equal(1, State.User!.mileage);
        Draw(OneHero);
        Assert.Equal(3, State.User!.mileage);
    }

    [Fact]
    public void A_purchase_is_credited_once_and_only_with_its_receipt()
    {
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Buy("tov.gems.1", "a", "forged").Result);
        Tov_NetCashShopBuy.ResultInfo gems = Buy("tov.gems.1", "a").Answer;
        Assert.Equal((1, 1), (gems.tid, gems.buy_cnt));
        Assert.Equal(Tov_PurchaseManager.AlreadyCredited, Buy("tov.gems.1", "a").Result);
        Assert.Equal(Tov_PurchaseManager.AlreadyCredited, server.Ask(Order("tov.gems.1", "a"), server.Join("8", "Sorrel")).Result);
        Tov_NetMailboxList.UserMailBoxData letter = Assert.Single(server.Ask(new Tov_NetMailboxList(), player).Answer.UserMailBox);
        Assert.Equal(((int)Tov_Property.Gem, 120), (letter.item_key_01, letter.item_count_01));
    }

    [Fact]
    public void A_purchase_at_a_stop_of_the_tour_opens_its_encore()
    {
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetContinueBonusReward(), player).Result);
        const string GoodsOfFirstStop = "tov.goods.112";
        Buy(GoodsOfFirstStop, "b");
        Assert.Equal(1, server.Ask(new Tov_NetContinueBonusReward(), player).Answer.now_reward_step);
    }

    [Fact]
    public void A_bought_pass_pays_both_rows_up_to_today()
    {
        const string AttendancePass = "tov.goods.109";
        Buy(AttendancePass, "c");
        Tov_NetAttendPassReward.ResultInfo pass = server.Ask(new Tov_NetAttendPassReward(), player).Answer;
        Assert.Equal((1, 1), (pass.now_attend_step, pass.cash_attend_step));
    }

    private static Tov_NetCashShopBuy Order(string product, string transaction, string? token = null)
    {
        token ??= Receipt.Token(product, transaction, StoreSecret.OfThisRun);
        return new() { data = { pid = product, transaction_id = transaction, purchase_token = token } };
    }

    private (int Result, Tov_NetCashShopBuy.ResultInfo Answer) Buy(string product, string transaction, string? token = null) =>
        server.Ask(Order(product, transaction, token), player);

    private (int Result, Tov_NetShopBuyGotcha.ResultInfo Answer) Draw(int kind) =>
        server.Ask(new Tov_NetShopBuyGotcha { data = { type = (int)Tov_ShopType.Gotcha, idx = kind } }, player);
}
