using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;
using Field = Hollin.TovRPG.Tov_NetGuildWarFieldInfo.ResultInfo;

// The server has a request handler of the same name.
using WarShortcut = Hollin.TovRPG.WarShortcut;

namespace Tests.GuildWar;

/// <summary>The war on the server alone, for a player in a guild of residents.</summary>
public sealed class WarServerTests : IDisposable
{
    private const int Sunk = (int)Tov_GuildWarUser.WarState.dead;

    /// <summary>The time at which the ships of the week's first war set sail. The war ends a day later, and the next one sails on Thursday.</summary>
    private static readonly DateTime Monday = new(2026, 5, 4, 14, 0, 0);

    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    public WarServerTests()
    {
        server.Now = Monday.AddHours(-5);
        player = Enlist(server, "Sorrel7");
    }

    private Tov_NetGuildWarFieldInfo.PlayerData Mine => Look().player_list.Single(ship => ship.user_key == player);

    private int Letters => server.Touch(player, (Mailbox box, Call _) => box.letters.Count(static letter => letter.title == "letter_war"));

    public void Dispose() => server.Dispose();

    [Fact]
    public void Moves_cost_fuel_and_shortcuts_cost_gems_only_when_they_help()
    {
        Tov_NetGuildWarMatchInfo.ResultInfo standby = server.Ask(new Tov_NetGuildWarMatchInfo(), player).Answer;
        Assert.True(standby is { match: { my_bp: > 0, enemy_bp: > 0, enemy_name.Length: > 0 }, enemy_cnt: > 0 }, Wire.Write(standby));
        Assert.Equal(Tov_NetErrorCode.PVP_SEASON_END, server.Ask(new Tov_NetGuildWarFieldInfo(), player).Result);

        server.Now = Monday;
        Tov_NetGuildWarFieldInfo.PlayerData ship = Mine;
        Tov_NetGuildWarFieldInfo.PlayerData mate = Look().player_list[1];

        // A move reaches three cells. It can't end on an isle, on the rocks near the player, or where a ship lies.
        (int X, int Y) isle = (20, 17), rocks = (ship.pos_x + 1, ship.pos_y + 3);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Move(ship.pos_x + 4, ship.pos_y).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Move(isle.X, isle.Y).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Move(rocks.X, rocks.Y).Result);
        Assert.Equal(WarRequests.CellTaken, Move(mate.pos_x, mate.pos_y).Result);

        // Setting sail takes one unit of fuel, and each cell another.
        Assert.Equal(1 + 3, Move(ship.pos_x + 3, ship.pos_y).Answer.sub_ticket);
        Assert.Equal((ship.pos_x + 3, (int)Tov_GuildWarUser.WarState.move), (Mine.pos_x, Mine.action_state));

