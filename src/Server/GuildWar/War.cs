using LogKind = Hollin.TovRPG.Tov_GuildWarLog.ActionType;

namespace Hollin.TovRPG.Server;

/// <summary>A war between a guild with real players and one of residents. <see cref="WarSimulation"/> brings it up to date.</summary>
internal sealed class War
{
    /// <summary>The bonus for each victory in a row after the first, and the number of such victories for which there is one.</summary>
    private const int PointsForStreak = 5, MostForStreak = 4;

    /// <summary>The most victories in a row that are counted. Clients have a name and a picture for each number up to this one.</summary>
    private const int LongestStreak = 10;

    /// <summary>The number of lines that the log keeps. The fights of a night are more than that.</summary>
    private const int LogLines = 50;

    public int season;
    public DateTime begins, ends;

    /// <summary>When somebody first looked at the war. All that had happened since its start was played in that moment.</summary>
    public DateTime launched;

    /// <summary>The state of the war's own random numbers. With them the war goes the same way, however often somebody looks at it.</summary>
    public ulong chance;

    public Fleet ours = new(), theirs = new();

    /// <summary>The residents on the enemy's ships who belong to its guild only during the war.</summary>
    public List<Volunteer> volunteers = [];

    /// <summary>The cards on the sea. One that was taken has the key of its finder until a new one takes its place.</summary>
    public List<Tov_NetGuildWarFieldInfo.EventData> floating = [];

    public DateTime nextCard;

    /// <summary>The lines of the log, the newest first.</summary>
    public List<Tov_NetGuildWarFieldInfo.LogData> log = [];

    public bool HasSailed => ours.ships.Count > 0;

    /// <summary>Whether our side has won, or is ahead. A tie is a victory for the real players.</summary>
    public bool IsWon => ours.score >= theirs.score;

    private Fleet Leader => IsWon ? ours : theirs;

    /// <summary>A guild's present war, brought up to date. The enemy is found when a member first asks. Once the war is paid, there is none.</summary>
    public static War? UpToDate(Guild guild, Call call)
    {
        var office = WarOffice.UpToDate(call);
        var clock = WarClock.Now(call);
        bool isUnmatched = office.seasons.GetValueOrDefault(guild.key) < clock.Season;
        bool canBegin = isUnmatched && call.Now < clock.WarEnds && WarOffice.TakesPart(guild, clock, call);
        if (canBegin && WarMatching.Match(guild, clock, call) is { } war)
        {
            office.seasons[guild.key] = clock.Season;
            office.wars[guild.key] = war;
            if (call.Now < war.begins)
            {
                WarOffice.Announce(GuildNews.WarIsComing, guild, call);
            }

            // This war may have begun hours ago, and is then played up to now.
            WarOffice.UpToDate(call);
        }

        return office.wars.GetValueOrDefault(guild.key);
    }

    public IEnumerable<Ship> Ships() => ours.ships.Concat(theirs.ships);

    public Fleet FleetOf(Ship ship) => ours.ships.Contains(ship) ? ours : theirs;

    public Fleet EnemyFleetOf(Ship ship) => FleetOf(ship) == ours ? theirs : ours;

    /// <summary>Whether a ship attacks or is attacked.</summary>
    public bool IsFighting(Ship ship) => ship.target != 0 || EnemyFleetOf(ship).ships.Exists(other => other.target == ship.key);

    /// <summary>The next random number, from 0 to below 1 (SplitMix64).</summary>
    public double Roll()
    {
        ulong bits = chance += 0x9E3779B97F4A7C15;
        bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
        return ((bits ^ (bits >> 31)) >> 11) / (double)(1UL << 53);
    }

    /// <summary>Ends an attack. The attacker scores for the beaten heroes, and the loser's ship is sunk.</summary>
    /// <param name="felled">The defender's slots whose heroes fell in this fight.</param>
    /// <returns>The points for heroes and ship, and the bonus for victories in a row.</returns>
    public (int Points, int Bonus) Decide(Ship attacker, Ship defender, IReadOnlyCollection<int> felled, bool won, DateTime now)
    {
        (Ship winner, Ship loser) = won ? (attacker, defender) : (defender, attacker);
        int points = WarPoints.Of(felled.Count, isSunk: won);
        attacker.streak = won ? Math.Min(attacker.streak + 1, LongestStreak) : 0;
        int bonus = Math.Clamp(attacker.streak - 1, 0, MostForStreak) * PointsForStreak;
        attacker.score += points + bonus;
        FleetOf(attacker).score += points + bonus;
        FleetOf(winner).kills++;
        if (defender.IsReal)
        {
            // The heroes of a player who isn't there get up again after each attack.
            defender.visits.Add(new WarVisit { attacker = attacker.name, sank = won });
        }
        else
        {
            defender.fallen.AddRange(felled);
        }

        attacker.Stop(now);
        loser.Sink(now);
        Note(won ? LogKind.battle_win : LogKind.battle_lose, attacker, now, points + bonus, defender);
        return (points, bonus);
    }

    /// <summary>Puts a sunk ship back to sea with its whole squad.</summary>
    public void Repair(Ship ship, DateTime now)
    {
        // The log tells whether a card with glue has halved the time of the repair.
        Note(ship.hasGlue ? LogKind.event_revive : LogKind.revive, ship, now);
        ship.fallen.Clear();
        ship.hasGlue = false;
        ship.Stop(now);
    }

    /// <summary>Writes a line of the log. Of the other side only fights are told.</summary>
    /// <param name="number">The points of a fight, or the id of a card.</param>
    /// <param name="other">The ship that was attacked.</param>
    public void Note(LogKind kind, Ship actor, DateTime now, int number = 0, Ship? other = null)
    {
        if (other == null && FleetOf(actor) != ours)
        {
            return;
        }

        log.Insert(0, new()
        {
            action_type = (int)kind,
            act_user_key = actor.key,
            act_user_name = actor.name,
            target_user_name = other?.name ?? "",
            action_param = number,
            create_date = Wire.WriteTime(now),
        });
        while (log.Count > LogLines)
        {
            // What concerns the players stays, so that they still find it after a night.
            int oldest = log.FindLastIndex(line => !ConcernsPlayer(line));
            log.RemoveAt(oldest >= 0 ? oldest : log.Count - 1);
        }
    }

    /// <summary>Whether a line of the log tells of a fight in which a real player's ship was attacked.</summary>
    public bool ConcernsPlayer(Tov_NetGuildWarFieldInfo.LogData line) =>
        line.target_user_name.Length > 0 && ours.ships.Exists(ship => ship.IsReal && ship.name == line.target_user_name);

    /// <summary>The row with both sides, as clients get it.</summary>
    public MatchData Row(Call call) => new()
    {
        idx = season,
        season_idx = season,
        my_guild_key = ours.key,
        my_name = ours.name,
        my_flag = ours.flag,
        my_mark = ours.mark,
        my_lv = ours.level,
        my_score = ours.score,
        my_bp = ours.ships.Sum(static ship => ship.power),
        enemy_guild_key = theirs.key,
        enemy_name = theirs.name,
        enemy_flag = theirs.flag,
        enemy_mark = theirs.mark,
        enemy_lv = theirs.level,
        enemy_score = theirs.score,
        enemy_bp = theirs.ships.Sum(static ship => ship.power),
        winner_guild_key = call.Now < ends ? 0 : Leader.key,
    };

    /// <summary>The row as the other side gets it, with its own fleet first. Clients ask for it only during the war, so it never names a winner.</summary>
    public MatchData RowForEnemy(Call call) => new War { season = season, ends = ends, ours = theirs, theirs = ours }.Row(call);
}
