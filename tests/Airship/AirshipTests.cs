using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Airships;

/// <summary>The airship by touch, against the real server.</summary>
public sealed class AirshipTests
{
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task Levels_cost_points_and_raise_health_and_attack_in_turn()
    {
        // The guide asks for an element of level 3.
        const int GuideMissionToRaise = 13;
        await using GameRun game = Ship([1, 1, 1, 1], points: 9, gems: 100, static call => call.Get<MissionBook>().guide = GuideMissionToRaise);
        game.Play("""
            tap ember/raise
            tap cancel
            gone question/gain
            expect points 9
            """);

        // The first levels cost two points each, and the fourth one costs three.
        foreach ((string gain, int left) in new[] { ("health", 7), ("attack", 5), ("health", 3), ("attack", 0) })
        {
            game.Play($"""
                {Raise("ember")}
                expect line {gain} +0.7%
                tap ok
                gone stronger
                expect points {left}
                """);
        }

        Assert.True(Player.missionManager.guideMissionData.rewardEnable);
        game.Play("""
            tap dusk/raise
            wait "Not enough airship points."
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_reset_gives_back_the_points_and_only_the_first_is_free()
    {
        await using GameRun game = Ship([1, 1, 1, 1], points: 9, gems: 100);
        game.Play($"""
            tap reset
            wait "There's nothing to reset yet."
            {Raise("ember")}
            tap ok
            gone stronger
            {Raise("ember")}
            tap ok
            gone stronger
            """);

        game.Play("""
            tap reset
            expect refund 4
            expect price free
            tap ok
            gone refund
            expect points 9
            expect ember/level Lv.1
            """);

        // The second reset takes all 100 gems, and there are none for a third.
        game.Play($"""
            {Raise("tide")}
            tap ok
            gone stronger
            tap reset
            expect price 100
            tap ok
            gone refund
            tap reset
            wait "Not enough gems."
            """);
        Assert.Equal((0, 9), (Player.cash, Player.Amount(AirshipRules.Points)));
        game.Play("""
            key back
            # The lobby marks the airship while there are points to use.
            expect airship/mark 1
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Nobody_can_go_beyond_the_top_level()
    {
        await using GameRun game = Ship([100, 1, 1, 1], points: 50, gems: 0);
        game.Play("""
            expect ember/needs Max level
            tap ember/raise
            wait "Already at the highest level."
            """);
        Assert.Equal([100, 1, 1, 1], Player.skillPoint);
    }

    [Fact]
    public async Task What_the_server_refuses_leaves_the_question_open()
    {
        // The client still shows 50 points when the server has none.
        await using GameRun game = Ship([1, 1, 1, 1], points: 50, gems: 0);
        game.Change(static call => call.SetAmount(AirshipRules.Points, 0));
        Errors.Allow("Tov_NetFlyShipSkillUp");
        game.Play("""
            tap dawn/raise
            tap ok
            sleep 1
            # The question is still there.
            wait gain 0
            """);
        Assert.Equal([1, 1, 1, 1], Player.skillPoint);
    }

    [Fact]
    public async Task Many_levels_are_granted_in_a_moment()
    {
        await using GameRun game = Ship([1, 1, 1, 1], points: 300, gems: 0);
        game.Play("""
            tap ember/raise
            drag amount/handle 420 0
            tap ok
            wait stronger 3
            """);
        Assert.InRange(Player.skillPoint[0], 30, 100);

        // The clock ran faster while the levels rose, and has its usual speed again.
        Assert.Equal(1, game.Stage.Clock.Scale);
    }

    [Fact]
    public async Task Cancel_stops_a_row_of_levels_and_keeps_the_other_points()
    {
        const int Points = 300;
        await using GameRun game = Ship([1, 1, 1, 1], Points, gems: 0);
        game.Play("""
            tap ember/raise
            drag amount/handle 420 0
            tap ok
            wait "rises level by level"
            tap cancel
            wait "Stopped at"
            tap ok
            gone gain
            """);
        Assert.InRange(Player.Amount(AirshipRules.Points), 1, Points - 1);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Cleared_chapters_stand_in_the_cabinet_once()
    {
        // A chapter has 8 stages with 3 stars each. The first chapter has all 24 stars, the second one lacks a star, the third one has 16, and the last
        // stage of the fourth isn't won yet.
        await using GameRun game = Ship([1, 1, 1, 1], points: 0, gems: 0, static call =>
            call.Get<CampaignBook>().stars = [.. Enumerable.Repeat(3, 15), .. Enumerable.Repeat(2, 16)]);
        game.Play("""
            tap trophiesTab
            wait cup
            wait "24/24"
            wait "16/24"
            expect trophyCount 3
            tap levelsTab
            tap trophiesTab
            gone busy
            wait "16/24"
            """);

        // Gold, silver and bronze.
        Assert.Equal([1, 2, 3], game.Read(static call => call.Get<Trophies>().list.Select(static trophy => trophy.rank).ToArray()));
        Tov_Popup_FlyShipInfo ship = game.Stage.Find<Tov_Popup_FlyShipInfo>()!;

        // Every level after the first has a reward.
        const int TopLevel = 60;
        Assert.Equal((ship.initTropy, TopLevel - 1), (ship.trophyItem.Count, ship.levelScrollRect.Count));
    }

    [Fact]
    public async Task The_portrait_can_be_changed_here_too()
    {
        // Places in the list count from 0, and portraits from 1.
        const int Place = 2, Portrait = 3;
        await using GameRun game = Ship([1, 1, 1, 1], points: 0, gems: 0);
        game.Play("""
            tap changePortrait
            wait item
            gone busy
            """);
        game.Stage.Find<Tov_Popup_ProfileSelect>()!.SelectProfile(Place);
        game.Play("""
            tap ok
            gone Popup_ProfileSelect
            """);
        Assert.Same(HeroPortrait.Small(Portrait), game.Stage.Find<Tov_Popup_FlyShipInfo>()!.profileImag.Sprite);
    }

    private static string Raise(string element) => $"""
        tap {element}/raise
        tap ok
        wait stronger
        """;

    /// <summary>Opens the airship of a player for whom everything is unlocked.</summary>
    /// <param name="levels">The levels of ember, dawn, tide and dusk.</param>
    /// <param name="points">The points with which they are raised.</param>
    /// <param name="gems">The player's gems.</param>
    /// <param name="prepare">What else is special about the account.</param>
    private static GameRun Ship(int[] levels, int points, int gems, Action<Call>? prepare = null)
    {
        GameRun game = GameRun.Grown(days: 7, call =>
        {
            call.Get<Airship>().lanterns = levels;
            call.SetAmount(AirshipRules.Points, points);
            call.SetAmount(Tov_Property.Gem, gems);
            prepare?.Invoke(call);
        });
        game.Play("""
            tap airship
            wait reset
            """);
        return game;
    }
}
