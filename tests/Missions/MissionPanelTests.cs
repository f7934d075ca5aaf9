using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Events.EventPlay;

namespace Tests.Missions;

/// <summary>The missions of the game's own tables, which also name the counts and the rewards that are expected here.</summary>
public sealed class MissionPanelTests
{
    /// <summary>The guide mission to retire a hero. The next one asks for five levels.</summary>
    private const int RetireHero = 8;

    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    [Fact]
    public async Task A_daily_mission_pays_once_and_an_unfinished_one_doesnt_pay()
    {
        // Missions by their numbers. The last one of each list asks for five of the others.
        const int WinFiveStages = 1, RaiseHeroes = 2, FinishOthers = 8;
        await using GameRun game = Begin();
        game.Play("""
            tap missions
            expect missionCount 0/8
            """);
        Assert.Equal(0, Missions.GetMissionData(MissionSheet.Daily, FinishOthers - 1)!.curCount);
        Assert.Equal(0, Missions.GetMissionData(MissionSheet.Weekly, FinishOthers - 1)!.curCount);

        game.Change(static call => call.Count(MissionEvent.StageWon, 5));
        game.Play("""
            tap closeMissions
            tap missions
            wait dailyTab/mark
            """);
        Claim(game, WinFiveStages);
        game.Play("""
            expect missionCount Rewards collected: 1/8
            gone dailyTab/mark
            gone missions/mark
            """);
        Claim(game, WinFiveStages);
        game.Play("""wait "already collected" """);
        Claim(game, RaiseHeroes);
        game.Play("""wait "isn't complete yet" """);
        Assert.Equal([(Gems, 10)], game.TakeLetters());
    }

    [Fact]
    public async Task The_way_to_the_mailbox_and_back_keeps_the_list_that_was_open()
    {
        await using GameRun game = Begin();
        game.Play("""
            tap missions
            gone busy
            tap weeklyTab
            tap toMailbox
            wait MailBox
            gone Mission
            gone busy
            key back
            wait Mission
            """);
        Assert.Equal(MissionSheet.Weekly, game.Stage.Find<Tov_MissionUI>()!.curTap);
    }

    [Fact]
    public async Task A_second_press_shows_the_name_of_the_reward_for_its_whole_time()
    {
        await using GameRun game = Begin();
        Tov_GuideMissionPanel panel = game.Stage.Find<Tov_GuideMissionPanel>()!;
        panel.OnItemInfo();
        game.Stage.RunSeconds(0.5f);
        panel.OnItemInfo();
        game.Stage.RunSeconds(0.5f);
        Assert.True(panel.itemInfo.IsActive);
        game.Stage.RunSeconds(0.5f);
        Assert.False(panel.itemInfo.IsActive);
    }

    [Fact]
    public async Task A_continuing_mission_pays_level_after_level()
    {
        // The steps ask for 20, 40 and 80 won stages.
        const int WinStages = 3;
        await using GameRun game = Begin(static call => call.Count(MissionEvent.StageWon, 45));
        game.Play("""
            tap missions
            gone busy
            tap continueTab
            wait "45/20"
            """);
        Claim(game, WinStages);
        game.Play("""
            wait "45/40"
            wait continueTab/mark
            wait missions/mark
            """);
        Claim(game, WinStages);
        game.Play("""
            wait "45/80"
            gone continueTab/mark
            """);
        Assert.Equal([(Gems, 10), (Gems, 10)], game.TakeLetters());
    }

