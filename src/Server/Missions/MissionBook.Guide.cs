namespace Hollin.TovRPG.Server;

// The missions that lead a newcomer through the game, one after the other.
internal sealed partial class MissionBook
{
    /// <summary>What the missions ask for that count events.</summary>
    private static readonly Dictionary<int, MissionEvent> GuideDeeds = new (MissionEvent MissionEvent, int[] Missions)[]
    {
        (MissionEvent.SkillCast, [2]),
        (MissionEvent.HeroDrawn, [4, 22, 35, 53]),
        (MissionEvent.ExpeditionSent, [6, 18, 51]),
        (MissionEvent.HeroRetired, [8, 23, 39, 57]),
        (MissionEvent.HeroLevelGained, [9, 21, 29, 37, 59]),
        (MissionEvent.HeroPromoted, [10, 24, 40, 60]),
        (MissionEvent.DungeonFought, [11, 32, 55]),
        (MissionEvent.ItemBought, [14, 41, 65]),
        (MissionEvent.EquipmentMade, [15, 27, 43, 58]),
        (MissionEvent.ArenaFought, [19, 45, 67]),
        (MissionEvent.TowerFought, [25, 46, 68]),
        (MissionEvent.ArenaWon, [30, 52]),
        (MissionEvent.EquipmentRaised, [34, 54]),
        (MissionEvent.HeroCombined, [36, 64]),
        (MissionEvent.EquipmentCombined, [47, 70]),
        (MissionEvent.HeroOverpowered, [48, 69]),
    }.SelectMany(static row => row.Missions.Select(mission => (mission, row.MissionEvent))).ToDictionary();

    /// <summary>The others are done as soon as something is reached, even if that was long ago: stages won, the best hero's level, the brightest lantern.</summary>
    private static readonly Dictionary<int, int> StagesWanted = new()
    {
        [1] = 2,
        [3] = 5,
        [7] = 11,
        [12] = 18,
        [17] = 24,
        [20] = 30,
        [26] = 37,
        [31] = 42,
        [38] = 47,
        [44] = 52,
        [50] = 57,
        [56] = 62,
        [63] = 67,
    };

    private static readonly Dictionary<int, int> HeroLevelsWanted = new() { [5] = 10, [16] = 30, [33] = 50, [49] = 60, [61] = 80, [66] = 100 };

    private static readonly Dictionary<int, int> LanternsWanted = new() { [13] = 3, [28] = 5, [42] = 7, [62] = 10 };

    /// <summary>The current one, from 1. Once all are done it is the one after the last.</summary>
    public int guide = 1;

    public int guideCount;

    public int GuideProgress(Call call) =>
        StagesWanted.TryGetValue(guide, out int stage) ? Reached(call.Get<CampaignBook>().Won, stage)
        : HeroLevelsWanted.TryGetValue(guide, out int level) ? Reached(call.Get<HeroBook>().list.Select(static hero => hero.level + 1).DefaultIfEmpty().Max(), level)
        : LanternsWanted.TryGetValue(guide, out int lantern) ? Reached(call.Get<Airship>().lanterns.Max(), lantern)
        : guideCount;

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

    private void CountForGuide(MissionEvent missionEvent, int times, Call call)
    {
        if (GuideDeeds.TryGetValue(guide, out MissionEvent wanted) && wanted == missionEvent && GuideMission(guide, call) is { } mission)
        {
            guideCount = Math.Min(guideCount + times, mission.count);
        }
    }

    private Tov_NetMissionList.UserMissionData GuideRow(Call call) => GuideMission(guide, call) == null
        ? new() { idx = guide - 1, reward = 1 }
        : new() { idx = guide, count = GuideProgress(call) };
}
