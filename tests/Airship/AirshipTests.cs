using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Airships;

/// <summary>The airship by touch, against the real server.</summary>
public sealed class AirshipTests
{
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task Levels_cost_points_and_a_reset_gives_back_what_it_says()
    {
        const int MissionToRaise = 13;
        await using GameRun game = Ship([1, 1, 1, 1], points: 9, gems: 100, static call => call.Get<MissionBook>().guide = MissionToRaise);
        game.Play("""
            tap reset
            wait "There's nothing to reset yet."
            tap ember/raise
            tap cancel
            gone question/gain
            expect points 9
            """);
        // The first levels raise health and attack in turn, and cost two points each. The fourth one costs three.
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
        game.Play("tap dusk/raise\nwait \"Not enough airship points.\"");
        game.AssertMatchesServer();

        game.Play("""
            tap reset
            expect refund 9
            expect price free
            tap ok
            gone refund
            expect points 9
            expect ember/level Lv.1
            """);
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
        game.Play("key back\nexpect airship/mark 1");
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_top_level_is_refused_and_a_refusal_of_the_server_keeps_the_question()
    {
        await using GameRun game = Ship([100, 1, 1, 1], points: 50, gems: 0);
        game.Play("expect ember/needs Max level\ntap ember/raise\nwait \"Already at the highest level.\"");
        game.Change(static call => call.SetAmount(AirshipRules.Points, 0));
        Errors.Allow("Tov_NetFlyShipSkillUp");
        game.Play("""
            tap dawn/raise
            tap ok
            sleep 1
            wait gain 0
            """);
        Assert.Equal([100, 1, 1, 1], Player.skillPoint);
    }

    [Fact]
    public async Task Cleared_chapters_stand_in_the_cabinet_once_and_the_portrait_can_be_changed()
    {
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
        game.Change(static call => Assert.Equal([1, 2, 3], call.Get<Trophies>().list.Select(static trophy => trophy.rank)));
        Tov_Popup_FlyShipInfo ship = game.Stage.Find<Tov_Popup_FlyShipInfo>()!;

        // Every level after the first has a reward.
        const int TopLevel = 60;
        Assert.Equal((ship.initTropy, TopLevel - 1), (ship.trophyItem.Count, ship.levelScrollRect.Count));

        // Places in the list count from 0, and portraits from 1.
        const int Place = 2, Portrait = 3;
        game.Play("tap changePortrait\nwait item\ngone busy");
        game.Stage.Find<Tov_Popup_ProfileSelect>()!.SelectProfile(Place);
        game.Play("tap ok\ngone Popup_ProfileSelect");
        Assert.Same(HeroPortrait.Small(Portrait), ship.profileImag.Sprite);
    }

    private static string Raise(string element) => $"tap {element}/raise\ntap ok\nwait stronger";

    private static GameRun Ship(int[] levels, int points, int gems, Action<Call>? prepare = null)
    {
        GameRun game = GameRun.Grown(7, call =>
        {
            call.Get<Airship>().lanterns = levels;
            call.SetAmount(AirshipRules.Points, points);
            call.SetAmount(Tov_Property.Gem, gems);
            prepare?.Invoke(call);
        });
        game.Play("tap airship\nwait reset");
        return game;
    }
}
