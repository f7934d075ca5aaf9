namespace Hollin.TovRPG.Server;

/// <summary>The missions of one day or one week.</summary>
internal sealed class MissionPeriod
{
    /// <summary>The day, or the Monday of the week.</summary>
    public DateTime begun;

    /// <summary>The count of each mission, by its id.</summary>
    public Dictionary<int, int> counts = [];

    /// <summary>The ids of missions whose reward was taken.</summary>
    public List<int> taken = [];
}

/// <summary>
/// How far the player is with every mission. The server counts what it sees itself. Only the heroes and bosses beaten in a battle and the skills cast by
/// hand come from the client, up to a limit. A client's other reports of progress just ask for the present count.
/// </summary>
[Stored("missions")]
internal sealed partial class MissionBook : IPlayerState
{
    // The lists as clients number them, from 1.
    public const int DailyList = 1;
    public const int WeeklyList = 2;
    public const int ContinuingList = 3;

    public MissionPeriod daily = new();

    public MissionPeriod weekly = new();

    /// <summary>The counts of the continuing missions, by id.</summary>
    public Dictionary<int, int> counts = [];

    /// <summary>How many levels of each continuing mission were paid, by id.</summary>
    public Dictionary<int, int> levels = [];

    public static DateTime EndOfDay(Call call) => call.Today.AddDays(1);

    public static DateTime EndOfWeek(Call call) => Monday(call).AddDays(Cycles.Week);

    public static bool Exists(int list, int id, Call call) =>
        list is >= DailyList and <= ContinuingList && call.Data.GetMissionDataId(Sheet(list), id) != null;

    /// <summary>
    /// The player's missions. On a new day and in a new week they begin anew, and what was earned before but not collected comes by mail.
    /// </summary>
    public static MissionBook UpToDate(Call call)
    {
        MissionBook missions = call.Get<MissionBook>();
        if (missions.daily.begun != call.Today)
        {
            MissionPeriod past = missions.daily;
            missions.daily = new MissionPeriod { begun = call.Today };
            PostRewards(DailyList, past, call);
        }

        if (missions.weekly.begun != Monday(call))
        {
            MissionPeriod past = missions.weekly;
            missions.weekly = new MissionPeriod { begun = Monday(call) };
            PostRewards(WeeklyList, past, call);
        }

        return missions;
    }

    /// <summary>Counts something that the player has done, for every mission that asks for it.</summary>
    public void Count(MissionEvent missionEvent, int times, Call call)
    {
        foreach ((int list, Dictionary<int, int> progress) in new[] { (DailyList, daily.counts), (WeeklyList, weekly.counts), (ContinuingList, counts) })
        {
            foreach (MissionData.Param mission in call.Data.GetMissions(Sheet(list)).Where(mission => mission.counted == missionEvent))
            {
                progress[mission.id] = progress.GetValueOrDefault(mission.id) + times;
            }
        }

        CountForGuide(missionEvent, times, call);
    }

    /// <summary>
    /// How often something happened in a battle, by the client's report. The report names missions and not events, so this takes the count of the continuing
    /// mission that asks for the event.
    /// </summary>
    public static int Reported(Mission[] reported, MissionEvent missionEvent, Call call)
    {
        bool IsOf(Mission row) => row.type == ContinuingList && call.Data.GetMissionDataId(Sheet(ContinuingList), row.idx)?.counted == missionEvent;
        return Array.Find(reported, IsOf)?.cnt ?? 0;
    }

    /// <summary>How far the player is with a mission.</summary>
    public int Progress(int list, int id, Call call)
    {
        if (list == ContinuingList)
        {
            return counts.GetValueOrDefault(id);
        }

        return call.Data.GetMissionDataId(Sheet(list), id)?.counted == MissionEvent.OthersFinished
            ? Others(list, call).Count(other => IsDone(list, other, call))
            : PeriodOf(list).counts.GetValueOrDefault(id);
    }

