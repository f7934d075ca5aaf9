namespace Hollin.TovRPG;

/// <summary>
/// The names of the templates of menus and side panels in package "menuui". The main UI makes the heroes' menu at the start, and each other when it is first
/// needed. The lobby, the options and the profile are part of its own template, "MenuUI".
/// </summary>
public static class MenuTemplates
{
    private static readonly Dictionary<Tov_MenuType, string> Names = new()
    {
        [Tov_MenuType.World] = "WorldUI",
        [Tov_MenuType.ScenarioMap] = "map",
        [Tov_MenuType.Hero] = "general",
        [Tov_MenuType.Shop] = "Shop",
        [Tov_MenuType.Guild] = "Guild",
        [Tov_MenuType.Equipment] = "Equip",
        [Tov_MenuType.Pvp] = "PVP",
        [Tov_MenuType.WeekDungeon] = "WeekDungeon",

        // The towers. Packages know the template by this name only.
        [Tov_MenuType.Top] = "VudOdide",
        [Tov_MenuType.GuildShop] = "GuildShop",
        [Tov_MenuType.GuildWar] = "WarMatch",
        [Tov_MenuType.HeroCollection] = "CollectionHeroBook",
        [Tov_MenuType.EquipCollection] = "CollectionEquipBook",
        [Tov_MenuType.Exploration] = "Exploration",
    };

    private static readonly Dictionary<SidePanelType, string> PanelNames = new()
    {
        [SidePanelType.Mailbox] = "MailBox",
        [SidePanelType.Friends] = "Friend",
        [SidePanelType.Missions] = "Mission",
    };

    public static string Of(SidePanelType type) => PanelNames[type];

    public static string? Of(Tov_MenuType type) => Names.GetValueOrDefault(type);
}
