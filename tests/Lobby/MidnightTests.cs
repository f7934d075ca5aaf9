/*
 * Plays the whole game by script across midnight, without closing it in between. GameRun.Grown
 * prepares a player with ten days behind them, a first script leaves the game in some state, then
 * the time or the town changes, and a second script looks at what the open game shows. Each row of
 * data is one such pair of scripts, written as commands such as tap, wait, gone and expect.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Lobby;

/// <summary>What players see right after a day, a week and a season of the arena have ended.</summary>
public sealed class MidnightTests
{
    /// <param name="before">What the player does an hour before midnight.</param>
    /// <param name="after">What shows a minute after it.</param>
    [Theory]
    [InlineData(
        """
        tap friends
        gone busy
        tap sendAll
        gone friends/mark
        """,
        "wait friends/mark",
        Label = "A friend can get a heart again")]
    [InlineData(
        """
        tap shop
        tap toItems
        gone busy
        tap ItemShop1/buy
        tap ok
        wait "It's yours!"
        tap ok
        wait ItemShop1/soldOut
        """,
        "gone ItemShop1/soldOut",
        Label = "What was sold out is there again")]
    [InlineData(
        """
        tap events
        wait dayPassTab
        tap packagesTab
        tap first/buy
        tap ok
        tap Popup_Message/ok
        expect first/limit 0/1
        """,
        "expect first/limit 1/1",
        Label = "A week's package can be bought again")]
    [InlineData(
        """
        tap world
        gone toWorld
        tap tower
        wait tower2/weekLock
        """,
        "gone tower2/weekLock",
        Label = "An element tower opens for the week")]
    [InlineData(
        """
        tap mailbox
        tap closeMail
        """,
        """
        sleep 3
        tap mailbox
        tap goodsTab
        wait "The arena season is over"
        """,
        Label = "A letter tells that the season is over")]
    public async Task The_new_day_shows_without_a_restart(string before, string after)
    {
        // The start is a Sunday at 23:00, so a single jump past midnight ends both the day and the
        // week. One prepared player serves all rows: the arena is for the letter, tower 2 for the
        // lock, and the friends are for the hearts.
        await using GameRun game = GameRun.Grown(days: 10, start: new(2027, 1, 17, 23, 0, 0), prepare: static call =>
        {
            call.JoinArena(score: 600);
            call.JoinTower(tower: 2);
            call.GiveFriends(5);
            call.Give(Tov_Property.Heart, 100);
        });
        // The raw strings end without a line break, so the breaks around the clock command keep
        // each command on a line of its own.
        game.Play($"{before}\nclock 2027-01-18 00:01\n{after}");
    }

    /// <summary>
    /// The clock stays untouched here. The night is imitated by emptying the town between the two
    /// scripts.
    /// </summary>
    [Theory]
    [InlineData("tap friends\ntap findTab\nwait addFriend", "tap addFriend", Label = "recommended as a friend")]
    [InlineData("tap world\ngone toWorld\ntap arena\nwait find\ngone toWorld\ntap toRanking\nwait place", "tap place", Label = "in the arena's ranking")]
    public async Task Whoever_has_moved_away_overnight_is_said_to_be_gone(string before, string press)
    {
        await using GameRun game = GameRun.Grown(days: 10, static call => call.JoinArena(score: 600));
        // The script stops with the other player still on the screen, so the press that follows
        // meets a list older than the change.
        game.Play(before);

        // Only friends stay in the town, and the player has none.
        game.Change(static call => Town.UpToDate(call).residents.Clear());
        game.Play($"{press}\nwait \"That player has left the game.\"");
    }
}
