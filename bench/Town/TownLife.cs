using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Field = Hollin.TovRPG.Tov_NetGuildWarFieldInfo.ResultInfo;

namespace Bench.Town;

/// <summary>
/// One player's days in a town that is as old as the player, on the server alone. The player grows by the usual curve on each day of play, joins the
/// guild that is recommended first, and does there what the <see cref="Ways"/> say. Battles are drawn (<see cref="Odds"/>).
/// </summary>
internal sealed class TownLife : IDisposable
{
    /// <summary>The hours at which the player looks in.</summary>
    private static readonly int[] Hours = [9, 14, 20];

    public static readonly bool Picks = Environment.GetEnvironmentVariable("PICKS") != null;
    private readonly TownServer server;
    private readonly Random dice;
    private readonly Ways ways;

    /// <summary>The days on which the player has played.</summary>
    private int played = 1;

    private double power;

    /// <summary>The war that is being watched.</summary>
    private WarRecord? war;

    /// <summary>The week that the player joined in.</summary>
    private int firstWeek;

    public TownLife(int seed, Ways ways)
    {
        this.ways = ways;
        dice = new Random(seed);

        // The players begin on all days of the week.
        server = new TownServer(new DateTime(2026, 5, 4, Hours[^1], 0, 0).AddDays(seed % Cycles.Week), seed);
        server.Join();
    }

    /// <summary>How the player spends the days.</summary>
    /// <param name="Fights">Whether the player fights in wars, raids and the arena, and doesn't only look in.</param>
    /// <param name="Leaves">The day on which the player goes away, or 0.</param>
    /// <param name="Away">The days for which the player stays away.</param>
    internal sealed record Ways(string Name, bool Fights, int Leaves = 0, int Away = 0);

    public List<WarRecord> Wars { get; } = [];

    public List<ContestRecord> Contests { get; } = [];

    public List<DuelRecord> Duels { get; } = [];

    public void Dispose() => server.Dispose();

    public TownLife Run(int days)
    {
        DateTime begin = server.Now.Date;
        Grow();
        for (int day = 1; day <= days; day++)
        {
            if (ways.Leaves > 0 && day >= ways.Leaves && day < ways.Leaves + ways.Away)
            {
                continue;
            }

            foreach (int hour in Hours)
            {
                server.Now = begin.AddDays(day).AddHours(hour);
                Visit(day, isEvening: hour == Hours[^1]);
            }

            played++;
            Grow();
        }

        return this;
    }

    /// <summary>Gives the player what somebody has after as many days of play.</summary>
    private void Grow() => power = server.Do(call =>
    {
        ProgressCurve.Param goal = call.Table<ProgressCurve>().At(played);
        call.Get<HeroBook>().list.Clear();
        call.Get<EquipBook>().list.Clear();
        call.Get<Mailbox>().letters.Clear();
        GrownAccount.GrowProgress(goal, call);
        GrownAccount.GrowHeroes(goal, call);
        call.CopyCampaignSquad(SquadNumber.Arena);
        call.CopyCampaignSquad(SquadNumber.GuildRaid);
        call.CopyCampaignSquad(SquadNumber.GuildWar);
        return call.Get<SquadBook>().Power(SquadNumber.Campaign1, call);
    });

    private void Visit(int day, bool isEvening)
    {
        if (!JoinGuild())
        {
            return;
        }

        LookAtContest(day);
        if (ways.Fights && isEvening)
        {
            Raid();
            Duel(day);
        }

        GoToWar(day);
    }

    private bool JoinGuild()
    {
        if (server.Do(static call => call.Get<CampaignBook>().Won < UnlockStage.Guild))
        {
            return false;
        }

        if (server.Do(static call => GuildHall.OwnGuild(call) != null))
        {
            return true;
        }

        int guild = server.Ask(new Tov_NetGuildRecommend()).Answer.guild_list.First(static row => row.open == GuildJoining.AtOnce).guild_key;
        server.Ask(new Tov_NetGuildJoin { data = { guild_key = guild } });
        firstWeek = server.Do(GuildRaid.Season);
        return true;
    }

