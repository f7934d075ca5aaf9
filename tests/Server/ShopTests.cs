/*
 * Buys, draws and pays on a TestServer with the game's own tables, and compares result codes,
 * balances and letters with what the goods promise. xunit makes a new instance for each test, so
 * the constructor gives every test its own server, with the database in memory, and a player with
 * known balances. Buy, Draw and Pay send the requests, State loads the balances anew, and Touch
 * sets or reads what the server remembers where no request would do. The clock stands still until
 * a test moves Now.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>Sells the goods of the game's own tables to a player who has 10,000 gems, 3,000 pieces of gold and 100 hearts.</summary>
public sealed class ShopTests : IDisposable
{
    /// <summary>The draw of eleven heroes, as requests number the draws.</summary>
    private const int ElevenHeroes = 0;

    /// <summary>
    /// Those of the start and the one that comes with the end of the main guide, which Join has
    /// already put behind the player.
    /// </summary>
    private const int HeroesAtFirst = 4;

    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    public ShopTests()
    {
        player = server.Join("7", "Cinder");
        // An account begins with 300 gems, so 9,700 more make the round 10,000 that the tests
        // count from. The 3,000 pieces of gold are there from the start.
        server.Touch(player, static (Bag bag, Call _) =>
        {
            bag.Add(Tov_Property.Gem, 9_700);
            bag.Add(Tov_Property.Heart, 100);
        });
    }

    /// <summary>
    /// Every use sends a new request, so a test that compares several values of one moment keeps
    /// the result in a variable.
    /// </summary>
    private Tov_UserGame.ResultInfo State => server.Load(player);

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_pinch_of_gold_is_10_000_pieces_for_50_gems()
    {
        const int PinchOfGold = 0;
        Tov_NetShopBuyItem.ResultInfo gold = Buy(Tov_ShopType.GoldShop, PinchOfGold).Answer;
        // The answer tells the balances after the purchase, not the change: 9,950 gems and 13,000
        // pieces of gold.
        Assert.Equal((10_000 - 50, 3_000 + 10_000), (gold.cash_count, gold.money_count));
    }

    [Fact]
    public void Twenty_tickets_are_sold_for_twenty_hearts_once_a_day()
    {
        const int Tickets = 1, TicketsAtFirst = 31;
        Tov_NetShopBuyItem.ResultInfo tickets = Buy(Tov_ShopType.ItemShop, Tickets).Answer;
        Assert.Equal((100 - 20, 1), (tickets.friendship_point, tickets.buy_cnt));
        Assert.Equal(TicketsAtFirst + 20, State.User!.ticket_count);
        // The limit refuses this one, not the price, for 80 hearts are left and 20 would do. The
        // next line shows that the refusal took no hearts.
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, Buy(Tov_ShopType.ItemShop, Tickets).Result);
        Assert.Equal(tickets.friendship_point, State.User!.friendship_point);
        // Nothing else moves the clock here. A day later the count of purchases begins again, and
        // the same goods can be bought.
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Buy(Tov_ShopType.ItemShop, Tickets).Result);
    }

    /// <summary>
    /// Goods that exist but are too dear get NOT_ENOUGH_GOLD. Whatever this request doesn't sell
    /// gets NOT_POSSIBLE, be it a shop with another way to pay or a place outside of the list, at
    /// either end.
    /// </summary>
    [Theory]
    [InlineData(Tov_ShopType.ItemShop, 4, Tov_NetErrorCode.NOT_ENOUGH_GOLD, Label = "costs more gold than the player has")]
    [InlineData(Tov_ShopType.GemShop, 0, Tov_NetErrorCode.NOT_POSSIBLE, Label = "gems, which cost money")]
    [InlineData(Tov_ShopType.Gotcha, 0, Tov_NetErrorCode.NOT_POSSIBLE, Label = "a draw, which has a request of its own")]
    [InlineData(Tov_ShopType.ItemShop, 99, Tov_NetErrorCode.NOT_POSSIBLE, Label = "behind the last goods")]
    [InlineData(Tov_ShopType.GoldShop, -1, Tov_NetErrorCode.NOT_POSSIBLE, Label = "before the first goods")]
    public void What_can_not_be_bought_is_refused(Tov_ShopType shop, int place, int result) => Assert.Equal(result, Buy(shop, place).Result);

    [Fact]
    public void A_draw_of_eleven_heroes_costs_1_500_gems_and_brings_a_stamp_for_every_hundred()
    {
        Draw(ElevenHeroes);
        Tov_UserGame.ResultInfo state = State;
        // One stamp for every 100 gems spent: 1,500 / 100 = 15.
        Assert.Equal((10_000 - 1_500, 15), (state.User!.cash_count, state.User.mileage));
        Assert.Equal(HeroesAtFirst + 11, state.UserGeneral.Length);
    }

    [Fact]
    public void The_draw_before_every_fifth_one_announces_its_better_chances()
    {
        // Five draws cost 7,500 of the 10,000 gems, so none fails for want of them. The spread
        // runs them in order, and the fourth answer carries the 1 because the draw after it is the
        // fifth.
        int[] announced = [.. Enumerable.Range(0, 5).Select(_ => Draw(ElevenHeroes).Answer.double_rate!.is_next_double)];
        Assert.Equal([0, 0, 0, 1, 0], announced);
    }

    [Fact]
    public void A_draw_for_which_there_is_no_room_costs_nothing()
    {
        // Room for 14 heroes, of which 4 are taken: the eleven of the draw would need 15, one more
        // than there is.
        server.Touch(player, static (HeroBook heroes, Call _) => heroes.room = HeroesAtFirst + 10);
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_INVENTORY, Draw(ElevenHeroes).Result);
        Assert.Equal(10_000, State.User!.cash_count);
    }

    [Fact]
    public void A_gauge_pays_for_fifty_drawn_heroes_and_keeps_the_rest()
    {
        const int HeroGauge = 1;
        // The draw adds 11 to these 40, which makes 51. The first claim takes 50 and leaves 1, so
        // the second finds too little and is refused.
        server.Touch(player, static (Draws draws, Call _) => draws.heroes.gauge = 40);
        Draw(ElevenHeroes);
        var claim = new Tov_NetShopMileageReward { data = { type = HeroGauge } };
        Assert.Equal(40 + 11 - 50, server.Ask(claim, player).Answer.general_mileage_pt);
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(claim, player).Result);
    }

    [Fact]
    public void Drawn_equipment_fills_a_gauge_too()
    {
        const int ElevenPieces = 2;
        Tov_NetShopBuyGotcha.ResultInfo pieces = Draw(ElevenPieces).Answer;
        // The gauge of a new player is empty, so its points equal the pieces drawn.
        Assert.Equal((11, 11), (pieces.UserEquip.Length, pieces.mileage!.mileage_pt));
    }

    [Fact]
    public void A_lucky_letter_costs_50_hearts()
    {
        const int LuckyLetter = 3;
        // For this draw now_money tells the hearts that are left, not gems or gold.
        Assert.Equal(100 - 50, Draw(LuckyLetter).Answer.now_money);
    }

    [Fact]
    public void Gems_that_are_too_few_for_a_stamp_count_for_the_next_one()
    {
        // Each draw costs 150 gems, and every hundred of them bring a stamp.
        const int OneHero = 1;
        // 150 gems give one stamp and leave 50 over. With the next 150 these make 200, which give
        // two more, so three in all. If the rest were dropped, there would be only two.
        Draw(OneHero);
        Assert.Equal(1, State.User!.mileage);
        Draw(OneHero);
        Assert.Equal(3, State.User!.mileage);
    }

    [Fact]
    public void A_purchase_is_credited_once_and_only_with_its_receipt()
    {
        // The refused order doesn't use up its transaction, for the next line pays with the same
        // one and succeeds.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Pay("tov.gems.1", "a", "forged").Result);
        Tov_NetCashShopBuy.ResultInfo gems = Pay("tov.gems.1", "a").Answer;
        Assert.Equal((1, 1), (gems.tid, gems.buy_cnt));
        Assert.Equal(Tov_PurchaseManager.AlreadyCredited, Pay("tov.gems.1", "a").Result);
        // A transaction counts for the whole server and not for one player: another account can't
        // cash in the same receipt.
        Assert.Equal(Tov_PurchaseManager.AlreadyCredited, server.Ask(Order("tov.gems.1", "a"), server.Join("8", "Sorrel")).Result);
        // The goods come as a letter in the mailbox. That there is a single one shows that neither
        // the forged order nor the repeated one delivered anything.
        Tov_NetMailboxList.UserMailBoxData letter = Assert.Single(server.Ask(new Tov_NetMailboxList(), player).Answer.UserMailBox);
        Assert.Equal(((int)Tov_Property.Gem, 120), (letter.item_key_01, letter.item_count_01));
    }

    [Fact]
    public void A_purchase_at_a_stop_of_the_tour_opens_its_encore()
    {
        // Before the purchase there is nothing to claim, so the step below can only come from it.
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetContinueBonusReward(), player).Result);
        const string GoodsOfFirstStop = "tov.goods.112";
        Pay(GoodsOfFirstStop, "b");
        Assert.Equal(1, server.Ask(new Tov_NetContinueBonusReward(), player).Answer.now_reward_step);
    }

    [Fact]
    public void A_bought_pass_pays_both_rows_up_to_today()
    {
        const string AttendancePass = "tov.goods.109";
        Pay(AttendancePass, "c");
        Tov_NetAttendPassReward.ResultInfo pass = server.Ask(new Tov_NetAttendPassReward(), player).Answer;
        // The player joined today, so each row, the free one and the bought one, has come to its
        // first step.
        Assert.Equal((1, 1), (pass.now_attend_step, pass.cash_attend_step));
    }

    [Fact]
    public void A_purchase_that_was_cut_off_belongs_to_the_round_in_which_it_was_paid()
    {
        // The player pays on the last day of the tour and of the pass, and the server hears of it the next day.
        const string GoodsOfSecondStop = "tov.goods.116", AttendancePass = "tov.goods.109";
        const int Days = 28;
        server.Touch(player, static call =>
        {
            (call.Get<TourBonus>().begun, call.Get<TourBonus>().stop) = (call.Today.AddDays(1 - Days), 1);
            (call.Get<Passes>().visited, call.Get<Passes>().visits) = (call.Today, Days);
        });
        server.Now += TimeSpan.FromDays(1);
        Pay(GoodsOfSecondStop, "d");
        Pay(AttendancePass, "e");
        // The answer isn't needed. The request gives the server an occasion to look at the
        // player's rounds before the mailbox is read.
        server.Ask(new Tov_NetCashEventShopList(), player);
        string[] letters = server.Touch(player, static (Mailbox box, Call _) => box.letters.Select(static letter => letter.title).ToArray());
        Assert.Contains("letter_encore", letters);
        // A letter for each day in each of the two rows, 56 in all, since the pass was bought too
        // late to claim them by hand.
        Assert.Equal(2 * Days, letters.Count(static title => title == "letter_pass"));
    }

    private static Tov_NetCashShopBuy Order(string product, string transaction, string? token = null)
    {
        // Without a token the order gets the valid one, which is made from product, transaction
        // and the secret of this run. A given token goes out as it is, which is how a test sends a
        // forged one.
        token ??= Receipt.Token(product, transaction, StoreSecret.OfThisRun);
        return new() { data = { pid = product, transaction_id = transaction, purchase_token = token } };
    }

    private (int Result, Tov_NetCashShopBuy.ResultInfo Answer) Pay(string product, string transaction, string? token = null) =>
        server.Ask(Order(product, transaction, token), player);

    /// <summary>
    /// The place counts from 0 and isn't checked here, so that places outside of the list reach the
    /// server. After a refusal only Result is worth a look, for an answer without readable data
    /// comes back as an empty object.
    /// </summary>
    private (int Result, Tov_NetShopBuyItem.ResultInfo Answer) Buy(Tov_ShopType shop, int place) =>
        server.Ask(new Tov_NetShopBuyItem { data = { type = (int)shop, idx = place } }, player);

    /// <summary>
    /// Draws share one shop, and idx alone tells what is drawn and so which currency pays.
    /// </summary>
    private (int Result, Tov_NetShopBuyGotcha.ResultInfo Answer) Draw(int kind) =>
        server.Ask(new Tov_NetShopBuyGotcha { data = { type = (int)Tov_ShopType.Gotcha, idx = kind } }, player);
}
