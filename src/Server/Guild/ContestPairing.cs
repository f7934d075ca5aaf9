namespace Hollin.TovRPG.Server;

/// <summary>
/// Finds each guild an opponent for the week's contest. For a guild with real players some residents change guilds first, so that its opponent is
/// about as strong.
/// </summary>
internal sealed class ContestPairing(GuildHall hall, Call call)
{
    /// <summary>The number of matches in a field, which is a page of the contest's view.</summary>
    private const int MatchesInField = 3;

    /// <summary>The health is this many times what the stronger guild usually scores in a week, so some is left on Sunday. A shield comes on top of it.</summary>
    private const float WeeksInHealth = 1.6f;

    /// <summary>No side has less health than this, and all have a round number.</summary>
    private const int LeastHealth = 1000, RoundTo = 100;

    /// <summary>Two guilds are even if the weaker one lacks no more than this part of the other's strength.</summary>
    private const float CloseEnough = 0.03f;

    /// <summary>The most residents who come to an opponent or leave it.</summary>
    private const int MostMoves = 10;

    private readonly Town town = Town.UpToDate(call);

    /// <summary>The guilds that were fitted to their opponents already, so their residents stay.</summary>
    private readonly List<Guild> settled = [];

    /// <summary>
    /// Pairs the guilds. One takes no part if all its members will have moved away before the end. If the number is odd, the weakest one without a real
    /// player takes no part either.
    /// </summary>
    public List<ContestMatch> Pair()
    {
        List<Guild> free = [.. hall.guilds.Where(guild => guild.members.Exists(Stays)).OrderByDescending(UsualWeek)];
        if (free.Count % 2 == 1)
        {
            // If every guild has a real player, the strongest one takes no part.
            free.RemoveAt(Math.Max(0, free.FindLastIndex(static guild => !guild.HasRealPlayers)));
        }

        List<(Guild One, Guild Other)> pairs = [];
        while (free.Count > 0)
        {
            // Guilds with real players choose first.
            Guild one = free.Find(static guild => guild.HasRealPlayers) ?? free[0];
            free.Remove(one);
            Guild other = free.Where(static guild => !guild.HasRealPlayers).DefaultIfEmpty(free[0])
                .MinBy(guild => Math.Abs(UsualWeek(guild) - UsualWeek(one)))!;
            free.Remove(other);
            if (one.HasRealPlayers && !other.HasRealPlayers)
            {
                Strengthen(other, ComingWeek(one));
                settled.Add(other);
            }

            pairs.Add((one, other));
        }

        // The strongest are in the first field, and in each match the stronger guild comes first.
        return [.. pairs.Select(pair => new[] { pair.One, pair.Other }.OrderByDescending(UsualWeek).ToArray())
            .OrderByDescending(pair => UsualWeek(pair[0]))
            .Select((pair, i) => new ContestMatch
            {
                first = pair[0].key,
                second = pair[1].key,
                field = (i / MatchesInField) + 1,
                health = HealthFor(UsualWeek(pair[0])),
            })];
    }

    private static int HealthFor(float usualWeek) =>
        Math.Max(LeastHealth, (int)(usualWeek * WeeksInHealth / Tov_RaidManager.ScorePerPoint) / RoundTo * RoundTo);

    /// <summary>Whether somebody will still live in the town on Sunday. Whoever moves away before takes their score along.</summary>
    private bool Stays(GuildMember member) => StaysUntil(GuildRaid.SeasonEnd(call).AddDays(-1), member);

    private bool StaysUntil(DateTime day, GuildMember member) => town.Find(member.key) is not { } resident || !Town.MovesAway(resident, day, call);

    /// <summary>What a guild can be expected to score in a week, in hundredths of a point.</summary>
    private float UsualWeek(Guild guild) => guild.members.Sum(UsualWeek);

    /// <summary>The same for a member. Real players raid as much as they like, so for them it is what they have scored in the last week.</summary>
    private float UsualWeek(GuildMember member)
    {
        float week = town.Find(member.key) is { } resident ? UsualWeek(resident) : member.lastRaidScore;
        return Stays(member) ? week : 0;
    }

