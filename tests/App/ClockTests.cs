using System.Globalization;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.App;

/// <summary>A player's clock may be wrong, jump, or stand in another time zone. No day brings its gifts twice, and nothing is lost.</summary>
public sealed class ClockTests
{
    /// <summary>The gems that the player has bought. No other letter has so many, so the test finds theirs by them.</summary>
    private const int BoughtGems = 4321;

    [Fact]
    public void A_clock_that_goes_back_and_forth_renews_nothing_twice_and_keeps_bought_goods()
    {
        using var server = new TestServer(withContent: true);
        int player = server.JoinGrown(7, static call => call.Get<Mailbox>().Send("letter_purchase", Tov_Property.Gem, BoughtGems, call));
        server.Touch<ArenaBook, int>(player, static (book, call) => new ArenaMode(call).Standing.score = 36);

        // After each jump of the clock the player fights once in the arena.
        var seen = new List<(int Score, int Fights, bool HasGoods)>();
        foreach (int days in (int[])[40, -40, 40, -80, 80])
        {
            server.Now = server.Now.AddDays(days);
            seen.Add(server.Touch<Mailbox, (int, int, bool)>(player, static (mail, call) =>
            {
                ArenaStanding standing = new ArenaMode(call).Standing;
                standing.fights.Add(1, call);
                return (standing.score, standing.fights.Today(call), mail.CurrentLetters(call).Any(static letter => letter.gifts[0].Count == BoughtGems));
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
    /// <param name="clock">What has happened to the clock.</param>
    /// <param name="dates">
    /// The machine's date at each start. "damaged" stands for a damage to the file that remembers the game's date. Between "away" and "back", the save is
    /// played on another computer.
    /// </param>
    /// <param name="gifts">The number of gifts that the account has got by each start.</param>
    /// <param name="end">The game's date at the last start.</param>
    [Theory]
    [InlineData("a journey to the west, and a clock that was set back", "2027-01-05 2027-01-06 2027-01-05 2027-01-07", "1 2 2 3", "2027-01-07")]
    [InlineData("a year ahead once", "2027-01-05 2028-01-06 2027-01-06 2027-01-07 2027-01-08", "1 2 2 3 4", "2027-01-08")]
    [InlineData("the last date of all", "2027-01-05 9999-12-31 2027-01-06 2027-01-07 2027-01-08", "1 2 2 3 4", "2027-01-08")]
    [InlineData("a first start on the last date of all", "9999-12-31 2027-01-06 2027-01-07 2027-01-08", "1 2 3 4", "2027-01-08")]
    [InlineData("an empty battery", "2027-01-05 1970-01-01 2027-01-05 1970-01-01 2027-01-06 2027-01-07", "1 1 1 1 2 3", "2027-01-07")]
    [InlineData("ten days ahead once", "2027-01-05 2027-01-15 2027-01-06 2027-01-07", "1 2 2 3", "2027-01-21")]
    [InlineData("a year ahead for two days", "2027-01-05 2028-01-06 2028-01-07 2027-01-08 2027-01-09 2027-01-10", "1 2 3 3 4 5", "2028-01-09")]
    [InlineData("a year ahead for two days, and then the calendar is damaged", "2027-01-05 2028-01-06 2028-01-07 damaged 2027-01-08 2027-01-09", "1 2 3 3 4", "2028-01-08")]
    [InlineData("fifteen days away", "2027-01-05 2027-01-20 2027-01-21", "1 2 3", "2027-01-21")]
    [InlineData("weeks on another computer", "2027-01-05 away 2027-01-15 2027-01-25 back 2027-01-26", "1 2 3 4", "2027-01-26")]
    [InlineData("half a year away", "2027-01-05 2027-07-06 2027-07-07 2027-07-08", "1 2 3 4", "2027-07-08")]
    public void Whatever_the_clock_says_each_day_brings_its_gift_once(string clock, string dates, string gifts, string end)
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
            Assert.Equal(1 + stamps[^1], server.Touch<Mailbox, int>(player, static (mail, call) => mail.CurrentLetters(call).Count));
        }

        Assert.Equal((clock, gifts, end), (clock, string.Join(' ', stamps), $"{server.Now:yyyy-MM-dd}"));
    }

    /// <summary>
    /// The older save was written in Kiritimati, 14 hours ahead of Greenwich. Read in any zone further west, its day must still be the same one. A date
    /// with a 91st month is found like any other damage.
    /// </summary>
    [Fact]
    public void Days_are_dates_without_a_zone_and_older_saves_that_have_one_are_read_as_written()
    {
        Errors.Expect("set aside");
        using var folder = new TemporaryFolder();
        string save = Path.Combine(folder.Path, "server.db");
        using var server = new TestServer(folder.Path, withContent: true) { Now = new DateTime(2027, 1, 6, 15, 0, 0, DateTimeKind.Local) };
        int player = server.JoinGrown(7);
        server.Restart();
        using (var database = Database.AsItIs(save))
        {
            const string DaysWithZone = "SELECT text FROM part WHERE text GLOB '*T00:00:00[^\"]*'";
            Assert.Empty(database.Ask(DaysWithZone, [], static row => row.GetString(0)));
            database.Do("UPDATE part SET text = replace(text, '2027-01-06T00:00:00', '2027-01-06T00:00:00+14:00')");
            Assert.NotEmpty(database.Ask(DaysWithZone, [], static row => row.GetString(0)));
        }

        RequireStamp();
        server.Restart();
        using (var database = Database.AsItIs(save))
        {
            database.Do("UPDATE part SET text = replace(text, '2027-01-06T00:00:00', '2027-91-06T00:00:00+14:00')");
        }

        RequireStamp();

        // The account has had today's stamp from the beginning, and doesn't get another one.
        void RequireStamp()
        {
            server.Restart();
            Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, server.Ask(new Tov_NetAttendanceReward { data = { event_idx = Attendance.MonthCard } }, player).Result);
        }
    }
}
