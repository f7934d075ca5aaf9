using State = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG.Server;

/// <summary>
/// Plays a war forward, one event after the other. A resident goes on an outing every few hours: it sails towards an enemy of about its strength and
/// attacks it. Power and chance decide such a fight. Then it withdraws to open water, so that the fleets don't end up in one heap.
/// </summary>
internal sealed class WarSimulation(War war, Call call)
{
    /// <summary>A resident sails in short voyages: at most so many on an outing, so many back to open water, and each of at most so many cells.</summary>
    private const int VoyagesInOuting = 4, VoyagesToWithdraw = 2, CellsInVoyage = 4;

    private const double MinutesForCell = 1.5, MinutesForFight = 3;

    /// <summary>The part that each card adds to a ship's strength in a fight that is decided by strength and chance.</summary>
    private const double CardBonus = 0.02;

    /// <summary>The time for which a real player isn't attacked again by residents.</summary>
    private static readonly TimeSpan Mercy = TimeSpan.FromHours(6);

    /// <summary>Plays everything that happens up to a time, or to the war's end.</summary>
    public void RunUntil(DateTime time)
    {
        time = time < war.ends ? time : war.ends;
        Ship[] ships = [.. war.Ships()];
        while (true)
        {
            Ship ship = NextToFinish(ships);
            if (war.nextCard <= time && war.nextCard <= ship.until)
            {
                WarCards.Drop(war, call);
                war.nextCard = war.nextCard.AddHours(1);
            }
            else if (ship.until <= time)
            {
                Finish(ship, ship.until);
            }
            else
            {
                return;
            }
        }
    }

    /// <summary>The ship that is done first. This runs for every event of the war, so it is a plain loop.</summary>
    private static Ship NextToFinish(Ship[] ships)
    {
        Ship next = ships[0];
        foreach (Ship ship in ships)
        {
            next = ship.until < next.until ? ship : next;
        }

        return next;
    }

    private static void Sail(Ship ship, List<Cell> route, DateTime now)
    {
        ship.Begin(State.move, now, TimeSpan.FromMinutes(MinutesForCell * route.Count));
        ship.route = route;
        ship.busyUntil = ship.until;
    }

    /// <summary>Stops a ship. A resident's then looks for open water, in which it waits for the next outing.</summary>
    private static void EndOuting(Ship ship, DateTime now)
    {
        ship.isWithdrawing = !ship.IsReal;
        ship.voyages = 0;
        ship.Stop(now);
    }

    /// <summary>Ends what a ship was doing, and decides what it does next.</summary>
    private void Finish(Ship ship, DateTime now)
    {
        switch (ship.state)
        {
            case State.dead:
                war.Repair(ship, now);
                EndOuting(ship, now);
                break;
            case State.move:
                ship.Stop(now);
                break;
            case State.battle when ship.IsReal:
                // The player hasn't reported the battle in time.
                WarOffice.Forfeit(war, ship, now);
                break;
            case State.battle:
                Fight(ship, war.EnemyFleetOf(ship).Find(ship.target)!, now);
                break;
            default:
                // Only residents come here, since a real player's ship stands until it gets an order.
                Act(ship, now);
                break;
        }
    }

    /// <summary>Decides what a resident's ship does next.</summary>
    private void Act(Ship ship, DateTime now)
    {
        bool HasJustCome(Ship other) => other.IsReal && other.since > now - WarCall.SafeTime && other.cell.DistanceTo(ship.cell) == 1;

        // A ship that is under attack stays, and so does one that a player has just sailed up to.
        if (war.IsFighting(ship) || war.EnemyFleetOf(ship).ships.Exists(HasJustCome))
        {
            ship.Stop(now, MinutesForFight);
        }
        else if (ship.isWithdrawing)
        {
            Withdraw(ship, now);
        }
        else
        {
            Hunt(ship, now);
        }
    }

