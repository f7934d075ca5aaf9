/*
 * Tests the missions, the star steps of newcomers, the festival and the attendance calendars.
 * Check runs the four groups independently of each other. The missions take the most work: their
 * rows are grouped by id into levels, and the position of a sheet decides how many missions and
 * levels it must have.
 */
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of missions, festivals and calendars.</summary>
internal sealed class MissionChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    private const int MissionLevels = 10;
    private const int FestivalSteps = 20;

    /// <summary>How many daily, weekly, continuing and guide missions there are. Saves know them by number, so none may go.</summary>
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
        // The loop below uses the sheet's position as an index into MissionCounts, so a fifth
        // sheet would run past its end.
        if (!hasAllKinds)
        {
            return;
        }

        for (int kind = 0; kind < kinds.Count; kind++)
        {
            // Rows with the same id become one mission, with its levels in table order. Groups
            // keep the order in which their ids first appear, so the next line can test the ids by
            // the first level of each.
            MissionData.Param[][] missions = [.. kinds[kind].list.GroupBy(static row => row.id, static (_, levels) => levels.ToArray())];
            CountsUp([.. missions.Select(static levels => levels[0])], static mission => mission.id, from: 1);
            MustHave<MissionData>(missions.Length == MissionCounts[kind], $"has {MissionCounts[kind]} missions in {kinds[kind].name}");

            int levelCount = kind == MissionSheet.Continuing ? MissionLevels : 1;
            foreach (MissionData.Param[] levels in missions)
            {
                CountsUp([.. levels], static mission => mission.level, from: 0);
                Must(levels.Length == levelCount, levels[0], "a continuing mission has ten levels, and any other has one");
            }
        }
    }

    /// <summary>Checks the steps for which newcomers collect stars.</summary>
    private void Newcomers()
    {
        int stars = 0;
        foreach (NewbieMissionData.Param step in Tables.Get<NewbieMissionData>().Rows())
        {
            // Here stars still holds the count of the step before. After a step from 0 to 10, the
            // next may start at 10 or 12, but not at 8.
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
