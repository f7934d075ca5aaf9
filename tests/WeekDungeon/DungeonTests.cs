using System.Numerics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Tutorial;
using Xunit;

namespace Tests.Dungeons;

/// <summary>The weekday dungeons by touch, against the real server. The game begins on a Monday at nine.</summary>
public sealed class DungeonTests
{
    /// <summary>Goes from the lobby to the dungeons' menu, which may still have something to tell.</summary>
    private const string Open = """
        tap world
        wait dungeon
        gone toWorld
        tap dungeon
        wait quarry1
        """;

    /// <summary>Goes from the lobby to the dungeons' menu and waits until it can be used.</summary>
    private const string Enter = $"""
        {Open}
        gone toWorld
        gone busy
        """;

    /// <summary>Waits until a battle shows.</summary>
    private const string InFight = """
        wait up/boss 30
        gone loading
        """;

    /// <summary>Begins the battle that is chosen in the menu.</summary>
    private const string Fight = $"""
        tap start
        {InFight}
        """;

    /// <summary>Waits for the menu after a battle.</summary>
    private const string BackInMenu = """
        wait start 30
        gone loading
        gone busy
        """;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_WeekDungeonUI Menu => (Tov_WeekDungeonUI)Tov_MainUI.Instance.curMenu!;

    private static Tov_DungeonScene Rules => (Tov_DungeonScene)Tov_SceneController.Instance.gameScene!;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>The dungeons that the menu shows, by their ids: 1 Ember, 2 Dawn, 3 Tide and 4 Dusk.</summary>
    private static int[] Listed => [.. Menu.gamePanels.Where(static panel => panel.Node.IsActive).Select(static panel => panel.dungeonId)];

    [Fact]
    public async Task A_harder_boss_brings_more_stones_costs_more_tickets_and_names_the_power_it_takes()
    {
        await using GameRun game = GameRun.Grown(days: 7);
        game.Play($"""
            {Enter}
            expect bossName Lv.15
            expect reward +4
            expect start/price -1
            tap hard
            expect bossName Lv.56
            expect reward +12
            expect start/price -2
            expect powerNeeded "Made for squads with Power 13,000"
            tap master
            expect powerNeeded "Too strong for now: made for Power 38,000"
            """);
    }

    [Fact]
    public async Task The_menu_shows_each_days_quarries_and_follows_the_clock()
    {
        // The player has one ticket left.
        await using GameRun game = GameRun.Grown(days: 7, static call => call.Get<DungeonTickets>().Take(5, call));
        game.Play(Enter);

        // Monday has the quarries of Ember and Dusk, Saturday has all, and Tuesday has those of Dawn and Ember.
        Assert.Equal([1, 4], Listed);
        game.Play("""
            tap saturday
            gone start
            expect closedText Saturday
            tap rules
            wait ok
            key back
            gone Popup_WeekDungeonInfo
            """);
        Assert.Equal([1, 2, 3, 4], Listed);

        // A ticket comes while the player looks at Saturday, and the day in view stays.
        game.Play("""
            clock +4h
            expect tickets 2
            expect closedText Saturday
            clock 2027-01-05 00:01
            expect dayEnd 23h
            gone busy
            """);
        Assert.Equal([2, 1], Listed);
    }

    [Fact]
    public async Task The_start_is_refused_without_heroes_or_tickets()
    {
        // The player has one ticket left, and the hard battle takes two.
        await using GameRun game = GameRun.Grown(days: 7, static call => call.Get<DungeonTickets>().Take(5, call));
        game.Play($"""
            {Enter}
            # The heroes of the campaign stand ready. All of them leave the squad.
            tap editSquad
            tap slot0
            tap slot1
            tap slot2
            tap slot3
            tap slot4
            key back
            gone squadPage
            gone busy
            tap start
            wait "Your squad is empty. Choose your heroes first."
            tap editSquad
            tap slot0
            key back
            gone squadPage
            gone busy
            tap hard
            tap start
            wait "Not enough dungeon tickets. You get one every four hours."
            """);
    }

