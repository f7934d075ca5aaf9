using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;
using static Tests.Shop.ShopPlay;

namespace Tests.Shop;

/// <summary>Buys goods of the game's own tables, which also name the prices and the amounts that are expected here.</summary>
public sealed class BuyingTests
{
    /// <summary>Agrees to a purchase, and closes the receipt. Enter does both.</summary>
    private const string Agree = """
        key enter
        wait "It's yours!"
        key enter
        """;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task Gems_buy_gold_and_a_shortage_leads_to_the_gems()
    {
        // A new account has 300 gems and 3,000 gold. The first goods are 10,000 gold for 50 gems, and the third ones cost 300 gems.
        await using GameRun game = InShop(Tov_ShopType.GoldShop, days: 0);
        game.Play($"""
            tap GoldShop0/buy
            tap cancel
            tap GoldShop0/buy
            {Agree}
            expect shopGems 250
            expect shopGold 13,000
            tap GoldShop2/buy
            wait "Not enough gems"
            # This leads to the gems.
            tap ok
            expect GemShop0/buy ₩1,200
            # The lobby's top bar knows the new amounts.
            key back
            expect gem 250
            expect gold 13,000
            gone shop/mark
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Elixir_comes_by_mail_and_tickets_at_once()
    {
        // The first goods are 300 elixir, and the second ones 20 tickets.
        await using GameRun game = InShop(Tov_ShopType.ItemShop);
        (int elixir, int tickets) = (Player.Amount(Tov_Property.Upgrade_1), Player.ticket);
        game.Play($"""
            tap ItemShop0/buy
            key back
            tap ItemShop0/buy
            {Agree}
            {CollectMail}
            tap ItemShop1/buy
            {Agree}
            """);
        Assert.Equal((elixir + 300, tickets + 20), (Player.Amount(Tov_Property.Upgrade_1), Player.ticket));
        game.AssertMatchesServer();
    }

    [Theory]
    [InlineData(8, "Not enough stamps.", Label = "goods for 60 stamps")]
    [InlineData(5, "Clear stage 15 to unlock this.", Label = "tickets for dungeons that are locked")]
    public async Task Goods_that_can_not_be_bought_say_why(int place, string reason)
    {
        await using GameRun game = InShop(Tov_ShopType.ItemShop, static call => call.SetAmount(Tov_Property.Mileage, 59), days: 0);
        game.Play($"""
            tap ItemShop{place}/buy
            wait "{reason}"
            """);
    }

    [Fact]
    public async Task Daily_goods_are_sold_out_until_the_next_day()
    {
        // The first goods can be bought three times a day.
        await using GameRun game = InShop(Tov_ShopType.ItemShop);
        game.Play($"""
            tap ItemShop0/buy
            {Agree}
            expect ItemShop0/limit Today 1/3
            tap ItemShop0/buy
            {Agree}
            tap ItemShop0/buy
            {Agree}
            wait ItemShop0/soldOut
            tap ItemShop0/buy
            wait "You've bought all you can"
            # A tab that is opened the next day offers them again.
            clock +1d
            tap toGold
            tap toItems
            expect ItemShop0/limit Today 0/3
            gone ItemShop0/soldOut
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Gems_that_are_paid_in_the_store_come_by_mail_with_their_bonus()
    {
        await using GameRun game = InShop(Tov_ShopType.GemShop);
        int gems = Player.cash;
        game.Play($"""
            tap GemShop1/buy
            tap ok
            wait "It's yours!"
            tap ok
            wait mailMark
            {CollectMail}
            """);

        // The second goods are 620 gems with a bonus of 30.
        Assert.Equal(gems + 620 + 30, Player.cash);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Whoever_cancels_or_has_too_little_pocket_money_buys_nothing()
    {
        await using GameRun game = InShop(Tov_ShopType.GemShop);
        game.Play("""
            # Enter neither pays nor cancels.
            tap GemShop1/buy
            wait Popup_PurchaseItem
            key enter
            sleep 1
            wait Popup_PurchaseItem
            wait "₩60,000"
            tap cancel
            gone Popup_PurchaseItem
            # After any purchase the rest is too little for the fifth goods, which cost ₩59,000.
            tap GemShop1/buy
            tap ok
            wait "It's yours!"
            tap ok
            wait mailMark
            tap GemShop4/buy
            tap ok
            wait "Your pocket money isn't enough"
            key enter
            wait "Nothing was bought."
            """);
    }

    [Fact]
    public async Task Interrupted_purchases_are_credited_once_at_the_next_start()
    {
        await using GameRun game = InShop(Tov_ShopType.GemShop);
        string[] orders = [PayOnly("tov.gems.1"), PayOnly("tov.gems.3")];

        // The server has credited the second order, but the game ended before it told the store.
        Assert.True(Wire.TryRead(orders[1], out ZPPurchaseResponse? paid));
        game.Change(call => Purchases.Credit(paid.value!.store_product_id, paid.value.transaction_id, paid.value.purchase_token, call));

        game.Reload();
        game.Play("""
            wait "It's yours!"
            gone busy
            tap ok
            gone Popup_Message
            """);
        Assert.True(Tov_PurchaseManager.Instance.restoreEnd);
        Assert.Equal(2, Tov_PurchaseManager.Instance.restorePurchaseData.Length);

        // After that the store has none left.
        game.Reload();
        game.Play("gone busy");
        Assert.Empty(Tov_PurchaseManager.Instance.restorePurchaseData);

        // The third goods, which were credited first, are 1,300 gems with a bonus of 130, and the first ones 120.
        game.Change(static call =>
        {
            IEnumerable<Letter> bought = call.Get<Mailbox>().letters.Where(static letter => letter.IsBought());
            Assert.Equal([1300 + 130, 120], bought.Select(static letter => letter.gifts[0].Count));
        });

        // Buys something without asking the server for it, and gives the store's order.
        string PayOnly(string product)
        {
            string order = "";
            Tov_GameManager.Instance.ZPSDK.PurchaseGoogle(product, (_, answer) => order = answer);
            game.Play("sleep 0.2");
            return order;
        }
    }

    [Fact]
    public async Task A_purchase_that_the_server_refuses_stays_with_the_store()
    {
        // The store signs its receipts with a secret that the server must know.
        await using GameRun game = InShop(Tov_ShopType.GemShop);
        Errors.Expect("Tov_NetCashShopBuy");
        game.Stage.Service<DesktopPublisher>().setProperties("""{"app_secret": "not the server's"}""");
        game.Play("""
            tap GemShop0/buy
            tap ok
            wait "You won't pay twice."
            tap ok
            # The store has the money all the same.
            wait "₩58,800"
            """);

        // So the next start tries again, as here.
        Tov_PurchaseManager.Instance.CheckRestoreItem();
        game.Play("""
            wait "You won't pay twice."
            tap ok
            gone busy
            gone mailMark
            """);
        Assert.True(Tov_PurchaseManager.Instance.restoreEnd);
        Assert.Single(Tov_PurchaseManager.Instance.restorePurchaseData);
    }

    [Fact]
    public async Task The_event_tab_lists_the_banners_of_a_category()
    {
        // The table has twelve rows, of which three are offers.
        await using GameRun game = InShop(Tov_ShopType.EventShop);
        game.Play("""
            wait banner0
            expect all (12)
            expect offers (3)
            tap offers
            gone banner0
            expect banner1 "First curtain"
            """);
    }
}
