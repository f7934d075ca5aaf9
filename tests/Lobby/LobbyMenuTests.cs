using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class LobbyMenuTests
{
    /// <summary>
    /// A notice of kind 1 runs through the lobby as a line of text, and one of kind 3 tells what a new version brings. A notice is shown to the end of its last
    /// day. In these tests it is 4 May 2026.
    /// </summary>
    private const string Notices = """
        {"result": 1, "data": {"notice": [
            {"msg_type": 1, "msg": "Yesterday's", "end_time": "2026-05-03 23:59:59"},
            {"msg_type": 3, "msg": "New in this version", "end_time": ""},
            {"msg_type": 1, "msg": "Today's", "end_time": "2026-05-04 00:00:00"},
            {"msg_type": 1, "msg": "Next year's", "end_time": "2027-01-01 00:00:00"}]}}
        """;

    /// <summary>What the player has bought in the event shop: two products with a limit, two with an end, and one that the game doesn't know.</summary>
    private const string Bought = """
        {"result": 1, "data": {"UserEventShop": [
            {"idx": 104, "buy_cnt": 2, "buy_limit": 3},
            {"idx": 105, "buy_cnt": 3, "buy_limit": 3},
            {"idx": 109, "end_time": "2026-05-03 00:00:00"},
            {"idx": 110, "end_time": "2026-06-01 00:00:00"},
            {"idx": 77777}]}}
        """;

    private const string Done = """{"result": 1, "data": {}}""";

    [Fact]
    public void A_run_shows_the_first_notice_that_is_due_and_no_other()
    {
        using var lobby = new LobbyStage(answer: static (page, _) => page == "user/notice" ? Notices : Done);
        Assert.True(lobby.Stage.RunUntil(() => lobby.Stage.Find<Tov_LineNotice>() != null));
        Assert.Equal("Today's", NodeFinder.TextOf(lobby.Stage.Find<Tov_LineNotice>()!.Node));
        Assert.Equal("New in this version", Tov_GameEventManager.Instance.updateNotice);

        // A notice is gone after ten seconds, and no other comes when the lobby opens again.
        lobby.Stage.RunSeconds(11);
        lobby.UI.curMenu!.SetMenu(0);
        lobby.Stage.RunSeconds(3);
        Assert.Null(lobby.Stage.Find<Tov_LineNotice>());
    }

    [Fact]
    public void A_notice_that_the_player_had_no_time_to_read_comes_again_after_the_battle()
    {
        using var lobby = new LobbyStage(answer: static (page, _) => page == "user/notice" ? Notices : Done);
        Assert.True(lobby.Stage.RunUntil(() => lobby.Stage.Find<Tov_LineNotice>() != null));

        // Another menu hides the notice, so it isn't read there. The battle ends it with its scene.
        lobby.UI.ChangeMenu(Tov_MenuType.Shop);
        lobby.Stage.RunSeconds(11);
        lobby.Stage.Find<Tov_LineNotice>()!.Node.Destroy();
        lobby.UI.ChangeMenu(Tov_MenuType.Lobby);
        lobby.Stage.RunSeconds(8);
        Assert.Equal("Today's", NodeFinder.TextOf(lobby.Stage.Find<Tov_LineNotice>()!.Node));

        // Now it has been read, so the next battle ends it for good.
        lobby.Stage.Find<Tov_LineNotice>()!.Node.Destroy();
        lobby.UI.curMenu!.SetMenu(0);
        lobby.Stage.RunSeconds(1);
        Assert.Null(lobby.Stage.Find<Tov_LineNotice>());
    }

    [Fact]
    public void The_calendar_asks_again_for_counters_that_did_not_come()
    {
        const string Page = "event/mission/list";
        Errors.Expect("Tov_NetGameEventList Error");
        int asked = 0;
        using var lobby = new LobbyStage(answer: (page, _) => page == Page && ++asked == 1 ? """{"result": -1, "data": {}}""" : Done);
        Tov_GameEventManager events = Tov_GameEventManager.Instance;
        Assert.True(lobby.Stage.RunUntil(() => lobby.Asked.Any(static request => request.Path == "user/cash/event/list") && Tov_Network.Instance.IsIdle));
        Assert.Null(events.EventData(Tov_GamEventPage.PageType.MonthAttendent));
        events.OpenEventPopup(Tov_GameEventManager.EventType.Game_Event, deep: 0);
        Assert.True(lobby.Stage.RunUntil(() => lobby.Stage.Find<Tov_Event_GameEvent>() != null));
        Assert.NotNull(events.EventData(Tov_GamEventPage.PageType.MonthAttendent));
    }

    [Fact]
    public void News_pass_by_and_later_ones_go_on_from_there()
    {
        // The places at which the text begins and ends, and its way to the left in a second.
        const float Begin = 450, End = -650, Pace = 200;
        using var lobby = new LobbyStage();
        var menu = (Tov_LobbyUI)lobby.UI.curMenu!;
        menu.ReciveNoticeMessage("first");
        lobby.Stage.RunSeconds(2);
        float place = menu.noticeMessage.Node.LocalPosition.X;
        Assert.Equal(Begin - (2 * Pace), place, 20f);

        // The second text stands where the first one was, a frame's way further.
        menu.ReciveNoticeMessage("second");
        lobby.Stage.RunFrame();
        Assert.InRange(menu.noticeMessage.Node.LocalPosition.X, place - 10, place);
        Assert.Equal("[News] second", NodeFinder.TextOf(menu.noticeBar));

        menu.HideMenu();
        menu.SetMenu(0);
        Assert.False(menu.noticeBar.IsActive);
        menu.ReciveNoticeMessage("third");
        Assert.InRange(menu.noticeMessage.Node.LocalPosition.X, Begin - 10, Begin);
        lobby.Stage.RunSeconds(((Begin - End) / Pace) + 0.1f);
        Assert.False(menu.noticeBar.IsActive);
    }

    [Fact]
    public void A_chat_line_shows_markup_as_it_was_typed()
    {
        using var lobby = new LobbyStage();
        var menu = (Tov_LobbyUI)lobby.UI.curMenu!;
        menu.ReciveChatMessage("<b>", "<color=#ff0000>hi");
        Assert.Equal("[<b>] <color=#ff0000>hi", NodeFinder.TextOf(menu.chatMessage.Node));
    }

    [Fact]
    public void The_lobby_shows_what_was_said_while_another_menu_was_open()
    {
        using var lobby = new LobbyStage();
        var menu = (Tov_LobbyUI)lobby.UI.curMenu!;
        menu.ReciveChatMessage("Sorrel", "before");
        menu.HideMenu();
        Tov_ChatSystem.Instance.SetMessageList(new() { pid = (int)Tov_ChatSystem.MessageType.NormalChat, name = "Sorrel", msg = "meanwhile" });
        menu.SetMenu(0);
        Assert.Equal("[Sorrel] meanwhile", NodeFinder.TextOf(menu.chatMessage.Node));
    }

    [Fact]
    public void What_was_bought_is_sold_out_by_number_or_until_its_time_is_over()
    {
        using var lobby = new LobbyStage(answer: static (page, _) => page == "user/event/shop" ? Bought : Done);
        lobby.Player.eventShop.SetShopInfo();
        ((Tov_LobbyUI)lobby.UI.curMenu!).CheckEventPurchase();
        Assert.True(lobby.Stage.RunUntil(() => IsSoldOut(110)));
        Assert.True(IsSoldOut(105));

        // Of one product a third piece is left, and the time of the other is over.
        Assert.False(IsSoldOut(104));
        Assert.False(IsSoldOut(109));

        bool IsSoldOut(int id) => lobby.Player.eventShop.GetProduct(id)!.isPurchased;
    }

    [Fact]
    public void The_events_open_and_close_even_if_the_server_has_nothing_to_say_of_them()
    {
        using var lobby = new LobbyStage();
        foreach ((string door, string close) in new[] { ("calendar", "closeCalendar"), ("events", "closeEventShop") })
        {
            lobby.Tap(door);
            Assert.True(lobby.Stage.RunUntil(() => lobby.Stage.FindNode(close) != null));
            lobby.Back();
            lobby.LetArrive();
            Assert.Empty(lobby.ReadPopups());
        }

        Assert.Equal(Tov_MenuType.Lobby, lobby.UI.curMenuType);
    }
}
