/*
 * Plays the friends panel by script and checks the friend list that the client holds. Each test
 * starts a grown account in the lobby, and those that need a filled list have friends given to it
 * before the game opens. The tests then find and add players, send hearts, or look at a friend's
 * squad. Some of them check right after a tap that the network is idle, which shows that the
 * client refused by itself.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Server;
using Xunit;

// A namespace Tests.Friends would hide the server's class Friends from all tests.
namespace Tests.FriendPanel;

public sealed class FriendPanelTests
{
    /// <summary>
    /// Inside this class the name means the client's manager of the running game, not the server's
    /// class Friends.
    /// </summary>
    private static Tov_FriendManager Friends => Tov_UserInfo.Instance.friendManager;

    [Fact]
    public async Task Players_are_recommended_on_three_pages()
    {
        await using GameRun game = GameRun.Grown(0);
        game.Play("""
            tap friends
            tap findTab
            wait addFriend
            """);

        // There are three full pages of players, and after the last one comes the first again.
        const int PlayersOnPage = 16;
        // The panel stays the same while its pages change, so it is looked up once and its list is
        // read anew in each round.
        Tov_FriendAddPanel find = game.Stage.Find<Tov_FriendAddPanel>()!;
        var firstPlayers = new List<int>();
        // Three pages take four rounds: the fourth reads the page that follows the last one. The
        // first player's key stands for the whole page.
        for (int page = 0; page < 4; page++)
        {
            Assert.Equal(PlayersOnPage, find.userList.Count);
            firstPlayers.Add(find.userList[0].user_key);
            game.Play("""
                tap showOthers
                sleep 1
                """);
        }

        // Three different keys among four show that no page repeats too early, and the equal first
        // and fourth keys show that the pages start over.
        Assert.Equal((3, firstPlayers[0]), (firstPlayers.Distinct().Count(), firstPlayers[3]));
    }

    /// <summary>
    /// Searches three times in the same field: for a player who can be added, for the same one
    /// again, and for a name that nobody has. The last search is sent with the enter key instead of
    /// the button.
    /// </summary>
    [Fact]
    public async Task A_player_is_found_by_name_and_added_once()
    {
        await using GameRun game = GameRun.Grown(0);
        game.AddAccount("Rowan");
        game.Play("""
            tap friends
            wait noFriends
            expect friendCount 0/30
            expect hearts 0/600
            tap findTab
            wait addFriend
            # The case of the letters doesn't matter.
            tap friendSearch
            type rowan
            tap search
            sleep 1
            """);
        Assert.NotNull(game.Stage.Find<Tov_FriendAddListItem>()!.profileImage.Sprite);
        game.Play("""
            tap addFriend
            wait "You have a new friend!"
            expect friendCount 1/30
            wait listTab/mark
            wait addFriend
            """);
        // The client knows the friend at once, while the tab for finding players is still open.
        Tov_FriendInfo added = Assert.Single(Friends.friendList);
        Assert.Equal(("Rowan", true), (added.userInfo.nickname, added.isSendPoint));

        // The next name takes the place of the last one.
        game.Play("""
            tap friendSearch
            type rowan
            tap search
            sleep 1
            tap addFriend
            wait "You're already friends."
            tap friendSearch
            type xx
            key enter
            wait nobody
            tap listTab
            sleep 1
            """);

        // The list knows by now that Rowan can get a heart today.
        Assert.True(Friends.AwaitsHeart);
    }

    /// <summary>
    /// The panel is closed without going back to the list, so the mark in the lobby must come from
    /// adding the friend alone.
    /// </summary>
    [Fact]
    public async Task The_lobby_marks_a_new_friend_who_can_get_a_heart()
    {
        await using GameRun game = GameRun.Grown(0);
        game.Play("""
            tap friends
            tap findTab
            wait addFriend
            sleep 1
            tap addFriend
            wait "You have a new friend!"
            tap closeFriends
            wait friends/mark
            """);
    }

    [Fact]
    public async Task The_panel_shows_the_squad_of_the_chosen_friend()
    {
        // A squad has five heroes, and three soldiers of each kind.
        await using GameRun game = GameRun.Grown(7, static call => call.GiveFriends(3));
        // The numbers begin at 0, so hero4 is the fifth hero and archer2 the third archer.
        game.Play("""
            tap friends
            wait hero4
            wait archer2
            """);

        // Of two quick choices only the later one shows.
        Tov_FriendUI panel = game.Stage.Find<Tov_FriendUI>()!;
        // Called directly and without a frame in between, so the second choice comes before the
        // first can have been answered.
        panel.SelectItem(1);
        panel.SelectItem(2);
        game.Play("sleep 1");
        // The first choice leaves no heroes behind. Only the friend chosen last has any.
        Assert.Null(Friends.friendList[1].heroData);
        Assert.NotNull(Friends.friendList[2].heroData);
    }

    /// <summary>
    /// One friend gets a heart alone, and the first press for all serves the other 29. The second
    /// press has nobody left.
    /// </summary>
    [Fact]
    public async Task Each_friend_gets_only_one_heart_on_the_same_day()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.GiveFriends(30));
        game.Play("""
            tap friends
            wait hero0
            expect friendCount 30/30
            tap heart
            sleep 1
            tap sendAll
            sleep 2
            tap sendAll
            """);

        // The second press finds nobody left, and doesn't even ask the server.
        Assert.True(game.IsNetworkIdle);
        // Both the manager and the mark in the lobby must know that no heart is waiting to be
        // sent.
        Assert.False(Friends.AwaitsHeart);
        Assert.False(Tov_MainUI.Instance.redMark_friend.ActiveSelf);
        const int SendHearts = 3;
        List<Tov_MissionData> daily = Tov_UserInfo.Instance.missionManager.missionDatas[MissionSheet.Daily]!;
        // Sending the hearts has also completed the daily mission, so its reward can be taken.
        Assert.True(daily.Single(static mission => mission.id == SendHearts).rewardEnable);

        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_full_list_takes_no_other_friend_and_does_not_even_ask_the_server()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.GiveFriends(30));
        game.Play("""
            tap friends
            wait hero0
            tap findTab
            wait addFriend
            sleep 1
            tap addFriend
            """);
        // Checked right after the tap, when a request would still be under way.
        Assert.True(game.IsNetworkIdle);
        // The player gets a window with a button to confirm, so the tap isn't ignored silently.
        game.Play("wait ok");
    }

    [Fact]
    public async Task Friends_never_move_away_and_send_some_hearts_back()
    {
        // After 90 days all other residents have moved away.
        await using GameRun game = GameRun.Grown(7, static call => call.GiveFriends(30));
        // Moved before the panel is opened, so the list that it shows is already that of 95 days
        // later.
        game.Now += TimeSpan.FromDays(95);
        game.Play("""
            tap friends
            wait hero0
            expect friendCount 30/30
            tap closeFriends
            tap mailbox
            sleep 1
            """);

        // Each of the 30 friends sends a heart with a chance of 60 %, which makes about 18.
        game.Change(static call =>
        {
            // The last letter with this title is taken, in case the long absence has brought more
            // than one.
            Letter hearts = call.Get<Mailbox>().letters.Last(static letter => letter.title == "letter_heart");
            // The expected 18 hearts have a standard deviation of about 2.7, the root of 30 × 0.6
            // × 0.4. The range allows 8 either way, which is about three times that, so chance
            // hardly ever breaks the test.
            Assert.InRange(hearts.gifts[0].Count, 10, 26);
        });
        game.AssertMatchesServer();
    }
}
