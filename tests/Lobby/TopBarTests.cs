/*
 * Checks the bar at the top of the lobby: ticket clock, level, purses and red marks. Each test
 * writes straight into the player's data, then either calls the refresh method of the lobby's UI
 * itself or, for the running purses, lets the stage run frames. It then compares the texts and
 * marks that show. xUnit creates the class anew for each test case, so each begins with its own
 * lobby.
 */
using System.Globalization;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class TopBarTests : IDisposable
{
    private readonly LobbyStage lobby = new();

    public void Dispose() => lobby.Dispose();

    [Theory]
    [InlineData(3, 53, "02:07", "", Label = "53 of 180 seconds have passed")]
    [InlineData(3, 190, "00:00", "", Label = "a ticket is due")]
    [InlineData(47, 53, "", "MAX", Label = "all tickets are there")]
    [InlineData(50, 53, "", "MAX", Label = "more than all tickets are there")]
    public void The_ticket_clock_counts_down_to_the_next_ticket(int tickets, int seconds, string left, string full)
    {
        const int Most = 47;
        DateTime now = lobby.Stage.Clock.Now;
        (lobby.Player.ticket, lobby.Player.maxTicket) = (tickets, Most);
        // With 53 seconds gone of the 180 that a ticket takes, 127 are left, shown as 02:07. The
        // server's time is set to the same moment, so that exactly these seconds have passed.
        lobby.Player.lastTicketTime = now.AddSeconds(-seconds);
        Tov_GameManager.Instance.serverTime = now;
        lobby.UI.SetUserInfo();
        lobby.UI.TicketTimeCheck();
        Purse bar = lobby.UI.ticket;
        Assert.Equal((left, full, $"{tickets}/{Most}"), (bar.ticketTime!.Value, bar.maxTime!.Value, bar.amount.Value));
    }

    [Fact]
    public void Level_and_purses_show_what_the_player_has()
    {
        UserLevelData.Param[] levels = Tov_Data.Instance.GetUserLevelData();
        lobby.Player.nickName = "<b>Pin";
        lobby.Player.gold = 1234567;
        lobby.Player.exp = 37;
        lobby.UI.SetUserInfo();
        Assert.Equal($"37/{levels[0].exp}", lobby.UI.userExpNum.Value);
        // The name's tag must show as plain text, and level 0 reads as Lv.1.
        Assert.Equal("<b>Pin Lv.1", NodeFinder.TextOf(lobby.UI.nickName.Node));
        Assert.Equal("1,234,567", lobby.UI.gold.amount.Value);

        // Levels count from 0 here. Only the experience since the last level shows.
        lobby.Player.level = 2;
        // The total of row 1 is the experience at which level 2 begins, so 5 points of progress
        // remain.
        lobby.Player.exp = (long)levels[1].totalexp + 5;
        lobby.UI.SetUserInfo();
        Assert.Equal($"5/{levels[2].exp}", lobby.UI.userExpNum.Value);
    }

    [Fact]
    public void A_purse_runs_to_its_new_amount_but_not_when_it_opens()
    {
        lobby.Player.gold = 1000;
        lobby.Stage.RunFrame();
        Assert.Null(lobby.UI.gold.amount.Meanwhile);

        lobby.Stage.RunSeconds(1);
        lobby.Player.gold = 3000;
        lobby.Stage.RunSeconds(0.2f);
        // While the number runs, Meanwhile holds a figure between the old and new amounts. It is
        // null at rest.
        Assert.InRange(int.Parse(lobby.UI.gold.amount.Meanwhile!, NumberStyles.AllowThousands), 1001, 2999);
        lobby.Stage.RunSeconds(1);
        Assert.Equal((null, "3,000"), (lobby.UI.gold.amount.Meanwhile, lobby.UI.gold.amount.Value));
    }

    [Fact]
    public void A_purse_leaves_out_the_last_digits_of_what_does_not_fit_and_never_overflows()
    {
        Text amount = lobby.UI.gold.amount;
        lobby.Stage.RunSeconds(1);
        // Digits are cut, not rounded: 12,345,678 becomes 12,345K, though 12,346K would be nearer.
        // Value has the final text after a tenth of a second.
        foreach ((int gold, string shown) in new[] { (9_999_999, "9,999,999"), (12_345_678, "12,345K"), (int.MaxValue, "2,147M"), (1000, "1,000") })
        {
            lobby.Player.gold = gold;
            lobby.Stage.RunSeconds(0.1f);
            Assert.Equal((shown, false), (amount.Value, amount.Overflows));
        }

        lobby.Player.gold = int.MaxValue;
        // A plain sum would wrap round to a negative number, so the purse has to stop at the
        // highest int.
        lobby.Player.Add(Tov_Property.GoldCoin, 500);
        Assert.Equal(int.MaxValue, lobby.Player.gold);
    }

    [Fact]
    public void The_red_mark_of_the_heroes_counts_the_new_ones_and_that_of_the_equipment_is_gone_without_any()
    {
        lobby.Player.heroInven.AddHeroes([Hero(1, isNew: true), Hero(2, isNew: false), Hero(3, isNew: true)], static _ => { });
        lobby.UI.CheckNewHero();
        Assert.Equal("2", NodeFinder.TextOf(lobby.UI.redMark_Hero));
        lobby.UI.CheckNewEquip();
        Assert.False(lobby.UI.redMark_Equip.IsActive);

        static UserGeneralData Hero(int key, bool isNew) =>
            new() { user_general_idx = key, general_key = 1000 + key, user_general_lv = 1, is_new = isNew ? 1 : 0 };
    }

    [Fact]
    public void The_airship_has_a_red_mark_while_a_lantern_can_be_raised()
    {
        // With this many points (Rice) any lantern can be raised. The mark counts 1, however many those are.
        lobby.Player.itemInven.SetItemCount((int)Tov_Property.Rice, 1000);
        lobby.UI.CheckFlyShipSkillPoint();
        Assert.Equal("1", NodeFinder.TextOf(lobby.UI.redMark_ship));

        // Each of the four lanterns has its highest level.
        lobby.Player.skillPoint = [.. Enumerable.Repeat(AirshipRules.TopLevel, 4)];
        // The 1000 points are still there, so only the full levels can take the mark away.
        lobby.UI.CheckFlyShipSkillPoint();
        Assert.False(lobby.UI.redMark_ship.IsActive);
    }
}
