namespace Hollin.TovRPG.Server;

/// <summary>When wars are: two a week for all guilds, from Monday and from Thursday on, each in four phases.</summary>
/// <param name="Season">Counts the wars.</param>
/// <param name="Start">Of the phase.</param>
/// <param name="End">Of the phase.</param>
internal readonly record struct WarClock(
    int Season, Tov_GuildWarManager.WarState Phase, DateTime Start, DateTime End, DateTime SeasonBegins, DateTime NextBegins)
{
    /// <summary>Hours after which a war's phases are over.</summary>
    private static readonly int[] PhaseEnds = [12, 14, 38, 48];

    /// <summary>When this season's ships set sail.</summary>
    public DateTime WarBegins => SeasonBegins.AddHours(PhaseEnds[1]);

    public DateTime WarEnds => SeasonBegins.AddHours(PhaseEnds[2]);

    public static WarClock Now(Call call) => At(call.Today + call.Now.TimeOfDay);

    public static WarClock At(DateTime now)
    {
        int week = Cycles.Number(Cycles.Week, now.Date);
        DateTime monday = Cycles.Begin(Cycles.Week, week);
        int war = now.Date >= monday.AddDays(WarCalendar.Days[1]) ? 1 : 0;
        DateTime begin = monday.AddDays(WarCalendar.Days[war]);
        DateTime next = war == 0 ? monday.AddDays(WarCalendar.Days[1]) : monday.AddDays(Cycles.Week);
        int season = (2 * week) + war - 1;
        int phase = Array.FindIndex(PhaseEnds, hours => now < begin.AddHours(hours));
        if (phase < 0)
        {
            // The war is over, and there is peace until the next one.
            return new WarClock(season, Tov_GuildWarManager.WarState.off, begin.AddHours(PhaseEnds[^1]), next, begin, next);
        }

        DateTime phaseBegins = phase == 0 ? begin : begin.AddHours(PhaseEnds[phase - 1]);
        return new WarClock(season, (Tov_GuildWarManager.WarState)(phase + 1), phaseBegins, begin.AddHours(PhaseEnds[phase]), begin, next);
    }

    /// <summary>The clock as a guild sees it. One that has missed this season's start is at peace until the next.</summary>
    public static WarClock Of(Guild guild, Call call)
    {
        var clock = Now(call);
        return WarOffice.TakesPart(guild, clock, call)
            ? clock
            : clock with { Phase = Tov_GuildWarManager.WarState.off, Start = clock.WarBegins, End = clock.NextBegins };
    }
}
