namespace Hollin.TovRPG.Server;

// The missions that lead a newcomer through the game, one after the other.
internal sealed partial class MissionBook
{
    /// <summary>The current one, from 1. Once all are done it is the one after the last.</summary>
    public int guide = 1;

    public int guideCount;

    public int GuideProgress(Call call) => GuideMission(guide, call) switch
    {
        { goal: GuideGoal.StagesWon } mission => Reached(call.Get<CampaignBook>().Won, mission.target),
        { goal: GuideGoal.HeroLevel } mission => Reached(call.Get<HeroBook>().list.Select(static hero => hero.level + 1).DefaultIfEmpty().Max(), mission.target),
        { goal: GuideGoal.AirshipLevel } mission => Reached(call.Get<Airship>().lanterns.Max(), mission.target),
        _ => guideCount,
    };

    /// <summary>Pays the current one; gives the next, or -1 when there is none.</summary>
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
        return GuideMission(guide, call) == null ? -1 : guide;
    }

    private static int Reached(int now, int wanted) => now >= wanted ? 1 : 0;

    private static MissionData.Param? GuideMission(int id, Call call) => call.Data.GetMissionDataId(Tov_MissionData.Guide, id);

    private void CountForGuide(MissionEvent missionEvent, int times, Call call)
    {
        if (GuideMission(guide, call) is { goal: GuideGoal.Count } mission && mission.counted == missionEvent)
        {
            guideCount = Math.Min(guideCount + times, mission.count);
        }
    }

    private Tov_NetMissionList.UserMissionData GuideRow(Call call) => GuideMission(guide, call) == null
        ? new() { idx = guide - 1, reward = 1 }
        : new() { idx = guide, count = GuideProgress(call) };
}
