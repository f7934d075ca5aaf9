namespace Hollin.TovRPG;

/// <summary>The deeds that missions count. Tables and saves call them by these names.</summary>
public enum MissionEvent
{
    None,

    StageWon,

    /// <summary>A hero fell in a battle. The player's own heroes count too.</summary>
    HeroBeaten,
    BossBeaten,

    /// <summary>The player cast a skill by hand. Only guide missions can ask for this, since the client counts skills just for them.</summary>
    SkillCast,

    /// <summary>The player drew a hero or found one in a box.</summary>
    HeroDrawn,

    /// <summary>The player got a hero of the best rarity, in whatever way. <see cref="TopEquipmentGot"/> is the same for a piece of equipment.</summary>
    TopHeroGot,
    HeroLevelGained,
    HeroPromoted,

    /// <summary>A hero took a step of overpower.</summary>
    HeroOverpowered,
    HeroCombined,
    HeroRetired,

    /// <summary>The player drew a piece of equipment, made it or found it in a box. A combined piece isn't a new one.</summary>
    EquipmentGot,
    EquipmentMade,

    /// <summary>An upgrade was tried. <see cref="EquipmentImproved"/> counts those that succeeded.</summary>
    EquipmentRaised,

    EquipmentCombined,
    TopEquipmentGot,

    AirshipRaised,
    HeartSent,

    /// <summary>The player bought something in the shop's item tab.</summary>
    ItemBought,
    ExpeditionSent,
    ExpeditionHome,
    DungeonFought,
    DungeonWon,
    ArenaFought,
    ArenaWon,

    /// <summary>The player fought in the first tower. Fights in the element towers don't count.</summary>
    TowerFought,

    /// <summary>
    /// A floor of the first tower was won. That tower admits everybody. The element towers follow in their order, so that a tower's number can be added
    /// to this.
    /// </summary>
    TowerFloor,
    FireTowerFloor,
    LightTowerFloor,
    WaterTowerFloor,
    DarkTowerFloor,
    RaidFought,

    /// <summary>An upgrade of equipment succeeded.</summary>
    EquipmentImproved,

    /// <summary>The player finished another mission of the same day or week. The last mission of the day and that of the week count these.</summary>
    OthersFinished,
}