    private void LookAtContest(int day) => server.Do(call =>
    {
        Guild guild = GuildHall.OwnGuild(call)!;
        Membership membership = call.Get<Membership>();
        if (membership.contestResult is { my_guild_match: { } match })
        {
            int week = GuildRaid.Season(call) - firstWeek;
            int ours = guild.key == match.guild_key_a ? match.guild_key_a : match.guild_key_b;
            Contests.Add(new ContestRecord(day, week, match.winner_guild_key == ours, match.guild_now_hp_a == 0 || match.guild_now_hp_b == 0));
            membership.contestResult = null;
        }
    });

    private void Raid() => server.Do(call =>
    {
        GuildMember member = GuildHall.OwnGuild(call)!.Find(call.UserKey)!;
        if (power < Tov_GuildRaidPage.EnterPowerScore)
        {
            return;
        }

        // One raid a day, like the players of the month.
        double luck = 0.8 + (0.4 * dice.NextDouble());
        member.AddRaid((int)(Odds.RaidScore(power) * luck) * Tov_RaidManager.ScorePerPoint);
    });

    private void Duel(int day) => server.Do(call =>
    {
        if (call.Get<CampaignBook>().Won < UnlockStage.Arena)
        {
            return;
        }

        for (int i = 0; i < Tov_PvpManager.FightsForReward; i++)
        {
            var mode = new ArenaMode(call);
            ArenaStanding standing = mode.Standing;
            RankedPlayer rival = mode.FindOpponent();
            int other = Hollin.TovRPG.Server.Town.UpToDate(call).Find(rival.Key)!.Power(call);
            bool isWon = dice.NextDouble() < Odds.OfWinning(power, other);
            Duels.Add(new DuelRecord(day, other / power, mode.StrengthStars(other), isWon));
            standing.takesPart = true;
            standing.defendedUntil = call.Now;
            standing.fighting = rival;
            mode.EndFight(isWon ? 3 : 0);
        }
    });

    private void GoToWar(int day)
    {
        server.Do(call =>
        {
            Guild guild = GuildHall.OwnGuild(call)!;
            War? running = WarOffice.Of(guild, call);
            Captain captain = call.Get<Captain>();
            if (captain.result is { match: { } match })
            {
                if (war != null)
                {
                    war.Won = match.winner_guild_key == match.my_guild_key;
                    Wars.Add(war);
                }

                war = null;
                captain.result = null;
            }

            if (running is { HasSailed: true } && call.Now < running.ends && war?.Season != running.season)
            {
                Ship[] residents = [.. running.ours.ships.Where(static ship => !ship.IsReal)];
                double own = running.ours.Find(call.UserKey)?.power ?? power;
                double theirs = running.theirs.ships.Sum(static ship => (double)ship.power);

                // The rivals stand first in the list.
                double rivals = running.theirs.ships.Take(3).Select(static ship => (double)ship.power).Order().ElementAt(1);
                war = new WarRecord(
                    running.season, day, theirs / (residents.Sum(static ship => (double)ship.power) + (own * 4)), rivals / own, residents.Length);
            }
        });

        if (ways.Fights && war != null && server.Do(static call => WarOffice.Of(GuildHall.OwnGuild(call)!, call) is { HasSailed: true } open && call.Now < open.ends))
        {
            Sail();
        }
    }

    /// <summary>Sails to the nearest enemy and attacks, as long as there is fuel.</summary>
    private void Sail()
    {
        for (int step = 0; step < 10; step++, server.Now += TimeSpan.FromMinutes(1))
        {
            Field field = server.Ask(new Tov_NetGuildWarFieldInfo()).Answer;
            Tov_NetGuildWarFieldInfo.PlayerData me = field.player_list.Single(ship => ship.user_key == server.Player);
            var here = new Cell(me.pos_x, me.pos_y);
            Tov_NetGuildWarFieldInfo.EnemyData? enemy = field.enemy_list
                .Where(ship => ship.state == (int)Tov_GuildWarUser.WarState.stand && (!Picks || StrengthOf(ship) < power * 1.1))
                .MinBy(ship => here.DistanceTo(new Cell(ship.pos_x, ship.pos_y)));
            if (me.action_state != (int)Tov_GuildWarUser.WarState.stand || enemy == null)
            {
                return;
            }

            var there = new Cell(enemy.pos_x, enemy.pos_y);
            if (here.DistanceTo(there) == 1)
            {
                Attack(enemy);
            }
            else if (!SailTowards(there, here))
            {
                return;
            }
        }
    }

