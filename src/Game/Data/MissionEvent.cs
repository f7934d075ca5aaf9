namespace Hollin.TovRPG;

/// <summary>What players do that missions count.</summary>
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

    /// <summary>An upgrade was tried, whether it has succeeded or not.</summary>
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

    /// <summary>A floor was won in the tower that admits everybody. The floors of the element towers follow in the towers' order.</summary>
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
