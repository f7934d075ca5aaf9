namespace Hollin.TovRPG.Server;

/// <summary>What players do that missions count.</summary>
internal enum MissionEvent
{
    StageWon,
    HeroBeaten,
    BossBeaten,
    SkillCast,

    HeroDrawn,
    TopHeroGot,
    HeroLevelGained,
    HeroPromoted,
    HeroOverpowered,
    HeroCombined,
    HeroRetired,

    EquipmentGot,
    EquipmentMade,
    EquipmentRaised,
    EquipmentCombined,
    TopEquipmentGot,

    HeartSent,
    ItemBought,
    ExpeditionSent,
    ExpeditionHome,
    DungeonFought,
    DungeonWon,
    ArenaFought,
    ArenaWon,
    TowerFought,
    TowerFloor,
    FireTowerFloor,
    LightTowerFloor,
    WaterTowerFloor,
    DarkTowerFloor,
    RaidFought,
}

internal static class MissionEvents
{
    /// <summary>To be called by whatever a player does, once it is done.</summary>
    public static void Count(this Call call, MissionEvent missionEvent, int times = 1) => call.Get<MissionBook>().Count(missionEvent, times, call);
}
