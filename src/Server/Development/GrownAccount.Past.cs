namespace Hollin.TovRPG.Server;

/// <summary>What an account has done in its days, by which its missions and its collections are as far as a player's.</summary>
internal sealed partial record GrownAccount
{
    /// <summary>The newest entries in each collection, whose rewards still wait.</summary>
    private const int UnpaidEntries = 3;

    /// <summary>
    /// How often players do things in a month. The floors of towers are known. For a mission that counts anything else, the account has done nothing.
    /// </summary>
    private static readonly Dictionary<MissionEvent, int> DeedsInMonth = new()
    {
        [MissionEvent.HeroBeaten] = 900,
        [MissionEvent.BossBeaten] = 400,
        [MissionEvent.StageWon] = 600,
        [MissionEvent.ArenaWon] = 100,
        [MissionEvent.DungeonWon] = 80,
        [MissionEvent.HeroDrawn] = 90,
        [MissionEvent.HeroRetired] = 60,
        [MissionEvent.EquipmentGot] = 100,
        [MissionEvent.HeroLevelGained] = 900,
        [MissionEvent.HeroPromoted] = 25,
        [MissionEvent.HeroOverpowered] = 4,
        [MissionEvent.ExpeditionHome] = 80,
        [MissionEvent.EquipmentRaised] = 100,
        [MissionEvent.HeroCombined] = 15,
        [MissionEvent.EquipmentCombined] = 15,
    };

    private void GrowPast(Call call)
    {
        MissionBook missions = call.Get<MissionBook>();
        foreach (MissionData.Param mission in call.Data.GetMissions(MissionSheet.Continuing))
        {
            bool countsFloors = mission.counted is >= MissionEvent.TowerFloor and <= MissionEvent.DarkTowerFloor;
            int done = countsFloors
                ? call.Get<TowerBook>().floors[mission.counted - MissionEvent.TowerFloor]
                : DeedsInMonth.GetValueOrDefault(mission.counted) * Days / 30;
            missions.counts[mission.id] = done;
            while (call.Data.GetMissionDataId(MissionSheet.Continuing, mission.id, missions.levels.GetValueOrDefault(mission.id)) is { } step && step.count <= done)
            {
                missions.levels[mission.id] = missions.levels.GetValueOrDefault(mission.id) + 1;
            }
        }

        // The reward of the last guide mission that asked for stages still waits.
        int won = call.Get<CampaignBook>().Won;
        MissionData.Param? reached = call.Data.GetMissions(MissionSheet.Guide).LastOrDefault(mission => mission.goal == GuideGoal.StagesWon && mission.count <= won);
        missions.guide = missions.newestGuide = reached?.id ?? 1;

        HeroBook heroes = call.Get<HeroBook>();
        EquipBook pieces = call.Get<EquipBook>();
        heroes.paid = [.. heroes.met.SkipLast(UnpaidEntries)];
        pieces.paid = [.. pieces.met.SkipLast(UnpaidEntries)];
    }
}