        // Prices are those of the game's table, which rise with each purchase. The second of each kind finds nothing left to do and costs nothing.
        WarShortcut[] bought = [WarShortcut.Move, WarShortcut.Move, WarShortcut.Repair, WarShortcut.Fuel, WarShortcut.Fuel];
        Assert.Equal([10, 0, 0, 30, 0], bought.Select(kind => Shortcut(kind).need_money));
        server.Touch(player, (Fuel fuel, Call _) => fuel.count = 1);
        Assert.Equal(WarRequests.NoFuel, Move(ship.pos_x + 2, ship.pos_y).Result);
        Assert.Equal(45, Shortcut(WarShortcut.Fuel).need_money);
    }

    [Fact]
    public void Battles_score_and_sink_whoever_loses()
    {
        server.Now = Monday;
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Attack(Look().enemy_list[0].user_key));

        // Each battle brings points and a bonus for victories in a row, and tells how many of those there are. A ship counts 20 points, and each hero
        // who falls 10. That makes 70 for a whole squad, 20 for a defeat in which two heroes fell, and 50 for a victory over the other three.
        Assert.Equal((70, 0, 1), Fight(Alongside(0), star: 3));
        Assert.Equal((70, 5, 2), Fight(Alongside(1), star: 1));
        Assert.Equal(WarRequests.Sunk, Attack(Look().enemy_list[1].user_key));

        // A report names the fallen by their slots, from 1, so the 0 is nobody.
        Assert.Equal((20, 0, 0), Fight(Alongside(2), star: 0, 4, 1, 0));

        // The player's ship is sunk for an hour. The enemies remember their defeat and their two fallen.
        Field field = Look();
        Assert.Equal((Sunk, Wire.WriteTime(server.Now.AddHours(1))), (Mine.action_state, Mine.action_end_dt));
        Assert.Equal(70 + (70 + 5) + 20, field.match!.my_score);
        Assert.Equal((1, 2), (field.enemy_list[0].die_cnt, field.enemy_list[2].die_slot_cnt));
        Assert.Equal((int)Tov_GuildWarLog.ActionType.battle_lose, field.log_list[0].action_type);
        Assert.Equal(20, Shortcut(WarShortcut.Repair).need_money);
        Assert.Equal((50, 0, 1), Fight(field.enemy_list[2].user_key, star: 2));
    }

    [Fact]
    public void A_victory_needs_its_code_and_a_battle_that_is_left_is_lost()
    {
        server.Now = Monday;
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Attack(Alongside(0)));
        server.Now += TimeSpan.FromSeconds(10);
        const int WrongCode = 1;
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetGuildWarBattleEnd { data = { star = 3, code = WrongCode } }, player).Result);

        // Whoever reports a defeat in which everybody fell is paid for four heroes only, and the last one stays.
        Assert.Equal((40, 0, 0), Report(star: 0, 5, 4, 3, 2, 1));
        Shortcut(WarShortcut.Repair);

        // The player ends the program during the battle, and comes back.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Attack(Alongside(1)));
        server.Ask(new Tov_UserGame(), player);
        Assert.Equal(Sunk, Mine.action_state);
    }

    [Fact]
    public void A_battle_that_outlasts_the_war_counts_and_a_player_who_returns_late_is_paid_once()
    {
        server.Now = Monday.AddDays(1).AddMinutes(-1);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Attack(Alongside(0)));
        server.Now += TimeSpan.FromMinutes(3);
        Assert.Equal(Tov_NetErrorCode.PVP_SEASON_END, server.Ask(new Tov_NetGuildWarFieldInfo(), player).Result);
        Assert.NotEqual(0, Report(star: 3).Points);

        // The player comes back during the next war. A clock that was set back brings no second payment.
        server.Now = Monday.AddDays(4).AddHours(-3);
        server.Ask(new Tov_UserGame(), player);
        Tov_NetGuildWarEndResult.ResultInfo result = server.Ask(new Tov_NetGuildWarEndResult(), player).Answer;
        server.Ask(new Tov_NetGuildWarPopupConfirm { data = { type = (int)WarNotice.Result } }, player);
        server.Now = Monday;
        server.Ask(new Tov_NetGuildWarFieldInfo(), player);

        // A victory pays 60 gems and three letters in all, and a defeat 20 gems and two.
        bool won = result.match!.winner_guild_key == result.match.my_guild_key;
        (int gems, int letters) = won ? (60, 3) : (20, 2);
        Assert.Equal((gems, letters), (result.reward_cnt_1, Letters));
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, server.Ask(new Tov_NetGuildWarEndResult(), player).Result);
    }

    [Fact]
    public void A_guild_that_is_founded_during_a_war_joins_the_next_one()
    {
        server.Now = Monday.AddHours(6);
        int founder = server.JoinGrown(7, static call => call.SetAmount(Tov_Property.GoldCoin, 100_000), "Founder");
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildMake { data = { name = "Moonlit" } }, founder).Result);

        // While the others fight and after that, the guild waits for Thursday, when the next war is prepared.
        foreach (DateTime time in new[] { server.Now, Monday.AddDays(1).AddHours(1) })
        {
            server.Now = time;
            Assert.Equal((Tov_GuildWarManager.WarState.off, "2026-05-07 00:00:00", 1), Door());
        }

        Assert.Equal(Tov_NetErrorCode.PVP_SEASON_END, server.Ask(new Tov_NetGuildWarFieldInfo(), founder).Result);
        server.Now = Monday.AddDays(3);
        Assert.Equal((Tov_GuildWarManager.WarState.war, "2026-05-08 14:00:00", 1), Door());
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildWarFieldInfo(), founder).Result);

        // What the guild's hub says of the war: its phase, the end of that, and 1 while no result waits.
        (Tov_GuildWarManager.WarState Phase, string End, int NoResult) Door()
        {
            Tov_NetGuildInfo.ResultInfo hub = server.Ask(new Tov_NetGuildInfo(), founder).Answer;
            return ((Tov_GuildWarManager.WarState)hub.guild_war_status, hub.guild_war_end_dt, hub.guild_war_reward);
        }
    }

    [Fact]
    public void The_war_goes_the_same_way_however_often_one_looks_and_a_latecomer_gets_a_ship()
    {
        // On the other server the same player looks every two minutes, and on this one only in the end.
        using var other = new TestServer(withContent: true) { Now = server.Now };
        int twin = Enlist(other, "Sorrel7");
        other.Now = Monday;
        HashSet<Tov_GuildWarUser.WarState> states = [];
        HashSet<Tov_GuildWarLog.ActionType> lines = [];
        other.Ask(new Tov_NetGuildWarFieldInfo(), twin);
        for (other.Now = Monday; other.Now < Monday.AddHours(9); other.Now += TimeSpan.FromMinutes(2))
        {
            Field seen = other.Ask(new Tov_NetGuildWarFieldInfo(), twin).Answer;
            states.UnionWith(seen.player_list.Select(static ship => (Tov_GuildWarUser.WarState)ship.action_state));
            lines.UnionWith(seen.log_list.Select(static line => (Tov_GuildWarLog.ActionType)line.action_type));
        }

        // After a refusal the server reads its records anew.
        other.Ask(new Tov_NetGuildWarMove2 { data = { target_x = -1 } }, twin);
        string often = Wire.Write(other.Ask(new Tov_NetGuildWarFieldInfo(), twin).Answer.log_list);
        server.Ask(new Tov_NetGuildWarMatchInfo(), player);
        server.Now = other.Now;

        Assert.Equal(often, Wire.Write(Look().log_list));
        Assert.Equal(
            [Tov_GuildWarUser.WarState.dead, Tov_GuildWarUser.WarState.stand, Tov_GuildWarUser.WarState.move, Tov_GuildWarUser.WarState.battle],
            states.Order());
        Assert.Superset(
            new HashSet<Tov_GuildWarLog.ActionType>
            {
                Tov_GuildWarLog.ActionType.battle_win, Tov_GuildWarLog.ActionType.battle_lose, Tov_GuildWarLog.ActionType.revive,
            },
            lines);
        int late = Enlist(server, "Late");
        Assert.Contains(server.Ask(new Tov_NetGuildWarFieldInfo(), late).Answer.player_list, ship => ship.user_key == late);
    }

    [Fact]
    public void Over_fifty_wars_an_idle_players_guild_wins_about_half_and_an_active_players_more()
    {
        int idleWins = 0, activeWins = 0;
        List<double> crowded = [];
        for (int i = 0; i < 100; i++)
        {
            // There are two wars a week, on Monday and on Thursday. The player fights in those of every second week, each time in another guild.
            bool isActive = i % 4 >= 2;
            DateTime begins = Monday.AddDays((i / 2 * 7) + (i % 2 * 3));
            server.Now = begins;
            server.Touch(player, (Mailbox box, Call call) =>
            {
                box.letters = [];
                JoinAnyGuild(call, i);
            });
            foreach (int hour in new[] { 0, 6, 19 })
            {
                server.Now = begins.AddHours(hour);
                Visit(isActive);
            }

            Cell[] enemies = [.. Look().enemy_list.Select(static ship => new Cell(ship.pos_x, ship.pos_y))];
            crowded.Add(enemies.Count(cell => enemies.Any(other => other.DistanceTo(cell) == 1)) / (double)enemies.Length);
            server.Now = begins.AddHours(25);
            Tov_NetGuildWarEndResult.ResultInfo result = server.Ask(new Tov_NetGuildWarEndResult(), player).Answer;
            bool won = result.match!.winner_guild_key == result.match.my_guild_key;
            if (won && isActive)
            {
                activeWins++;
            }
            else if (won)
            {
                idleWins++;
            }

            // Ships sink on both sides.
            Assert.InRange(result.my_kill_cnt, 1, int.MaxValue);
            Assert.InRange(result.enemy_kill_cnt, 1, int.MaxValue);

            // Whoever fights gets three letters for a victory or two for a defeat, and the best player gets one more.
            int expected = (won ? 3 : 2) + (result.mvp_user_key == player ? 1 : 0);
            Assert.Equal(isActive ? expected : 0, Letters);
        }

        Assert.True(crowded.Average() < 0.2, $"Late in the war, {crowded.Average():P0} of the enemy's ships lie right beside another.");
        Assert.InRange(idleWins, 15, 35);
        Assert.True(activeWins >= idleWins + 10, $"{idleWins} idle wins, {activeWins} active ones");
    }

    /// <summary>Makes a player in a guild of residents, who is ready for its war.</summary>
    private static int Enlist(TestServer server, string name)
    {
        int key = server.JoinGrown(7, static call => call.SetAmount(Tov_Property.Gem, 500), name);
        int[] heroes = server.Touch(key, (SquadBook squads, Call _) => squads.Of(SquadNumber.Campaign1).ToArray());
        var squad = new Tov_NetSlotSetup { data = { group_no = SquadNumber.GuildWar } };
        (squad.data.slot_1, squad.data.slot_2, squad.data.slot_3) = (heroes[0], heroes[1], heroes[2]);
        (squad.data.slot_4, squad.data.slot_5) = (heroes[3], heroes[4]);
        server.Ask(squad, key);
        server.Touch(key, (Captain _, Call call) => JoinAnyGuild(call, choice: 0));
        server.Ask(new Tov_NetGuildWarMatchInfo(), key);
        return key;
    }

    /// <summary>Changes to one of the guilds that have room, and enough members for a war.</summary>
    private static void JoinAnyGuild(Call call, int choice)
    {
        var hall = GuildHall.Of(call);
        if (hall.GuildOf(call.UserKey) is { } old)
        {
            hall.Remove(old, old.Find(call.UserKey)!, call);
        }

        Guild[] open = [.. hall.guilds.Where(static guild => !guild.IsFull && guild.members.Count >= 5)];
        open[choice % open.Length].Add(call.UserKey, call);
    }

    /// <summary>
    /// Opens the map for some minutes. An active player sails to the nearest enemy and fights as long as there is fuel, and loses every fourth
    /// battle.
    /// </summary>
    private void Visit(bool isActive)
    {
        for (int step = 0, battles = 0; step < 8; step++, server.Now += TimeSpan.FromMinutes(1))
        {
            Field field = Look();
            Cell[] cells = server.Touch(player, (Captain _, Call call) => call.MyWar().War.Ships().Select(ship => ship.CellAt(call.Now)).ToArray());
            GuildWarMapData chart = server.Touch(player, static (Captain _, Call call) => Sea.Chart(call));
            Assert.Distinct(cells);
            Assert.DoesNotContain(cells, cell => chart.IsLand(cell.X, cell.Y));
            Tov_NetGuildWarFieldInfo.PlayerData me = field.player_list.Single(ship => ship.user_key == player);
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
                Fight(enemy.user_key, star: ++battles < 4 ? 3 : 0, 1, 2);
                continue;
            }

            // A move reaches three cells in each direction.
            IEnumerable<Cell> inReach =
                from y in Enumerable.Range(here.Y - 3, 7)
                from x in Enumerable.Range(here.X - 3, 7)
                select new Cell(x, y);
            Cell goal = inReach.Where(cell => cell.IsAtSea && !cells.Contains(cell) && chart.IsClear(here.X, here.Y, cell.X, cell.Y))
                .MinBy(cell => (cell.DistanceTo(there), cell.DistanceTo(here)));
            if (Move(goal.X, goal.Y).Result != Tov_NetErrorCode.SUCCESS)
            {
                return;
            }
        }
    }

    private Field Look() => server.Ask(new Tov_NetGuildWarFieldInfo(), player).Answer;

    private (int Result, Tov_NetGuildWarMove2.ResultInfo Answer) Move(int x, int y) =>
        server.Ask(new Tov_NetGuildWarMove2 { data = { target_x = x, target_y = y } }, player);

    private Tov_NetGuildWarReduceItem.ResultInfo Shortcut(WarShortcut kind) =>
        server.Ask(new Tov_NetGuildWarReduceItem { data = { type = (int)kind + 1 } }, player).Answer;

    private int Attack(int target) => server.Ask(new Tov_NetGuildWarBattleStart { data = { target_user_key = target } }, player).Result;

    /// <summary>Fights an enemy, and gives what that brings.</summary>
    /// <param name="target">The enemy's key.</param>
    /// <param name="star">The stars of a victory, or 0 for a defeat.</param>
    /// <param name="felled">The slots of the enemy's heroes who have fallen. After a victory all have.</param>
    private (int Points, int Bonus, int Streak) Fight(int target, int star, params int[] felled)
    {
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Attack(target));
        server.Now += TimeSpan.FromSeconds(10);
        return Report(star, felled);
    }

    private (int Points, int Bonus, int Streak) Report(int star, params int[] felled)
    {
        int code = server.Touch(player, static (Hollin.TovRPG.Server.Battle battle, Call _) => VictoryProof.Of(battle.level, battle.heroesOwned, 0));
        var report = new Tov_NetGuildWarBattleEnd { data = { star = star, code = code, die_slot_list = felled } };
        Tov_NetGuildWarBattleEnd.ResultInfo end = server.Ask(report, player).Answer;
        return (end.add_point, end.win_point, end.hit_cnt);
    }

    /// <summary>Puts the player next to an enemy, both ready to fight, and gives that enemy's key.</summary>
    private int Alongside(int index) => server.Touch(player, (Captain _, Call call) =>
    {
        (War war, Ship mine) = call.MyWar();
        Ship enemy = war.theirs.ships[index];
        int[] fighters = [mine.key, enemy.key];
        foreach (Ship ship in war.Ships().Where(ship => fighters.Contains(ship.key) || fighters.Contains(ship.target)).ToArray())
        {
            ship.Stop(call.Now, 30);
        }

        mine.cell = new Sea(war, call).FreeNear(enemy.cell);
        return enemy.key;
    });
}
