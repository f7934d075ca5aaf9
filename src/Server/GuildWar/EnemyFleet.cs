namespace Hollin.TovRPG.Server;

/// <summary>
/// Finds the captains of the ships that sail against a fleet of ours: members of the enemy's guild or, where none of them fits, other residents of the town.
/// Nobody has two ships in one war.
/// </summary>
internal sealed class EnemyFleet
{
    /// <summary>
    /// For each real player the enemy has up to this many ships with about the power of the player's strongest squad, the rivals. They seldom attack, so neither
    /// guild gets far ahead while the player is away.
    /// </summary>
    private const int RivalsOfPlayer = 3;

    /// <summary>The mean minutes between two outings of a rival.</summary>
    private const int RivalRest = 900;

    /// <summary>
    /// The part of the rivals' power that counts for the enemy's fleet while the player is away. The other ships are weaker by as much, so the war stays even.
    /// </summary>
    private const double RivalsWeight = 0.25;

    /// <summary>A member of the enemy guild is taken even when a stranger's power fits better by this part.</summary>
    private const double OwnMemberBonus = 0.05;

    /// <summary>A friend of a player who sails for us counts as unfit by this, and so joins the enemy only if nobody else is left.</summary>
    private const double FriendMalus = 100;

    private readonly List<Ship> ours;
    private readonly Guild? enemy;
    private readonly Call call;

    /// <summary>The residents who can still be hired, with their power.</summary>
    private readonly List<(Resident Resident, int Power)> free;

    /// <summary>The keys of all friends of the players who sail for us.</summary>
    private readonly HashSet<int> friends;

    public EnemyFleet(List<Ship> ours, Guild? enemy, Call call)
    {
        (this.ours, this.enemy, this.call) = (ours, enemy, call);
        free = [.. Town.UpToDate(call).residents.Where(MaySail).Select(resident => (resident, resident.UsualPower(call)))];
        friends = [.. ours.Where(static ship => ship.IsReal).SelectMany(player => call.Of<Friends>(player.key).list.Select(static friend => friend.key))];
    }

    /// <summary>Hires all captains. The rivals come first, since each resident can be hired only once.</summary>
    public List<Ship> Man()
    {
        Ship[] rivals = HireRivals();
        return [.. rivals, .. HireEquals(rivals.Sum(static ship => (double)ship.power))];
    }

    /// <summary>
    /// Every player gets a first rival before anybody gets a second. A fleet has no more ships than a guild can have members, and some of them are the equals
    /// of our residents.
    /// </summary>
    private Ship[] HireRivals()
    {
        int room = Guild.MostMembers - ours.Count(static ship => !ship.IsReal);
        return
        [
            .. Enumerable.Repeat(ours.Where(static ship => ship.IsReal), RivalsOfPlayer).SelectMany(static players => players).Take(room)
                .Select(player => Hire(SquadBook.BestPower(player.key, call), RivalRest)),
        ];
    }

    /// <summary>
    /// Hires an equal for each of our residents, for the strongest first. Each makes up for the difference that those before have left, so the fleets as a whole
    /// are even too.
    /// </summary>
    /// <param name="rivals">The power of all rivals together.</param>
    private List<Ship> HireEquals(double rivals)
    {
        Ship[] residents = [.. ours.Where(static ship => !ship.IsReal).OrderByDescending(static ship => ship.power)];
        double whole = Math.Max(1, residents.Sum(static ship => (double)ship.power));
        double part = Math.Max(0.5, 1 - (RivalsWeight * rivals / whole));
        List<Ship> hired = [];
        double ahead = 0;
        foreach (Ship ship in residents)
        {
            double wanted = ship.power * part;
            hired.Add(Hire((int)Math.Max(wanted / 2, wanted - ahead), WarMatching.ResidentRest));
            ahead += hired[^1].power - wanted;
        }

        return hired;
    }

    /// <summary>Hires the resident who fits a power best.</summary>
    /// <param name="rest">The mean minutes between two outings.</param>
    private Ship Hire(int power, int rest)
    {
        (Resident Resident, int Power) best = free.MinBy(other => Misfit(other.Resident, other.Power, power));
        free.Remove(best);
        Ship ship = WarMatching.ShipOf(best.Resident.key, call)!;
        ship.rest = rest;
        return ship;
    }

    /// <summary>How badly a resident would do as the opponent of a ship with the wanted power.</summary>
    private double Misfit(Resident resident, int power, int wanted)
    {
        // The power of a real player without a squad is 0, of which there is no logarithm.
        double difference = Math.Abs(Math.Log((power + 1.0) / (wanted + 1.0)));
        if (enemy?.Find(resident.key) != null)
        {
            return difference - OwnMemberBonus;
        }

        return friends.Contains(resident.key) ? difference + FriendMalus : difference;
    }

    /// <summary>
    /// Whoever sails for the enemy belongs to its guild meanwhile. No other guild shall be without its master, and applicants wait for a player's answer.
    /// </summary>
    private bool MaySail(Resident resident)
    {
        var hall = GuildHall.UpToDate(call);
        bool isMasterElsewhere = hall.GuildOf(resident.key) is { } guild && guild != enemy && guild.Master.key == resident.key;
        return !isMasterElsewhere && !hall.IsApplying(resident.key) && !ours.Exists(ship => ship.key == resident.key);
    }
}
