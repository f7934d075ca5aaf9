using Stagecraft;

namespace Hollin.TovRPG;

// What each feature keeps of the player.
public sealed partial class Tov_UserInfo
{
    public Tov_ScenarioManager scenarioManager { get; } = new();

    public Tov_PvpManager pvpManager { get; } = new() { selectMode = Tov_PvpManager.RegularArena };

    /// <summary>The arena's other mode, the limit battle.</summary>
    public Tov_PvpManager pvp2Manager { get; } = new() { selectMode = Tov_PvpManager.LimitBattle };

    /// <summary>The manager of the arena that is being played, which is one of the two above.</summary>
    public Tov_PvpManager PvpManager => PlaysLimitBattle ? pvp2Manager : pvpManager;

    public Tov_WeekDungeonManager weekDungeonManager { get; } = new();

    public Tov_RaidManager raidManager { get; } = new();

    public Tov_TopManager topManager { get; } = new();

    public Tov_ExploreManager exploreManager { get; } = new();

    public Tov_GuildWarManager guildWarManager { get; } = new();

    public Tov_GuildManager guildManager { get; } = new();

    public Tov_FriendManager friendManager { get; } = new();

    public Tov_MissionManager missionManager { get; } = new();

    public Tov_HeroCollection heroCollection { get; } = new();

    public Tov_EquipCollection equipCollection { get; } = new();

    public Tov_EventShopInfo eventShop { get; } = new();

    public Tov_EventMissionManager eventMission { get; } = new();

    public Tov_NewbieMissionManager newbieMission { get; } = new();

    /// <summary>
    /// The arena that is being played: <see cref="Tov_PvpManager.LimitBattle"/> or <see cref="Tov_PvpManager.RegularArena"/>. Until the player first enters an
    /// arena it is 0, which is the limit battle.
    /// </summary>
    [State]
    public int pvpMode;

    /// <summary>Whether the player is in the limit battle, and not in the regular arena.</summary>
    internal bool PlaysLimitBattle => pvpMode <= Tov_PvpManager.LimitBattle;

    /// <summary>
    /// The days before today that have brought a gift, for the cards of <see cref="Tov_Event_Attendance_sp"/>: the special one, the monthly and the limited one.
    /// No button leads to these cards, so the game never counts the days. Only the gallery sets the first number.
    /// </summary>
    [State]
    public int dayCount, dayCountMonth, dayCountLimit;

    /// <summary>Whether the last battle of the campaign was lost. Reserved: nothing reads it.</summary>
    [State]
    public bool scenarioGameOver;

    /// <summary>
    /// Empties what the last player left behind, when a login begins. What isn't emptied here is replaced when the lobby loads the player, or when its screen
    /// opens.
    /// </summary>
    public void Init()
    {
        guildManager.Init();
        scenarioManager.Init();
        topManager.Init();

        // The lobby marks expeditions that are back, and the list that it loads for that only adds to this one.
        exploreManager.ResetInfo([]);
    }

    /// <summary>Reads what the tables say about both arenas.</summary>
    public void SetPvpData()
    {
        foreach (Tov_PvpManager arena in (Tov_PvpManager[])[pvpManager, pvp2Manager])
        {
            arena.Init();
            arena.SetData();
        }
    }

    /// <summary>Reads the entries of both collection books from the tables.</summary>
    public void SetCollectionData()
    {
        heroCollection.SetCollection();
        equipCollection.SetCollection();

        // Both books keep what they need of this table, so its memory can go.
        Tov_Data.Instance.RemoveCollectionBookData();
    }

    /// <summary>Has no effect. Reserved: nothing calls it.</summary>
    public void SetChapterData() => scenarioManager.SetChapterData();
}
