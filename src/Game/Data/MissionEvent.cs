namespace Hollin.TovRPG;

/// <summary>What players do that missions count. Each counts the moment at which it was done.</summary>
public enum MissionEvent
{
    None,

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

    /// <summary>An upgrade was tried. <see cref="EquipmentImproved"/> counts those that succeeded.</summary>
    EquipmentRaised,
    EquipmentCombined,
    TopEquipmentGot,

    AirshipRaised,
    HeartSent,
    ItemBought,
    ExpeditionSent,
    ExpeditionHome,
    DungeonFought,
    DungeonWon,
    ArenaFought,
    ArenaWon,
    TowerFought,

    /// <summary>
    /// A floor of the first tower, which admits everybody. The element towers follow in their order, so that a tower's number can be added to this.
    /// </summary>
    TowerFloor,
    FireTowerFloor,
    LightTowerFloor,
    WaterTowerFloor,
    DarkTowerFloor,
    RaidFought,

    /// <summary>An upgrade succeeded.</summary>
    EquipmentImproved,

    /// <summary>The last mission of a day or a week counts how many of the others are finished.</summary>
    OthersFinished,
}
