/*
 * Checks that a theme naming a sky piece or an hour that doesn't exist gets one message for each,
 * the piece before the hour.
 */
using ContentBuilder.Landscapes;
using ContentBuilder.Paper;
using Xunit;

namespace Tests.Content;

public sealed class ThemeCheckTests
{
    [Fact]
    public void A_misspelt_hour_and_a_missing_sun_are_told()
    {
        using var root = new ContentRoot();
        // The book knows just dusk. Of the theme's three hours day is not told either, so it needs
        // no entry here.
        var book = new ThemeBook([], new() { ["dusk"] = new Hour(default, []) }, [], [], []);
        var sun = new Spot("sunn", X: 0, Y: 0, Size: 1, IsMirrored: false, Side: null);
        var theme = new Theme("Meadow", "lobby", Seed: 1, Sky: [], Colours: [], Cards: [], Hours: ["day", "dusk", "dusc"], Light: sun, Units: false);
        Assert.Equal(["there is no piece sky/sunn", "there is no hour dusc"], ThemeCheck.Faults(book, theme, new PieceFolder(root.Folder)));
    }
}
