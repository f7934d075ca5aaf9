using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Tutorial;
using Xunit;

namespace Tests.Arena;

/// <summary>The arena by touch, against the real server.</summary>
public sealed class ArenaTests
{
    /// <summary>Leads from the town into the arena. "gone toWorld" waits until the curtain between two menus has opened.</summary>
    internal const string Enter = """
        tap world
        wait arena
        gone toWorld
        tap arena
        wait find
        gone toWorld
        """;

    private const string StartFight = """
        tap find
        wait opponent
        tap fight
        wait duel 30
        gone loading
        """;

    private const string BackInMenu = """
        wait find 30
        gone loading
        """;

    // Upgrades of the squad, as they lie on their page. Each has a button "raise", and once it has a level, an icon that takes it back.
    private const string Spearmen = "upgrade2", Arms = "upgrade3", Coats = "upgrade4", ArmsIcon = "buff3", CoatsIcon = "buff4";

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task A_win_that_could_not_be_reported_is_counted_when_the_server_is_back()
    {
        await using GameRun game = GameRun.Grown(days: 14, static call => call.JoinArena());
        game.Play($"""
            {Enter}
            tap find
            wait opponent
            """);
        string shown = game.Stage.Find<Tov_PvpMatchPage>()!.otherInfo!.nickName;
        game.Play($"""
            tap fight
            wait duel 30
            expect enemy/name {shown}
            tap speed
            sleep 2
            """);
        Assert.Equal(Tov_GameScene.FastSpeed, game.Stage.Clock.Scale);
        WeakenOpponent();
        Errors.Allow($"{Tov_NetErrorCode.CONNECTION_ERROR}");
        game.EndServer();

        // Whatever network the machine has that runs the test, the game sees one.
        game.Stage.Device.Network = static () => Reach.Unmetered;
        game.Play("wait \"Waiting for a connection. Your result is safe.\" 120");
        game.StartServer();
        game.Play("wait won/exit 60");
        string score = game.Stage.Find<Tov_PvpResultUI>()!.pointText.Value;

        // The fight's ticket comes back later, of which the device will remind the player.
        Assert.Contains(game.Stage.Device.Alarms.All, static alarm => alarm.Title == "Your arena tickets are full");
        game.Play($"""
            tap exit
            {BackInMenu}
            expect formation/score {score}
            expect tickets 9/10
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_menu_shows_a_new_tier_once_and_the_reward_for_five_fights()
    {
        // One point is missing to the second tier, which begins at 150. After four fights, the day's fifth one brings a reward to collect.
        await using GameRun game = GameRun.Grown(days: 14, static call => call.JoinArena(score: 149).Standing.fights.Add(4, call));
        game.Play($"""
            {Enter}
            {StartFight}
            sleep 2
            """);
        WeakenOpponent();
        game.Play($"""
            wait won/exit 120
            sleep 1
            tap exit
            {BackInMenu}
            wait tierUp
            tap ok
            tap collect
            wait collected
            tap ok
            """);
        const int FameForWin = 5;
        Assert.Equal(
            (Tov_PvpManager.FightsForReward, FameForWin + Tov_PvpManager.RewardFame),
            (Player.pvpManager.ticketEventCount, Player.pvpManager.fame));

        // At the next visit the tier is no news, and the next day begins with no fights.
        game.Play($"""
            tap home
            wait guideMission
            {Enter}
            gone tierUp 0.1
            """);
        game.AssertMatchesServer();
        game.Play("""
            clock +1d
            expect fights 0/5
            """);
    }

    [Fact]
    public async Task Who_comes_back_from_the_shop_after_midnight_finds_the_new_day()
    {
        await using GameRun game = GameRun.Grown(days: 14, static call => call.JoinArena().Standing.fights.Add(3, call));
        game.Play($"""
            {Enter}
            expect fights 3/5
            tap plus
            wait toItems
            clock +1d
            tap back
            wait find
            expect fights 0/5
            """);
    }

    [Fact]
    public async Task A_changed_squad_is_saved_while_the_arena_is_still_open()
    {
        await using GameRun game = GameRun.Grown(days: 14, static call => call.JoinArena());
        game.Play($"""
            {Enter}
            tap slot1
            sleep 2
            """);
        int[] keys = PlayerSquad.Arena.Keys;
        Assert.Equal(0, keys[1]);
        Assert.Equal(keys, game.Read(static call => call.Get<SquadBook>().Of(SquadNumber.Arena)).Select(static key => Math.Max(0, key)));
    }

    [Fact]
    public async Task A_ranking_that_could_not_be_loaded_says_so_and_shows_no_old_rows()
    {
        await using GameRun game = GameRun.Grown(days: 14, static call => call.JoinArena());
        game.Play($"""
            {Enter}
            tap toRanking
            wait place
            """);
        Errors.Allow($"{Tov_NetErrorCode.CONNECTION_ERROR}");
        game.EndServer();
        game.Play("""
            tap myPlace
            wait "Couldn't load the ranking."
            gone place
            """);

        // A press on a marked tier does nothing, so the player could not try that one again.
        Assert.DoesNotContain(game.Stage.Find<Tov_PvpRankingPage>()!.gateList, static tier => tier.bSelect);
    }

    [Fact]
    public async Task A_fight_that_begins_behind_a_question_waits_for_the_answer()
    {
        await using GameRun game = GameRun.Grown(days: 14, static call => call.JoinArena());
        game.Play($"""
            {Enter}
            tap find
            wait opponent
            tap fight
            wait duel 30
            """);
        var screen = (PausableUI)Tov_SceneController.Instance.gameUI!;
        Assert.False(Tov_SceneController.Instance.bStart);
        Assert.False(screen.TryClose());
        game.Play("sleep 4");
        Assert.Equal((true, 0), (Tov_SceneController.Instance.bStart, game.Stage.Clock.Scale));

        // The pause panel has opened below the question, and mustn't hide it.
        Assert.Equal(1, NodeFinder.Find(game.Stage, "cancel")!.GetAbove<WindowPaper>()!.group.Alpha);
        game.Play("""
            tap cancel
            gone "Close the game?"
            """);
        Assert.False(screen.bPaused);
    }

    [Fact]
    public async Task Upgrades_cost_fame_and_can_be_taken_back_for_gems()
    {
        // The fame pays for two levels of the soldiers' arms. Nothing is left for their coats.
        const int FameForArms = 4 + 8;
        await using GameRun game = GameRun.Grown(7, static call => call.JoinArena(score: 300, FameForArms));
        int gems = Player.Amount(Tov_Property.Gem);
        game.Play($"""
            {Enter}
            tap toUpgrades
            tap {Arms}/raise
            sleep 1
            tap {Arms}/raise
            expect {ArmsIcon} 2
            tap {Coats}/raise
            sleep 1
            gone {CoatsIcon} 0.1
            """);
        Assert.Equal(0, Player.pvpManager.fame);

        // Taking back the arms returns their fame, and costs gems.
        const int GemsForReset = 40;
        game.Play($"""
            tap {ArmsIcon}
            expect ask/question {FameForArms}
            tap ok
            gone {ArmsIcon}
            """);
        Assert.Equal((FameForArms, gems - GemsForReset), (Player.pvpManager.fame, Player.Amount(Tov_Property.Gem)));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_bought_soldier_fights()
    {
        const int Score = 300, FameForSpearman = 6;
        await using GameRun game = GameRun.Grown(7, static call => call.JoinArena(Score, FameForSpearman));
        game.Play($"""
            {Enter}
            tap toUpgrades
            tap {Spearmen}/raise
            expect spears 1
            """);

        // The spearman fights beside the one swordsman whom everybody has.
        game.Reload();
        game.Play($"""
            {Enter}
            {StartFight}
            sleep 2
            """);
        Tov_Soldier[] soldiers = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.SOLDIER);
        const int Swordsman = 11001, Spearman = 12001;
        Assert.Equal([Swordsman, Spearman], soldiers.Select(static soldier => soldier.unit.id));
    }

    [Fact]
    public async Task Whoever_leaves_a_fight_has_lost()
    {
        const int Score = 300;
        await using GameRun game = GameRun.Grown(7, static call => call.JoinArena(Score));
        game.Play($"""
            {Enter}
            {StartFight}
            sleep 2
            """);
        var rules = (Tov_PvpScene)Tov_SceneController.Instance.gameScene!;

        // The advice after the defeat compares both squads.
        Assert.True(rules.Describe(new LostFight()) is { IsDuel: true, Power: > 0, RivalPower: > 0 });
        game.Play($"""
            tap pause
            tap "Leave"
            tap ok
            {BackInMenu}
            """);

        // The defeat costs 4 to 20 points. Its report has neither a star nor the code that proves a victory.
        Assert.InRange(Player.pvpManager.pvpInfo.battlePoint, Score - 20, Score - 4);
        Assert.Equal((0, 0), (rules.Report!.data!.code, rules.Report.data.star));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_guild_buff_that_runs_out_in_the_menu_no_longer_counts()
    {
        // The server counts the buffs from 1.
        const int AttackBuff = (int)Tov_GuildBuff.GUILDBUFF.Power_attack + 1;
        await using GameRun game = GameRun.Grown(14, static call =>
        {
            call.JoinArena();
            var guild = call.JoinGuild();
            (guild.buff, guild.buffEnd) = (AttackBuff, call.Now.AddMinutes(30));
        });
        game.Play(Enter);
        float[] buffed = Attacks();
        game.Play("clock +31m");

        // The buff adds a tenth to the base. Equipment adds fixed amounts, so the whole grows by a little less.
        Assert.All(buffed.Zip(Attacks()), static pair => Assert.InRange(pair.First / pair.Second, 1.03f, 1.101f));

        // The heroes' attack in a fight that the player soon leaves.
        float[] Attacks()
        {
            game.Play(StartFight);
            Tov_Soldier[] heroes = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO);
            float[] attacks = [.. heroes.Select(static hero => hero.originalStatus.attack)];
            Assert.Equal(SquadRules.Size, attacks.Length);
            game.Play($"""
                sleep 2
                tap pause
                tap "Leave"
                tap ok
                {BackInMenu}
                """);
            return attacks;
        }
    }

    [Fact]
    public async Task The_first_visit_has_its_guide_and_its_welcome()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.Get<PlayerProgress>().SetTutorial((int)TutorialType.End));
        game.Stage.Preferences.Set(PreferenceKey.GuideSeen(TutorialType.Pvp), 0);

        // The guide speaks only after the welcome, and has six lines.
        game.Play($"""
            {Enter}
            gone panel/page 0.1
            tap welcome/ok
            gone welcome
            """);
        Assert.Equal([1, 2, 3, 4, 5, 6], game.ReadLines());
        game.Play($"""
            tap home
            wait guideMission
            {Enter}
            gone welcome 0.1
            gone panel/page 0.1
            """);
    }

    [Theory]
    [InlineData(99, 99, Label = "too few gems")]
    [InlineData(100, 0, Label = "just enough")]
    public async Task Without_a_ticket_a_fight_costs_100_gems(int gems, int left)
    {
        await using GameRun game = GameRun.Grown(7, call =>
        {
            call.JoinArena(score: 900).Tickets.Take(10, call);
            call.SetAmount(Tov_Property.Gem, gems);
        });
        game.Play($"""
            {Enter}
            tap find
            wait opponent
            # With 900 points the player is in tier 7, which has no second search.
            gone search 0.1
            tap fight
            expect question 100
            tap ok
            sleep 3
            """);
        Assert.Equal(left == 0, game.Scene == Tov_GameManager.Scene.Pvp);
        Assert.Equal(left, game.Read(static call => call.Get<Bag>()[Tov_Property.Gem]));
    }

    [Fact]
    public async Task A_ticket_that_has_come_back_shows_in_the_open_menu()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            ModeTickets tickets = call.JoinArena().Tickets;
            tickets.Take(1, call);

            // The client gets times in whole seconds, so its clock runs out a little before the server's.
            tickets.last -= TimeSpan.FromSeconds(0.1);
        });
        game.Play($"""
            {Enter}
            expect tickets 9/10
            """);

        // The clock runs out by itself, so the menu asks in the first moment that it may.
        game.Now = Player.pvpManager.TicketTime.AddSeconds(-1);
        game.Play("expect tickets 10/10");
    }

    [Fact]
    public async Task The_season_ends_in_the_open_menu_and_leaving_saves_the_squad()
    {
        // A season that ends in the third tier pays 200 gems and leaves half the score.
        const int Score = 445;
        await using GameRun game = GameRun.Grown(7, static call => call.JoinArena(Score));
        game.Play($"""
            {Enter}
            tap find
            wait opponent
            # The season ends while the opponent shows.
            clock +14d
            wait PvpSeasonEnd_Effect
            expect gems +200
            key back
            expect formation/score {Score / 2}
            # The last hero leaves the squad.
            tap slot4
            tap home
            wait guideMission
            """);
        game.Reload();
        game.Play($"""
            {Enter}
            gone PvpSeasonEnd_Effect 0.1
            """);
        Assert.False(PlayerSquad.Arena.IsFull);
    }

    [Fact]
    public async Task A_new_season_withdraws_the_opponent_and_the_question_also_from_a_player_who_has_not_fought()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            ArenaMode arena = call.JoinArena();
            arena.Standing.takesPart = false;
            arena.Tickets.Take(10, call);
        });
        game.Play($"""
            {Enter}
            tap find
            wait opponent
            # Without a ticket the game asks whether to pay with gems.
            tap fight
            wait question
            clock +14d
            gone question
            gone opponent
            wait find
            """);
    }

    [Fact]
    public async Task The_limit_battle_plays_on_the_same_screens()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinArena());
        game.Play(Enter);

        // No button leads to the limit battle at present, so its menu is put in the place of the arena's.
        Tov_MainUI.Instance.curMenu!.HideMenu();

        // There are tickets for the limit battle, but none for the arena.
        Player.pvpMode = Tov_PvpManager.LimitBattle;
        (Player.pvp2Manager.matchCount, Player.pvpManager.matchCount) = (10, 0);
        Tov_PvpMenuUI menu = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "PVP2")!.Get<Tov_Pvp2MenuUI>()!;
        menu.Init();
        menu.SetMenu(0);
        int[] squad = PlayerSquad.Arena.Keys;
        game.Play($"""
            tap slot0
            tap hero
            expect hint No S-rank heroes and no upgrades here. Your squad is fixed.
            drag slot0 116 0
            tap toRanking
            tap row
            tap ok
            tap back
            {StartFight}
            """);

        // A hero who is dragged to the next slot stays where it was.
        Assert.Equal(squad, PlayerSquad.Arena.Keys);

        // In the limit battle everybody has three soldiers of each kind.
        Assert.Equal(3 * 3, Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.SOLDIER).Length);
        game.Play("wait exit 180");
        Assert.Equal((0, 9), (Player.pvpManager.matchCount, Player.pvp2Manager.matchCount));
        Assert.Equal(0, Player.pvp2Manager.gemsPaid);
    }

    /// <summary>Makes sure that the player wins, whoever the opponent is.</summary>
    private static void WeakenOpponent() =>
        Array.ForEach(Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy), static enemy => enemy.status.health = 1);
}
