using System.Text.Json.Serialization;
using State = Hollin.TovRPG.Tov_GuildWarUser.WarState;

namespace Hollin.TovRPG.Server;

/// <summary>
/// A ship of one of the two fleets. It has a copy of its captain's data, so it stays even if the captain leaves the game. The copy is from the time when the
/// ship set sail, but a real player's level and power are renewed whenever the player looks at the map.
/// </summary>
internal sealed class Ship
{
    // Minutes that a repair takes: more with each defeat, up to a limit. The text "value_Guild_war_stakes" tells the first two.
    private const int FirstRepair = 60, MoreRepair = 30, LongestRepair = 180;

    public int key;
    public string name = "";

    /// <summary>The captain's level, counted from 1.</summary>
    public int level;

    public int power;

    /// <summary>The captain, or null for the ship of a real player.</summary>
    public Resident? resident;

    /// <summary>The cell on which the ship lies, or from which it has set out. A moving ship of a real player has its new cell at once.</summary>
    public Cell cell;

    /// <summary>The cells of a resident's voyage without the first one.</summary>
    public List<Cell> route = [];

    /// <summary>What the ship does. A standing ship of a resident rests, and that of a real player waits for orders.</summary>
    public State state;

    /// <summary>When the ship began what it does, and when it will be done.</summary>
    public DateTime since;
    public DateTime until = DateTime.MaxValue;

    /// <summary>The end of a resident's last voyage or attack. Until then the resident is online.</summary>
    public DateTime busyUntil;

    /// <summary>The key of the ship that this one attacks, or 0.</summary>
    public int target;

    /// <summary>The average minutes between two outings of a resident.</summary>
    public int rest;

    /// <summary>The number of voyages that a resident has made in the present outing.</summary>
    public int voyages;

    /// <summary>Whether a resident's outing is over, so that it looks for open water to rest in.</summary>
    public bool isWithdrawing;

    /// <summary>The slots of the fallen heroes in the defending squad, counted from 1.</summary>
    public List<int> fallen = [];

    /// <summary>The cards that help this ship alone.</summary>
    public List<int> cards = [];

    public int defeats;
    public int score;

    /// <summary>The number of victories in a row.</summary>
    public int streak;

    /// <summary>Whether the present or the next repair takes half the time.</summary>
    public bool hasGlue;

    /// <summary>
    /// The time until which the ship sails under a false flag, which only real players find. The other side doesn't see its name, and residents don't attack
    /// it.
    /// </summary>
    public DateTime hidden;

    /// <summary>The time until which residents don't attack a real player.</summary>
    public DateTime spared;

    /// <summary>The attacks on a real player's ship of which the player hasn't heard yet, the oldest first.</summary>
    public List<WarVisit> visits = [];

    /// <summary>The strength that was worked out last, and what it depends on. Clients ask for that of all ships every few seconds.</summary>
    private ((DateTime Day, int Power, int Defeats, string Cards, string Fallen) Basis, int Strength) measured;

    [JsonIgnore]
    public bool IsReal => resident == null;

    [JsonIgnore]
    public bool IsSunk => state == State.dead;

    /// <summary>The number of defeats that make the ship's heroes stronger. Those of a real player's ship don't.</summary>
    [JsonIgnore]
    public int DefeatsThatHelp => IsReal ? 0 : defeats;

    /// <summary>The cell on which the ship will lie when its voyage is over.</summary>
    [JsonIgnore]
    public Cell Goal => route.Count > 0 ? route[^1] : cell;

    /// <summary>The player who defends it, with the squad; null when a real player has deleted the account.</summary>
    public SquadProfile? Defender(Call call) => resident != null ? SquadProfile.Of(resident, call) : SquadProfile.Of(key, SquadNumber.GuildWar, call);

    /// <summary>
    /// The strength with which the ship fights next, as both sides see it: the power of the heroes who stand, with what its defeats and its cards add. For a
    /// resident, <see cref="power"/> still says how strong the squad was when the ship set sail.
    /// </summary>
    public int Strength(War war, Call call)
    {
        int[] help = WarCards.Of(war, this);

        // A sunk ship fights next when it is repaired, and has its whole squad then.
        List<int> down = IsSunk ? [] : fallen;
        if (down.Count == 0 && DefeatsThatHelp == 0 && help.Length == 0)
        {
            return resident?.Power(call) ?? power;
        }

        var basis = (call.Today, power, DefeatsThatHelp, string.Join(' ', help), string.Join(' ', down));
        if (measured.Basis != basis)
        {
            var bonus = new WarBonus(DefeatsThatHelp, [.. help.Select(Tov_GuildWarEvent.From).OfType<Tov_GuildWarEvent>()]);
            measured = (basis, Defender(call)?.PowerWithout(down, bonus) ?? 0);
        }

        return measured.Strength;
    }

    /// <summary>Keeps residents from attacking until a time. What was promised before still holds if it is longer.</summary>
    public void SpareUntil(DateTime time) => spared = time > spared ? time : spared;

    /// <summary>
    /// Begins anew what the ship does if that began later than now, because the machine's clock was set back. Otherwise it would take as much longer.
    /// </summary>
    /// <returns>Whether it was so.</returns>
    public bool FollowClock(DateTime now)
    {
        if (since <= now)
        {
            return false;
        }

        until = until == DateTime.MaxValue ? until : now + (until - since);
        since = now;
        return true;
    }

    /// <summary>The cell on which clients draw the ship at a certain time.</summary>
    public Cell CellAt(DateTime time)
    {
        if (route.Count == 0)
        {
            return cell;
        }

        int passed = Math.Min(route.Count, (int)((time - since) / (until - since) * route.Count));
        return passed > 0 ? route[passed - 1] : cell;
    }

    /// <summary>Ends a voyage on the present cell, and begins something else there.</summary>
    public void Begin(State next, DateTime now, TimeSpan length)
    {
        cell = CellAt(now);
        route = [];
        state = next;
        since = now;
        until = now + length;
        target = 0;
    }

    /// <summary>Stops the ship. A real player's ship waits for orders, and a resident decides anew after a pause.</summary>
    public void Stop(DateTime now, double minutes = 1)
    {
        Begin(State.stand, now, TimeSpan.FromMinutes(minutes));
        until = IsReal ? DateTime.MaxValue : until;
    }

    public void Sink(DateTime now)
    {
        int minutes = Math.Min(LongestRepair, FirstRepair + (MoreRepair * defeats));
        Begin(State.dead, now, TimeSpan.FromMinutes(hasGlue ? minutes / 2 : minutes));
        defeats++;
        streak = voyages = 0;
    }
}