    /// <summary>The same for a resident. Beginners grow much in a week, so each counts with the power of its middle.</summary>
    private float UsualWeek(Resident resident)
    {
        float days = resident.DaysPlayed(GuildRaid.SeasonBegin(call).AddDays(Cycles.Week / 2));
        return GuildRaid.UsualWeek(call.Table<ProgressCurve>().At(days).power);
    }

    /// <summary>What a player's guild can be expected to score in this week, with the members whom it will find on the other days.</summary>
    private float ComingWeek(Guild guild)
    {
        // Leaders stay where they are, and they are the strongest.
        float usualRecruit = town.residents
            .Where(resident => hall.GuildOf(resident.key)?.Find(resident.key) is null or { grade: GuildGrade.Member })
            .Average(UsualWeek);

        // The parts of the week for which the recruits of the coming days will be members, added up.
        float theirWeeks = 0;
        int before = 0;

        // Somebody who looks at the contest later in the week has already found the members of its first days.
        int today = (call.Today - GuildRaid.SeasonBegin(call)).Days;
        for (int day = today + 1; day < Cycles.Week; day++)
        {
            // A place is free only when its member has moved away. Those who come on a day take part from its middle on.
            DateTime date = GuildRaid.SeasonBegin(call).AddDays(day);
            int all = GuildResidents.Recruits(guild, guild.members.Count(member => !StaysUntil(date, member)), day - today);
            theirWeeks += (all - before) * (1 - ((day + 0.5f) / Cycles.Week));
            before = all;
        }

        return guild.members.Sum(member => UsualWeek(member) * PartOfWeek(member)) + (theirWeeks * usualRecruit * PartAccepted(guild));
    }

    /// <summary>The part of the week for which somebody is a member.</summary>
    private float PartOfWeek(GuildMember member) =>
        1 - (float)Math.Clamp((member.joined - GuildRaid.SeasonBegin(call)).TotalDays / Cycles.Week, 0, 1);

    /// <summary>
    /// The part of those who want to join a guild that its leaders will let in. Where a real player has to agree, it is that of the last week: some accept nobody.
    /// </summary>
    private float PartAccepted(Guild guild)
    {
        if (!guild.AsksMaster || guild.Master.IsResident())
        {
            return 1;
        }

        DateTime lastWeek = GuildRaid.SeasonBegin(call).AddDays(-Cycles.Week);
        int days = guild.founded > lastWeek ? (GuildRaid.SeasonBegin(call) - guild.founded.Date).Days : Cycles.Week;
        int accepted = guild.members.Count(member => member.IsResident() && member.joined >= lastWeek);
        return Math.Min(1, accepted / (float)(GuildResidents.RecruitsADay * Math.Max(1, days)));
    }

    /// <summary>Lets residents join or leave a guild until it is as strong as its opponent.</summary>
    private void Strengthen(Guild guild, float goal)
    {
        for (int move = 0; move < MostMoves; move++)
        {
            float missing = goal - UsualWeek(guild);
            float difference = Math.Abs(missing);
            if (difference <= goal * CloseEnough)
            {
                return;
            }

            // Whoever is needed comes from another guild of residents, and whoever is too much goes to the smallest one.
            Guild[] others = [.. hall.guilds.Where(other => other != guild && !other.HasRealPlayers && !settled.Contains(other))];
            Guild? to = missing > 0 ? guild : others.MinBy(static other => other.members.Count);
            IEnumerable<GuildMember> candidates = missing > 0 ? others.SelectMany(Movable) : Movable(guild);
            GuildMember? member = candidates.MinBy(candidate => Math.Abs(difference - UsualWeek(candidate)));

            // A member who scores twice the difference or more wouldn't make it smaller.
            if (to is not { IsFull: false } || member == null || UsualWeek(member) >= 2 * difference)
            {
                return;
            }

            hall.Remove(hall.GuildOf(member.key)!, member, call);

            // The contest has begun on Monday, however late somebody looks at it.
            to.Add(member.key, GuildRaid.SeasonBegin(call), call);
        }
    }

    /// <summary>The members who can leave a guild.</summary>
    private IEnumerable<GuildMember> Movable(Guild guild) => guild.members.Count <= GuildResidents.SmallestGuild
        ? []
        : guild.members.Where(member => member.grade == GuildGrade.Member && !WarOffice.IsAtSea(member.key, call));
}
