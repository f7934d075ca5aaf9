/*
 * Holds a fixed table of screen names, grouped by the reason why a player can't open them, and
 * answers whether a given name belongs to it. The table is the one source: the flat list is drawn
 * from it on each use, and the lookup searches that list for the part of a name before its first
 * slash. So "WebView/x" is looked up as "WebView" and found. Names must match exactly, including
 * case.
 */
namespace Playtest;

/// <summary>The screens that are built although nothing opens them for a player. Random players must reach all others, and none of these.</summary>
internal static class DormantScreens
{
    /// <summary>
    /// Each reason holds for all names in its group, so a screen with another cause needs a group
    /// of its own. Entries are bare names without a slash: the lookup cuts its argument at the
    /// first one, so an entry such as "TestUI/tab" could never match. A screen that becomes
    /// reachable must leave this table, or it still counts as dormant.
    /// </summary>
    public static readonly (string Reason, string[] Screens)[] Groups =
    [
        // "Tov_GameUI" means the class itself. The screens of real battles are derived from it, and have names of their own.
        ("Only the developers' scenes and the gallery show these.",
        [
            "CharacterTesterUI", "DropIconsPage", "HeroIconsPage", "InspectorPanel", "PiecesPage", "ScenarioUI", "TestBattle", "TestUI",
            "Tov_GameUI", "Tov_ItemUI", "WidgetsPage",
        ]),
        ("No screen leads to the limit battle, or to the choice between it and the arena.",
        [
            "Popup_PvpModeSelect", "Popup_PvpSeasonInfo_2nd", "Tov_Pvp2FormationPage", "Tov_Pvp2MatchPage", "Tov_Pvp2MenuUI", "Tov_Pvp2MyRecordPage",
            "Tov_Pvp2RangkingPage", "Tov_Pvp2RankRecordPage",
        ]),
        ("A new tier of the arena brings no reward.", ["Popup_PvpGateReward"]),
        ("No button of the arena explains fame, and a new tier is announced without a popup.", ["Popup_FamePointInfo", "Popup_TierDown", "Popup_TierUp"]),
        ("Guilds have no village and no missions.",
        [
            "Tov_HouseInfoPanel", "Tov_MemberNameUI", "guild-house-building", "guild-house-complete", "guild-house-info", "guild-house-now", "guild-house-up",
            "guild-mission-day", "guild-mission-week",
        ]),
        ("The guild's pages have no button for these.",
        [
            "Popup_GuildCreateComplete", "Popup_GuildEmblemSelect", "Popup_GuildInvite", "Popup_GuildRankingInfo", "Popup_GuildRedGemInfo",
            "Popup_GuildSlotOpen", "guild-flag-select",
        ]),
        ("Popup_GuildWarMatch announces the war instead.", ["Popup_GuildWarStart"]),
        ("The tower has no shop, no items and no seasons, and its menu uses other classes for its floors, its rules and its ranking.",
            ["Popup_TopItemDelete", "Popup_TopShopOpen", "Popup_TowerInfo", "Tov_TopFloorUI", "Tov_TopRankingPage", "Tov_TopSeasonEndEffect"]),
        ("The campaign's battle and its result do without these.", ["Popup_GameOver", "Tov_ConditonUI", "Tov_GameOverHeroUI", "Tov_GetItemBoxUI"]),
        ("A hero's page and the combining tab show overpower and the gauge without these.",
            ["Popup_ComposeMaxMileage", "Popup_OverPowerLevelUP", "Popup_OverPowerMax", "Popup_OverpowerGuide"]),
        ("The workshop has no button that sells materials, and its smith gains no levels.",
            ["Popup_BlacksmithLevelupReward", "Popup_MaterialSell", "Popup_MaterialSellResult"]),
        ("No special attendance is running, so the lobby has no button for its cards.",
            ["Evt_Attendance2_Popup", "Evt_Attendance3_Popup", "Evt_Attendance4_Popup_Chuseok", "special-card"]),
        ("There is no forum, and the game shows chances and terms on pages of its own.", ["WebView"]),
        ("A login that belongs to another account is refused, so the player is never asked which one to keep.", ["Popup_AccountMove"]),
    ];

    /// <summary>
    /// Flattens the groups lazily, in their order and without the reasons. Nothing is cached or
    /// filtered, so each enumeration walks the table again, and a name listed in two groups would
    /// come out twice.
    /// </summary>
    public static IEnumerable<string> All => Groups.SelectMany(static group => group.Screens);

    /// <summary>The tabs of a dormant screen are dormant too.</summary>
    public static bool Has(string screen) => All.Contains(screen.Split('/')[0]);
}
