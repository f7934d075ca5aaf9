/*
 * Looks up the template from which Tov_MainUI.LoadMenu makes a menu when it isn't in the menus
 * dictionary yet.
 */
namespace Hollin.TovRPG;

/// <summary>Names of the menus' templates in package "menuui". The lobby stands in the main UI itself.</summary>
public static class MenuTemplates
{
    /// <summary>
    /// The names needn't match the enum, as Hero gives "general", so a menu that is loaded on
    /// demand needs its own entry.
    /// </summary>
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
        [Tov_MenuType.Top] = "VudOdide",
        [Tov_MenuType.GuildShop] = "GuildShop",
        [Tov_MenuType.GuildWar] = "WarMatch",
        [Tov_MenuType.HeroCollection] = "CollectionHeroBook",
        [Tov_MenuType.EquipCollection] = "CollectionEquipBook",
        [Tov_MenuType.Exploration] = "Exploration",
    };

    /// <summary>
    /// Gives null for a type without an entry, such as Lobby; HasMenu then accepts that type only
    /// if it is None or already in menus.
    /// </summary>
    public static string? Of(Tov_MenuType type) => Names.GetValueOrDefault(type);
}
