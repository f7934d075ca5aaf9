namespace Hollin.TovRPG;

/// <summary>The stages of the campaign, counted from 1, with whose first victory the other modes of play open.</summary>
public static class UnlockStage
{
    public const int Exploration = 8;
    public const int WeekDungeon = 15;
    public const int Guild = 20;
    public const int Arena = 27;
    public const int Tower = 34;

    private static readonly Dictionary<int, string> Keys = new()
    {
        [Exploration] = "user_open_explore",
        [WeekDungeon] = "user_open_week",
        [Guild] = "user_open_guild",
        [Arena] = "user_open_pvp",
        [Tower] = "user_open_tower",
    };

    public static IEnumerable<int> All => Keys.Keys;

    /// <summary>The stage that opens what a mission counts, or null for what every player can do.</summary>
    public static int? Of(MissionEvent counted) => counted switch
    {
        MissionEvent.ExpeditionSent or MissionEvent.ExpeditionHome => Exploration,
        MissionEvent.DungeonFought or MissionEvent.DungeonWon => WeekDungeon,
        MissionEvent.RaidFought => Guild,
        MissionEvent.ArenaFought or MissionEvent.ArenaWon => Arena,
        >= MissionEvent.TowerFought and <= MissionEvent.DarkTowerFloor => Tower,
        _ => null,
    };

    /// <summary>The preference that is 1 once the player has been told that a mode is open.</summary>
    /// <param name="stage">The stage that opens the mode, one of the numbers above.</param>
    public static string AnnouncedKey(int stage) => Keys[stage];
}
