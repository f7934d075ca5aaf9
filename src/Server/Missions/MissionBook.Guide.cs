namespace Hollin.TovRPG.Server;

// The missions that lead a newcomer through the game, one after the other.
internal sealed partial class MissionBook
{
    /// <summary>What the missions ask for that count deeds.</summary>
    private static readonly Dictionary<int, Deed> GuideDeeds = new (Deed Deed, int[] Missions)[]
    {
        (Deed.SkillCast, [2]),
        (Deed.HeroDrawn, [4, 22, 35, 53]),
        (Deed.ExpeditionSent, [6, 18, 51]),
        (Deed.HeroRetired, [8, 23, 39, 57]),
        (Deed.HeroLevelGained, [9, 21, 29, 37, 59]),
        (Deed.HeroPromoted, [10, 24, 40, 60]),
        (Deed.DungeonFought, [11, 32, 55]),
        (Deed.ItemBought, [14, 41, 65]),
        (Deed.EquipmentMade, [15, 27, 43, 58]),
        (Deed.ArenaFought, [19, 45, 67]),
        (Deed.TowerFought, [25, 46, 68]),
        (Deed.ArenaWon, [30, 52]),
        (Deed.EquipmentRaised, [34, 54]),
        (Deed.HeroCombined, [36, 64]),
        (Deed.EquipmentCombined, [47, 70]),
        (Deed.HeroOverpowered, [48, 69]),
    }.SelectMany(static row => row.Missions.Select(mission => (mission, row.Deed))).ToDictionary();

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

    private static MissionData.Param? GuideMission(int id, Call call) => call.Data.GetMissionDataId(Continuing, id);

    private void CountForGuide(Deed deed, int times, Call call)
    {
        if (GuideDeeds.TryGetValue(guide, out Deed wanted) && wanted == deed && GuideMission(guide, call) is { } mission)
        {
            guideCount = Math.Min(guideCount + times, mission.count);
        }
    }

    private Tov_NetMissionList.UserMissionData GuideRow(Call call) => GuideMission(guide, call) == null
        ? new() { idx = guide - 1, reward = 1 }
        : new() { idx = guide, count = GuideProgress(call) };
}
