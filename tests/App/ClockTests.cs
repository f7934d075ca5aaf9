using System.Globalization;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.App;

/// <summary>A player's clock may be wrong, jump, or stand in another time zone. No day brings its gifts twice, and nothing is lost.</summary>
public sealed class ClockTests
{
    /// <summary>The gems that the player has bought. No other letter has so many, so the number tells which one is theirs.</summary>
    private const int BoughtGems = 4321;

    private static readonly DateTime Wednesday = new(2027, 1, 6, 15, 0, 0, DateTimeKind.Local);

    [Fact]
    public void A_clock_that_goes_back_and_forth_renews_nothing_twice_and_keeps_bought_goods()
    {
        using var server = new TestServer(withContent: true);
        int player = server.JoinGrown(7, static call => call.Get<Mailbox>().Send("letter_purchase", Tov_Property.Gem, BoughtGems, call));
        server.Touch(player, static call => ArenaMode.UpToDate(call).Standing.score = 36);

        // After each jump of the clock the player fights once in the arena.
        var seen = new List<(int Score, int Fights, bool HasGoods)>();
        foreach (int days in (int[])[40, -40, 40, -80, 80])
        {
            server.Now = server.Now.AddDays(days);
            seen.Add(server.Touch(player, static call =>
            {
                ArenaStanding standing = ArenaMode.UpToDate(call).Standing;
                standing.fights.Add(1, call);
                return (standing.score, standing.fights.Today(call), Mailbox.UpToDate(call).letters.Any(static letter => letter.gifts[0].Count == BoughtGems));
            }));
        }

        // The first jump passes three seasons, and each halves the score of 36. After that the latest day stays the same, whatever the clock says, so all
        // five fights count for it.
        Assert.Equal([(4, 1, true), (4, 2, true), (4, 3, true), (4, 4, true), (4, 5, true)], seen);
    }

    /// <summary>
    /// Each date is that of the machine at one start, and the last column is the game's date in the end. The account begins with a letter, each gift is
    /// another one, and none may run out.
    /// <para>
    /// The game follows a clock that is up to fourteen days ahead of its latest date, or one day behind. A clock that is further ahead brings only the next day,
    /// and is believed if it goes on from there at the next start. One that is further behind brings no new day at first. After that each later date of it is a
    /// new day in the game, the next one with the same day of the week.
    /// </para>
    /// </summary>
    /// <param name="dates">
    /// The machine's date at each start. "damaged" stands for a damage to the file that remembers the game's date. Between "away" and "back", the save is
    /// played on another computer.
    /// </param>
    /// <param name="gifts">The number of gifts that the account has got by each start.</param>
    /// <param name="end">The game's date at the last start.</param>
    [Theory]
    [InlineData("2027-01-05 2027-01-06 2027-01-05 2027-01-07", "1 2 2 3", "2027-01-07", Label = "a journey to the west, and a clock that was set back")]
    [InlineData("2027-01-05 2028-01-06 2027-01-06 2027-01-07 2027-01-08", "1 2 2 3 4", "2027-01-08", Label = "a year ahead once")]
    [InlineData("2027-01-05 9999-12-31 2027-01-06 2027-01-07 2027-01-08", "1 2 2 3 4", "2027-01-08", Label = "the last date of all")]
    [InlineData("9999-12-31 2027-01-06 2027-01-07 2027-01-08", "1 2 3 4", "2027-01-08", Label = "a first start on the last date of all")]
    [InlineData("2027-01-05 1970-01-01 2027-01-05 1970-01-01 2027-01-06 2027-01-07", "1 1 1 1 2 3", "2027-01-07", Label = "an empty battery")]
    [InlineData("2027-01-05 2027-01-15 2027-01-06 2027-01-07", "1 2 2 3", "2027-01-21", Label = "ten days ahead once")]
    [InlineData("2027-01-05 2028-01-06 2028-01-07 2027-01-08 2027-01-09 2027-01-10", "1 2 3 3 4 5", "2028-01-09", Label = "a year ahead for two days")]
    [InlineData("2027-01-05 2028-01-06 2028-01-07 damaged 2027-01-08 2027-01-09", "1 2 3 3 4", "2028-01-08", Label = "a year ahead for two days, and then the calendar is damaged")]
    [InlineData("2027-01-05 2027-01-20 2027-01-21", "1 2 3", "2027-01-21", Label = "fifteen days away")]
    [InlineData("2027-01-05 away 2027-01-15 2027-01-25 back 2027-01-26", "1 2 3 4", "2027-01-26", Label = "weeks on another computer")]
    [InlineData("2027-01-05 2027-07-06 2027-07-07 2027-07-08", "1 2 3 4", "2027-07-08", Label = "half a year away")]
    public void Whatever_the_clock_says_each_day_brings_its_gift_once(string dates, string gifts, string end)
    {
        using var folder = new TemporaryFolder();
        using var server = new TestServer(folder.Path, withContent: true);
        int player = 0;
        string calendar = Path.Combine(folder.Path, "calendar.json");

        // Each day's gift comes with a stamp.
        var stamps = new List<int>();
        foreach (string date in dates.Split(' '))
        {
            switch (date)
            {
                case "damaged":
                    File.WriteAllText(calendar, "{");
                    continue;
                case "away":
                    File.Move(calendar, $"{calendar}.home");
                    continue;
                case "back":
                    File.Move($"{calendar}.home", calendar, overwrite: true);
                    continue;
            }

            server.Restart();
            server.Now = new GameCalendar(folder.Path, () => DateTime.Parse($"{date} 20:00", CultureInfo.InvariantCulture)).Read();
            player = player > 0 ? player : server.JoinGrown(7);
            server.Ask(new Tov_NetAttendanceReward { data = { event_idx = Attendance.MonthCard } }, player);
            stamps.Add(server.Touch<Attendance, int>(player, static (book, _) => book.month.stamps));
            Assert.Equal(1 + stamps[^1], server.Touch(player, static call => Mailbox.UpToDate(call).letters.Count));
        }

        Assert.Equal((gifts, end), (string.Join(' ', stamps), $"{server.Now:yyyy-MM-dd}"));
    }

