namespace Hollin.TovRPG.Server;

/// <summary>A guild's members fight the same boss for points, a week long.</summary>
internal static class GuildRaid
{
    public const string Start = "user/guild_raid/battle/start";

    public const int TicketsADay = 3;

    public static int Season(Call call) => Cycles.Number(Cycles.Week, call.Today);

    public static DateTime End(Call call) => Cycles.Begin(Cycles.Week, Season(call) + 1);

    /// <summary>The part of the week that is over, from 0 to 1.</summary>
    public static float Passed(Call call) => 1 - (float)((End(call) - call.Today - call.Now.TimeOfDay).TotalDays / Cycles.Week);
}

[Stored("raid")]
internal sealed class RaidTickets
{
    /// <summary>Gifts make it go below 0.</summary>
    public Daily used = new();

    public int Left(Call call) => Math.Max(0, GuildRaid.TicketsADay - used.Today(call));

    public void Take(Call call)
    {
        if (Left(call) == 0)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_TICKET);
        }

        used.Add(1, call);
    }
}

internal sealed partial class GuildHall
{
    /// <summary>Gems for the members of a guild, by its rank.</summary>
    private static readonly (int Rank, int Gems)[] SeasonGems = [(3, 50), (10, 30), (int.MaxValue, 15)];

    public int raidSeason;

    /// <summary>In hundredths. A resident's grows over the week, as his strength allows.</summary>
    public static int RaidScore(GuildMember member, Call call) => Town.Of(call).Find(member.key) is { } resident
        ? (int)(resident.Curve(call).power * 6.6f * resident.Variation(GuildRaid.Season(call)) * GuildRaid.Passed(call))
        : member.raidScore;

    public List<Guild> RaidRanking(Call call) =>
        [.. guilds.OrderByDescending(guild => guild.members.Sum(member => RaidScore(member, call))).ThenBy(static guild => guild.key)];

    /// <summary>Pays the season that has passed since somebody looked last.</summary>
    public void EndSeason(Call call)
    {
        int season = GuildRaid.Season(call);
        if (raidSeason >= season)
        {
            return;
        }

        List<Guild> ranking = RaidRanking(call);
        foreach (Guild guild in guilds)
        {
            int rank = ranking.IndexOf(guild) + 1;
            int gems = SeasonGems.First(step => rank <= step.Rank).Gems;
            foreach (GuildMember member in guild.members.Where(static member => !Town.IsResident(member.key)))
            {
                if (member.raidScore > 0)
                {
                    call.Of<Mailbox>(member.key).Send("letter_raid", Tov_Property.Gem, gems, call);
                    call.Of<Membership>(member.key).raidReward = new() { old_season_idx = raidSeason, rank = rank, score = member.raidScore, type1 = (int)Tov_Property.Gem, cnt1 = gems };
                }

                member.raidScore = 0;
            }
        }

        raidSeason = season;
    }
}