    /// <summary>Attacks an enemy who lies beside the ship, or else sails on towards one.</summary>
    private void Hunt(Ship ship, DateTime now)
    {
        Ship? enemy = ChooseEnemy(ship, now);
        if (enemy?.cell.DistanceTo(ship.cell) == 1)
        {
            ship.Begin(State.battle, now, TimeSpan.FromMinutes(MinutesForFight));
            ship.target = enemy.key;
            ship.busyUntil = ship.until;
            return;
        }

        bool canSail = ship.voyages < VoyagesInOuting;
        ship.voyages++;
        if (canSail && enemy != null && new Sea(war, call).Route(ship.cell, enemy.cell, CellsInVoyage) is { Count: > 0 } route)
        {
            Sail(ship, route, now);
        }
        else
        {
            EndOuting(ship, now);
        }
    }

    /// <summary>Sails to open water, and rests there until the next outing.</summary>
    private void Withdraw(Ship ship, DateTime now)
    {
        bool canSail = ship.voyages < VoyagesToWithdraw;
        ship.voyages++;
        if (canSail && new Sea(war, call).RouteToOpenWater(ship, CellsInVoyage) is { Count: > 0 } route)
        {
            Sail(ship, route, now);
        }
        else
        {
            ship.isWithdrawing = false;
            ship.voyages = 0;

            // It rests for half to one and a half times as long as it does on average.
            ship.Stop(now, ship.rest * (0.5 + war.Roll()));
        }
    }

    /// <summary>The nearest ship that can be attacked. One that is twice or half as strong counts as if it were four cells further away.</summary>
    private Ship? ChooseEnemy(Ship ship, DateTime now)
    {
        double strength = Strength(ship);
        HashSet<int> underAttack = [.. war.FleetOf(ship).ships.Select(static ally => ally.target)];
        return war.EnemyFleetOf(ship).ships
            .Where(other => other.state == State.stand && !underAttack.Contains(other.key))
            .Where(other => other.hidden <= now && other.spared <= now)
            .MinBy(Distance);

        double Distance(Ship other) => other.cell.DistanceTo(ship.cell) + (4 * Math.Abs(Math.Log2(Strength(other) / strength)));
    }

    /// <summary>Ends the attack of a resident. The stronger ship wins the more surely, but chance has its part.</summary>
    private void Fight(Ship attacker, Ship defender, DateTime now)
    {
        // A player who has sailed or fought since the attack began is spared.
        if (defender.state == State.stand && defender.spared <= now)
        {
            int[] standing = [.. Enumerable.Range(1, SquadRules.Size).Except(defender.fallen)];
            double odds = Math.Pow(Strength(attacker) / Strength(defender), 2);
            bool won = war.Roll() < odds / (1 + odds);

            int[] felled = standing;
            if (!won)
            {
                // Whoever loses an attack may still have felled some heroes.
                int count = (int)(war.Roll() * standing.Length * Math.Min(1, odds));
                felled = standing[..count];
            }

            war.Decide(attacker, defender, felled, won, now);
            if (defender.IsReal)
            {
                defender.SpareUntil(now + Mercy);
            }
        }

        if (!attacker.IsSunk)
        {
            EndOuting(attacker, now);
        }
    }

    /// <summary>
    /// About what <see cref="Ship.Strength"/> says. A resident's power is that with which the ship set sail, so that the war goes the same way whenever somebody
    /// looks at it. The strength is never 0, also for a player without a squad.
    /// </summary>
    private double Strength(Ship ship)
    {
        double partStanding = 1 - (ship.fallen.Count / (double)SquadRules.Size);
        double factorOfDefeats = call.Data.GetGuildWarEnemyBuffData(ship.DefeatsThatHelp) is { } stronger ? (stronger.attack + stronger.health) / 2 : 1;
        double factorOfCards = 1 + (CardBonus * WarCards.Of(war, ship).Length);
        return (ship.power + 1.0) * partStanding * factorOfDefeats * factorOfCards;
    }
}
