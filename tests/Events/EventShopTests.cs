/*
 * Buys and claims packages, passes, stops of the tour and single offers in the event shop, and
 * checks who may buy, when goods come back and which gifts follow. Begin starts an account with an
 * empty mailbox, GameRun.Play acts as the player, and TakeLetters tells which goods came and
 * empties the box. A check thus covers only what came since the last call, so a call whose result
 * isn't used still matters. Days pass either under the running game, by setting Now, or with a
 * restart, by ComeBackIn.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;
using static Tests.Events.EventPlay;

namespace Tests.Events;

/// <summary>The offers of the game's own tables, which also name the prices and the goods that are expected here.</summary>
public sealed class EventShopTests
{
    /// <summary>Goes from the lobby to the first offer.</summary>
    private const string OpenOffer = """
        tap shop
        tap toEvents
        tap banner1
        """;

    [Fact]
    public async Task A_package_is_sold_once_a_week_to_those_whose_level_fits()
    {
        await using GameRun game = Begin();
        game.Play("""
            # The shop opens at the pass, which has the day's gift.
            tap events
            wait dayPassTab
            tap packagesTab
            """);
        // Opening the shop has claimed the day's gift of the pass. It is taken out here, so that
        // the letters checked later come from the package alone.
        game.TakeLetters();
        game.Play($"""
            tap second/buy
            wait "This offer is for levels"
            tap ok
            # The player cancels the first time, and buys the second time.
            tap first/buy
            wait "Gems ×600"
            tap cancel
            tap first/buy
            {Pay}
            expect first/limit 0/1
            gone first/buy
            tap closeEventShop
            # There is no other package for a newcomer, so the lobby's banner for them goes too, and the shop's says for whom the others are.
            gone packages
            tap shop
            tap toEvents
            tap weekly
            expect banner10/info "For levels 10 to 60"
            key back
            """);
        // One package's worth: neither the offer refused for its level nor the cancelled purchase
        // has sent anything.
        Assert.Equal([(Gems, 600), (Ticket, 60)], game.TakeLetters());
        // The game isn't reloaded, so the package must come back without a restart.
        game.Now += TimeSpan.FromDays(7);
        game.Play("""
            tap events
            tap packagesTab
            wait first/buy
            tap toMailbox
            wait MailBox
            gone Evt_Shop_Popup
            """);
    }

    [Fact]
    public async Task The_mailbox_leads_back_to_the_packages_even_if_a_gift_waits_elsewhere()
    {
        await using GameRun game = Begin();
        // A second day gives the pass a new gift, which lights the mark. That is the gift waiting
        // elsewhere, and the shop must still come back to the packages.
        game.ComeBackIn(1);
        game.Play("""
            wait events/mark
            tap events
            tap packagesTab
            tap toMailbox
            wait MailBox
            gone Evt_Shop_Popup
            gone busy
            key back
            wait Evt_Shop_Popup
            """);
        Assert.Equal(Tov_EventShopWindow.PageType.package, game.Stage.Find<Tov_Event_Shop>()!.curPageType);
    }

    [Fact]
    public async Task The_attendance_pass_counts_the_days_played_and_pays_a_buyer_his_arrears()
    {
        // The player has been here on three days, and the pass has a gift for each, and a better one for buyers.
        await using GameRun game = Begin();
        // Begin is the first day played, and these two are the second and the seventh by the
        // calendar. Only days played count, so three gifts wait, not seven.
        game.ComeBackIn(1);
        game.ComeBackIn(5);
        game.Play("""
            wait events/mark
            tap events
            tap passesTab
            gone events/mark
            """);
        Assert.Equal([(Gold, 3000), (Elixir, 100), (Ticket, 10)], game.TakeLetters());
        game.Play($"""
            expect buy ₩12,000
            tap buy
            {Pay}
            wait premium/seal
            gone premiumLock
            """);
        // The purchase pays the better gifts of all three days at once, without the free ones
        // again.
        Assert.Equal([(Gems, 60), (Elixir, 800), (PrismStones, 5)], game.TakeLetters());
        // A visit to the page claims what is due, so leaving and returning must bring nothing
        // more.
        game.Play("""
            tap packagesTab
            tap passesTab
            """);
        Assert.Empty(game.TakeLetters());
    }

    [Fact]
    public async Task Gifts_of_a_pass_that_could_not_be_claimed_show_neither_a_seal_nor_a_padlock()
    {
        // Has to stand before the failing request. It also demands the error: the test fails if
        // none comes.
        Errors.Expect("Tov_NetAttendPassReward Error");
        await using GameRun game = Begin();
        game.ComeBackIn(1);
        game.Stage.RunSeconds(2);
        // The lobby has had time to load by now. Without a server, the claim made on opening the
        // page fails.
        game.EndServer();
        game.Play("""
            tap events
            tap passesTab
            gone busy
            """);
        IEnumerable<PassColumn> steps = game.Stage.Find<Tov_EventShop_Pass_Attend>()!.steps.Cells<PassColumn>();
        // Each pair tells whether the free gift shows its seal and its padlock. The first two days
        // are reached but unclaimed, so they show neither, and the third isn't reached yet, so it
        // shows the padlock only.
        Assert.Equal(
            [(false, false), (false, false), (false, true)],
            steps.Take(3).Select(static step => (step.free.mark.ActiveSelf, step.free.lockImage.ActiveSelf)));
    }

    [Fact]
    public async Task A_buyer_who_did_not_open_the_attendance_pass_on_its_last_day_gets_that_days_gifts_in_the_next_round()
    {
        await using GameRun game = Begin();
        game.Play($"""
            tap events
            tap passesTab
            tap buy
            {Pay}
            """);
        game.TakeLetters();
        game.Change(static call =>
        {
            const int LastDay = 28;
            Passes passes = call.Get<Passes>();
            // All 28 days are visited, but only 27 are claimed on either side, as if the player
            // had been here on the last day without opening the pass.
            passes.visits = LastDay;
            passes.attendance.free = passes.attendance.premium = LastDay - 1;
        });
        // The next day played is the first of a new round. That round has to be bought anew, hence
        // the wait for the button, but the old round's last day is still owed to the buyer.
        game.ComeBackIn(1);
        game.Play("""
            tap events
            tap passesTab
            wait buy
            """);

        // The free gift of the last day, the buyer's, and the free one of the new round's first day.
        Assert.Equal([(Gems, 5), (Gems, 60), (Gold, 3000)], game.TakeLetters());
    }

    [Fact]
    public async Task The_level_pass_bought_at_the_top_level_pays_every_step()
    {
        await using GameRun game = Begin(AtLevel(60));
        game.Play("""
            tap events
            tap passesTab
            gone busy
            tap levelPassTab
            """);

        // Besides the twelve steps of this pass, the pass for attendance pays its first day.
        const int GiftOfFirstDay = 1, LevelSteps = 12;
        // The way to the level pass leads over the attendance page, so the mailbox holds the gifts
        // of both: 1 + 12 = 13.
        Assert.Equal(GiftOfFirstDay + LevelSteps, game.TakeLetters().Length);
        game.Play($"""
            tap buy
            {Pay}
            """);
        (int Item, int Count)[] premium = game.TakeLetters();
        // Length counts gifts of every kind, while the sum takes gems alone. Attendance adds
        // nothing this time, since its free gift is already paid and its better one wasn't bought.
        Assert.Equal((LevelSteps, 2850), (premium.Length, premium.Where(static gift => gift.Item == Gems).Sum(static gift => gift.Count)));
    }

    [Fact]
    public async Task The_tour_goes_from_encore_to_encore_and_loses_none()
    {
        // The tour has three stops. Whoever has bought a stop's goods gets its encore for nothing, which opens the next stop.
        await using GameRun game = Begin(AtLevel(5));
        // Both passes have to be claimed first. Otherwise their gifts would keep the mark lit, and
        // it couldn't tell of an encore.
        game.Play("""
            # The gifts of the passes light the same mark in the lobby as the encores.
            tap events
            tap passesTab
            gone busy
            tap levelPassTab
            gone events/mark
            """);
        game.TakeLetters();
        game.Play("""
            tap tourTab
            tap stop2Tab
            wait stop2/a/lock
            gone a/buy
            tap stop1Tab
            gone encore/buy
            expect a/buy ₩3,300
            """);
        foreach ((int stop, int gems, int box) in new[] { (1, 360, PieceBoxBA), (2, 720, HeroBoxA), (3, 1100, HeroBoxAS) })
        {
            // No tab is tapped between the stops, so collecting an encore must itself bring up the
            // next one. The mark has to be lit from the purchase until the encore is collected.
            game.Play($"""
                tap stop{stop}/a/buy
                {Pay}
                gone a/buy
                wait events/mark
                tap encore/buy
                tap ok
                gone events/mark
                """);
            Assert.Equal([(Gems, gems), (box, 1)], game.TakeLetters());
        }

        // A tour played to its end stays closed on the next day: the last stop shows, with nothing
        // to buy.
        game.ComeBackIn(1);
        game.Play("""
            tap events
            tap tourTab
            wait stop3
            gone buy
            tap closeEventShop
            tap shop
            tap toEvents
            tap tour
            wait "Closed"
            gone "Buy any package"
            """);
    }

    [Fact]
    public async Task When_the_tour_begins_anew_it_shows_its_first_stop_and_an_uncollected_encore_comes_by_mail()
    {
        await using GameRun game = Begin(AtLevel(5));
        game.Play("""
            tap events
            tap tourTab
            """);
        game.TakeLetters();
        game.Play($"""
            tap stop1/a/buy
            {Pay}
            # The player looks at what comes next, and still does so at midnight.
            tap stop2Tab
            wait stop2
            """);
        // The shop stays open while the time moves on, without a reload. The page must leave the
        // second stop by itself and sell the first again.
        game.Now += TimeSpan.FromDays(28);
        game.Play("""
            wait stop1/a/buy
            gone encore/buy
            """);
        // The gems come from the purchase, and the box is that of the encore, which the player
        // never collected himself.
        Assert.Equal([(Gems, 360), (PieceBoxBA, 1)], game.TakeLetters());
    }

    [Fact]
    public async Task Each_banner_opens_its_popup_at_its_own_page()
    {
        await using GameRun game = Begin();
        game.Play("""
            tap shop
            tap toEvents
            """);

        // The banners have the numbers of the game's table.
        foreach ((string category, int banner, string shown) in new[]
        {
            ("events", 0, "challenge/claim"), ("events", 1001, "monthDays"), ("events", 1002, "festivalTime"),
            ("offers", 1, "closeOffer"), ("offers", 2, "closeOffer"), ("offers", 3, "closeOffer"), ("weekly", 10, "Evt_Single_Popup/buy"),
            ("passes", 11, "days/buy"), ("passes", 12, "levels/buy"), ("tour", 13, "stop1"), ("tour", 14, "stop2"), ("tour", 15, "stop3"),
        })
        {
            // The control that marks the page must appear, and the back key must take it away and
            // lead to the shop again, where the next category is tapped.
            game.Play($"""
                tap {category}
                tap banner{banner}
                wait {shown}
                sleep 0.5
                gone busy
                key back
                gone {shown}
                wait toEvents
                """);
        }

        // The calendar and the pass have sent their gifts of the day.
        game.Play("""
            wait toMail/mailMark
            tap eventShop
            tap toMailbox
            tap goodsTab
            tap takeAll
            gone busy
            # The mailbox leads back to the event shop, and that to the shop from which it was opened.
            key back
            wait Evt_Shop_Popup
            key back
            gone Evt_Shop_Popup
            wait toEvents
            """);
        game.AssertMatchesServer();
    }

    /// <param name="category">The tab of the shop's events on which the way to the goods begins.</param>
    /// <param name="way">The control there that opens the goods.</param>
    /// <param name="popup">The popup with the goods.</param>
    [Theory]
    [InlineData("all", "eventShop", "Evt_Shop_Popup")]
    [InlineData("weekly", "banner10", "Evt_Single_Popup")]
    [InlineData("all", "banner1", "Evt_Offer_Popup")]
    public async Task The_back_key_leads_from_the_odds_and_the_terms_to_the_goods(string category, string way, string popup)
    {
        await using GameRun game = Begin();
        // A back key may close only the page on top, so that the goods are still there for the
        // next tap. The terms are closed once by key and once by button, and the page of gems has
        // terms to leave as well.
        game.Play($"""
            tap shop
            tap toEvents
            tap {category}
            tap {way}
            tap {popup}/odds
            wait piecePage
            key back
            gone piecePage
            tap {popup}/terms
            expect PurchaseTerms "Purchases are final"
            key back
            gone PurchaseTerms
            tap {popup}/terms
            tap PurchaseTerms/ok
            key back
            gone {popup}
            tap toGems
            tap terms
            wait PurchaseTerms
            key back
            tap toGold
            """);
    }

    [Fact]
    public async Task Odds_and_terms_on_the_web_take_the_place_of_the_games_own_pages()
    {
        await using GameRun game = Begin();
        // Both are set before the buttons are pressed, since they decide where those lead. The
        // second address ends in an open parameter, to which the game adds the country, here US.
        Tov_GameManager.Instance.chanceURL = "https://tov.example/odds";
        Tov_GameManager.Instance.termsURL = "https://tov.example/terms?country=";
        game.Play($"""
            {OpenOffer}
            tap Evt_Offer_Popup/odds
            expect WebView/address tov.example/odds
            key back
            gone WebView
            tap Evt_Offer_Popup/terms
            expect WebView/address country=US
            tap WebView/close
            key back
            gone Evt_Offer_Popup
            """);
    }

    [Fact]
    public async Task An_offer_knows_the_players_level()
    {
        // One level too low for the offer: level 2 meets the sold-out button and the reason, and
        // level 3 can buy.
        await using GameRun game = Begin(AtLevel(2));
        game.Play($"""
            {OpenOffer}
            tap soldOut
            wait "This offer is for levels"
            """);
        // Changes the server's record. The reload, with no day passing, then brings the new level
        // to the client.
        game.Change(AtLevel(3));
        game.ComeBackIn(0);
        game.Play($"""
            {OpenOffer}
            wait Evt_Offer_Popup/buy
            """);
    }

    [Fact]
    public async Task An_offer_that_was_bought_stays_sold_out()
    {
        await using GameRun game = Begin(AtLevel(3));
        game.Play($"""
            {OpenOffer}
            gone "Sale ends"
            tap Evt_Offer_Popup/buy
            {Pay}
            wait soldOut
            """);
        Assert.Equal([(Gems, 300), (Elixir, 1500), (HeroBoxB, 1)], game.TakeLetters());

        // A battle ends in a lobby that is loaded anew, and must know of the purchase too.
        const string SoldOut = $"""
            {OpenOffer}
            tap soldOut
            wait "already bought"
            """;
        game.ComeBackIn(0);
        // Leads through a whole battle and back to the lobby, where SoldOut has to begin, as its
        // first tap is on the lobby's shop.
        game.Play("""
            tap world
            wait setOff
            sleep 1.5
            tap setOff
            wait stage0
            sleep 1.5
            tap stage0
            tap start
            wait pause 20
            wait next 150
            sleep 1
            tap next
            wait stage1 30
            sleep 4
            tap home
            """);
        game.Play(SoldOut);

        // The second check follows a restart on the same day, after which the client has to learn
        // of the purchase again.
        game.ComeBackIn(0);
        game.Play(SoldOut);
        game.AssertMatchesServer();
    }
}
