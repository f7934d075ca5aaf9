/*
 * Tests that a mark set through DayMark holds for one calendar date, by moving the clock of a
 * fresh stage whose preferences keep the mark.
 */
using System.Globalization;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.App;

public sealed class DayMarkTests
{
    private const string Key = "notToday";

    [Theory]
    [InlineData("2027-01-03", true, Label = "the same evening")]
    [InlineData("2027-01-04", false, Label = "the next day")]
    [InlineData("2027-02-03", false, Label = "the same day of the next month")]
    [InlineData("2028-01-03", false, Label = "the same day of the next year")]
    public void A_mark_holds_until_midnight(string later, bool holds)
    {
        DateTime now = new(2027, 1, 3, 9, 0, 0);
        using var stage = new Stage(new StageSetup());
        // The lambda captures the variable itself, so assigning it later moves the stage's clock.
        stage.Clock.Calendar = () => now;
        DayMark.Set(Key);

        // 23:00 on the given date: for 2027-01-03 that is 14 hours after the mark.
        now = DateTime.Parse(later, CultureInfo.InvariantCulture).AddHours(23);
        Assert.Equal(holds, DayMark.IsSet(Key));
    }

    [Fact]
    public void A_mark_of_an_older_version_has_no_month_and_still_holds()
    {
        using var stage = new Stage(new StageSetup());
        stage.Clock.Calendar = static () => new DateTime(2027, 1, 3);
        // Bypasses DayMark.Set to store only the day of the month, 3, which matches the clock.
        stage.Preferences.Set(Key, 3);
        Assert.True(DayMark.IsSet(Key));
        DayMark.Clear(Key);
        Assert.False(DayMark.IsSet(Key));
    }
}
