/*
 * Covers what happens on the guild's screens while they are open or have just been left, such as a
 * change of day or season, purchases in the shop, a buff and the removal of members. The tests
 * prepare the server through a callback, walk to a screen by script and then move the clock or
 * alter the server behind the client's back. What follows shows whether the screen renews itself
 * or takes the server's refusal properly. Amounts are chosen so that only the reason under test
 * can stop a purchase.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Guilds.GuildRun;

namespace Tests.Guilds;

/// <summary>The guild's hub, its shop and its members, by touch and against the real server.</summary>
public sealed class GuildScreenTests
{
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task Midnight_renews_the_open_hub()
    {
        // The week's raids end on Sunday, and the player has a share in their reward.
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild().Require(call.UserKey).AddRaid(10_000));
        // That day is a Sunday. Five minutes after 23:58 it is 00:03 on Monday, so the day and the
        // season both change while the hub is open.
        game.Play($"""
            clock 2027-01-10 23:58
            {ToHub}
            {Settle}
            tap collect
            wait collected
            {Settle}
            clock +5m
            wait closeSeason
            """);
        // The old day's coins were collected before midnight, so the flag has to come from the
        // renewed hub.
        Assert.True(game.Stage.Find<Tov_GuildWorld>()!.isReward);

        // The season's result has come up by itself, so this press was meant for the hub.
        game.Stage.Input.PressBack();
        // The result must have outlasted the back press for its button to be there still.
        game.Play("""
            sleep 1
            tap closeSeason
            """);
    }

    [Fact]
    public async Task The_open_raid_page_shows_the_tickets_of_the_new_day()
    {
        // With two tickets left the page doesn't say when there will be more.
        static void UseOneTicket(Call call)
        {
            call.JoinGuild();
            // Takes one of the day's three tickets, so that the new day has something to fill up.
            call.Get<RaidTickets>().Take(call);
        }

        // Starting at 23:50, the fifteen minutes lead to 00:05 of the next day with the page open
        // all the time. The count must rise from 2 to 3 without the page being entered again.
        await using GameRun game = GameRun.Grown(7, UseOneTicket, start: new DateTime(2027, 1, 6, 23, 50, 0));
        game.Play($"""
            {Enter("raidDoor")}
            expect raidTickets 2
            clock +15m
            sleep 1
            gone busy
            expect raidTickets 3
            """);
    }

    [Fact]
    public async Task A_page_that_was_open_in_the_last_season_opens_in_the_new_one()
    {
        // The raid page is opened and left before the week passes, so anything it still holds
        // belongs to the old season when it opens again.
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("raidDoor")}
            tap back
            wait hallDoor
            clock +7d
            wait closeResult
            sleep 1
            tap closeResult
            gone closeResult
            tap raidDoor
            {Settle}
            """);
        // No message may be open, and the player must still be in the guild's menu instead of
        // having been sent elsewhere.
        Assert.False(Tov_MessageManager.Instance.IsPopupOpen);
        Assert.Equal(Tov_MenuType.Guild, Tov_MainUI.Instance.curMenuType);
    }

    [Fact]
    public async Task Who_comes_back_from_the_shop_to_the_ranking_reads_when_the_new_season_ends()
    {
        // The season changes while the shop lies over the ranking, so the ranking has to load anew
        // on the way back. The new season has already begun, and less than seven days remain, so
        // six whole days are shown.
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("raidDoor")}
            tap guildRanking
            {Settle}
            tap plus
            {Settle}
            clock +7d
            tap back
            {Settle}
            wait "Season ends in 6d"
            """);
    }

    [Fact]
    public async Task A_notice_that_is_still_being_typed_is_saved_on_leaving()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.LeadGuild().noticeKey = "");
        // The tour stops with the text typed but not confirmed, which is the state that the test
        // needs.
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap manage
            tap editNotice
            type Raids at dawn!
            """);
        // Leaves by code in the middle of typing, so saving must be set off by the page being
        // left.
        Tov_MainUI.Instance.BackToLobby();
        // The saving request must have ended before the server is asked for the notice.
        game.Play(Settle);
        Assert.Equal("Raids at dawn!", game.Read(static call => GuildHall.OwnGuild(call)!.notice));
    }

    [Fact]
    public async Task All_goods_of_the_shop_arrive_and_are_offered_again_the_next_day()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            call.JoinGuild().points = 1_000_000;
            call.SetAmount(Tov_Property.GuildPoint, 3000);
        });
        // Noted before the purchases, as the check at the end counts only what the shop has added.
        int elixir = Player.Amount(Tov_Property.Upgrade_1);
        // Full tickets are refused before the shop asks for a confirmation, so these goods are
        // left out of the purchases and of the sum below.
        game.Play($"""
            {Enter("shopDoor")}
            tap goods1/item/buy
            wait "Your tickets are already full."
            """);

        // The second goods can be bought three times a day.
        foreach (int goods in (int[])[2, 2, 2, 3, 4, 5, 6, 7, 8, 9])
        {
            // Each purchase has to be settled before the next one, or the tap could meet a window
            // or a request that is still open.
            game.Play($"""
                tap goods{goods}/item/buy
                tap ok
                {Settle}
                """);
        }

        // The fourth try on one day is refused at once, without a question to confirm.
        game.Play("""
            tap goods2/item/buy
            wait "You've bought all you can for now."
            """);

        // What these ten purchases cost by the shop's table.
        const int PriceOfGoods = 1640;
        // Of the 3,000 coins 1,360 must be left. The client's figures are checked here, and the
        // next line holds them against the server.
        Assert.Equal((elixir + 1200, 3000 - PriceOfGoods), (Player.Amount(Tov_Property.Upgrade_1), Player.guildManager.guildCoin));
        game.AssertMatchesServer();
        // The question with its ok button is enough to show that the goods are on offer again, so
        // nothing more is bought.
        game.Play("""
            clock +24h
            tap buffTab
            tap itemTab
            tap goods2/item/buy
            wait ok
            """);
    }

    [Fact]
    public async Task Tickets_that_come_back_while_the_shop_asks_are_counted_and_full_ones_cost_nothing()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            call.JoinGuild();
            call.SetAmount(Tov_Property.GuildPoint, 100);
            // With 20 tickets missing the shop offers 20. Half an hour brings 10 of them back, so
            // the offer in the open window has to fall to 10.
            call.Get<Tickets>().Take(20, call);
        });
        game.Play($"""
            {Enter("shopDoor")}
            tap goods1/item/buy
            expect Popup_GuildShopPurchase +20
            clock +30m
            expect Popup_GuildShopPurchase +10
            """);

        // The client hasn't heard of the last ones yet.
        game.Change(static call => call.Get<Tickets>().FillUp(call));
        // The client still believes that 10 are missing and lets the player confirm. The refusal
        // must therefore come from the server.
        game.Play("""
            tap ok
            wait "Your tickets are already full."
            """);
        // The coins are all still there, so the refused purchase cost nothing.
        Assert.Equal(100, Player.guildManager.guildCoin);
    }

    [Fact]
    public async Task One_buff_bars_the_others_for_a_day()
    {
        const int PriceOfBuff = 120;
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            call.JoinGuild().points = 1_000_000;
            // Enough for two buffs, so the second can't be refused for lack of coins.
            call.SetAmount(Tov_Property.GuildPoint, 2 * PriceOfBuff);
        });
        game.Play($"""
            {Enter("shopDoor")}
            tap buffTab
            tap goods1/buff/buy
            tap ok
            wait buffActive
            # The gift of the day's first purchase is told a moment later, wherever the player is then.
            tap itemTab
            wait "Your first purchase here today brings a gift by mail!"
            tap buffTab
            tap goods2/buff/buy
            wait "Only one guild buff can be active at a time."
            """);
        // Of 240 coins 120 are left, so only the first buff was paid for.
        Assert.Equal(PriceOfBuff, Player.guildManager.guildCoin);
        // The refused buff must not have been switched on, nor have replaced the active one.
        Assert.Equal([true, false, false, false], Player.guildManager.guildBuff);
        game.AssertMatchesServer();
        game.Play("""
            clock +24h
            gone buffActive
            """);
    }

    [Fact]
    public async Task A_stage_names_its_gold_with_the_guilds_buff()
    {
        // Starts the buff on the server directly, without a purchase, since only its effect on the
        // stage matters here.
        await using GameRun game = GameRun.Grown(7, static call =>
            GuildHall.UpToDate(call).StartBuff(call.JoinGuild(), GuildShop.MoreGold, call.UserKey, call));
        game.Play("""
            tap world
            wait setOff
            gone toWorld
            tap setOff
            gone toWorld
            tap stage0
            wait start
            """);
        // The number is read from the open window, so the test holds for whichever stage the tap
        // has opened.
        int stage = game.Stage.Find<Tov_Popup_ScenarioSlot>()!.stage;
        // The whole-number division gives the chapter. With 10 stages to a chapter, stage 23 would
        // lie in chapter 2.
        int gold = Tov_Data.Instance.GetScenarioData(stage / Tov_Data.StagesInChapter, stage)!.gold;
        // The buff adds a fifth, and the number is written without decimals but with separators. A
        // stage of 1,500 gold has to show 1,800.
        game.Play($"""
            expect news/gold {gold * 1.2:N0}
            tap aboutGold
            wait "thanks to your guild's buff"
            """);
    }

    [Fact]
    public async Task The_master_reads_who_was_removed_and_the_guilds_chat_says_only_that_they_have_left()
    {
        // The same removal is read twice, first as the message to the master and then in the
        // guild's chat, where the wording must not give away that it was a removal.
        await using GameRun game = GameRun.Grown(7, static call => call.LeadGuild());
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap manage
            tap remove
            tap ok
            wait "was removed from the guild."
            tap home
            wait guideMission
            tap chat
            tap guildTab
            wait "has left the guild."
            """);
    }

    [Fact]
    public async Task A_member_who_has_just_left_is_reported_and_the_list_is_loaded_again()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.LeadGuild());
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap manage
            """);
        // Removes the members on the server only. The open page still lists them, so the next tap
        // is made on somebody who is already gone.
        game.Change(static call => GuildHall.OwnGuild(call)!.members.RemoveAll(static member => member.IsResident()));
        // After the refusal the count has to drop to the player alone, which shows that the list
        // was loaded again and not merely left as it was.
        game.Play("""
            tap remove
            tap ok
            wait "That player has already left the guild."
            expect headCount 1/30
            """);
    }
}
