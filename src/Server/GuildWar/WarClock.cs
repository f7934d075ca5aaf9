namespace Hollin.TovRPG.Server;

/// <summary>When wars are: two a week for all guilds, from Monday and from Thursday on, each in four phases.</summary>
internal readonly record struct WarClock(int Season, Tov_GuildWarManager.WarState Phase, DateTime Start, DateTime End, DateTime SeasonBegins)
{
    /// <summary>Hours after which a war's phases are over.</summary>
    private static readonly int[] PhaseEnds = [12, 14, 38, 48];

    /// <summary>When this season's ships set sail.</summary>
    public DateTime WarBegins => SeasonBegins.AddHours(PhaseEnds[1]);

    public DateTime WarEnds => SeasonBegins.AddHours(PhaseEnds[2]);

    public static WarClock Now(Call call)
    {
        int week = Cycles.Number(Cycles.Week, call.Today);
        DateTime monday = Cycles.Begin(Cycles.Week, week);
        int war = call.Today >= monday.AddDays(WarCalendar.Days[1]) ? 1 : 0;
        DateTime begin = monday.AddDays(WarCalendar.Days[war]);
        int season = (2 * week) + war - 1;
        DateTime now = call.Today + call.Now.TimeOfDay;
        int phase = Array.FindIndex(PhaseEnds, hours => now < begin.AddHours(hours));
        return phase < 0
            ? new WarClock(season, Tov_GuildWarManager.WarState.off, begin.AddHours(PhaseEnds[^1]), war == 0 ? monday.AddDays(WarCalendar.Days[1]) : monday.AddDays(Cycles.Week), begin)
            : new WarClock(season, (Tov_GuildWarManager.WarState)(phase + 1), phase == 0 ? begin : begin.AddHours(PhaseEnds[phase - 1]), begin.AddHours(PhaseEnds[phase]), begin);
    }
}
