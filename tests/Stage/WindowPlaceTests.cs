using System.Drawing;
using System.Globalization;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class WindowPlaceTests
{
    /// <summary>Screens, by their left and upper edge, width and height.</summary>
    private const string Main = "0 0 1280 1000", Left = "-1920 0 1920 1080", Small = "0 0 800 600";

    /// <summary>
    /// A window keeps its place if at least half of it shows, with its upper edge. Otherwise it comes to a screen, where 40 pixels above it are left for the
    /// title bar. Places are written like screens, and a new window has only a width and a height.
    /// </summary>
    [Theory]
    [InlineData("1280 720", new[] { Main }, "1280 720", Label = "a new window on a large screen")]
    [InlineData("1280 720", new[] { Small }, "800 560", Label = "a new window on a small screen")]
    [InlineData("-1800 100 1280 720", new[] { Main, Left }, "-1800 100 1280 720", Label = "on a screen to the left")]
    [InlineData("780 100 1000 600", new[] { Main }, "780 100 1000 600", Label = "half beyond the edge")]
    [InlineData("-500 100 1000 600", new[] { Main, Left }, "-500 100 1000 600", Label = "across two screens")]
    [InlineData("781 100 1000 600", new[] { Main }, "280 100 1000 600", Label = "more than half beyond the edge, since its screen is gone")]
    [InlineData("0 -300 1280 720", new[] { Main }, "0 40 1280 720", Label = "its title bar is above the screen, where nobody can drag it")]
    [InlineData("-1800 100 1280 720", new[] { Small }, "0 40 800 560", Label = "its screen is gone, and the other is small")]
    public void A_stored_place_is_kept_while_the_window_shows_there(string stored, string[] screens, string expected)
    {
        WindowPlace place = Numbers(stored) is [int x, int y, int width, int height] ? new(x, y, width, height) : WindowPlace.First;
        WindowPlace fitted = place.FitTo([.. screens.Select(ReadScreen)]);

        // A window in the middle of its screen has no X and no Y.
        int?[] numbers = [fitted.X, fitted.Y, fitted.Width, fitted.Height];
        Assert.Equal(expected, string.Join(' ', numbers.OfType<int>()));
    }

    private static Rectangle ReadScreen(string line)
    {
        int[] numbers = Numbers(line);
        return new Rectangle(numbers[0], numbers[1], numbers[2], numbers[3]);
    }

    private static int[] Numbers(string line) => [.. line.Split(' ').Select(static word => int.Parse(word, CultureInfo.InvariantCulture))];
}
