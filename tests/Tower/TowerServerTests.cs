using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Tower;

/// <summary>The towers on the server alone.</summary>
public sealed class TowerServerTests : IDisposable
{
    private readonly TestServer server = new(withContent: true);

    public void Dispose() => server.Dispose();

    [Fact]
    public void The_element_towers_take_turns_also_after_a_week_53()
    {
        // The weeks 52 and 53 of 2026, and the first two of 2027. The player has unlocked only the tower of fire. It is tower 1 among all towers, but 0
        // among those of the elements.
        const int FireTower = 0;
        server.Now = new DateTime(2026, 12, 21);
        int player = server.JoinGrown(days: 7, static call => call.JoinTower(tower: 1));

        // In each week either the towers of fire and water are open, or the other two.
        foreach (bool isFireOpen in (bool[])[false, true, false, true])
        {
            Tov_NetTopList.ResultInfo list = server.Ask(new Tov_NetTopList(), player).Answer;
            (int fire, int light) = isFireOpen ? (1, 0) : (0, 1);
            Assert.Equal((fire, light, fire, light), (list.fire, list.light, list.water, list.dark));
            Assert.Equal((1, 0), (list.open_fire, list.open_light));
            int started = server.Ask(new Tov_NetTopGameStart { data = { type = FireTower } }, player).Result;
            Assert.Equal(isFireOpen ? Tov_NetErrorCode.SUCCESS : Tov_NetErrorCode.TOWER_CLOSED, started);
            server.Now += TimeSpan.FromDays(7);
        }
    }

    [Fact]
    public void The_residents_spread_over_the_floors_and_climb_only_open_towers()
    {
        // Requests number the towers from -1.
        const int TopFloor = 50;
        int player = server.JoinGrown(days: 7);
        foreach (int type in Enumerable.Range(-1, TowerBook.Towers))
        {
            Tov_NetTopRanking.TopRankingData[] Rows() => server.Ask(new Tov_NetTopRanking { data = { type = type } }, player).Answer.rank_list;
            Tov_NetTopRanking.TopRankingData[] rows = Rows();
            Assert.InRange(rows.DistinctBy(static row => row.floor_tid).Count(), 10, TopFloor);
            Assert.All(rows, row =>
            {
                var cleared = Wire.ReadTime(row.clear_date);
                Assert.InRange(cleared, server.Now.AddDays(-Town.Oldest), server.Now);
                Assert.True(TowerBook.IsOpen(type + 1, cleared), $"tower {type + 1} was closed on {cleared}");
            });
            server.Now += TimeSpan.FromHours(1);
            Assert.Equal(rows.Select(static row => row.clear_date), Rows().Select(static row => row.clear_date));
        }
    }
}
