using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of missions and calendars.</summary>
internal sealed class MissionChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    private const int MissionLevels = 10;
    private const int EventSteps = 20;

    /// <summary>How many daily, weekly, continuing and guide missions there are. Features report to them by number.</summary>
    private static readonly int[] MissionCounts = [8, 8, 23, 70];

    protected override void Check()
    {
        List<MissionData.Sheet> kinds = Tables.Get<MissionData>().sheets;
        MustHave<MissionData>(kinds.Count == MissionCounts.Length, "has four sheets");
        for (int kind = 0; kind < kinds.Count; kind++)
        {
            List<MissionData.Param> first = [.. kinds[kind].list.Where(static mission => mission.level == 0)];
            CountsUp(first, static mission => mission.id, from: 1);
            MustHave<MissionData>(first.Count == MissionCounts[kind], $"has {MissionCounts[kind]} missions in {kinds[kind].name}");
        }

        foreach (IGrouping<int, MissionData.Param> levels in kinds[MissionSheet.Continuing].list.GroupBy(static mission => mission.id))
        {
            CountsUp([.. levels], static mission => mission.level, from: 0);
            Must(levels.Count() == MissionLevels, levels.First(), "a continuing mission has ten levels");
        }

        int stars = 0;
        foreach (NewbieMissionData.Param step in Tables.Get<NewbieMissionData>().Rows(0))
        {
            Must(step.start >= stars && step.count > step.start, step, "steps follow each other");
            stars = step.count;
        }

        List<EventMissionData.Param> steps = Tables.Get<EventMissionData>().Rows(0);
        CountsUp(steps, static step => step.level, from: 1);
        MustHave<EventMissionData>(steps.Count == EventSteps, "has twenty steps");

        List<AttendanceData.Sheet> calendars = Tables.Get<AttendanceData>().sheets;
        MustHave<AttendanceData>(calendars.Count == 2, "has a month and a week");
        calendars.ForEach(calendar => CountsUp(calendar.list, static day => day.day, from: 1));
    }
}
