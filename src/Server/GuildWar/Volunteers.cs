namespace Hollin.TovRPG.Server;

/// <summary>
/// Somebody on an enemy's ship who doesn't belong to the enemy's guild, and joins it until the war is over. So players find their enemies among its members.
/// </summary>
internal sealed class Volunteer
{
    public int key;

    /// <summary>The resident with whom the volunteer has changed places until the war is over, or 0 for nobody. One of the two may have no guild.</summary>
    public int replaced;

    /// <summary>Whether the volunteer joined in addition to all members of the enemy's guild. Otherwise one of them has changed places with the volunteer.</summary>
    public bool isExtra;
}

/// <summary>Lets volunteers join the enemy's guild at the start of a war, and brings them home afterwards.</summary>
internal static class Volunteers
{
    public static void Join(War war, Call call)
    {
        var hall = GuildHall.UpToDate(call);
        if (hall.Find(war.theirs.key) is not { } guild)
        {
            return;
        }

        // The guild keeps its master. Plain members change places before the deputy does.
        IEnumerable<GuildMember> ashore =
            guild.members.Where(member => member.IsResident() && member != guild.Master && !WarOffice.IsAtSea(member.key, call));
        Queue<int> replaceable = new(ashore.OrderByDescending(static member => member.grade).Select(static member => member.key));
        foreach (int key in war.theirs.ships.Select(static ship => ship.key).Where(key => guild.Find(key) == null).ToArray())
        {
            if (hall.GuildOf(key) is { HasRealPlayers: true })
            {
                // The real players of that guild would miss the resident.
                continue;
            }

            if (replaceable.TryDequeue(out int member))
            {
                ChangePlaces(key, member, hall);
                war.volunteers.Add(new Volunteer { key = key, replaced = member });
            }
            else if (!guild.IsFull && JoinAsExtra(key, guild, hall, call) is { } extra)
            {
                war.volunteers.Add(extra);
            }
        }

        // The guilds and the war must be stored together, or the volunteers would never go home.
        call.MustStore();
    }

    /// <summary>Brings everybody home who is still in the enemy's guild.</summary>
    public static void GoHome(War war, Call call)
    {
        var hall = GuildHall.UpToDate(call);
        Guild? guild = hall.Find(war.theirs.key);
        foreach (Volunteer volunteer in war.volunteers)
        {
            if (guild?.Find(volunteer.key) is not { } member)
            {
                continue;
            }

            // In an older save, those whom nobody replaced are extra members too.
            if (volunteer.isExtra || volunteer.replaced == 0)
            {
                // If nobody else is left, this deletes the guild.
                hall.Remove(guild, member, call);
            }

            // If real players have taken in the replaced resident meanwhile, they keep their new mate. Whoever has applied to them stays free for their answer.
            bool hasNewHome = hall.GuildOf(volunteer.replaced) is { HasRealPlayers: true } || hall.IsApplying(volunteer.replaced);
            if (volunteer.replaced != 0 && !hasNewHome)
            {
                ChangePlaces(volunteer.key, volunteer.replaced, hall);
            }
        }

        war.volunteers.Clear();
    }

    /// <summary>
    /// The resident whose raids count for a member of a guild. Whoever has changed places for a war still raids for their own guild. Otherwise the enemy's guild
    /// would score with the players' rivals, who are stronger than the members whom they replace.
    /// </summary>
    public static int RaiderFor(int member, Call call)
    {
        Volunteer? exchange = call.Shared<WarOffice>().wars.Values.SelectMany(static war => war.volunteers)
            .FirstOrDefault(volunteer => volunteer.replaced != 0 && (volunteer.key == member || volunteer.replaced == member));
        if (exchange == null)
        {
            return member;
        }

        return member == exchange.key ? exchange.replaced : exchange.key;
    }

    /// <summary>
    /// Makes a volunteer one more member of the enemy's guild. Since no guild shall shrink by a war, somebody without a guild takes the volunteer's place at home.
    /// If nobody can, the volunteer doesn't join, and this gives null.
    /// </summary>
    private static Volunteer? JoinAsExtra(int key, Guild guild, GuildHall hall, Call call)
    {
        int standIn = 0;
        if (hall.GuildOf(key) != null)
        {
            standIn = StandInFor(key, hall, call);
            if (standIn == 0)
            {
                return null;
            }

            ChangePlaces(key, standIn, hall);
        }

        // Raids count only from the day of joining, so this member's never do. Otherwise the guild's score would fall when the volunteer goes home.
        guild.members.Add(new GuildMember { key = key, joined = DateTime.MaxValue });
        return new Volunteer { key = key, replaced = standIn, isExtra = true };
    }

    /// <summary>Somebody without a guild who is about as strong as a volunteer, or 0 if there is nobody.</summary>
    private static int StandInFor(int volunteer, GuildHall hall, Call call)
    {
        int power = GuildHall.UsualPowerOf(volunteer, call);
        return Town.UpToDate(call).residents.Where(IsFree).MinBy(resident => Math.Abs(resident.UsualPower(call) - power))?.key ?? 0;

        // Whoever has applied to a player's guild has to stay free for its answer.
        bool IsFree(Resident resident) => hall.GuildOf(resident.key) == null
            && !WarOffice.IsAtSea(resident.key, call)
            && !hall.IsApplying(resident.key);
    }

    /// <summary>Gives each of two residents the other's place in a guild, with all that its member has done for it. One of them may have no guild.</summary>
    private static void ChangePlaces(int one, int other, GuildHall hall)
    {
        GuildMember? first = hall.GuildOf(one)?.Find(one);
        GuildMember? second = hall.GuildOf(other)?.Find(other);
        first?.key = other;
        second?.key = one;
    }
}
