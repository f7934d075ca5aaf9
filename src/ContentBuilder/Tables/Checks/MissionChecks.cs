using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of missions, festivals and calendars.</summary>
internal sealed class MissionChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    private const int MissionLevels = 10;
    private const int FestivalSteps = 20;

    /// <summary>How many daily, weekly, continuing and guide missions there are. Features report to them by number.</summary>
    private static readonly int[] MissionCounts = [8, 8, 23, 70];

    protected override void Check()
    {
        Missions();
        Newcomers();
        Festival();
        Calendars();
    }

    private void Missions()
    {
        List<MissionData.Sheet> kinds = Tables.Get<MissionData>().sheets;
        bool hasAllKinds = kinds.Count == MissionCounts.Length;
        MustHave<MissionData>(hasAllKinds, "has four sheets");
        if (!hasAllKinds)
        {
            return;
        }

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
    }

    /// <summary>Checks the steps for which newcomers collect stars.</summary>
    private void Newcomers()
    {
        int stars = 0;
        foreach (NewbieMissionData.Param step in Tables.Get<NewbieMissionData>().Rows())
        {
            Must(step.start >= stars && step.count > step.start, step, "each step begins where the one before ends, or later");
            stars = step.count;
        }
    }

    private void Festival()
    {
        List<EventMissionData.Param> steps = Tables.Get<EventMissionData>().Rows();
        CountsUp(steps, static step => step.level, from: 1);
        MustHave<EventMissionData>(steps.Count == FestivalSteps, "has twenty steps");
    }

    private void Calendars()
    {
        List<AttendanceData.Sheet> calendars = Tables.Get<AttendanceData>().sheets;
        MustHave<AttendanceData>(calendars.Count == 2, "has a month and a week");
        calendars.ForEach(calendar => CountsUp(calendar.list, static day => day.day, from: 1));
    }
}