    private void Attack(Tov_NetGuildWarFieldInfo.EnemyData enemy)
    {
        if (server.Ask(new Tov_NetGuildWarBattleStart { data = { target_user_key = enemy.user_key } }).Result != Tov_NetErrorCode.SUCCESS)
        {
            return;
        }

        double strength = StrengthOf(enemy);
        bool isWon = dice.NextDouble() < Odds.OfWinning(power, strength);
        server.Now += TimeSpan.FromMinutes(1);
        int code = server.Do(static call => VictoryProof.Of(call.Get<Hollin.TovRPG.Server.Battle>().level, call.Get<Hollin.TovRPG.Server.Battle>().heroesOwned, 0));
        server.Ask(new Tov_NetGuildWarBattleEnd { data = { star = isWon ? 3 : 0, code = code, die_slot_list = isWon ? [] : [1, 2] } });
        war!.Fights.Add((strength / power, isWon));
    }

    /// <summary>How strong an enemy is in the next fight: the heroes who stand, whom each sinking has made stronger.</summary>
    private double StrengthOf(Tov_NetGuildWarFieldInfo.EnemyData enemy) => server.Do(call =>
    {
        Ship ship = call.MyWar().War.theirs.Find(enemy.user_key)!;
        double stronger = call.Data.GetGuildWarEnemyBuffData(ship.defeats) is { } buff ? (buff.attack + buff.health) / 2 : 1;
        return ship.resident!.Power(call) * stronger * (SquadRules.Size - ship.fallen.Count) / SquadRules.Size;
    });

    /// <summary>Moves as near to a cell as one can. Returns false if the ship stays where it is, as without fuel.</summary>
    private bool SailTowards(Cell there, Cell here)
    {
        Cell? goal = server.Do(call =>
        {
            HashSet<Cell> taken = [.. call.MyWar().War.Ships().Select(ship => ship.CellAt(call.Now))];
            GuildWarMapData chart = Sea.Chart(call);

            // A move reaches three cells in each direction, and takes one more fuel than its cells.
            int reach = Math.Min(3, call.Get<Fuel>().Left(call) - 1);
            IEnumerable<Cell> inReach =
                from y in Enumerable.Range(here.Y - 3, 7)
                from x in Enumerable.Range(here.X - 3, 7)
                let cell = new Cell(x, y)
                where cell.DistanceTo(here) <= reach && cell.IsAtSea && !taken.Contains(cell) && chart.IsClear(here.X, here.Y, x, y)
                select cell;
            Cell[] all = [.. inReach];
            return all.Length == 0 ? (Cell?)null : all.MinBy(cell => (cell.DistanceTo(there), cell.DistanceTo(here)));
        });
        return goal is { } cell && cell.DistanceTo(there) < here.DistanceTo(there)
            && server.Ask(new Tov_NetGuildWarMove2 { data = { target_x = cell.X, target_y = cell.Y } }).Result == Tov_NetErrorCode.SUCCESS;
    }

    /// <summary>A war of the player's guild.</summary>
    /// <param name="Fleets">The strength of the enemy's fleet as a part of ours, with the player counted as often as there are rivals.</param>
    /// <param name="Rivals">The rivals' power as a part of the player's.</param>
    internal sealed record WarRecord(int Season, int Day, double Fleets, double Rivals, int Ships)
    {
        public bool Won { get; set; }

        /// <summary>The player's fights: the enemy's power as a part of the player's, and whether the player has won.</summary>
        public List<(double Enemy, bool Won)> Fights { get; } = [];
    }

    internal sealed record ContestRecord(int Day, int Week, bool Won, bool Broken);

    internal sealed record DuelRecord(int Day, double Opponent, int Stars, bool Won);
}
