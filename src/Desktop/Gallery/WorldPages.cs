using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The world's map of an account that has played for some time, then with all modes locked and with all open.</summary>
internal sealed class WorldPages : PageFamily
{
    /// <summary>How far in the campaign a player is who can't enter any other mode yet, and one who can enter all of them.</summary>
    private static readonly int BeforeAllModes = UnlockStage.All.Min() - 1, AfterAllModes = UnlockStage.All.Max();

    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("world-grown") { Prepare = AccountGifts.SendExpeditions, Menu = Tov_MenuType.World, Steps = "wait exploration/mark", Seconds = 2 },
        new SamplePage("world-closed", LobbyPages.Lobby(static main => Open(main, BeforeAllModes, guideMission: 5))),
        new SamplePage("world-open", LobbyPages.Lobby(static main => ShowBadges(Open(main, AfterAllModes, guideMission: 26)))),
    ];

    /// <param name="main">The lobby.</param>
    /// <param name="stage">How far the player is in the campaign.</param>
    /// <param name="guideMission">The guide mission that such a player has. Number 5 asks for a hero of level 10, and number 26 for a victory in stage 37.</param>
    private static Tov_WorldMenuUI Open(Tov_MainUI main, int stage, int guideMission)
    {
        main.curMenu!.HideMenu();
        main.SetMenu(Tov_MenuType.World, 0);
        Tov_UserInfo.Instance.scenarioManager.scenarioInfos.openStage = stage;
        Tov_UserInfo.Instance.missionManager.SetGuideMission(guideMission);

        // The menu has already read the player's stage when it opened, so it starts once more.
        var world = (Tov_WorldMenuUI)main.curMenu;
        world.Init();
        world.guideMissionPanel.SetMissionInfo();
        return world;
    }

    private static void ShowBadges(Tov_WorldMenuUI world)
    {
        world.pvpTicketCount.Value = "7";
        world.weekTicketCount.Value = "4";
        world.guildTicketCount.Value = "3";
        world.pvpRankNum.Value = world.raidRankNum.Value = Tov_Language.STR("value_rank", "1,312");
        foreach (Node badge in (Node[])[world.pvpTicket, world.weekTicket, world.guildTicket, world.pvpRank, world.raidRank, world.raidAdjust])
        {
            badge.SetActive(true);
        }
    }
}
