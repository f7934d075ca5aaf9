using Bench.Month;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Enemy = Hollin.TovRPG.Tov_NetGuildWarFieldInfo.EnemyData;
using Field = Hollin.TovRPG.Tov_NetGuildWarFieldInfo.ResultInfo;
using State = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Bench.Town;

/// <summary>
/// A player's visit to the sea: sails towards the nearest enemy who isn't clearly stronger, attacks, and goes on to the next one until the fuel is used up.
/// </summary>
internal sealed class Sailing(TownServer server, Random dice)
{
    /// <summary>The most orders that the player gives on a visit.</summary>
    private const int Orders = 10;

    private double Power => server.Do(static call => call.MyWar().Ship.power);

    public void Go(WarRecord war)
    {
        for (int order = 0; order < Orders && server.Do(static call => IsAtWar(call)); order++, server.Now += TimeSpan.FromMinutes(1))
        {
            Field field = server.Ask(new Tov_NetGuildWarFieldInfo()).Answer;
            Tov_NetGuildWarFieldInfo.PlayerData me = field.player_list.Single(ship => ship.user_key == server.Player);
            var here = new Cell(me.pos_x, me.pos_y);
            double power = Power;
            Enemy? enemy = field.enemy_list
                .Where(ship => ship.state == (int)State.stand && ship.battle_point <= power * GoingToWar.MostStrength)
                .MinBy(ship => here.DistanceTo(new Cell(ship.pos_x, ship.pos_y)));
            if (me.action_state != (int)State.stand || enemy == null)
            {
                return;
            }

            var there = new Cell(enemy.pos_x, enemy.pos_y);
            if (here.DistanceTo(there) == 1)
            {
                Attack(enemy, power, war);
            }
            else if (!SailTowards(there, here))
            {
                return;
            }
        }
    }

    private static bool IsAtWar(Call call) => War.UpToDate(GuildHall.OwnGuild(call)!, call) is { HasSailed: true } war && call.Now < war.ends;

    private void Attack(Enemy enemy, double power, WarRecord war)
    {
        bool isWon = Odds.IsWon(power, enemy.battle_point, dice);
        if (server.Ask(new Tov_NetGuildWarBattleStart { data = { target_user_key = enemy.user_key } }).Result != Tov_NetErrorCode.SUCCESS)
        {
            return;
        }

        server.Now += TimeSpan.FromMinutes(1);

        // Proofs of other battles also hold the time of their start, which the answer to this one doesn't tell.
        int code = server.Do(static call => call.Get<Battle>() is { } battle ? VictoryProof.Of(battle.level, battle.heroesOwned, startTime: 0) : 0);

        // Two enemies fall before the player loses.
        server.Ask(new Tov_NetGuildWarBattleEnd { data = { star = isWon ? 3 : 0, code = code, die_slot_list = isWon ? [] : [1, 2] } });
        war.Fights.Add(isWon);
    }

    /// <summary>Moves as near to a cell as one can. Returns false if the ship stays where it is, as without fuel.</summary>
    private bool SailTowards(Cell there, Cell here)
    {
        Cell goal = server.Do(call =>
        {
            HashSet<Cell> taken = [.. call.MyWar().War.Ships().Select(ship => ship.CellAt(call.Now))];
            GuildWarMapData chart = Sea.Chart(call);
            int reach = Math.Min(WarMove.Farthest, call.Get<Fuel>().Left(call));
            IEnumerable<Cell> inReach =
                from y in Enumerable.Range(here.Y - reach, (2 * reach) + 1)
                from x in Enumerable.Range(here.X - reach, (2 * reach) + 1)
                let cell = new Cell(x, y)
                where cell.DistanceTo(here) <= reach && cell.IsOnMap && !taken.Contains(cell) && chart.IsClear(here.X, here.Y, x, y)
                select cell;
            return inReach.Append(here).MinBy(cell => (cell.DistanceTo(there), cell.DistanceTo(here)));
        });
        return goal != here && server.Ask(new Tov_NetGuildWarMove2 { data = { target_x = goal.X, target_y = goal.Y } }).Result == Tov_NetErrorCode.SUCCESS;
    }
}
