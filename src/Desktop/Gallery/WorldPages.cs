using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

internal class WorldPage : LobbyPage
{
    public override string Name => "world-closed";

    protected virtual int Stages => 3;

    protected override void Open(Tov_MainUI main)
    {
        main.curMenu!.HideMenu();
        main.SetMenu(Tov_MenuType.World, 0);
        Tov_UserInfo.Instance.scenarioManager.scenarioInfos.openStage = Stages;
        var world = (Tov_WorldMenuUI)main.curMenu;
        world.Init();
        world.guideMissionPanel.SetMissionInfo();
    }
}

internal sealed class OpenWorldPage : WorldPage
{
    public override string Name => "world-open";

    protected override int Stages => 40;

    protected override void Open(Tov_MainUI main)
    {
        base.Open(main);
        var world = (Tov_WorldMenuUI)main.curMenu!;
        (world.pvpTicketCount.Value, world.weekTicketCount.Value, world.guildTicketCount.Value) = ("7", "4", "3");
        world.pvpRankNum.Value = world.raidRankNum.Value = Tov_Language.STR("value_rank", "1,312");
        foreach (Node badge in (Node[])[world.pvpTicket, world.weekTicket, world.guildTicket, world.pvpRank, world.raidRank, world.raidAdjust])
        {
            badge.SetActive(true);
        }
    }
}

internal sealed class WorldPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages => [new GamePage("world-grown") { Menu = Tov_MenuType.World, Seconds = 2 }];
}
