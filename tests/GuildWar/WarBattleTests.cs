using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Guilds;
using Xunit;

namespace Tests.GuildWar;

/// <summary>
/// The war's battles and what follows them, played by touch against the real server. <see cref="TourStep"/> explains the words of the scripts.
/// </summary>
public sealed class WarBattleTests
{
    private const string ShipIsRepaired = "Your ship is repaired";

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task The_numbers_below_the_ships_grow_as_much_as_the_squads_in_the_battle()
    {
        (Strength own, Strength enemy) = await BeginBattle(defeats: 0);
        (Strength ownLater, Strength enemyLater) = await BeginBattle(defeats: 4, cards: [1, 2]);

        // The cards add 15 per cent to attack and to health. Four defeats add 32 per cent to attack and 60 to health. Equipment adds fixed amounts, so the whole
        // grows by a little less.
        AssertGrowth(own, ownLater, 1.1f, 1.151f);
        AssertGrowth(enemy, enemyLater, 1.3f, 1.6f);

        static void AssertGrowth(Strength before, Strength after, float least, float most)
        {
            float growth = after.InBattle / before.InBattle;
            Assert.InRange(growth, least, most);
            Assert.Equal(growth, after.BelowShip / before.BelowShip, tolerance: 0.01f);
        }
    }

    [Fact]
    public async Task Giving_up_sinks_the_ship_until_it_is_repaired_and_the_device_reminds_of_that()
    {
        await using GameRun game = WarRun.AtSea();
        bool HasReminder() => game.Stage.Device.Alarms.All.Any(static alarm => alarm.Title == ShipIsRepaired);
        game.Play($"""
            {WarRun.ToSquad}
            tap ok
            wait pause 30
            sleep 4
            """);

        // Those who have just fallen, and still lie there when the player gives up, don't stand again in the next battle either.
        Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.HERO)[0].GetDamage(1e9f);
        game.Play("tap pause");
        int standing = Tov_UnitManager.Instance.EnemyHeroCount;
        Assert.InRange(standing, 1, SquadRules.Size - 1);
        game.Play("""
            tap leave
            tap ok
            wait sunk 30
            """);
        game.ChangeWar((_, _, enemy) => Assert.Equal(SquadRules.Size - standing, enemy.fallen.Count));
        Assert.True(HasReminder());
        game.Play("""
            tap remindMe
            gone pushOn
            """);
        Assert.False(HasReminder());

