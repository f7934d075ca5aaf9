using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class ProfileTests
{
    /// <summary>The place of the rarest hero in the list, after the three portraits for everybody.</summary>
    private const int Rarest = 3;

    [Fact]
    public void The_player_chooses_among_the_portraits_that_are_open()
    {
        int finished = 0;
        using var lobby = new LobbyStage(answer: (page, _) => page switch
        {
            "user/general/book/list" => $$"""{"result": 1, "data": {"UserGeneralBook": [{"idx": 5, "general_key": {{finished}}, "reward": 0}]} }""",
            "user/profile/setup" => $$"""{"result": 1, "data": {"profile_num": {{finished}}} }""",
            _ => """{"result": 1, "data": {} }""",
        });
        lobby.Player.heroCollection.SetCollection();
        finished = lobby.Player.heroCollection.collections[1].bookId;
        lobby.Player.profile = 2;

        lobby.Tap("card");
        lobby.Stage.RunSeconds(0.3f);
        var panel = (Tov_ProfileUI)lobby.UI.profile!;
        panel.SelectProfile();
        var picker = (Tov_Popup_ProfileSelect)lobby.Messages.popupFrame.Peek().popupObject!.Get<Tov_Popup>()!;
        Assert.True(lobby.Stage.RunUntil(() => picker.selectItem != null));
        Assert.Equal((1, 2), (picker.selectItemIndex, picker.selectId));

        // The rarest hero is still missing in the book, the second one is there.
        Tov_Popup_ProfileItem[] cells = [.. picker.items.Cells<Tov_Popup_ProfileItem>()];
        cells[Rarest].SelectItem();
        Assert.Equal((2, true), (picker.selectId, cells[1].select.Node.IsActive));
        cells[Rarest + 1].SelectItem();
        Assert.Equal((finished, false), (picker.selectId, cells[1].select.Node.IsActive));

        picker.actionOk!();
        Assert.True(lobby.Stage.RunUntil(() => lobby.Player.profile == finished));
        Assert.False(picker.Exists());
        Assert.Equal(panel.profileImag.Sprite, lobby.UI.profileIcon!.Sprite);
    }

    [Theory]
    [InlineData(0, 8)]
    [InlineData(8, 8)]
    [InlineData(9, 12)]
    public void The_trophy_cabinet_has_whole_rows(int trophies, int places)
    {
        string won = string.Join(',', Enumerable.Repeat("""{"trophy_type": 3, "season": 1, "rank": 2, "reg_time": "2026-04-12 10:00:00"}""", trophies));
        using var lobby = new LobbyStage(answer: (page, _) => page == "user/trophy"
            ? $$"""{"result": 1, "data": {"UserTrophyList": [{{won}}]} }"""
            : """{"result": 1, "data": {} }""");
        lobby.UI.OnBtnProfile();
        var panel = (Tov_ProfileUI)lobby.UI.profile!;
        Assert.True(lobby.Stage.RunUntil(() => lobby.Asked.Any(static request => request.Path == "user/trophy")));
        Assert.True(lobby.Stage.RunUntil(() => panel.trophyCount.Value == $"Trophies: {trophies}"));
        lobby.Stage.RunSeconds(0.5f);
        Assert.Equal((places, trophies == 0), (panel.trophyItem.Count, panel.trophyEmpty.IsActive));

        // The places that are left show the chapters whose trophies are still to be won, beginning with the first.
        string first = NodeFinder.TextOf(panel.trophyItem.Cells<Tov_UserTropyItem>().First().Node).Trim();
        Assert.Equal(trophies > 0 ? "Tower No. 2 26.04.12" : "Rice Steps Not cleared yet", first);

        lobby.Back();
        Assert.Equal(0, panel.trophyItem.Count);
    }
}
