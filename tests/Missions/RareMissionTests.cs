/*
 * Checks missions from two sides. One test drives the client with a script of taps through a won
 * battle in an element tower, then reads the counts in the client's mission list. The other sends
 * shop requests straight to a test server until a top-ranked hero or piece turns up, then claims
 * the mission's reward. Each case builds its own game or server, so no progress carries over.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Missions;

/// <summary>The continuing missions that the player of "bench -- month" finishes only with luck. It finishes all the others.</summary>
public sealed class RareMissionTests
{
    /// <summary>
    /// Missions count from 1, and those of the element towers follow in tower order: tower 3 has
    /// mission 16, at position 15 of the client's list.
    /// </summary>
    private const int FirstElementTower = 14, TopHeroes = 22, TopEquipment = 23;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public async Task A_floor_of_an_element_tower_counts_for_that_towers_mission_alone(int tower)
    {
        await using GameRun game = GameRun.Grown(7, call => call.JoinTower(tower, heroLevel: 100));

        // Ember and Tide open a week after Dawn and Dusk.
        game.Now += TimeSpan.FromDays(7 * (tower % 2));
        game.Reload();
        game.Play($"tap world\nwait tower\ngone toWorld\ntap tower\nwait tower0\ntap tower{tower}\nwait climb 30\ngone toWorld\ntap climb");
        game.Play("wait enemy0 30\ngone loading\ntap auto\nwait won/exit 120\nsleep 1\ntap exit\nwait climb 30");
        Assert.Equal(
            Enumerable.Range(1, 4).Select(other => other == tower ? 1 : 0),
            Tov_UserInfo.Instance.missionManager.GeMissionData(MissionBook.Continuing - 1)!.Skip(FirstElementTower - 1).Take(4).Select(static mission => mission.curCount));
    }

    [Theory]
    [InlineData(0, TopHeroes)]
    [InlineData(2, TopEquipment)]
    public void The_first_draw_of_the_top_rank_finishes_its_mission(int offer, int mission)
    {
        using var server = new TestServer(withContent: true);
        int player = server.JoinGrown(0, static call =>
        {
            call.SetAmount(Tov_Property.Gem, 900_000);
            call.Get<HeroBook>().room = call.Get<EquipBook>().room = 10_000;
        });
        // The number of draws depends on luck. Progress is read before each one, so every earlier
        // draw without a top rank is shown to have counted nothing.
        for (bool isTop = false; !isTop;)
        {
            Assert.Equal(0, server.Touch<MissionBook, int>(player, (book, call) => book.Progress(MissionBook.Continuing, mission, call)));
            (int result, Tov_NetShopBuyGotcha.ResultInfo drawn) = server.Ask(new Tov_NetShopBuyGotcha { data = { type = (int)Tov_ShopType.Gotcha, idx = offer } }, player);
            Assert.Equal(Tov_NetErrorCode.SUCCESS, result);
            // One condition serves both offers, as a list without a match leaves the decision to
            // the other.
            isTop = drawn.UserGeneral.Any(static hero => hero.user_general_rare == HeroBook.TopWorth) || server.Touch<EquipBook, bool>(
                player, (_, call) => drawn.UserEquip.Any(piece => call.Data.GetTreasureData(piece.equip_tid)!.grade == EquipBook.TopGrade));
        }

        // The claim itself is the proof that the last draw finished the mission.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetMissionReward { data = { type = MissionBook.Continuing, idx = mission } }, player).Result);
    }
}
