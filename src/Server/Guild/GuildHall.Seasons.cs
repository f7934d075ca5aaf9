namespace Hollin.TovRPG.Server;

// The raid's seasons: what the residents score, and what the end of a week pays.
internal sealed partial class GuildHall
{
    /// <summary>Gems for the members of a guild, up to each rank.</summary>
    private static readonly (int Rank, int Gems)[] SeasonGems = [(3, 50), (10, 30), (int.MaxValue, 15)];

    /// <summary>
    /// If nobody has looked at the guilds for long, the season that was open then still ends, and after it only this many: the latest. What would have been won
    /// in those between is lost.
    /// </summary>
    private const int MostUnseen = 3;

    /// <summary>The season whose raids are being counted.</summary>
    public int raidSeason;

    /// <summary>The hour up to which the residents' raids have been counted.</summary>
    public DateTime raidedUntil;

    /// <summary>The contest of the running season.</summary>
    public List<ContestMatch> matches = [];

    /// <summary>The guilds by their raid score, the highest first.</summary>
    public List<Guild> Ranking() => [.. guilds.OrderByDescending(static guild => guild.Score()).ThenBy(static guild => guild.key)];

    /// <summary>Adds the raids that residents have fought in the open season until an hour. Each raids at the same hour every day.</summary>
    private void LetResidentsRaid(DateTime until, Call call)
    {
        if (until <= raidedUntil)
        {
            return;
        }

        DateTime begin = Cycles.FirstDay(Cycles.Week, raidSeason);
        Town town = Town.UpToDate(call);
        foreach (GuildMember member in guilds.SelectMany(static guild => guild.members))
        {
            // Whoever helps another guild in a war still raids for their own. Players fight their raids themselves.
            if (town.Find(Volunteers.RaiderFor(member.key, call)) is not { } resident)
            {
                continue;
            }

            for (DateTime time = begin.AddHours(GuildRaid.HourOf(resident)); time <= until; time = time.AddDays(1))
            {
                if (time > raidedUntil && time >= member.joined)
                {
                    member.AddRaid(GuildRaid.DayScore(resident, time, call));
                }
            }
        }

        raidedUntil = until;
    }

    /// <summary>
    /// Pays for the first season that has ended since the last look, and returns whether there was one. New matches are only made once
    /// all seasons have ended, so those that end one after the other have the same contest.
    /// </summary>
    private bool EndSeason(Call call)
    {
        if (raidSeason >= GuildRaid.Season(call))
        {
            return false;
        }

        // A raid at midnight belongs to the next season.
        LetResidentsRaid(Cycles.FirstDay(Cycles.Week, raidSeason + 1).AddSeconds(-1), call);
        matches.ForEach(match => match.Decide(this, call));
        foreach ((int place, Guild guild) in Ranking().Index())
        {
            Pay(guild, place + 1, call);
            PromoteBestRaider(guild, call);
            guild.members.ForEach(static member =>
            {
                member.lastRaidScore = member.raidScore;
                member.raidScore = member.bestScore = 0;
            });
        }

        raidSeason = Math.Max(raidSeason + 1, GuildRaid.Season(call) - MostUnseen);
        return true;
    }

    private void Pay(Guild guild, int rank, Call call)
    {
        int gems = SeasonGems.First(step => rank <= step.Rank).Gems;
        foreach (GuildMember member in guild.members.Where(static member => !member.IsResident() && member.raidScore > 0))
        {
            call.Of<Mailbox>(member.key).Send("letter_raid", Tov_Property.Gem, gems, call);
            call.Of<Membership>(member.key).raidReward = new()
            {
                old_season_idx = raidSeason,
                rank = rank,
                score = member.raidScore,
                type1 = (int)Tov_Property.Gem,
                cnt1 = gems,
            };
        }
    }

    /// <summary>Makes the week's best raider deputy, in a guild whose master is a resident.</summary>
    private void PromoteBestRaider(Guild guild, Call call)
    {
        GuildMember? best = guild.members.Where(static member => member.grade != GuildGrade.Master).MaxBy(static member => member.raidScore);
        if (!guild.Master.IsResident() || best is not { grade: GuildGrade.Member, raidScore: > 0 })
        {
            return;
        }

        if (guild.members.Find(static member => member.grade == GuildGrade.Deputy) is { } deputy)
        {
            Appoint(guild, deputy, GuildGrade.Member, call);
        }

        Appoint(guild, best, GuildGrade.Deputy, call);
    }
}
