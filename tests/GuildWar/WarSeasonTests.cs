using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;
using Field = Hollin.TovRPG.Tov_NetGuildWarFieldInfo.ResultInfo;

namespace Tests.GuildWar;

/// <summary>A long row of wars on the server alone, which shows how they go on the whole.</summary>
public sealed class WarSeasonTests : IDisposable
{
    /// <summary>The time at which the ships of the first war set sail.</summary>
    private static readonly DateTime Monday = new(2026, 5, 4, 14, 0, 0);

    private readonly TestServer server = new(withContent: true);
    private readonly WarPlayer player;

    public WarSeasonTests()
    {
        server.Now = Monday.AddHours(-5);
        player = new WarPlayer(server, GrownAccount.UsualName);
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void Over_fifty_wars_an_idle_players_guild_wins_about_half_and_an_active_players_more()
    {
        int idleWins = 0, activeWins = 0;
        List<double> crowded = [];
        for (int i = 0; i < 100; i++)
        {
            // There are two wars a week, on Monday and on Thursday. The player fights in those of every second week, each time in another guild. So there are
            // fifty wars of each kind.
            bool isActive = i % 4 >= 2;
            DateTime begins = Monday.AddDays((i / 2 * 7) + (i % 2 * 3));
            server.Now = begins;
            server.Touch(player.Key, (Mailbox box, Call call) =>
            {
                box.letters = [];
                WarPlayer.JoinAnyGuild(call, i);
            });
            foreach (int hour in new[] { 0, 6, 19 })
            {
                server.Now = begins.AddHours(hour);
                Visit(isActive);
            }

            crowded.Add(CrowdedPart(player.Look()));
            server.Now = begins.AddHours(25);
            bool won = AssertEnd(isActive);
            if (won && isActive)
            {
                activeWins++;
            }
            else if (won)
            {
                idleWins++;
            }
        }

        Assert.True(crowded.Average() < 0.2, $"Late in the war, {crowded.Average():P0} of the enemy's ships lie right beside another.");
        Assert.InRange(idleWins, 15, 35);
        Assert.True(activeWins >= idleWins + 10, $"{idleWins} idle wins, {activeWins} active ones");
    }

    /// <summary>The part of the enemy's ships that lie right beside another.</summary>
    private static double CrowdedPart(Field field)
    {
        Cell[] enemies = [.. field.enemy_list.Select(static ship => new Cell(ship.pos_x, ship.pos_y))];
        return enemies.Count(cell => enemies.Any(other => other.DistanceTo(cell) == 1)) / (double)enemies.Length;
    }

    /// <summary>Checks the result of a war and what the player gets for it. Returns whether the player's guild has won.</summary>
    private bool AssertEnd(bool isActive)
    {
        Tov_NetGuildWarEndResult.ResultInfo result = server.Ask(new Tov_NetGuildWarEndResult(), player.Key).Answer;
        bool won = result.match!.winner_guild_key == result.match.my_guild_key;

        // Ships sink on both sides.
        Assert.InRange(result.my_kill_cnt, 1, int.MaxValue);
        Assert.InRange(result.enemy_kill_cnt, 1, int.MaxValue);

        // Whoever fights gets three letters for a victory or two for a defeat, and the best player gets one more.
        int letters = won ? 3 : 2;
        if (result.mvp_user_key == player.Key)
        {
            letters++;
        }

        Assert.Equal(isActive ? letters : 0, player.Letters);
        return won;
    }

    /// <summary>
    /// Opens the map for some minutes. An active player sails to the nearest enemies as long as there is fuel, wins three battles and loses the fourth, which
    /// sinks the ship.
    /// </summary>
    private void Visit(bool isActive)
    {
        for (int step = 0, battles = 0; step < 8; step++, server.Now += TimeSpan.FromMinutes(1))
        {
            Field field = player.Look();
            Cell[] taken = server.Touch(player.Key, call => call.MyWar().War.Ships().Select(ship => ship.CellAt(call.Now)).ToArray());
            GuildWarMapData chart = server.Touch(player.Key, static call => Sea.Chart(call));
            Assert.Distinct(taken);
            Assert.DoesNotContain(taken, cell => chart.IsLand(cell.X, cell.Y));
            Tov_NetGuildWarFieldInfo.PlayerData me = field.player_list.Single(ship => ship.user_key == player.Key);
            var here = new Cell(me.pos_x, me.pos_y);
            Tov_NetGuildWarFieldInfo.EnemyData? enemy = field.enemy_list
                .Where(static ship => ship.state == (int)Tov_GuildWarUser.WarState.stand)
                .MinBy(ship => here.DistanceTo(new Cell(ship.pos_x, ship.pos_y)));
            if (!isActive || me.action_state != 0 || enemy == null)
            {
                return;
            }

            var there = new Cell(enemy.pos_x, enemy.pos_y);
            if (here.DistanceTo(there) == 1)
            {
                player.Fight(enemy.user_key, star: ++battles < 4 ? 3 : 0, felled: [1, 2]);
            }
            else if (!SailTowards(there, here, cell => !taken.Contains(cell) && chart.IsClear(here.X, here.Y, cell.X, cell.Y)))
            {
                return;
            }
        }
    }

    /// <summary>Moves as near to a cell as one can. Returns false if the ship stays where it is, as without fuel.</summary>
    private bool SailTowards(Cell there, Cell here, Func<Cell, bool> isFree)
    {
        const int Across = (2 * WarMove.Farthest) + 1;
        IEnumerable<Cell> inReach =
            from y in Enumerable.Range(here.Y - WarMove.Farthest, Across)
            from x in Enumerable.Range(here.X - WarMove.Farthest, Across)
            select new Cell(x, y);
        Cell goal = inReach.Where(cell => cell.IsOnMap && isFree(cell)).MinBy(cell => (cell.DistanceTo(there), cell.DistanceTo(here)));
        return player.Move(goal.X, goal.Y).Result == Tov_NetErrorCode.SUCCESS;
    }
}
