namespace Hollin.TovRPG.Server;

// The missions that lead a newcomer through the game, one after the other.
internal sealed partial class MissionBook
{
    /// <summary>The number of the present guide mission, counted from 1. Once all are done, it is one above the last.</summary>
    public int guide = 1;

    /// <summary>How often the player has done what the present guide mission asks for, if it counts something.</summary>
    public int guideCount;

    /// <summary>How often the player has done things for which no guide mission has asked yet. They count as soon as one does.</summary>
    public Dictionary<MissionEvent, int> ahead = [];

    /// <summary>How far the player is with the present guide mission.</summary>
    public int GuideProgress(Call call)
    {
        if (GuideMission(guide, call) is not { } mission)
        {
            return guideCount;
        }

        int reached = mission.goal switch
        {
            GuideGoal.StagesWon => call.Get<CampaignBook>().Won,
            GuideGoal.HeroLevel => call.Get<HeroBook>().list.Select(static hero => hero.level + 1).DefaultIfEmpty().Max(),
            GuideGoal.AirshipLevel => call.Get<Airship>().lanterns.Max(),
            _ => guideCount,
        };
        return Math.Min(mission.count, reached);
    }

    /// <summary>Pays the present guide mission, and begins the next one. The request is refused if it isn't done.</summary>
    /// <returns>The next mission, or -1 after the last one.</returns>
    public int ClaimGuide(int id, Call call)
    {
        if (id != guide)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, $"the guide is at {guide}");
        }

        if (GuideMission(guide, call) is not { } mission || GuideProgress(call) < mission.count)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"guide mission {id} is not done");
        }

        call.Get<Mailbox>().Send("letter_guide", item: (Tov_Property)mission.type, mission.rewardCount, call);
        guide++;
        guideCount = 0;
        if (GuideMission(guide, call) is not { } next)
        {
            return -1;
        }

        if (next.goal == GuideGoal.Count && ahead.Remove(next.counted, out int done))
        {
            CountForGuide(next.counted, done, call);
        }

        return guide;
    }

    private static MissionData.Param? GuideMission(int id, Call call) => call.Data.GetMissionDataId(MissionSheet.Guide, id);

    /// <summary>Counts something for the present guide mission. What it doesn't need is kept for later ones.</summary>
    private void CountForGuide(MissionEvent missionEvent, int times, Call call)
    {
        int wanted = GuideMission(guide, call) is { goal: GuideGoal.Count } mission && mission.counted == missionEvent
            ? Math.Min(times, mission.count - guideCount)
            : 0;
        guideCount += wanted;
        if (times > wanted)
        {
            ahead[missionEvent] = ahead.GetValueOrDefault(missionEvent) + times - wanted;
        }
    }

    /// <summary>The present guide mission as clients read it. Once all are done, it is the last one, marked as paid.</summary>
    private Tov_NetMissionList.UserMissionData GuideRow(Call call) => GuideMission(guide, call) == null
        ? new() { idx = guide - 1, reward = 1 }
        : new() { idx = guide, count = GuideProgress(call) };
}
