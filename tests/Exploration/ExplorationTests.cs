/*
 * Plays the expedition menu by script and then checks the client's state, the server's and the
 * device's alarms. Nearly all tests start with Open, which makes an account with cleared stages,
 * lets a callback prepare it through a Call, and walks from the lobby to the menu. Choose saves a
 * squad inside that callback, for tests that aren't about putting one together by touch. The short
 * properties look up the running game at each use, so they make sense only after the game has been
 * opened. The path of an expedition is choose, save, set off, and then collect or call back.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Exploration;

/// <summary>Expeditions by touch, against the real server.</summary>
public sealed class ExplorationTests
{
    /// <summary>
    /// The way from the lobby into the menu. It ends only when the first chapter is there and busy
    /// is gone, so the next line of a script can tap at once. Open uses it, and so does a test that
    /// leaves the menu and returns.
    /// </summary>
    private const string Enter = """
        tap world
        gone toWorld
        tap exploration
        wait chapter1
        gone busy
        """;

    // The ids of heroes who fit the conditions of the first four chapters.
    private static readonly int[] Mixed = [1005, 2001, 3001], Ember = [1002, 1003, 1004], Tide = [3002, 3003, 3004], HighRanks = [1008, 1012, 1014];

    private static Tov_UserInfo User => Tov_UserInfo.Instance;

    /// <summary>
    /// Counts the heroes in the client's inventory who are on the road. A full squad has three, so
    /// each running expedition adds 3.
    /// </summary>
    private static int Travellers => User.heroInven.GetItems().Count(static hero => hero.isExplore);

    /// <summary>
    /// Searched anew at each use, because the editor exists only while the squad window is open.
    /// Without that window the lookup throws.
    /// </summary>
    private static SquadEditor Editor => NodeFinder.Find(Stage.Current, "editor")!.Get<SquadEditor>()!;

    /// <summary>
    /// Follows one short expedition from the squad to the reward. The clock moves 19 + 1 + 20 + 20
    /// minutes, which is the whole hour, and stops at 19 minutes to show that the first box doesn't
    /// open early.
    /// </summary>
    [Fact]
    public async Task An_hour_on_the_road_opens_its_boxes_and_pays_by_letter()
    {
        await using GameRun game = Open(8, static call => Array.ForEach(Mixed, hero => call.GiveHero(hero)));
        game.Play("""
            expect chapter2/lockText "Clear stage 16"
            gone chapter2/choose
            gone chapter1/go
            tap chapter1/choose
            tap fire
            tap slot0
            tap light
            tap slot1
            tap water
            tap slot2
            """);
        // Checked before the save, since the window with the list closes after it.
        Assert.DoesNotContain(Editor.inventory.slotInfos, static cell => cell.Hero.IsEquiped());
        // Noted before setting out, so that the test needs to know only the price and not how many
        // tickets a grown account has.
        int tickets = User.Amount(Tov_Property.Ticket);
        game.Play("""
            tap save
            tap chapter1/short/go
            expect outCount "Expeditions: 1/3"
            """);

        // The short expedition costs two tickets and takes an hour.
        Assert.Equal((tickets - 2, 3), (User.Amount(Tov_Property.Ticket), Travellers));
        // The alarm must be the only one. Its time may differ from an hour by a minute, since the
        // game's clock has moved on a little since it was set.
        Assert.InRange(Assert.Single(game.Stage.Device.Alarms.All).Time - game.Now, TimeSpan.FromMinutes(59), TimeSpan.FromMinutes(61));
        game.AssertMatchesServer();

        // Every twenty minutes one of the three boxes opens. What is in them stands in the game's table.
        game.Play("""
            clock +19m
            sleep 0.2
            wait box0/closed
            clock +1m
            expect box0/count 36
            wait box1/closed
            clock +20m
            expect box1/count 530
            gone collect
            clock +20m
            gone callBack
            tap collect
            expect find2/count 1
            key back
            wait chapter1/short/go
            expect outCount "Expeditions: 0/3"
            """);
        Assert.Equal(0, Travellers);
        const int DailyExpedition = 4;
        // The mission may follow some frames after the reward, so the game runs on until it is
        // ready instead of being asked once.
        Assert.True(game.Stage.RunUntil(static () => User.missionManager.GetMissionData(MissionSheet.Daily, DailyExpedition)!.rewardEnable));
    }

    /// <summary>
    /// Filling has to skip both the hero of another kind and the second copy. Taking simply the
    /// first three of the five would give 3001, 1002 and 1002.
    /// </summary>
    [Fact]
    public async Task One_press_fills_the_free_places_with_heroes_who_may_go()
    {
        // The second chapter wants heroes of Ember. One of them is there twice.
        await using GameRun game = Open(16, static call => Array.ForEach([3001, 1002, 1002, 1003, 1004], hero => call.GiveHero(hero)));
        game.Play("""
            tap chapter2/choose
            tap fill
            tap save
            tap chapter2/short/go
            expect outCount "Expeditions: 1/3"
            """);
        // Sorted, because the order in the inventory doesn't matter here. A second copy on the
        // road would show up as another 1002.
        int[] away = [.. User.heroInven.GetItems().Where(static hero => hero.isExplore).Select(static hero => hero.heroId).Order()];
        Assert.Equal([1002, 1003, 1004], away);
    }

    /// <summary>
    /// Goes through three refusals in one open window: an empty squad, a hero who doesn't fit, and
    /// a second copy of one who is already in.
    /// </summary>
    [Fact]
    public async Task The_squad_refuses_heroes_who_do_not_fit_and_second_copies()
    {
        await using GameRun game = Open(16, static call => Array.ForEach([1002, 1002, 3001], hero => call.GiveHero(hero)));
        game.Play("""
            tap chapter2/choose
            tap light
            tap save
            wait "Your squad is empty. Choose your heroes first."
            tap water
            # The list chooses its first hero by itself, and he may not go.
            expect hint Press a hero below, then an empty slot.
            tap slot0
            wait "You can't use this hero here. Pick another one."
            tap fire
            tap slot0
            sleep 0.5
            """);

        // The other copy of the hero who is in the squad now.
        Editor.SelectHero(Editor.inventory.slotInfos.Single(static cell => cell.isDuplicate && !cell.isEquip));
        // The second place is still empty, so only the copy in the first place can be the reason
        // for the refusal.
        game.Play("""
            tap slot1
            wait "A squad takes only one copy of each hero."
            """);
    }

    /// <summary>
    /// Puts the same hero in twice. The first time the window is closed without saving, and the
    /// second time he is moved from the first place to the second and saved.
    /// </summary>
    [Fact]
    public async Task A_squad_is_kept_only_when_it_is_saved_and_sets_out_only_when_it_is_full()
    {
        await using GameRun game = Open(16, static call => call.GiveHero(1002));
        game.Play("""
            tap chapter2/choose
            tap fire
            tap slot0
            sleep 0.5
            tap close
            """);
        // Closing leaves no entry for the chapter at all, not even one with empty places.
        Assert.Null(User.exploreManager.GetInfo(2));

        // After he is removed, the hero goes into the next place without being chosen again in the
        // list. The incomplete squad is saved, but the chapter offers no button to set off.
        game.Play("""
            tap chapter2/choose
            tap fire
            tap slot0
            sleep 0.5
            tap slot0/remove
            tap slot1
            tap save
            wait "so choose 2 more."
            wait chapter2/place1/icon
            gone chapter2/go
            """);
        // The empty places are kept where they are. The hero stays in the middle and doesn't move
        // up to the front.
        Assert.Equal([null, 1002, null], User.exploreManager.GetInfo(2)!.Heroes.Select(static hero => hero?.heroId));
    }

    [Fact]
    public async Task The_back_key_does_not_close_a_squad_that_is_being_saved()
    {
        await using GameRun game = Open(8, static call => Array.ForEach(Mixed, hero => call.GiveHero(hero)));
        game.Play("""
            tap chapter1/choose
            tap fill
            """);
        // The button and the key are pressed directly, with no frame between them, so the key
        // comes while the save still waits for its answer.
        game.Stage.Find<Tov_Popup_ExplorationHeroSet>()!.btnOk!.Press();
        game.Stage.Input.PressBack();
        game.Stage.RunFrame();
        // The key must have no effect that the player sees, so it may not leave a message either.
        Assert.Empty(Tov_MessageManager.Instance.toastList);

        // The answer closes the window, and the expedition shows who stands ready.
        game.Play("""
            gone Popup_ExplorationHeroSet
            tap chapter1/short/go
            expect outCount "Expeditions: 1/3"
            """);
    }

    [Fact]
    public async Task A_hero_who_stands_ready_for_another_expedition_is_marked_and_refused()
    {
        await using GameRun game = Open(16, static call =>
        {
            // This squad is saved but not sent. Its heroes aren't travelling, and still they are
            // taken for the first chapter.
            Choose(2, Ember, call);

            // Somebody must be free, or the list doesn't open.
            call.GiveHero(Mixed[0]);
        });
        game.Play("""
            tap chapter1/choose
            tap hero/elsewhere
            tap slot0
            wait "This hero was chosen for"
            """);
    }

    [Fact]
    public async Task Whoever_is_kept_by_another_squad_is_named_before_the_window_opens()
    {
        const int Hero = 1002;
        // The only hero given here who fits the second chapter stands in the first place of
        // another squad. The zeros are its empty places.
        await using GameRun game = Open(16, static call => call.Get<SquadBook>().Set(SquadNumber.WeekDungeon, [call.GiveHero(Hero).key, 0, 0, 0, 0], call));
        // The sentence is built from the game's own text and the hero's name, so the test checks
        // who is named and by which squad he is held.
        game.Play($"""
            tap chapter2/choose
            wait "None of your heroes can go there now."
            wait "{Tov_Language.STR("value_explore_held_by", HeroPortrait.Name(Hero), "weekday dungeons")}"
            gone Popup_ExplorationHeroSet
            """);

        // As soon as the hero is free, the window opens.
        PlayerSquad.WeekDungeon.Set(0, invenKey: 0);
        // The same tap that was refused before now succeeds, so the heroes must be looked at again
        // each time and not only when the menu opens.
        game.Play("""
            tap chapter2/choose
            wait Popup_ExplorationHeroSet
            """);
    }

    /// <summary>
    /// Four full squads stand ready, so the limit is the only thing that can stop the fourth. It is
    /// refused both when it should set off and when its squad should be changed.
    /// </summary>
    [Fact]
    public async Task No_more_than_three_expeditions_run_at_once()
    {
        await using GameRun game = Open(32, static call =>
        {
            foreach ((int i, int[] heroes) in new[] { Mixed, Ember, Tide, HighRanks }.Index())
            {
                // The index begins at 0 and the chapters at 1, so Mixed goes to the first chapter
                // and HighRanks to the fourth.
                Choose(i + 1, heroes, call);
            }
        });
        // The list has to be dragged before the fourth chapter can be tapped, and the pause lets
        // it come to rest.
        game.Play("""
            tap chapter1/short/go
            tap chapter2/short/go
            tap chapter3/short/go
            expect outCount "Expeditions: 3/3"
            drag lands 0 300
            sleep 2
            tap chapter4/short/go
            wait "You can run only three expeditions at a time."
            tap chapter4/choose
            wait "You already have three expeditions. Finish one first."
            """);
        // Nine heroes are away and three alarms are set. The refused expedition has added neither.
        Assert.Equal((3 * 3, 3), (Travellers, game.Stage.Device.Alarms.All.Count));
    }

    [Fact]
    public async Task Calling_an_expedition_back_returns_its_heroes_and_no_tickets()
    {
        // A short expedition costs two tickets, and a long one more.
        await using GameRun game = Open(8, static call =>
        {
            Choose(1, Mixed, call);
            // Exactly the price of the short expedition. The long one is refused, and after the
            // short one nothing is left, so any ticket given back would show.
            call.Get<Tickets>().count = 2;
        });
        game.Play("""
            tap chapter1/long/go
            wait "Not enough tickets. You get one every 3 minutes."
            tap chapter1/short/go
            tap chapter1/callBack
            tap cancel
            """);
        // Cancelling the question changes nothing: the heroes are still away and their alarm is
        // still set.
        Assert.Equal((3, 1), (Travellers, game.Stage.Device.Alarms.All.Count));

        game.Play("""
            tap chapter1/callBack
            tap ok
            expect outCount "Expeditions: 0/3"
            """);
        // The heroes are back and the alarm is gone, but the tickets stay at 0 and don't return to
        // 2.
        Assert.Equal((0, 0, 0), (Travellers, game.Stage.Device.Alarms.All.Count, User.Amount(Tov_Property.Ticket)));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_reminder_of_full_tickets_waits_for_those_that_an_expedition_takes()
    {
        await using GameRun game = Open(8, static call =>
        {
            Choose(1, Mixed, call);
            // One ticket is missing now, which fits the reminder that the test sets below at one
            // interval from now.
            call.Get<Tickets>().Take(1, call);
        });

        // A stage has set it for the one ticket that was missing.
        game.Stage.Device.Alarms.Set(new Alarm(AlarmNumber.Tickets, game.Now + Tov_Data.TicketInterval, "Full", ""));
        game.Play("""
            tap chapter1/short/go
            wait callBack
            """);
        // The expedition sets an alarm of its own, so the reminder is picked by its number.
        Alarm reminder = game.Stage.Device.Alarms.All.Single(static alarm => alarm.Number == AlarmNumber.Tickets);
        // One ticket was missing and the expedition takes two, so three intervals remain. The
        // lower bound leaves a fifth of an interval for the time that the script takes.
        Assert.InRange((reminder.Time - game.Now) / Tov_Data.TicketInterval, 2.8, 3);
    }

    /// <summary>
    /// The first script reaches the menu through the mark on a travelling hero instead of the map.
    /// In the second one the hour ends while the question is open, and saying yes must then leave
    /// the reward to collect.
    /// </summary>
    [Fact]
    public async Task A_travellers_mark_leads_here_and_the_reminder_rings_when_they_are_back()
    {
        await using GameRun game = Open(8, static call => Choose(1, Mixed, call));
        var rung = new List<string>();
        game.Stage.Device.Alarms.Rang += alarm => rung.Add(alarm.Title);
        game.Play("""
            tap chapter1/short/go
            wait callBack
            tap home
            tap heroes
            tap markModes
            sleep 1
            drag modeList 0 400
            sleep 2
            tap away/on
            wait chapter1/callBack
            """);

        // They come back while the player is asked whether to call them back.
        game.Play("""
            gone toWorld
            tap chapter1/callBack
            clock +1h
            tap ok
            wait chapter1/collect
            """);
        // The alarm doesn't ring as a step of the script, so the game runs until the handler has
        // noted a title.
        game.Stage.RunUntilReally(() => rung.Count > 0);
        Assert.Equal(["Your expedition is back"], rung);
    }

    /// <summary>
    /// The middle hero is lost in two ways. He joins the arena squad on the server before the game
    /// opens, or he is retired by touch while the client already shows him in the expedition's
    /// squad.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_saved_traveller_who_is_retired_or_joins_a_battle_squad_leaves_an_empty_place(bool isRetired)
    {
        await using GameRun game = Open(8, call =>
        {
            // The key of the second hero in Mixed, who is 2001. The script for retiring picks him
            // by that id.
            int hero = Choose(1, Mixed, call).heroes[1];
            if (!isRetired)
            {
                call.Get<SquadBook>().Set(SquadNumber.Arena, [hero, 0, 0, 0, 0], call);
            }
        });
        if (isRetired)
        {
            // The wait at the start shows that the squad was full and could have set off before
            // the hero was retired.
            game.Play("""
                wait chapter1/go
                tap home
                tap heroes
                tap retireTab
                tap picks/unpicked/hero2001
                tap retireButton
                tap ok
                wait Popup_DecompResult
                tap ok
                """);
            // Retiring takes place on another screen, so the way into the menu is walked again. No
            // welcome has to be closed this time.
            game.Play($"""
                tap home
                {Enter}
                """);
        }

        // The first hero keeps his place, the second place is empty, and a squad with a gap can't
        // set off.
        game.Play("""
            wait chapter1/place0/icon
            gone chapter1/place1/icon
            gone chapter1/go
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_banner_on_the_map_leads_to_a_reward_far_down_the_list()
    {
        // Starts without Open, because the test needs the lobby and the map before the menu has
        // been entered.
        await using GameRun game = GameRun.Grown(10, static call =>
        {
            Expedition expedition = Choose(7, [4001, 4002, 4003], call);
            call.Get<Expeditions>().Send(expedition, type: 1, call);
            // Set after sending, so the expedition is over as soon as the game starts and the
            // clock needn't be moved.
            expedition.end = call.Now;
        });
        // There is no drag in this script. The tap on the banner alone must bring the seventh
        // chapter within reach.
        game.Play("""
            tap world
            gone toWorld
            tap setOff
            wait explored
            tap explored
            wait chapter7
            gone toWorld
            tap chapter7/collect
            expect find1/count 860
            """);
    }

    [Fact]
    public async Task The_back_key_closes_the_welcome_and_stays_in_the_menu()
    {
        await using GameRun game = Open(8, static _ => { }, closeWelcome: "key back");
        // A menu that wrongly closed along with the welcome would be gone after the pause, and the
        // tap on the chapter would fail.
        game.Play("""
            gone welcome
            sleep 2
            tap chapter1/choose
            """);
    }

    /// <summary>
    /// Gives the heroes to the account and saves them as the chapter's squad, in the given order,
    /// without sending them. Each call gives new heroes, so repeating an id makes a second copy.
    /// </summary>
    private static Expedition Choose(int chapter, int[] heroes, Call call) =>
        call.Get<Expeditions>().Choose(chapter, [.. heroes.Select(hero => call.GiveHero(hero).key)], call);

    /// <summary>Opens the menu with a new account that has cleared some stages, and closes the welcome.</summary>
    private static GameRun Open(int stages, Action<Call> prepare, string closeWelcome = "tap welcome/ok")
    {
        GameRun game = GameRun.Grown(0, call =>
        {
            call.Get<CampaignBook>().stars = [.. Enumerable.Repeat(3, stages)];
            call.Get<PlayerProgress>().NoteStory(stages);
            // Runs last, when the stages are already cleared, so that it can save squads for the
            // chapters they open.
            prepare(call);
        });
        // The way to close the welcome is put in as a line of the script, which lets a test use
        // the back key instead of the button.
        game.Play($"""
            sleep 3
            gone LineNotice 20
            {Enter}
            wait welcome/ok
            {closeWelcome}
            """);
        // The game now belongs to the test, which disposes of it with await using.
        return game;
    }
}