        int gems = Player.cash;
        int repair = WarRun.Price(WarShortcut.Repair, boughtBefore: 0);
        game.Play($"""
            tap remindMe
            wait pushOn
            tap repairNow
            expect ask/ok/price {repair}
            tap ask/ok
            gone sunk
            sleep 1
            tap myShip
            wait move
            """);
        Assert.False(HasReminder());
        Assert.Equal(gems - repair, Player.cash);
        game.AssertMatchesServer();
    }

    /// <summary>A repair takes an hour, and the war ends after 24.</summary>
    [Theory]
    [InlineData(22.5, true)]
    [InlineData(23.5, false)]
    public async Task The_reminder_rings_in_the_hub_unless_the_war_ends_before_the_repair(double sunkAfterHours, bool rings)
    {
        await using GameRun game = WarRun.AtSea();
        List<string> rung = [];
        game.Stage.Device.Alarms.Rang += alarm => rung.Add(alarm.Title);
        game.Now += TimeSpan.FromHours(sunkAfterHours);
        game.ChangeWar((_, mine, _) => mine.Sink(game.Now));
        game.Play("""
            wait sunk
            tap back
            wait warDoor 30
            """);
        game.Now += TimeSpan.FromHours(1);
        game.Stage.RunUntilReally(() => game.Stage.Device.Alarms.All.All(alarm => alarm.Time > game.Now));
        Assert.Equal(rings, rung.Contains(ShipIsRepaired));
    }

    [Fact]
    public async Task A_battle_that_outlasts_the_war_counts_and_leads_to_the_result_which_shows_once()
    {
        await using GameRun game = WarRun.AtSea(static (_, mine, _) => mine.streak = 5);

        // A war lasts for a day, and the last battle begins five minutes before its end.
        game.Now += TimeSpan.FromHours(24) - TimeSpan.FromMinutes(5);

        // Whatever has happened in the meantime, the enemy lies beside the player with two heroes left.
        game.ChangeWar(static (_, mine, enemy) =>
        {
            (enemy.state, enemy.fallen, enemy.defeats) = (Tov_GuildWarUser.WarState.stand, [1, 2, 3], 0);
            enemy.cell = mine.cell with { X = mine.cell.X + 1 };
        });
        game.Play($"""
            {WarRun.MapIsRenewed}
            {WarRun.ToSquad}
            tap ok
            wait pause 30
            """);
        game.Now += TimeSpan.FromMinutes(10);
        game.Play("sleep 2");
        Tov_Soldier[] defenders = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy);
        Array.ForEach(defenders, static unit => unit.GetDamage(1e9f));

        // The ship brings 20 points, and each of its heroes 10. It is the sixth victory in a row, for which the bonus is no greater than for the fifth.
        game.Play($"""
            wait won/exit 180
            expect won/change +{20 + (10 * defenders.Length)}
            expect bonusScore +20
            wait "6 wins in a row"
            tap won/exit
            wait closeResult 60
            wait reward0
            key back
            gone closeResult
            wait warDoor
            sleep 1
            """);
        game.Reload();
        game.Play($"""
            {GuildRun.ToHub}
            sleep 1
            """);
        Assert.Null(NodeFinder.Find(game.Stage, "closeResult"));
    }

    [Fact]
    public async Task After_a_defeat_that_felled_nobody_no_points_are_counted()
    {
        await using GameRun game = WarRun.AtSea();
        game.Play($"""
            {WarRun.ToSquad}
            tap ok
            wait pause 30
            """);
        Array.ForEach(Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Enemy), static unit => unit.status.health = 1e9f);
        game.Play("sleep 2");
        Array.ForEach(Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player), static unit => unit.GetDamage(1e9f));
        game.Play("""
            wait lost/exit 60
            expect lost/change +0
            """);
        for (int frame = 0; frame < 2 * Clock.FramesPerSecond; frame++)
        {
            game.Stage.RunFrame();
            Assert.Equal(0, Tov_SoundManager.Instance.audioClips![(int)SoundId.Count].playingCount);
        }
    }

    [Fact]
    public async Task The_result_of_a_war_waits_while_the_way_back_from_a_raid_leads_through_the_hub()
    {
        await using GameRun game = WarRun.AtSea();

        // On the way the hub opens and closes at once. A result that wanted to show there would log a warning.
        List<string> warnings = [];
        game.Stage.Logged += (kind, text, _) =>
        {
            if (kind == LogKind.Warning)
            {
                warnings.Add(text);
            }
        };
        game.Now += TimeSpan.FromHours(25);
        Tov_GameManager.Instance.SetWorldScene((int)Tov_MenuType.Guild);
        game.Play("""
            wait startRaid 30
            sleep 3
            tap back
            wait closeResult
            """);
        Assert.Empty(warnings);
    }

    [Fact]
    public async Task A_player_whose_computer_slept_reads_that_the_battle_is_lost_and_later_that_the_war_is_over()
    {
        await using GameRun game = WarRun.AtSea();
        game.Play($"""
            {WarRun.ToSquad}
            tap ok
            wait pause 30
            sleep 3
            clock +2h
            tap pause
            tap leave
            tap ok
            wait "more than an hour"
            tap ok
            wait WarMapUI 30
            sleep 1
            """);
        Tov_GuildWarUser enemy = Tov_UserInfo.Instance.guildWarManager.enemyGuild.members[0];
        game.Now += TimeSpan.FromDays(7);

        // The next war's fleet might hire the same resident, so the enemy gets a key that nobody has.
        enemy.userKey = int.MaxValue;
        game.Map().mapUI.RequestUserInfo(enemy);
        game.WaitFor("The war is over. Let's see how it ended!");
    }

    /// <summary>Begins a battle against an enemy of whose five heroes two have fallen before, and tells how strong both sides are.</summary>
    /// <param name="defeats">How often the enemy has been sunk, which makes it stronger.</param>
    /// <param name="cards">The cards that strengthen the player.</param>
    private static async Task<(Strength Own, Strength Enemy)> BeginBattle(int defeats, params int[] cards)
    {
        await using GameRun game = WarRun.AtSea((_, mine, enemy) =>
        {
            mine.cards = [.. cards];
            enemy.defeats = defeats;
            enemy.fallen = [2, 4];
        });
        game.Play($"""
            {WarRun.ToSquad}
            wait editor
            """);
        Tov_GuildWarManager war = Player.guildWarManager;
        (int own, int theirs) = (war.myInfo!.battlePoint, war.battleEnemyInfo!.battlePoint);
        Assert.Equal(own, game.Stage.Find<SquadStrength>()!.curBattlePoint);
        game.Play("""
            tap ok
            wait pause 30
            """);
        Assert.Equal(3, Tov_UnitManager.Instance.unitGroup["P_Enemy"].Count);
        return (new Strength(own, InBattle("P_Player")), new Strength(theirs, InBattle("P_Enemy")));

        static float InBattle(string group) => Tov_UnitManager.Instance.unitGroup[group]
            .Select(static unit => unit.Get<Tov_Soldier_Hero>()!.originalStatus).Sum(static numbers => numbers.attack + (numbers.health / 10));
    }

    /// <summary>How strong a squad is, by the number below its ship and by its heroes in the battle. Both are attack plus a tenth of the health.</summary>
    private readonly record struct Strength(float BelowShip, float InBattle);
}
