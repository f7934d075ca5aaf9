/*
 * Checks what the player sees when the server answers a tower request with an error code. Each
 * test gives LobbyStage a function that answers one page with the error and all others with
 * success, opens the Top menu, lets the stage run and then reads the popups.
 */
using Hollin.TovRPG;
using Tests.Lobby;
using Xunit;

namespace Tests.Tower;

public sealed class TowerSquadTests
{
    /// <summary>Somebody whose disk is full must not look for the fault in the network.</summary>
    [Theory]
    [InlineData(Tov_NetErrorCode.NOT_STORED, "The game can't save", 0)]
    [InlineData(Tov_NetErrorCode.DB_QUERY_FAIL, "", 1)]
    public void A_squad_that_could_not_be_saved_is_told_once(int result, string message, int toasts)
    {
        Errors.Allow("Tov_NetSlotSetup Error");
        using var lobby = new LobbyStage(answer: (page, _) =>
        {
            int code = page == new Tov_NetSlotSetup().page ? result : Tov_NetErrorCode.SUCCESS;
            return $$"""{"result": {{code}}, "data": {} }""";
        });
        lobby.UI.ChangeMenu(Tov_MenuType.Top);
        lobby.Stage.RunSeconds(1);
        // Toasts that came up while the menu opened would otherwise be counted below.
        lobby.Messages.ClearToasts();
        ((Tov_TopMenuUI)lobby.UI.curMenu!).RequestSlotSetting();
        lobby.Stage.RunSeconds(0.5f);
        string[] popups = lobby.ReadPopups();
        // NOT_STORED comes with 0 toasts, so one popup is expected. DB_QUERY_FAIL comes with 1, so
        // no popup is, and the check of the text then passes on an empty list.
        Assert.Equal((1 - toasts, toasts), (popups.Length, lobby.Messages.toastList.Count));
        Assert.All(popups, text => Assert.Contains(message, text));
    }

    [Fact]
    public void A_menu_that_can_not_load_its_tower_leads_back_instead_of_staying_empty()
    {
        Errors.Expect("Tov_NetTopInfo Error");
        using var lobby = new LobbyStage(answer: (page, _) =>
        {
            int code = page == new Tov_NetTopInfo().page ? Tov_NetErrorCode.NOT_STORED : Tov_NetErrorCode.SUCCESS;
            return $$"""{"result": {{code}}, "data": {} }""";
        });
        lobby.UI.ChangeMenu(Tov_MenuType.Top);
        lobby.Stage.RunSeconds(1);
        Assert.Contains("The game can't save", string.Concat(lobby.ReadPopups()));
        Assert.Equal(Tov_MenuType.World, lobby.UI.curMenuType);
    }
}
