using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class ProfileTests
{
    [Fact]
    public void The_player_chooses_among_the_portraits_that_are_open()
    {
        // Three portraits for everybody come first, numbered from 1. The heroes follow in the order of their book.
        const int Portrait2 = 2, PlaceOfPortrait2 = 1, PlaceOfFirstHero = 3, PlaceOfSecondHero = 4;

        // The only hero in the player's book, who is found out below.
        int hero = 0;
        using var lobby = new LobbyStage(answer: (page, _) => page switch
        {
            "user/general/book/list" => $$"""{"result": 1, "data": {"UserGeneralBook": [{"idx": 5, "general_key": {{hero}}, "reward": 0}]} }""",
            "user/profile/setup" => $$"""{"result": 1, "data": {"profile_num": {{hero}}} }""",
            _ => """{"result": 1, "data": {} }""",
        });
        lobby.Player.heroCollection.SetCollection();
        hero = lobby.Player.heroCollection.collections[PlaceOfSecondHero - PlaceOfFirstHero].bookId;
        lobby.Player.profile = Portrait2;

        lobby.Tap("card");
        lobby.LetArrive();
        var panel = (Tov_ProfileUI)lobby.UI.profile!;
        panel.SelectProfile();
        Tov_Popup_ProfileSelect picker = lobby.TopPopup<Tov_Popup_ProfileSelect>();
        Assert.True(lobby.Stage.RunUntil(() => picker.selectItem != null));
        Assert.Equal((PlaceOfPortrait2, Portrait2), (picker.selectItemIndex, picker.selectId));

        // The first hero's portrait is locked, so the choice stays. The second one's can be chosen.
        Tov_Popup_ProfileItem[] cells = [.. picker.items.Cells<Tov_Popup_ProfileItem>()];
        cells[PlaceOfFirstHero].SelectItem();
        Assert.Equal((Portrait2, true), (picker.selectId, cells[PlaceOfPortrait2].select.Node.IsActive));
        cells[PlaceOfSecondHero].SelectItem();
        Assert.Equal((hero, false), (picker.selectId, cells[PlaceOfPortrait2].select.Node.IsActive));

        picker.actionOk!();
        Assert.True(lobby.Stage.RunUntil(() => lobby.Player.profile == hero));
        Assert.False(picker.Exists());
        Assert.Equal(panel.profileImag.Sprite, lobby.UI.profileIcon!.Sprite);
    }

    /// <summary>A row has four places, and there are never fewer than two rows.</summary>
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
