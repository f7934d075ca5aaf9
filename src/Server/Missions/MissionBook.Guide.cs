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
