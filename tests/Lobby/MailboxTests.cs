/*
 * Plays through the mailbox from a letter's arrival until it is taken, refused or expired. Most
 * tests set up letters on the server with WithLetters, drive the client with a script of taps and
 * waits, and then check the player's amounts or compare the client with the server. Two tests need
 * no client and ask a TestServer directly, moving its clock by hand. The counts in the scripts
 * include the notice of welcome, so a single gift shows as 2/100.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Lobby;

public sealed class MailboxTests
{
    /// <summary>Opens the mailbox at the letters with gifts.</summary>
    private const string OpenRewards = """
        tap mailbox
        tap goodsTab
        """;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>
    /// Asks for the main screen at each use and keeps no reference, so a test never holds a panel
    /// from before a reload.
    /// </summary>
    private static Tov_MailBoxUI Panel => (Tov_MailBoxUI)Tov_MainUI.Instance.mailBox!;

    [Fact]
    public async Task A_letter_is_new_once_and_pays_its_gift()
    {
        // The gold is set to 1000 on the server, so the gift of 500 must bring it to exactly 1500.
        await using GameRun game = WithLetters(static call => call.SetAmount(Tov_Property.GoldCoin, 1000), (Tov_Property.GoldCoin, 500));
        game.Play($"""
            wait mailbox/mark
            {OpenRewards}
            wait letter/new
            expect mailCount 2/100
            # The second time no letter is new any more. So only the gifts have a mark, and the mailbox goes there by itself.
            key back
            tap mailbox
            wait take
            gone letter/new
            wait goodsTab/mark
            tap take
            wait "Gold ×500 received!"
            expect mailCount 1/100
            wait noMail
            gone goodsTab/mark
            tap closeMail
            gone mailbox/mark
            """);
        // The second value checks that closing the mailbox doesn't leave the menu behind it
        // paused.
        Assert.Equal((1500, false), (Player.gold, Tov_MainUI.Instance.curMenu!.bPaused));
        game.AssertMatchesServer();
    }

    /// <summary>Until then the client doesn't know how many of these tickets the player has.</summary>
    [Fact]
    public async Task Tickets_for_the_dungeon_can_be_taken_before_the_first_visit_there()
    {
        await using GameRun game = WithLetters(null, (Tov_Property.Ticket_Week, 2));
        game.Play($"""
            {OpenRewards}
            tap take
            wait "Dungeon tickets ×2 received!"
            """);
    }

    [Fact]
    public async Task A_full_mailbox_says_so_and_brings_the_next_letter_when_there_is_room()
    {
        // With the notice of welcome there is one letter more than the mailbox shows.
        await using GameRun game = WithLetters(null, [.. Enumerable.Repeat((Tov_Property.GoldCoin, 5), 99), (Tov_Property.GoldCoin, 7)]);
        // There are 99 + 1 gifts and the notice, 101 letters in all. Taking one leaves 100, so the
        // count doesn't move, but the letter that had been waiting appears as new. Taking another
        // leaves 99, and only then does the message about the full mailbox go.
        game.Play($"""
            {OpenRewards}
            wait "It's full. More letters come when you make room."
            expect mailCount 100/100
            tap take
            gone busy
            expect mailCount 100/100
            wait letter/new
            tap take
            gone busy
            expect mailCount 99/100
            gone mailFull
            """);
    }

    [Fact]
    public void A_letter_that_finds_no_room_is_still_there_when_there_is_some()
    {
        using var server = new TestServer(withContent: true);
        int player = server.JoinGrown(7, static call =>
        {
            // What was bought never expires, and so it can fill the mailbox for weeks.
            Mailbox mailbox = call.Get<Mailbox>();
            // Without this, letters that the account already has would count towards the limit,
            // and the loop would overfill the list.
            mailbox.letters.Clear();
            for (int i = 0; i < Tov_PostMail.MostListed; i++)
            {
                mailbox.SendBought(Tov_Property.Gem, 1, call);
            }

            // This letter comes when the list is exactly full. It is the only one with gold, so
            // the last assertion can recognise it by its item.
            mailbox.Send("letter_mission", Tov_Property.GoldCoin, 7, call);
        });
        // The mailbox is listed on each of the 20 days, so the letter has to outlast both the time
        // and the repeated listing.
        for (int day = 0; day < 20; day++)
        {
            server.Ask(new Tov_NetMailboxList(), player);
            server.Now += TimeSpan.FromDays(1);
        }

        var all = new Tov_NetMailReceiveAll { data = { mail_type = (int)MailKind.Goods } };
        Assert.Contains(server.Ask(all, player).Answer.item, static letter => letter.item_key_01 == (int)Tov_Property.GoldCoin);
    }

    [Fact]
    public async Task Collect_all_credits_every_kind_of_gift_and_leaves_the_boxes()
    {
        // Eleven letters with two of an item each. Gems come in two letters, so the amounts have
        // to add up across letters too. With the notice there are twelve, and the ten that aren't
        // boxes go at once, which leaves 2/100.
        Tov_Property[] gifts =
        [
            Tov_Property.Gem, Tov_Property.Gem, Tov_Property.Heart, Tov_Property.Mileage, Tov_Property.Rice, Tov_Property.Promotion_5,
            Tov_Property.Upgrade_3, Tov_Property.MaterialCoupon_2, Tov_Property.Ticket_Week, Tov_Property.ClearTicket_1, Tov_Property.HeroCoupon_1,
        ];
        await using GameRun game = WithLetters(null, [.. gifts.Select(static gift => (gift, 2))]);
        game.Play($"""
            {OpenRewards}
            tap takeAll
            gone busy
            # The coupon for a hero is a box, so its letter is left with a button to open it.
            expect mailCount 2/100
            expect letter Open
            tap takeAll
            wait "Boxes and pouches are opened one at a time."
            """);

        // Each letter brought two of its item. The account had all six tickets of the dungeon already.
        Assert.Equal(6 + 2, Player.Amount(Tov_Property.Ticket_Week));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_box_of_heroes_opens_only_with_room_for_all_of_them()
    {
        // The box holds five heroes. With room for four it stays closed.
        const int HeroesInBox = 5;
        await using GameRun game = WithLetters(null, (Tov_Property.RandomHero11, 1));
        int heroes = Player.heroInven.Count;
        // For example, with 20 heroes the limit becomes 24, one short of the 25 that the box
        // needs. Only the client's limit is changed here.
        Player.heroInven.MaxCount = heroes + HeroesInBox - 1;
        // The button under the refusal leads out of the mailbox to where heroes are retired, so
        // the script has to go back to the town before it can try again.
        game.Play($"""
            {OpenRewards}
            tap take
            wait "There isn't enough room in your inventory."
            tap ok
            wait "Retire"
            gone mailCount
            key back
            wait guideMission
            """);
        // Now the five heroes fit exactly, so the limit itself must still be allowed. The count of
        // 2/100 below shows that the refusal didn't use up the letter.
        Player.heroInven.MaxCount++;
        game.Play($"""
            {OpenRewards}
            expect mailCount 2/100
            tap take
            wait GachaFx
            """);
        Shop.ShopPlay.WatchDraw(game);
        Assert.Equal(heroes + HeroesInBox, Player.heroInven.Count);
    }

    [Fact]
    public async Task Coupons_for_equipment_are_opened_together_and_offer_no_other_draw()
    {
        // One letter with three coupons, not three letters: a single tap has to bring all three
        // pieces.
        await using GameRun game = WithLetters(null, (Tov_Property.EquipCoupon_BA, 3));
        int pieces = Player.equipInven.Count;
        game.Play($"""
            {OpenRewards}
            tap take
            wait closeDraw
            gone drawAgain
            tap closeDraw
            """);
        Assert.Equal(pieces + 3, Player.equipInven.Count);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_pouch_of_materials_opens_with_a_full_inventory()
    {
        // The room is set to the number of pieces owned, so not even one more would fit. Materials
        // must not be held back by that.
        await using GameRun game = WithLetters(
            static call => call.Get<EquipBook>().room = call.Get<EquipBook>().list.Count,
            (Tov_Property.RandomMaterialBox, 1));
        game.Play($"""
            {OpenRewards}
            tap take
            wait "Material pouch opened"
            tap ok
            wait noMail
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Tickets_wait_while_the_bar_is_full_and_then_fill_it_up()
    {
        await using GameRun game = WithLetters(null, (Tov_Property.Ticket, 10), (Tov_Property.GoldCoin, 5));
        // Of the three letters only the one with gold is taken. The refill and the notice remain,
        // hence 2/100 both after "Collect all" and after the single try.
        game.Play($"""
            {OpenRewards}
            tap takeAll
            wait "The ticket refill stays"
            expect mailCount 2/100
            # By itself the letter can't be taken either.
            tap take
            wait "Your tickets are already full."
            expect mailCount 2/100
            """);
        const int Spent = 25;
        // The tickets are taken on the server, so the client learns of it only through the reload
        // that follows.
        game.Change(static call => call.Get<Tickets>().Take(Spent, call));
        game.Reload();

        // More than half of the tickets are left. So "Collect all" doesn't waste the refill, and "Collect" asks first.
        game.Play($"""
            {OpenRewards}
            wait "Full ticket refill"
            tap takeAll
            wait "The ticket refill stays"
            tap ok
            tap take
            wait "You still have"
            tap ok
            wait "Your tickets are full again!"
            """);
        // The letter holds 10 and 25 were spent, yet the bar ends at its maximum: the item fills
        // it up and doesn't add its count.
        Assert.Equal(Player.maxTicket, Player.ticket);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_notice_stays_when_its_gift_is_taken()
    {
        // The notice is sent in the preparation, which runs after the old letters were cleared, so
        // it isn't wiped with them.
        await using GameRun game = WithLetters(static call => call.GiveLetter(Tov_Property.Gem, 70, MailKind.Notice));
        int gems = Player.cash;
        game.Play("""
            tap mailbox
            tap read
            tap Popup_Notice/take
            wait got
            tap Popup_Notice/close
            expect mailCount 2/100
            """);
        // The gems are credited, but the letter is still the last in the client's first list,
        // marked as received. That is why the script still counts two letters.
        Assert.Equal((gems + 70, true), (Player.cash, Panel.mailBoxs[0].mailList[^1].received));
        game.AssertMatchesServer();
    }

    [Theory]
    [InlineData("tap take\nwait \"This letter has expired.\"", Label = "one letter")]
    [InlineData("tap takeAll\nwait \"There's nothing to collect\"\ntap ok", Label = "all letters")]
    public async Task A_letter_that_has_expired_while_it_showed_says_so_and_the_notice_of_welcome_stays(string take)
    {
        // The letter must be on the screen before it expires. There is no reload after the change,
        // so the client still offers it, and the refusal has to come from the press itself.
        await using GameRun game = WithLetters(null, (Tov_Property.Gem, 5));
        game.Play(OpenRewards);
        game.Change(static call => call.Get<Mailbox>().letters.ForEach(letter => letter.end = call.Now));
        game.Play($"""
            {take}
            wait noMail
            tap noticeTab
            tap read
            wait "pocket money"
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public void Only_a_new_account_is_shown_the_notices()
    {
        using var server = new TestServer(withContent: true);
        int player = server.Join("7", "Cinder");
        // The comparison covers the order too: first the line, then the popup.
        Assert.Equal([NoticeData.Line, NoticeData.Popup], server.Ask(new Tov_NetNotice(), player).Answer.notice.Select(static notice => notice.msg_type));
        server.Now += TimeSpan.FromDays(3);
        Assert.Empty(server.Ask(new Tov_NetNotice(), player).Answer.notice);
    }

    /// <summary>Begins in the lobby. The mailbox holds a letter for each gift, and the notice of welcome.</summary>
    private static GameRun WithLetters(Action<Call>? prepare, params (Tov_Property Item, int Count)[] gifts) => GameRun.Grown(7, call =>
    {
        // The order matters: old letters go first, then the gifts are added in the order given,
        // and the preparation comes last, so that it can add letters or change amounts without
        // losing them.
        call.Get<Mailbox>().letters.Clear();
        Array.ForEach(gifts, gift => call.GiveLetter(gift.Item, gift.Count));
        prepare?.Invoke(call);
    });
}