    [Fact]
    public async Task An_open_list_is_renewed_when_its_time_is_over_and_its_last_rewards_come_by_mail()
    {
        // The first mission of the day asks for 5 won stages and pays 10 gems, that of the week asks for 60 and pays 40.
        await using GameRun game = Begin(static call => call.Count(MissionEvent.StageWon, 60));
        game.Play("""
            tap missions
            wait "5/5"
            """);

        // The press is on its way before the panel has noticed midnight.
        const int WinFiveStages = 1;
        game.Now += TimeSpan.FromDays(1);
        game.Stage.Find<Tov_MissionUI>()!.OnGetReward(WinFiveStages);
        game.Play("""
            gone "5/5"
            gone busy
            gone Popup_Message
            tap weeklyTab
            wait "60/60"
            """);
        game.Now += TimeSpan.FromDays(6);
        game.Play("""
            gone "60/60"
            wait "0/60"
            """);
        Assert.Equal([(Gems, 10), (Gems, 40)], game.TakeLetters());
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public async Task The_guide_offers_a_claim_only_when_the_server_will_pay(int lantern, bool isDone)
    {
        // The player has done this mission, and the one after it wants a lantern of level 5.
        const int MakeEquipment = 27;
        await using GameRun game = Begin(call =>
        {
            call.Get<MissionBook>().guide = MakeEquipment;
            call.Count(MissionEvent.EquipmentMade, 2);
            call.Get<Airship>().lanterns[(int)Tov_Element.LIGHT] = lantern;
        });
        string face = isDone ? "done" : "doing";
        game.Play($"""
            tap guideMission/done/go
            sleep 2
            expect guideMission/{face}/info level 5
            tap guideMission/{face}/go
            """);

        // The first mission pays gems, and the second one elixir.
        Assert.Equal(isDone ? [(Gems, 45), (Elixir, 400)] : [(Gems, 45)], game.TakeLetters());
    }

    [Fact]
    public async Task The_guide_asks_to_retire_a_hero_only_when_somebody_can_be_spared()
    {
        // No two of the player's heroes are alike. The next mission wants five levels gained, and the one after it a promotion.
        await using GameRun game = Begin(static call =>
        {
            call.Get<HeroBook>().list.RemoveAll(hero => !call.Get<SquadBook>().Has(hero.key));
            Array.ForEach([1002, 1003, 1004, 1005], hero => call.GiveHero(hero));
            call.Get<MissionBook>().guide = RetireHero;
            call.Count(MissionEvent.HeroLevelGained, 5);
        });
        game.Play("""
            expect guideMission/done/info Level up heroes
            tap guideMission/done/go
            wait guideMission/doing
            expect guideMission/doing/info Promote
            """);
        game.Change(static call =>
        {
            call.GiveHero(1002);
            call.Count(MissionEvent.HeroPromoted, 1);
        });
        game.Reload();

        // The guide has only put that mission off.
        game.Play("""
            tap guideMission/done/go
            wait guideMission/doing
            expect guideMission/doing/info Retire
            """);
    }

    [Fact]
    public async Task The_next_guide_mission_shows_what_was_done_before_wherever_the_player_goes()
    {
        await using GameRun game = BeginWithHeroRetired();

        // The player leaves the page while it still celebrates the reward.
        game.Play("""
            tap guideMission/done/go
            tap world
            expect guideMission/doing/count 4/5
            """);
    }

    [Fact]
    public async Task Nothing_is_called_new_after_the_last_mission_of_all()
    {
        const int LastGuideMission = 70;
        await using GameRun game = Begin(static call =>
        {
            var missions = MissionBook.UpToDate(call);
            missions.guide = LastGuideMission;
            missions.daily.taken = [1, 2, 3, 4, 5, 6, 7, 8];
            missions.weekly.taken = [1, 2, 3, 4, 5, 6, 7, 8];
            call.Count(MissionEvent.EquipmentCombined);
        });
        game.Play("""
            tap guideMission/done/go
            sleep 2
            gone guideMission/effect 0.1
            gone guideMission/new 0.1
            """);
    }

    [Fact]
    public async Task The_guide_goes_on_after_a_reward_of_which_the_game_never_heard()
    {
        await using GameRun game = BeginWithHeroRetired();
        game.Change(static call => call.Get<MissionBook>().ClaimGuide(RetireHero, call));
        game.Play("""
            tap guideMission/done/go
            wait guideMission/doing
            expect guideMission/doing/count 4/5
            """);
        Assert.Single(game.TakeLetters());
    }

    [Fact]
    public async Task A_guide_mission_that_begins_without_a_server_knows_what_the_player_has_reached()
    {
        // The next mission wants a lantern of level 5.
        const int MakeEquipment = 27;
        Errors.Expect($"Error {Tov_NetErrorCode.CONNECTION_ERROR}");
        await using GameRun game = Begin(static call =>
        {
            call.Get<MissionBook>().guide = MakeEquipment;
            call.Count(MissionEvent.EquipmentMade, 2);
            call.Get<Airship>().lanterns[(int)Tov_Element.LIGHT] = 5;
        });
        game.Play("tap guideMission/done/go");
        Node reward = game.Stage.Find<Tov_LobbyUI>()!.guideMissionPanel.rewardEffect;
        Assert.True(game.Stage.RunUntil(() => reward.IsActive));
        game.EndServer();
        game.Play("""
            wait guideMission/done
            expect guideMission/done/info level 5
            """);
    }

    [Fact]
    public async Task A_hero_who_leaps_over_the_level_of_the_guide_mission_completes_it()
    {
        // With their second grade heroes can grow beyond level 10 in one step.
        const int RaiseHeroToLevel10 = 5;
        await using GameRun game = Begin(static call =>
        {
            call.Get<MissionBook>().guide = RaiseHeroToLevel10;
            call.Get<HeroBook>().list.ForEach(static hero => hero.grade = 1);
            call.Give(Tov_Property.GoldCoin, 100_000);
            call.Give(Tov_Property.Upgrade_1, 50_000);
        });
        game.Play("""
            tap guideMission/doing/go
            tap hero1001
            tap max
            tap levelUp
            wait "Guide mission complete"
            """);
        Assert.Contains(Tov_UserInfo.Instance.heroInven.GetItems(), static hero => hero.level + 1 > 10);

        // The world's map has a panel of its own, which shows the mission only now.
        game.Play("""
            tap home
            tap world
            wait guideMission/done
            gone toWorld
            tap guideMission/done/item
            expect guideMission/name Gems
            """);
    }

    /// <summary>Presses the button of a mission in the list that shows.</summary>
    private static void Claim(GameRun game, int mission) => game.TapCell<Tov_MissionUIItem>("rows", mission - 1, "claim");

    /// <summary>Begins with a hero retired, as the guide mission asks, and four of the five levels gained that the next one wants.</summary>
    private static GameRun BeginWithHeroRetired() => Begin(static call =>
    {
        call.Get<MissionBook>().guide = RetireHero;
        call.Count(MissionEvent.HeroRetired, 1);
        call.Count(MissionEvent.HeroLevelGained, 4);
    });
}
