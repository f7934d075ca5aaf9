using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;
using static Tests.Events.EventPlay;

namespace Tests.Events;

/// <summary>The calendars and other events of the game's own tables, which also name the gifts that are expected here.</summary>
public sealed class CalendarTests
{
    [Fact]
    public async Task Each_card_stamps_itself_once_a_day_and_a_full_one_begins_anew()
    {
        await using GameRun game = Begin();
        game.Play("""
            wait calendar/mark
            tap calendar
            wait monthDays/seal
            tap weekTab
            wait weekDays/seal
            tap closeCalendar
            gone calendar/mark
            gone weekMark
            """);

        // Each card pays its first day. Another look on the same day brings nothing.
        Assert.Equal([(Elixir, 200), (Ticket, 20)], game.TakeLetters());
        game.Play("""
            tap calendar
            tap weekTab
            tap closeCalendar
            """);
        Assert.Empty(game.TakeLetters());

        // Midnight passes in the lobby.
        game.Change(static call => call.Get<Attendance>().week.stamps = 7);
        game.Now += TimeSpan.FromDays(1);

        // The seven stamps make the week's card full, and the month's card has gold for its second day.
        game.Play("""
            wait calendar/mark
            tap calendar
            tap weekTab
            wait week/complete
            """);
        Assert.Equal([(Gold, 5000), (HeroBox, 1)], game.TakeLetters());

        // The next day is the month's third and the first of a new week.
        game.ComeBackIn(1);
        game.Play("""
            tap calendar
            tap weekTab
            wait weekDays/seal
            gone week/complete
            """);
        Assert.Equal([(Gems, 20), (Ticket, 20)], game.TakeLetters());
    }

    [Fact]
    public async Task Lanterns_stages_and_stars_pay_for_each_step()
    {
        // The player has enough for the first two steps of the lanterns and of the stages, and for the first step of the stars.
        await using GameRun game = Begin(static call =>
        {
            (call.Get<Festival>().lanterns, call.Get<Festival>().stagesWon) = (25, 25);
            call.Get<CampaignBook>().stars = [3, 3, 3, 1];
        });

        // The lanterns have a tab of the calendar, the stages are on the "track", and the stars on that of the newcomers.
        game.Play("""
            wait cookieMark
            tap calendar
            tap festivalTab
            """);
        game.TakeLetters();
        game.TapCell<Tov_EventMissionInfo>("steps", 0, "claim");
        game.Play("""
            wait festivalTab/mark
            tap closeCalendar
            wait track/mark
            tap track
            """);
        game.TapCell<Tov_Event_MissionItem>("steps", 0, "claim");
        game.Play("""
            gone busy
            tap why
            wait "This mission isn't complete yet."
            tap closeTrack
            wait track/mark
            wait newbie/mark
            expect newbie 13d left
            tap newbie
            """);
        game.TapCell<Tov_Event_MissionItem>("steps", 0, "claim");
        game.Play("""
            gone busy
            # The mailbox has the reward, and leads back to the track.
            tap toMailbox
            wait takeAll
            gone closeTrack
            tap closeMail
            wait closeTrack
            sleep 0.5
            key back
            gone newbie/mark
            """);
        Assert.Equal([(Elixir, 200), (Gems, 5), (Gems, 30)], game.TakeLetters());
    }

    [Fact]
    public async Task The_events_of_lanterns_stages_and_stars_are_gone_after_four_weeks()
    {
        await using GameRun game = Begin();
        game.ComeBackIn(28);
        game.Play("""
            gone cookieMark
            gone track
            gone newbie
            tap calendar
            tap festivalTab
            expect festivalTime has ended
            gone festivalTab/mark
            """);
    }

    /// <param name="open">Opens the event's page.</param>
    /// <param name="gifts">The rewards that wait there.</param>
    [Theory]
    [InlineData("tap calendar\ntap festivalTab", new[] { Elixir, 200 }, Label = "lanterns")]
    [InlineData("tap track", new[] { Gems, 5 }, Label = "stages")]
    [InlineData("tap newbie", new[] { Gems, 30 }, Label = "stars")]
    public async Task What_waits_on_an_open_page_comes_by_letter_when_the_event_ends(string open, int[] gifts)
    {
        await using GameRun game = Begin(static call =>
        {
            Festival festival = call.Get<Festival>();
            (festival.begun, festival.lanterns, festival.stagesWon) = (call.Today.AddDays(-27), 10, 10);
            call.Get<NewcomerStars>().end = call.Today;
            call.Get<CampaignBook>().stars = [3, 3, 3, 1];
        });
        game.Play($"""
            {open}
            wait steps/claim/ready/badge
            clock 2027-01-04 23:59
            """);
        game.TakeLetters();
        game.Play("""
            clock +1m
            wait "Your reward was sent to your mailbox."
            gone steps/claim/ready/badge
            """);
        Assert.Contains((gifts[0], gifts[1]), game.TakeLetters());
    }

    [Fact]
    public async Task Both_times_on_the_festivals_page_go_on_while_it_is_open()
    {
        await using GameRun game = Begin();
        game.ComeBackIn(27);
        game.Play("""
            tap calendar
            tap festivalTab
            expect festival/daysLeft 14h
            clock +12h
            expect festivalTime 2h
            expect festival/daysLeft 2h
            """);
    }

    [Fact]
    public async Task A_start_shows_only_the_popups_that_have_something_to_say()
    {
        await using GameRun game = Begin(popups: true);
        game.Play("""
            tap Evt_Notice_Popup/notToday
            wait monthDays/seal
            key back
            wait pass
            gone Evt_Offer_Popup
            """);

        // The week's stamp is still missing, and two offers fit level 15.
        game.Change(AtLevel(15));
        game.Reload();
        game.Play("""
            wait weekDays/seal
            tap closeCalendar
            expect Evt_Offer_Popup First curtain
            tap closeOffer
            wait pass
            gone Evt_Offer_Popup
            """);

        // An offer opens by itself only once a day.
        game.Reload();
        game.Play("""
            wait pass
            gone Evt_Offer_Popup
            tap pass
            wait passes
            tap closeEventShop
            """);

        // The notice is gone after an account's first days, and the offer is back.
        game.ComeBackIn(3);
        game.Play("""
            tap closeCalendar
            tap closeOffer
            tap options
            """);
    }

    [Fact]
    public async Task The_popups_of_a_start_wait_while_a_quick_player_looks_at_the_options()
    {
        await using GameRun game = Begin(popups: true);
        game.ComeBackIn(4);
        Tov_MainUI.Instance.OnBtnSetup();
        game.Play("""
            wait settings
            sleep 2
            gone monthDays
            key back
            wait monthDays
            """);
    }

    [Fact]
    public async Task The_popups_of_a_start_still_come_for_a_player_who_was_in_a_battle_when_the_events_had_loaded()
    {
        await using GameRun game = Begin(popups: true);
        game.Now += TimeSpan.FromDays(4);
        game.Reload();
        Tov_UserInfo.Instance.scenarioManager.CurSelectStage = 0;
        Tov_MainUI.Instance.GameStart();
        game.Play("""
            wait pause 30
            gone loading
            """);

        // As if the load had begun in the lobby and been slow.
        Tov_GameEventManager.Instance.RequestEventList();
        game.Play("""
            sleep 2
            tap pause
            tap "Leave"
            tap ok
            wait MenuUI 30
            gone loading
            """);
        Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.Lobby);
        game.Play("wait monthDays 10");
    }
}