    /// <summary>The older save was written in Kiritimati, 14 hours ahead of Greenwich. Read in any zone further west, its day must still be the same one.</summary>
    [Fact]
    public void Days_are_dates_without_a_zone_and_older_saves_that_have_one_are_read_as_written()
    {
        using var folder = new TemporaryFolder();
        using var server = new TestServer(folder.Path, withContent: true) { Now = Wednesday };
        int player = server.JoinGrown(7);
        server.Restart();
        using (var database = Database.AsItIs(SaveIn(folder)))
        {
            const string DaysWithZone = "SELECT text FROM part WHERE text GLOB '*T00:00:00[^\"]*'";
            Assert.Empty(database.Ask(DaysWithZone, [], static row => row.GetString(0)));
            database.Do("UPDATE part SET text = replace(text, '2027-01-06T00:00:00', '2027-01-06T00:00:00+14:00')");
            Assert.NotEmpty(database.Ask(DaysWithZone, [], static row => row.GetString(0)));
        }

        server.Restart();
        AssertHasStamp(server, player);
    }

    [Fact]
    public void A_save_with_a_91st_month_is_found_like_any_other_damage()
    {
        Errors.Expect("set aside");
        using var folder = new TemporaryFolder();
        using var server = new TestServer(folder.Path, withContent: true) { Now = Wednesday };
        int player = server.JoinGrown(7);
        server.Restart();
        using (var database = Database.AsItIs(SaveIn(folder)))
        {
            database.Do("UPDATE part SET text = replace(text, '2027-01-06T00:00:00', '2027-91-06T00:00:00')");
        }

        // The good copy takes its place.
        server.Restart();
        AssertHasStamp(server, player);
    }

    private static string SaveIn(TemporaryFolder folder) => Path.Combine(folder.Path, "server.db");

    /// <summary>Checks that an account still has the stamp of the day on which it was made, and doesn't get another one.</summary>
    private static void AssertHasStamp(TestServer server, int player) => Assert.Equal(
        Tov_NetErrorCode.ALREADY_REWARD,
        server.Ask(new Tov_NetAttendanceReward { data = { event_idx = Attendance.MonthCard } }, player).Result);
}
