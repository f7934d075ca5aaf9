/*
 * Plays the towers from the lobby through menu, squad, fight and reward with scripts of touch
 * steps, and compares the game with the server. A test starts a GameRun, whose callback prepares
 * the player on the server, and then gives Play scripts put together from the shared pieces
 * Choose, InMenu, Enter and InFight. Between the scripts it reads or changes the running game
 * directly, so fights are decided by Defeat and not by the heroes' strength. Amounts have to be
 * read before the script that changes them, and Defeat comes only after InFight, when the units
 * are there.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Tower;

/// <summary>The towers by touch, against the real server. The tests begin in a week of Dawn and Dusk.</summary>
public sealed class TowerTests
{
    /// <summary>Goes from the lobby to the choice of a tower.</summary>
    private const string Choose = """
        tap world
        wait tower
        gone toWorld
        tap tower
        wait tower0
        """;

    /// <summary>Waits for a tower's own menu.</summary>
    private const string InMenu = """
        wait climb 30
        gone loading
        gone toWorld
        """;

    /// <summary>Goes from the lobby to the Paper tower.</summary>
    private const string Enter = $"""
        {Choose}
        tap tower0
        {InMenu}
        """;

    /// <summary>Waits until a fight has begun.</summary>
    private const string InFight = """
        wait enemy0 30
        gone loading
        sleep 1.5
        """;

    /// <summary>
    /// An attribute takes only constants, and the test of the refused starts also compares with
    /// this to choose an extra step.
    /// </summary>
    private const int TopFloor = 50;

    /// <summary>The number of an element tower that is open in the first week.</summary>
    private const int Dawn = 2;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>
    /// Asked anew at each use, so it gives the units of the fight that is running, and must be read
    /// after InFight.
    /// </summary>
    private static Tov_Soldier[] Enemies => Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy);

    /// <summary>
    /// The amounts are copied into a tuple, so a purse taken before a fight stays as it was and can
    /// be compared with a later one.
    /// </summary>
    private static (int Elixir, int Gold, int Stones, int Gems) Purse => (
        Player.Amount(Tov_Property.Upgrade_1),
        Player.Amount(Tov_Property.GoldCoin),
        Player.Amount(Tov_Property.Promotion_2),
        Player.Amount(Tov_Property.Gem));

    [Fact]
    public async Task A_victory_pays_and_moves_the_list_once()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower());
        (int elixir, int gold, int stones, int gems) = Purse;
        TopInfo.Param first = Tov_Data.Instance.GetTopInfoData(Tov_TopManager.NormalTower, floor: 1)!;
        // The counter shows the climbs that are left, 2 when none is used. The tap is on floor 2,
        // which is still locked, yet the page is expected to show the enemies of floor 1.
        game.Play($"""
            {Enter}
            expect plays 2
            tap floor2
            expect enemy0/name Lv.{first.level[0]}
            """);
        Assert.Equal(first.enemy, game.Stage.Find<Tov_TowerFloorInfoPage>()!.enemyInfos.Select(static info => info.heroIcon.heroId));
        game.Play($"""
            tap back
            tap climb
            {InFight}
            """);
        // Levels count from 0 in a fight, but from 1 in the table and on the page: level 1 in the
        // table is an enemy with level 0.
        Assert.Equal(first.enemy.Zip(first.level), Enemies.Select(static enemy => (enemy.unit.id, enemy.level + 1)));

        Defeat(Enemies);
        game.Play($"""
            wait won/exit 20
            # The player is in no guild, so there are no coins for it.
            gone coins 0.1
            sleep 1
            tap exit
            {InMenu}
            # The list shows how the next floor opens.
            wait floor1/current
            wait floor2/locked
            wait floor2/current 6
            wait floor1/cleared
            # When the menu is shown again, it doesn't.
            tap toRanking
            expect myFloor 1
            expect myDate 2027.01.04
            tap back
            wait floor2/current 0.1
            """);

        // The floor pays elixir, gold and stones.
        Assert.Equal((elixir + first.rewardcount[0], gold + first.rewardcount[1], stones + first.rewardcount[2], gems), Purse);
        // The purse above is only what the game itself holds, so the server's side is compared
        // too.
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_fight_in_which_both_sides_fall_is_lost()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower(floors: 1));
        (int elixir, int gold, int stones, int gems) = Purse;
        game.Play($"""
            {Enter}
            tap climb
            {InFight}
            """);
        // Both sides fall between two scripts, before the stage runs on. The enemies come first in
        // the list, so a game that went by the order would call this a victory.
        Defeat([.. Enemies, .. Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player)]);
        // A lost fight uses up a climb, so 2 becomes 1, but the progress stays at the one floor
        // cleared before.
        game.Play($"""
            wait lost/exit 20
            sleep 1
            tap exit
            {InMenu}
            expect plays 1
            expect progress 1/50
            """);
        Assert.Equal((elixir, gold, stones, gems), Purse);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_third_play_of_a_day_costs_gems_even_if_the_player_leaves_the_fight()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call =>
        {
            call.JoinTower(floors: 1);
            // This uses up both free climbs of the day, so that the next one is the third.
            call.Get<TowerBook>().plays.Add(2, call);
        });
        int gems = Player.Amount(Tov_Property.Gem);
        // With one floor cleared, floor 2 is the next to climb, and its row has the price.
        int price = Tov_Data.Instance.GetTopInfoData(Tov_TopManager.NormalTower, floor: 2)!.gem;
        game.Play($"""
            {Enter}
            expect plays 0
            expect climb/price {price}
            tap climb
            expect question {price}
            tap cancel
            sleep 1
            # Now the player pays, and leaves the fight.
            tap climb
            tap ok
            {InFight}
            key back
            tap "Leave"
            expect question {price}
            tap ok
            {InMenu}
            """);
        // The first question was cancelled and the second accepted, so exactly one price is gone.
        // Leaving the fight neither gives it back nor takes it again.
        Assert.Equal(gems - price, Player.Amount(Tov_Property.Gem));
        game.AssertMatchesServer();
        // The menu stays open while the day changes, and its counter must go from 0 back to 2 by
        // itself.
        game.Play("""
            expect plays 0
            clock +1d
            expect plays 2
            """);
    }

    [Fact]
    public async Task The_next_fight_begins_with_the_speed_and_the_automatic_skills_of_the_last_one()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower());
        game.Play($"""
            {Enter}
            tap climb
            {InFight}
            # A pause doesn't change the speed.
            tap speed
            tap auto
            tap pause
            tap "Resume"
            """);
        // The pause came after the tap on the speed, so this holds only if resuming brings back
        // the chosen speed and not the normal one.
        Assert.Equal(Tov_GameScene.FastSpeed, game.Stage.Clock.Scale);

        Defeat(Enemies);
        game.Play("""
            wait won/exit 20
            sleep 1
            """);
        // The clock is back at normal speed after the victory, so the next fight can't take the
        // player's choice from the clock.
        Assert.Equal(1, game.Stage.Clock.Scale);

        game.Play($"""
            tap exit
            {InMenu}
            tap climb
            {InFight}
            """);
        // The second script touches neither speed nor auto, so both values come from the first
        // fight.
        Assert.Equal((Tov_GameScene.FastSpeed, true), (game.Stage.Clock.Scale, Tov_SceneController.Instance.AutoPlay));
    }

    [Fact]
    public async Task A_charged_skill_is_cast_by_a_tap_and_charges_again()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower(floors: 9));
        game.Play($"""
            {Enter}
            tap climb
            {InFight}
            """);

        // The first hero's skill is nearly charged. A tap casts it as soon as no other skill is in the way, after which it charges again.
        const int TenSeconds = 600;
        Tov_InGameUI_HeroSlot slot = game.Stage.Find<Tov_TopGameUI>()!.heroSlots[0];
        slot.SetCoolCurTime(1);
        game.Play("""
            wait slot0/glow 20
            sleep 0.1
            """);
        // A glowing slot isn't enough for the tap to count: the slot must be active and no other
        // cast may be running at that moment.
        Assert.True(game.Stage.RunUntil(() => slot.bActive && !Tov_UnitManager.Instance.skillCastManager.IsCasting, TenSeconds));
        game.Play("tap slot0");
        // The slot had finished charging before the tap, so a new charge shows that the skill was
        // really cast.
        Assert.True(game.Stage.RunUntil(() => slot.bSkillCool, TenSeconds));
    }

    [Fact]
    public async Task A_boss_is_one_of_five_enemies_and_pays_points_for_the_airship()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call =>
        {
            // Nine cleared floors make the tenth, with its boss, the next one. The guild is needed
            // for the coins, which a player without one doesn't get.
            call.JoinTower(floors: 9);
            call.JoinGuild();
        });
        (int points, int beaten) = (Player.Amount(AirshipRules.Points), HeroesBeaten(game));
        game.Play($"""
            {Enter}
            tap climb
            {InFight}
            """);

        // The fight goes on when the boss of the tenth floor has fallen.
        const int BrassColossus = 9006;
        Defeat(Enemies.Where(static enemy => enemy.unit.id == BrassColossus));
        game.Play("""
            wait enemy0/dead
            sleep 2
            """);
        // Four enemies still stand, so the fall of the boss alone must not end the fight.
        Assert.False(Tov_SceneController.Instance.bWillEnd);

        // A floor with a boss also pays ten of the airship's points. The member of a guild gets three coins on any floor.
        Defeat(Enemies);
        game.Play("""
            wait won/exit 20
            wait place3/glow
            expect place3 +10
            expect coins +3
            sleep 1
            tap exit
            """);
        game.Play(InMenu);
        Assert.Equal(points + 10, Player.Amount(AirshipRules.Points));
        // All five enemies count, the boss among them, although he fell earlier than the others.
        // The number comes from the server, so it is read once the game is back in the menu.
        Assert.Equal(beaten + 5, HeroesBeaten(game));
    }

    [Fact]
    public async Task An_answer_from_before_midnight_does_not_hold_for_the_new_week()
    {
        // It is Sunday, and Ember opens on Monday.
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower(tower: 1), start: new DateTime(2027, 1, 10, 23, 50, 0));
        game.Play(Choose);
        Tov_TowerSelectPage page = game.Stage.Find<Tov_TowerSelectPage>()!;
        Assert.False(page.isWeek[1]);
        // This is the answer as the server would give it on Sunday: light and dark are open, and
        // fire is unlocked for the player but closed this week.
        var sunday = new Tov_NetTopList.ResultInfo { light = 1, dark = 1, open_fire = 1 };
        // Eleven minutes after 23:50 it is 0:01 on Monday, so the answer arrives in another week
        // than the one it describes.
        game.Now += TimeSpan.FromMinutes(11);
        page.ResultTopList(sunday);
        // The answer itself says that Ember is closed. The page can only show it as open if it
        // doesn't settle for that answer, which may take a while, so the stage runs until then.
        Assert.True(game.Stage.RunUntil(() => page.isWeek[1]));
    }

    [Fact]
    public async Task An_element_tower_has_its_locks_and_no_price()
    {
        // The player has used up today's two climbs, and hasn't seen the towers' explanation yet.
        const int ClimbsADay = 2;
        await using GameRun game = GameRun.Grown(days: 7, static call =>
        {
            call.JoinTower(Dawn);
            // The element towers count their climbs apart from the Paper tower, whose climbs are
            // in plays.
            call.Get<TowerBook>().elementPlays.Add(ClimbsADay, call);
            call.Get<PlayerProgress>().SetTutorial((int)TutorialType.End);
        });
        // On the second visit the explanation must not come again. With no climbs left, the tap on
        // climb brings a message, where the Paper tower would ask for gems.
        game.Play($"""
            {Choose}
            wait welcome
            key back
            gone welcome
            # Ember is closed this week, and the player hasn't opened Tide yet.
            wait tower1/weekLock
            wait tower3/openLock
            tap closeTowers
            tap tower
            gone welcome 0.1
            tap tower2
            {InMenu}
            tap climb
            wait "The element towers share two climbs a day. Come back tomorrow!"
            """);
    }

    [Fact]
    public async Task Only_heroes_of_its_element_can_join_a_towers_squad()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower(Dawn));
        game.Play($"""
            {Choose}
            tap tower2
            {InMenu}
            tap toFormation
            sleep 1
            """);
        IEnumerable<Tov_HeroIcon_F> listed = game.Stage.Find<Tov_SlotInventory>()!.Node.GetAllBelow<Tov_HeroIcon_F>();
        // Distinct leaves one entry for each element in the list. Comparing with a single element
        // also fails for an empty list, so at least one hero must be shown.
        Assert.Equal([(int)Tov_Element.LIGHT], listed.Select(static icon => Player.heroInven.GetItem(icon.invenId)!.element).Distinct());
    }

    [Fact]
    public async Task Each_tower_has_its_own_squad_which_is_saved_whichever_way_the_page_is_left()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower(Dawn));
        // Taken before the page empties any slot, to know which heroes should remain.
        int[] full = PlayerSquad.Tower(Dawn).Keys;
        game.Play($"""
            {Choose}
            tap tower2
            {InMenu}
            tap toFormation
            tap slot0
            tap back
            tap toFormation
            tap slot4
            tap confirm
            gone busy
            """);
        // After a day and a reload, the squad can't just be what the page still remembered.
        game.Now += TimeSpan.FromDays(1);
        game.Reload();
        // A tap on a filled slot empties it, which leaves the key 0. Slot 0 was emptied before
        // leaving by back, slot 4 before leaving by confirm, and the range 1..4 takes the heroes
        // 1, 2 and 3 between them.
        Assert.Equal([0, .. full[1..4], 0], PlayerSquad.Tower(Dawn).Keys);

        // The Paper tower has a squad of its own, which begins with the heroes of the campaign.
        game.Play($"""
            {Enter}
            gone busy
            """);
        Assert.Equal(PlayerSquad.Campaign(0).Keys, PlayerSquad.Tower(Tov_TopManager.NormalTower).Keys);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_climb_needs_a_full_squad()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower(Dawn));
        // The page accepts and saves a squad of four. Only the climb is refused.
        game.Play($"""
            {Choose}
            tap tower2
            {InMenu}
            tap toFormation
            tap slot0
            tap confirm
            gone busy
            tap climb
            wait "Fill all five hero slots first."
            """);
    }

    [Fact]
    public async Task A_guide_mission_leads_in_and_its_victory_outlasts_a_lost_connection()
    {
        const int FightInTower = 25;
        await using GameRun game = GameRun.Grown(days: 14, static call =>
        {
            // The mission starts at a count of 0, so that the victory below is the only thing it
            // can have counted.
            call.JoinTower();
            (call.Get<MissionBook>().guide, call.Get<MissionBook>().guideCount) = (FightInTower, 0);
        });
        game.Play($"""
            tap guideMission/go
            {InMenu}
            tap climb
            {InFight}
            sleep 1.5
            """);

        // The server is away when the victory is to be reported.
        Errors.Allow($"{Tov_NetErrorCode.CONNECTION_ERROR}");
        // The server must be gone before the enemies fall, or the victory would be reported at
        // once and nothing would have to wait.
        game.EndServer();
        Defeat(Enemies);
        game.Play("""wait "Waiting for a connection. Your result is safe." 30""");
        game.StartServer();
        // Nothing is tapped between the message and the victory page, so the game has to send the
        // result by itself when the server is back.
        game.Play($"""
            wait won/exit 30
            sleep 1
            tap exit
            {InMenu}
            expect progress 1/50
            """);
        // Exactly 1: the victory was neither lost nor counted twice by a repeated report.
        Assert.Equal(1, game.Read(static call => call.Get<MissionBook>().guideCount));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_last_enemy_comes_back_once_and_the_fight_waits_for_that()
    {
        await using GameRun game = GameRun.Grown(days: 7, static call => call.JoinTower(floors: 39, heroLevel: 140));
        game.Play($"""
            {Enter}
            tap climb
            {InFight}
            """);

        // The third enemy of floor 40, Lupold, has a passive skill that brings him back to life once.
        Defeat(Enemies);
        // The third enemy has to fall and then rise within the time given, while the second stays
        // down. So it is his own skill, and not a new start of the fight.
        game.Play("""
            wait enemy2/dead
            gone enemy2/dead 10
            wait enemy1/dead
            """);
        // All five were down for a moment, and the fight must not have taken that for its end.
        Assert.False(Tov_SceneController.Instance.bWillEnd);
        game.Play("sleep 1");
        // His skill works once, so this second defeat is final and the victory can follow.
        Defeat(Enemies);
        game.Play("wait won/exit 20");
    }

    [Theory]
    [InlineData(TopFloor, "You've already reached the top!")]
    [InlineData(1, "Not enough gems.")]
    public async Task The_start_is_refused_at_the_top_and_without_gems(int floors, string message)
    {
        await using GameRun game = GameRun.Grown(days: 7, call =>
        {
            // After today's two climbs the second floor costs 32 gems.
            call.JoinTower(floors: floors);
            call.Get<TowerBook>().plays.Add(2, call);
            // One gem less than the price of 32, the closest case that must still be refused. At
            // the top the gems are just as few, but there the message about the top has to come
            // first.
            call.SetAmount(Tov_Property.Gem, 31);
        });
        game.Play($"""
            {Enter}
            {(floors == TopFloor ? "wait top" : "")}
            tap climb
            wait "{message}"
            """);
    }

    /// <summary>What the server has counted for the continuing mission to beat heroes, which is the first one.</summary>
    private static int HeroesBeaten(GameRun game) =>
        game.Read(static call => call.Get<MissionBook>().Progress(MissionBook.ContinuingList, 1, call));

    private static void Defeat(IEnumerable<Tov_Soldier> units)
    {
        // The shield is removed just before each unit's own hit. Removing all shields beforehand
        // wouldn't do, since a guard who falls during this loop can give new ones to those who
        // come later.
        foreach (Tov_Soldier unit in units)
        {
            // A guard who falls may shield the others.
            unit.conditionManager.RemoveCondition(Tov_Condition.Invincible);
            unit.GetDamage(1e9f);
        }
    }
}
