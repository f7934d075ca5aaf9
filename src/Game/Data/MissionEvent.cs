namespace Hollin.TovRPG;

/// <summary>What players do that missions count.</summary>
public enum MissionEvent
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

    /// <summary>An upgrade was tried.</summary>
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

    /// <summary>An upgrade succeeded.</summary>
    EquipmentImproved,
}
