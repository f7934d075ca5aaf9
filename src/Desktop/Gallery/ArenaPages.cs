using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The arena with its fights and popups, and the limit battle.</summary>
internal sealed class ArenaPages : PageFamily
{
    // "gone toWorld" waits until the curtain between two menus has opened.
    private const string Enter = "tap world\nwait arena\ngone toWorld\ntap arena\nwait find\ngone toWorld\n";
    private const string Fight = Enter + "tap find\ntap fight\nwait duel 20\n";

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("arena-welcome", Enter + "wait welcome", GamePage.BeNewToModes),
        Page("arena-formation", Enter),
        Page("arena-match", Enter + "tap find\nwait opponent"),
        Page("arena-opponent", Enter + "tap find\nwait opponent\nsleep 1\ntap about"),
        Page("arena-match-high", Enter + "tap find\nwait opponent", static call => call.JoinArena(score: 1500)),
        Page("arena-upgrades", Enter + "tap toUpgrades"),
        Page("arena-ranking", Enter + "tap toRanking\ntap myPlace"),
        Page("arena-record", Enter + "tap toRecord"),
        Page("arena-history", Enter + "tap toRanking\ntap toHistory\nwait champion0\nsleep 2"),

        // The player's standing is moved into the season before, so that the arena ends that one.
        Page("arena-season-end", Enter + "wait PvpSeasonEnd_Effect\nsleep 1", static call => Regular(call).Standing.season--),
        Page("arena-tier-up", Enter, open: static () => Menu.tierUps[0].SetInfo(tier: 6)),
        Page("arena-tier-down", Enter, open: static () => Menu.tierUps[1].SetInfo(tier: 4)),
        Page("duel-fight", Fight + "wait now 30"),

        // Heroes fall, so the stars' advice shows.
        Page("duel-won", Fight + "sleep 4", static call => call.JoinArena(), Felling.EnemiesAtACost, seconds: 9),

        // Only somebody with a score can lose some of it.
        Page("duel-lost", Fight + "sleep 4", static call => call.JoinArena(score: 1500), Felling.Squad, seconds: 9),
        Page("limit-battle", Enter, open: OpenLimitBattle),
        Page("popup-PvpUserInfo", Enter + "tap toRanking\ntap row\nwait ok"),
        Page("popup-PvpUpgradeReset", Enter + "tap toUpgrades\ntap buff3"),
        Page("popup-PvpSeasonInfo", Enter + "tap rules"),
        Page("popup-PvpSeasonInfo_2nd", Enter, open: static () => Popups.Open<Tov_Popup_PvpSeasonInfo>(Tov_PopupType.Popup_PvpSeasonInfo_2nd)),
        Page("popup-Ticket_Gem", Enter + "tap find\ntap fight", TakeAllTickets),
        Page("popup-PvpModeSelect", Enter, open: OpenModeChoice),
        Page("popup-PvpGateReward", Enter, open: static () => Popups.Open<Tov_Popup_PvpGateReward>()),
        Page("popup-TierUp", Enter, open: static () => Popups.Open<Tov_Popup_TierUp>(static popup => popup.pvpInfo = new() { tier = 12 })),
        Page("popup-TierDown", Enter, open: static () => Popups.Open<Tov_Popup_TierDown>(static popup => popup.pvpInfo = new() { tier = 12 })),
    ];

    private static Tov_PvpMenuUI Menu => (Tov_PvpMenuUI)Tov_MainUI.Instance.curMenu!;

    private static GamePage Page(string name, string steps, Action<Call>? prepare = null, Action? open = null, float seconds = 1) =>
        new(name) { Days = 14, Steps = steps, Prepare = prepare ?? (static call => Regular(call)), Open = open, Seconds = seconds };

    /// <summary>A player with upgrades, today's five fights and a day of defences.</summary>
    private static ArenaMode Regular(Call call)
    {
        ArenaMode mode = call.JoinArena(score: 300, fame: 25);
        call.Get<ArenaBook>().upgrades = [2, 1, 1, 2, 0, 5, 0, 0, 1, 0, 3, 0];
        foreach (int stars in (int[])[3, 0, 2, 1, 3])
        {
            mode.Standing.fighting = mode.FindOpponent();
            mode.EndFight(stars);
        }

        mode.Tickets.Take(3, call);

        // The arena then lets others attack the player's squad for a whole day.
        mode.Standing.defendedUntil -= TimeSpan.FromDays(1);
        return mode;
    }

    private static void TakeAllTickets(Call call)
    {
        ModeTickets tickets = Regular(call).Tickets;
        tickets.Take(tickets.Left(call), call);
    }

    /// <summary>Lets the player choose between the limit battle, without a rank there, and the arena.</summary>
    private static void OpenModeChoice() =>
        Popups.Open<Tov_Popup_PvpModeSelect>(static popup => popup.rank = [0, Tov_UserInfo.Instance.PvpManager.pvpInfo.rank]);

    /// <summary>Opens the limit battle's menu in place of the arena's, since no button leads there.</summary>
    private static void OpenLimitBattle()
    {
        Menu.HideMenu();
        Tov_UserInfo.Instance.pvpMode = Tov_PvpManager.LimitBattle;
        Tov_PvpMenuUI limit = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "PVP2")!.Get<Tov_PvpMenuUI>()!;
        limit.Init();
        limit.SetMenu(0);
    }
}
