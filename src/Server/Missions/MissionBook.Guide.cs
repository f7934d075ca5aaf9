namespace Hollin.TovRPG.Server;

// The missions that lead a newcomer through the game, one after the other.
internal sealed partial class MissionBook
{
    /// <summary>The number of the present guide mission, counted from 1. Once all are done, it is one above the last.</summary>
    public int guide = 1;

    /// <summary>How often the player has done what the current one asks for, if it counts something.</summary>
    public int guideCount;

    /// <summary>What the player did before a guide mission asked for it. It counts as soon as one does.</summary>
    public Dictionary<MissionEvent, int> ahead = [];

    /// <summary>How far the current one is.</summary>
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

    /// <summary>Pays the current one.</summary>
    /// <returns>The next one, or -1 when there is none.</returns>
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

        call.Get<Mailbox>().Send("letter_guide", (Tov_Property)mission.type, mission.rewardCount, call);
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

    /// <summary>The current one as clients read it. After the last one it is that again, paid.</summary>
    private Tov_NetMissionList.UserMissionData GuideRow(Call call) => GuideMission(guide, call) == null
        ? new() { idx = guide - 1, reward = 1 }
        : new() { idx = guide, count = GuideProgress(call) };
}
