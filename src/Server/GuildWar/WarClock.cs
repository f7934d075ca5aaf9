namespace Hollin.TovRPG.Server;

/// <summary>
/// Tells the present phase of the wars. There are two wars a week for all guilds, which begin on Monday and on Thursday. Each has four phases: members choose
/// their squads, the guilds wait, the ships are at sea, and the result is shown.
/// </summary>
/// <param name="Season">The number of the war, counted over all weeks.</param>
/// <param name="Start">The time at which the phase has begun.</param>
/// <param name="End">The time at which the phase ends.</param>
/// <param name="SeasonBegins">The beginning of this war's first phase.</param>
/// <param name="NextBegins">The beginning of the next war's first phase.</param>
internal readonly record struct WarClock(
    int Season, Tov_GuildWarManager.WarState Phase, DateTime Start, DateTime End, DateTime SeasonBegins, DateTime NextBegins)
{
    /// <summary>The hours from a season's beginning to the time at which the ships set sail, and to the end of the war.</summary>
    private const int HoursToWar = 14, HoursToEnd = 38;

    /// <summary>The hours from a season's beginning to the end of each phase. Several texts say that the first ends at noon and the second at 2 pm.</summary>
    private static readonly int[] PhaseEnds = [12, HoursToWar, HoursToEnd, 48];

    /// <summary>The time at which the ships of this war set sail.</summary>
    public DateTime WarBegins => SeasonBegins.AddHours(HoursToWar);

    public DateTime WarEnds => SeasonBegins.AddHours(HoursToEnd);

    /// <summary>The present phase. If the machine's clock was set back to an earlier day, it is that of the last midnight, since days never come back.</summary>
    public static WarClock Now(Call call) => At(call.Now.Date < call.Today ? call.Today : call.Now);

    public static WarClock At(DateTime now)
    {
        int week = Cycles.Number(Cycles.Week, now.Date);
        DateTime monday = Cycles.FirstDay(Cycles.Week, week);
        DateTime thursday = monday.AddDays(WarCalendar.Days[1]);
        bool isSecondWar = now.Date >= thursday;
        DateTime begin = isSecondWar ? thursday : monday;
        DateTime next = isSecondWar ? monday.AddDays(Cycles.Week) : thursday;

        // Weeks and seasons count from 1, and each week has two seasons.
        int season = (2 * (week - 1)) + (isSecondWar ? 2 : 1);
        int phase = Array.FindIndex(PhaseEnds, hours => now < begin.AddHours(hours));
        if (phase < 0)
        {
            // The war is over, and there is peace until the next one.
            DateTime peaceBegins = begin.AddHours(PhaseEnds[^1]);
            return new WarClock(season, Tov_GuildWarManager.WarState.off, Start: peaceBegins, End: next, SeasonBegins: begin, NextBegins: next);
        }

        DateTime phaseBegins = phase == 0 ? begin : begin.AddHours(PhaseEnds[phase - 1]);

        // The enumeration has the phases in the same order.
        Tov_GuildWarManager.WarState state = Tov_GuildWarManager.WarState.setting + phase;
        DateTime end = begin.AddHours(PhaseEnds[phase]);
        return new WarClock(season, state, Start: phaseBegins, End: end, SeasonBegins: begin, NextBegins: next);
    }

    /// <summary>
    /// The phase for a guild. One that was founded after the ships had set sail is at peace until the next war. If the machine's clock was ahead for a moment, the
    /// guild's war may be over before its time.
    /// </summary>
    public static WarClock Of(Guild guild, Call call)
    {
        var clock = Now(call);
        if (!WarOffice.TakesPart(guild, clock, call))
        {
            return clock with { Phase = Tov_GuildWarManager.WarState.off, Start = clock.WarBegins, End = clock.NextBegins };
        }

        bool isOverEarly = call.Now < clock.WarEnds && WarOffice.HasFought(guild, clock, call);
        return isOverEarly ? clock with { Phase = Tov_GuildWarManager.WarState.result, End = clock.SeasonBegins.AddHours(PhaseEnds[^1]) } : clock;
    }
}