    /// <summary>All missions of a list as clients read them.</summary>
    public Tov_NetMissionList.UserMissionData[] Rows(int list, Call call) =>
    [
        .. call.Data.GetMissions(Sheet(list)).Select(mission => new Tov_NetMissionList.UserMissionData
        {
            idx = mission.id,
            level = list == ContinuingList ? levels.GetValueOrDefault(mission.id) : 0,
            count = Progress(list, mission.id, call),
            reward = list != ContinuingList && PeriodOf(list).taken.Contains(mission.id) ? 1 : 0,
        }),
    ];

    /// <summary>The player's present counts of the missions that a battle's report names, for the answer to it.</summary>
    public Mission[] CountsOf(IEnumerable<Mission> reported, Call call) =>
    [
        .. reported.Select(static row => (row.type, row.idx)).Distinct()
            .Where(row => Exists(row.type, row.idx, call))
            .Select(row => new Mission { type = row.type, idx = row.idx, cnt = Progress(row.type, row.idx, call) }),
    ];

    /// <summary>Pays a mission that is done. The request is refused if it isn't, or if it was paid before.</summary>
    /// <param name="list">Its list.</param>
    /// <param name="id">The mission.</param>
    /// <param name="level">The level of a continuing mission that the client asks for.</param>
    public void Claim(int list, int id, int level, Call call)
    {
        bool isKnownList = list is >= DailyList and <= ContinuingList;
        bool isNextLevel = list != ContinuingList || level == levels.GetValueOrDefault(id);
        if (!isKnownList || !isNextLevel)
        {
            throw new Refusal(Tov_NetErrorCode.MISSION_ALREADY_REWARD, $"mission {list}/{id} has nothing to claim at level {level}");
        }

        // A continuing mission has a row for each of its levels.
        MissionData.Param? mission = list == ContinuingList
            ? call.Data.GetMissionDataId(Sheet(list), id, level)
            : call.Data.GetMissionDataId(Sheet(list), id);
        if (mission == null || Progress(list, id, call) < mission.count)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"mission {list}/{id} is not done");
        }

        if (list == ContinuingList)
        {
            levels[id] = level + 1;
        }
        else if (PeriodOf(list).taken.Contains(id))
        {
            throw new Refusal(Tov_NetErrorCode.MISSION_FINISHED, $"mission {list}/{id} was paid");
        }
        else
        {
            PeriodOf(list).taken.Add(id);
        }

        call.Get<Mailbox>().Send("letter_mission", item: (Tov_Property)mission.type, mission.rewardCount, call);
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        answer.UserMissionDaily = Rows(DailyList, call);
        answer.UserMissionWeekly = Rows(WeeklyList, call);
        answer.UserMissionGuideContinue = GuideRow(call);
    }

    /// <summary>The sheet of a list in the tables, which count from 0.</summary>
    private static int Sheet(int list) => list - 1;

    private static DateTime Monday(Call call) => Cycles.FirstDay(Cycles.Week, Cycles.Number(Cycles.Week, call.Today));

    /// <summary>All missions of a list except the one that counts the others.</summary>
    private static IEnumerable<MissionData.Param> Others(int list, Call call) =>
        call.Data.GetMissions(Sheet(list)).Where(static mission => mission.counted != MissionEvent.OthersFinished);

    private bool IsDone(int list, MissionData.Param mission, Call call) => Progress(list, mission.id, call) >= mission.count;

    private MissionPeriod PeriodOf(int list) => list == DailyList ? daily : weekly;

    /// <summary>Sends the rewards that the player has earned in a past day or week but hasn't collected.</summary>
    private static void PostRewards(int list, MissionPeriod past, Call call)
    {
        int others = Others(list, call).Count(mission => past.counts.GetValueOrDefault(mission.id) >= mission.count);
        foreach (MissionData.Param mission in call.Data.GetMissions(Sheet(list)).Where(mission => !past.taken.Contains(mission.id)))
        {
            int done = mission.counted == MissionEvent.OthersFinished ? others : past.counts.GetValueOrDefault(mission.id);
            if (done >= mission.count)
            {
                // Even a request that only reads must store the letter together with the new day. Otherwise it could be lost, or come twice.
                call.MustStore();
                call.Get<Mailbox>().Send("letter_mission_late", item: (Tov_Property)mission.type, mission.rewardCount, call);
            }
        }
    }
}