    [Fact]
    public async Task A_squad_with_empty_places_may_fight_and_the_menu_remembers_its_dungeon()
    {
        // The second quarry of the day is that of Dusk.
        const int Dusk = 4;
        await using GameRun game = GameRun.Grown(days: 7);
        game.Play($"""
            {Enter}
            # Two heroes leave the squad.
            tap editSquad
            tap slot0
            tap slot1
            key back
            gone squadPage
            gone busy
            tap quarry1
            tap easy
            tap start
            wait "room for 2 more"
            tap ok
            {InFight}
            """);
        Assert.Equal(Tov_WeekDungeonManager.MapName(dungeonId: Dusk, difficulty: 0), Tov_SceneController.Instance.sceneMap!.Node.Name);

        // After a restart the menu still shows what was fought last.
        game.Reload();
        game.Play(Enter);
        Assert.Equal(Dusk, Menu.selectGame);
    }

    [Fact]
    public async Task The_first_visit_is_guided_to_the_squad_whose_bonus_is_there_after_a_restart()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.Get<PlayerProgress>().SetTutorial((int)TutorialType.End));
        game.Stage.Preferences.Set(PreferenceKey.GuideSeen(TutorialType.WeekDungeon), 0);
        game.Play($"""
            {Open}
            wait welcome
            gone toWorld
            tap welcome/ok
            """);
        Assert.Equal([1, 2, 3, 4, 5, 6, 7], game.ReadLines());
        game.Play("""
            tap mask/circle
            wait squadPage
            """);
        Assert.Equal([8], game.ReadLines());

        // Three different heroes of one element strengthen each other.
        const int Heroes = 3;
        game.Play("""
            tap slot0
            tap slot1
            tap slot2
            tap slot3
            tap slot4
            tap fire
            sleep 1
            """);
        foreach (Tov_InventorySlotInfo cell in Menu.formationPage.editor.inventory.slotInfos.DistinctBy(static cell => cell.Hero.heroId).Take(Heroes))
        {
            Menu.formationPage.EquipSlot(cell);
        }

        game.Play("""
            tap done
            gone busy
            wait summary/bonus
            """);
        game.Reload();
        game.Play($"""
            {Enter}
            wait summary/bonus
            gone welcome 0.1
            """);
        Assert.Equal(Heroes, PlayerSquad.WeekDungeon.Keys.Count(static key => key > 0));
    }

    [Fact]
    public async Task A_skill_that_is_called_for_from_afar_comes_when_it_reaches_somebody()
    {
        const int Second = 60;
        await using GameRun game = WithSquad();

        // The campaign's heroes cast by themselves. Here nobody does, and the player is told.
        game.Stage.Preferences.Set(PreferenceKey.AutoSkill, 1);
        game.Play($"""
            {Enter}
            {Fight}
            wait "There is no “Auto” here"
            """);

        // The first hero's skill is charged while the enemies are still far away.
        Tov_InGameUI_HeroSlot slot = ((HeroSlotsUI)Tov_SceneController.Instance.gameUI!).heroSlots[0];
        slot.hero!.skillCool = slot.hero.maxCool;
        Assert.True(game.Stage.RunUntil(() => slot is { bActive: true, hero.waitSkill: true }, frames: Second));
        Assert.False(slot.hero.SkillFindsTarget);
        slot.ButtonEvent();
        Assert.True(game.Stage.RunUntil(() => slot.hero.castSkill, frames: 20 * Second));
    }

    [Fact]
    public async Task A_victory_pays_what_the_panel_shows_and_costs_a_ticket()
    {
        await using GameRun game = WithSquad();
        (int stones, int elixir) = (Player.Amount(Tov_Property.Promotion_1), Player.Amount(Tov_Property.Upgrade_1));
        game.Play($"""
            {Enter}
            {Fight}
            wait won/exit 90
            expect won/reward +4
            expect won/bonus +80
            gone won/coins 0.1
            """);
        Assert.True(IsPlaying(SoundId.ResultWon), "the jingle of a victory doesn't play");
        game.Play($"""
            sleep 1
            tap won/exit
            {BackInMenu}
            expect tickets 5
            expect ticketTime 3h 59m
            """);
        Assert.Equal((stones + 4, elixir + 80), (Player.Amount(Tov_Property.Promotion_1), Player.Amount(Tov_Property.Upgrade_1)));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_victory_counts_for_the_missions_that_want_dungeons_and_enemies()
    {
        await using GameRun game = WithSquad();
        Dictionary<int, int> before = game.Read(static call => new Dictionary<int, int>(call.Get<MissionBook>().counts));
        game.Play($"""
            {Enter}
            {Fight}
            """);

        // The skills that were cast by hand are reported with the victory, and then counted anew.
        Player.missionManager.heroSkill = 3;
        game.Play("wait won/exit 90");
        Assert.Equal(0, Player.missionManager.heroSkill);

        // The mission of the day that wants a won dungeon, and the continuing ones.
        const int WinInDungeon = 4, DungeonsWon = 5, HeroesBeaten = 1, BossesBeaten = 2;
        Assert.Equal(
            [
                (MissionBook.DailyList, WinInDungeon, 1),
                (MissionBook.ContinuingList, DungeonsWon, before[DungeonsWon] + 1),
                (MissionBook.ContinuingList, HeroesBeaten, before[HeroesBeaten] + 1),
                (MissionBook.ContinuingList, BossesBeaten, before[BossesBeaten] + 1),
            ],
            Rules.Report!.resultInfo.mission.Select(static mission => (mission.type, mission.idx, mission.cnt)));
    }

    [Fact]
    public async Task Whoever_goes_on_pressing_after_a_victory_starts_no_other_fight()
    {
        await using GameRun game = WithSquad();
        game.Play($"""
            {Enter}
            {Fight}
            wait won/exit 90
            sleep 1
            """);

        // The start of the next fight lies where the result had its button.
        Vector2 next = NodeFinder.PointOf(NodeFinder.Find(game.Stage, "won/exit")!);
        game.Play("tap won/exit");
        for (int i = 0; i < 6; i++)
        {
            game.Play("sleep 0.6");
            game.Stage.Input.PointerDown(next);
            game.Stage.Input.PointerUp(next);
        }

        game.Play($"""
            {BackInMenu}
            expect tickets 5
            """);
    }

    [Fact]
    public async Task Reinforcements_come_as_the_boss_weakens()
    {
        await using GameRun game = WithSquad();
        game.Play($"""
            {Enter}
            tap master
            {Fight}
            """);
        Tov_Soldier boss = Units.GetBossUnit()!;

        // Heroes don't march up to the end of the field, where the reinforcements wait.
        Assert.True(Units.GetUnits(Tov_SideLayer.Player).All(static hero => hero.sfsm.GetState("move") is Tov_StateMove { isBounds: true }));

        // The first group comes when the boss has less than 70 percent of his health, and the second one below 35.
        foreach ((string group, float mark) in new[] { ("P_Help1", 0.7f), ("P_Help2", 0.35f) })
        {
            Node first = Units.unitGroup[group][0];
            Vector2 waits = first.Position;
            boss.status.health = boss.MaxHp() * (mark + 0.03f);
            game.Stage.RunSeconds(0.1f);
            Assert.False(first.IsActive);
            boss.status.health = boss.MaxHp() * (mark - 0.001f);
            game.Stage.RunSeconds(1.5f);
            Assert.True(first.IsActive && first.Position.X < waits.X - 0.5f, $"{group} doesn't advance");
        }
    }

    [Fact]
    public async Task A_battle_without_heroes_is_lost_and_costs_nothing()
    {
        await using GameRun game = WithSquad();
        game.Play($"""
            {Enter}
            {Fight}
            """);

        // Only heroes count: a soldier on the player's side, who can hardly fall, doesn't keep the battle going.
        Tov_Soldier soldier = Tov_AssetLoader.Instance.InstantiateFromFile("soldier", "11001", Units.playerUnits)!.Get<Tov_Soldier>()!;
        soldier.JoinSide(Tov_SideLayer.Player);
        soldier.SetSoldier();
        soldier.status.health = soldier.originalStatus.health = 1e9f;
        Units.AddUnitInGroup("P_Player_1", soldier.Node);
        Units.SetActiveUnit("P_Player_1");

        // The heroes are struck in every frame, since a skill may save one of them for a moment.
        for (int frame = 0; frame < 600 && !Tov_SceneController.Instance.bWillEnd; frame++)
        {
            Array.ForEach(Units.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO), static hero => hero.GetDamage(1e9f));
            game.Stage.RunFrame();
        }

        Assert.True(Tov_SceneController.Instance.bWillEnd);
        Assert.Equal([soldier], Units.GetUnits(Tov_SideLayer.Player).Where(static unit => !unit.isDead));
        game.Play("wait lost/exit 20");
        Assert.True(IsPlaying(SoundId.ResultLost), "the jingle of a defeat doesn't play");
        Assert.Equal((0, 0), (Rules.Report!.data!.code, Rules.Report.data.result));
        game.Play($"""
            tap lost/exit
            {BackInMenu}
            expect tickets 6
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Whoever_gives_up_is_asked_first_and_loses_no_ticket()
    {
        await using GameRun game = WithSquad();
        game.Play($"""
            {Enter}
            {Fight}
            key back
            wait pausePanel
            tap "Leave"
            wait "but no tickets"
            tap ok
            {BackInMenu}
            expect tickets 6
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_battle_that_outlasts_midnight_pays_for_its_own_day()
    {
        await using GameRun game = WithSquad();
        int elixir = Player.Amount(Tov_Property.Upgrade_1);
        game.Play($"""
            clock 2027-01-04 23:59
            {Enter}
            {Fight}
            clock +1m
            wait won/exit 90
            tap won/exit
            {BackInMenu}
            """);

        // Monday's dungeon has paid its elixir, and the menu shows Tuesday.
        const int Tuesday = 2;
        Assert.Equal((Tuesday, elixir + 80), (Menu.curWeek, Player.Amount(Tov_Property.Upgrade_1)));
    }

    [Fact]
    public async Task A_dungeon_whose_day_ends_before_the_battle_begins_says_when_it_opens_again()
    {
        await using GameRun game = WithSquad();
        game.Play($"""
            {Enter}
            clock 2027-01-04 23:59
            sleep 1
            """);

        // The press comes in the last hundredths of the day, and the request after them.
        game.Now = game.Now.Date.AddDays(1).AddSeconds(-1.5 * Clock.FrameTime);
        game.Stage.Tap("start");
        game.Play("""
            wait "Opens again on Monday"
            gone busy
            tap editSquad
            tap slot0
            key back
            gone squadPage
            gone busy
            tap start
            wait "room for 1 more"
            clock +24h
            gone busy
            tap ok
            wait "Opens again on Tuesday"
            """);
        Assert.Equal(Tov_GameManager.Scene.Main, game.Scene);
    }

    private static bool IsPlaying(SoundId sound) => Tov_SoundManager.Instance.audioClips![(int)sound].playingCount > 0;

    /// <summary>Begins in the lobby of a player who has a squad for the dungeons, and all six tickets.</summary>
    private static GameRun WithSquad() => GameRun.Grown(days: 7, static call => call.CopyCampaignSquad(SquadNumber.WeekDungeon));
}
