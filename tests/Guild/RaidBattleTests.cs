using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Guilds;

/// <summary>The guild's raid by touch, against the real server.</summary>
public sealed class RaidBattleTests
{
    private const string Start = """
        tap startRaid
        wait scorePanel 30
        gone loading
        sleep 1
        """;

    private const string BackOnPage = """
        wait startRaid 30
        gone loading
        sleep 0.5
        gone busy
        """;

    /// <summary>The two bosses of the raid, by their ids.</summary>
    private const int JudgeOwl = 9005, BrassColossus = 9006;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    private static Tov_RaidGameUI Screen => (Tov_RaidGameUI)Conductor.gameUI!;

    [Fact]
    public async Task The_bonus_of_a_shared_element_is_that_of_the_squad_that_fights()
    {
        // It is as if a squad of another element had been on screen last.
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play(GuildRun.Enter("raidDoor"));
        int shared = SquadRules.SharedElement(PlayerSquad.Raid.Heroes);
        Player.slotElement = shared + 1;
        game.Play(Start);
        Assert.Equal(shared, Player.slotElement);
    }

    [Fact]
    public async Task A_pause_stops_the_raids_time_and_keeps_its_speed()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {GuildRun.Enter("raidDoor")}
            {Start}
            tap speed
            tap pause
            """);
        float left = Screen.battleTime;
        game.Play("sleep 3");
        Assert.Equal(left, Screen.battleTime);
        game.Play("key back");
        Assert.Equal(Tov_GameScene.FastSpeed, game.Stage.Clock.Scale);
    }

    [Fact]
    public async Task Bosses_take_turns_until_the_time_is_up_and_the_score_is_paid()
    {
        await using GameRun game = GameRun.Grown(50, static call => call.JoinGuild());
        game.Play($"""
            {GuildRun.Enter("raidDoor")}
            {Start}
            tap auto
            tap speed
            """);
        List<Tov_Soldier> bosses = [];
        while (!Conductor.SceneEnd)
        {
            Tov_UnitManager units = Tov_UnitManager.Instance;
            bosses.AddRange(units.GetUnits(Tov_SideLayer.Enemy).Where(unit => unit.isBoss && !bosses.Contains(unit)).ToArray());

            // The squad is kept standing, so that only the time can end the raid.
            foreach (Tov_Soldier hero in units.GetUnits(Tov_SideLayer.Player))
            {
                hero.status.health = hero.MaxHp();
            }

            game.Stage.RunFrame();
        }

        (int score, int fallen) = (Conductor.resultInfo.getScore, ((Tov_RaidScene)Conductor.gameScene!).killBoss);
        Assert.Equal((0f, score, fallen), (Screen.battleTime, Screen.totalDamage, Screen.awakenCount));

        // Enough bosses have fallen to see that two take turns.
        Assert.InRange(fallen, 3, 100);
        Assert.Equal([JudgeOwl, BrassColossus, JudgeOwl, BrassColossus], bosses.Take(4).Select(static boss => boss.unit.id));

        game.Play($"""
            wait raidResult 30
            expect resultScore {GuildLook.Score(score)}
            wait newRecord
            sleep 1
            """);

        // The report has counted the skills for the missions, so they don't count again in the next battle.
        Assert.Equal(0, Player.missionManager.heroSkill);
        game.AssertMatchesServer();
        game.Play($"""
            tap exit
            {BackOnPage}
            expect raidTickets 2
            expect bestScore +{GuildLook.Score(score)}
            """);
    }

    [Fact]
    public async Task Leaving_reports_nothing_and_the_next_raid_starts()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {GuildRun.Enter("raidDoor")}
            {Start}
            tap pause
            """);
        int before = Conductor.resultInfo.getScore;

        // Before the first point only the ticket can be lost.
        Conductor.resultInfo.getScore = 0;
        Assert.Single(Conductor.LeavingCosts()!.Things);
        Assert.DoesNotContain("points", Conductor.gameScene!.OwedText);
        Conductor.resultInfo.getScore = before;
        const int ThousandPoints = 1000 * Tov_RaidManager.ScorePerPoint;
        Conductor.RaidDamage(ThousandPoints * Tov_SceneController.DamagePerScore, hero: null);
        Assert.Equal(before + ThousandPoints, Conductor.resultInfo.getScore);

        // The squad has scored less than ten points before, so the last digit isn't known.
        game.Play($"""
            expect totalScore 1,00
            tap "Leave"
            tap ok
            {BackOnPage}
            expect raidTickets 2
            """);
        Assert.Equal((0, 0), (Player.raidManager.myRankScore, Player.guildManager.guildCoin));
        game.Play(Start);
    }

    [Fact]
    public async Task A_raid_that_outlasts_its_season_is_the_first_of_the_next()
    {
        // In the old week the player has scored more than the squad can reach, so only the new week can have a new record.
        var lastMinutes = new DateTime(2027, 1, 10, 23, 50, 0);
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild().Find(call.UserKey)!.AddRaid(900_000), start: lastMinutes);
        game.Play($"""
            {GuildRun.Enter("raidDoor")}
            {Start}
            tap auto
            """);
        game.Now = game.Now.Date.AddDays(1);
        game.Play("""
            wait raidResult 200
            wait newRecord
            sleep 1
            """);
        string score = GuildLook.Score(Conductor.resultInfo.getScore);
        game.Play($"""
            expect raidResult Season best {score}
            tap exit
            {BackOnPage}
            expect bestScore +{score}
            """);

        // The hub, through which the way led, shows the old season's result only once the player stands there.
        Assert.NotNull(game.Read(static call => call.Get<Membership>().raidReward));
        game.Play("""
            tap back
            wait closeSeason
            """);
    }

    [Fact]
    public async Task A_raid_that_begins_at_midnight_counts()
    {
        // The page is still there while the battle loads, and waits for the new day's tickets. If it asked the server for them now, the server would
        // take the raid for left.
        static void UseTwoTickets(Call call)
        {
            call.JoinGuild();
            call.Get<RaidTickets>().used.Add(2, call);
        }

        await using GameRun game = GameRun.Grown(7, UseTwoTickets, start: new DateTime(2027, 1, 6, 23, 50, 0));
        game.Play($"""
            {GuildRun.Enter("raidDoor")}
            tap startRaid
            """);
        game.Stage.RunUntil(HasBegun);
        game.Now = game.Now.Date.AddDays(1);
        game.Play("wait scorePanel 30");
        Assert.True(HasBegun());

        bool HasBegun() => game.Read(static call => call.Get<Hollin.TovRPG.Server.Battle>().mode) == GuildRaid.Start;
    }

    [Theory]
    [InlineData(4999, "tooWeak")]
    [InlineData(5000, "startRaid")]
    public async Task A_squad_below_the_least_power_cannot_start(int power, string shown)
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play(GuildRun.Enter("raidDoor"));
        Array.ForEach(PlayerSquad.Raid.Heroes, static hero => hero!.battlePoint = 0);
        PlayerSquad.Raid.Heroes[0]!.battlePoint = power;
        game.Stage.Find<Tov_GuildRaidPage>()!.Open();
        game.Play($"wait {shown} 0.1");
    }

    /// <summary>
    /// Rewards and the residents' scores follow the same curve as players, who therefore are neither first nor last in every ranking.
    /// </summary>
    /// <param name="days">For how many days the player and the resident have played.</param>
    /// <param name="points">What a raid brings after so many days. A single raid may have half or twice as many points.</param>
    [Theory]
    [InlineData(3, 125)]
    [InlineData(14, 1350)]
    [InlineData(50, 7600)]
    public async Task A_grown_squad_and_residents_of_its_age_score_as_designed(int days, int points)
    {
        await using GameRun game = GameRun.Grown(days, static call => call.JoinGuild());
        game.Play($"""
            {GuildRun.Enter("raidDoor")}
            {Start}
            tap auto
            wait raidResult 200
            """);
        Assert.InRange(Conductor.resultInfo.getScore / Tov_RaidManager.ScorePerPoint, points / 2, points * 2);
        game.Change(call =>
        {
            var residentsPoints = GuildRaid.UsualScore(call.Table<ProgressCurve>().At(days).power) / Tov_RaidManager.ScorePerPoint;
            Assert.InRange(residentsPoints, points * 0.9, points * 1.1);
        });
    }
}
