namespace Hollin.TovRPG;

/// <summary>The full-screen menus. Scene changes hand them over as numbers. The game has no menus for Formation, Power and Raid.</summary>
public enum Tov_MenuType
{
    None = 0,
    Lobby = 1,
    World = 2,
    Formation = 3,
    ScenarioMap = 4,
    Hero = 5,
    Shop = 6,
    Guild = 7,
    Equipment = 8,
    Pvp = 9,
    WeekDungeon = 10,
    Power = 11,

    /// <summary>The towers.</summary>
    Top = 12,
    GuildShop = 13,
    GuildWar = 14,
    HeroCollection = 15,
    EquipCollection = 16,
    Exploration = 17,
    Raid = 18,
}
