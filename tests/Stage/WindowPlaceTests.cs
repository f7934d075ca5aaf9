using System.Drawing;
using System.Globalization;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class WindowPlaceTests
{
    private const string Main = "0 0 1280 1000", Left = "-1920 0 1920 1080", Small = "0 0 800 600";

    /// <summary>A window keeps its place if at least half of it shows. Otherwise it comes to a screen, where 40 pixels above it are left for the title bar.</summary>
    [Theory]
    [InlineData("a new window on a large screen", "1280 720", new[] { Main }, "1280 720")]
    [InlineData("a new window on a small screen", "1280 720", new[] { Small }, "800 560")]
    [InlineData("on a screen to the left", "-1800 100 1280 720", new[] { Main, Left }, "-1800 100 1280 720")]
    [InlineData("half beyond the edge", "780 100 1000 600", new[] { Main }, "780 100 1000 600")]
    [InlineData("across two screens", "-500 100 1000 600", new[] { Main, Left }, "-500 100 1000 600")]
    [InlineData("more than half beyond the edge, since its screen is gone", "781 100 1000 600", new[] { Main }, "280 100 1000 600")]
    [InlineData("its screen is gone, and the other is small", "-1800 100 1280 720", new[] { Small }, "0 40 800 560")]
    public void A_stored_place_is_kept_while_the_window_shows_there(string where, string stored, string[] screens, string expected)
    {
        WindowPlace place = Numbers(stored) is [int x, int y, int width, int height] ? new(x, y, width, height) : WindowPlace.First;
        WindowPlace fitted = place.FitTo([.. screens.Select(ReadScreen)]);

        // A window in the middle of its screen has no X and no Y.
        int?[] numbers = [fitted.X, fitted.Y, fitted.Width, fitted.Height];
        Assert.Equal((where, expected), (where, string.Join(' ', numbers.OfType<int>())));
    }

    private static Rectangle ReadScreen(string line)
    {
        int[] numbers = Numbers(line);
        return new Rectangle(numbers[0], numbers[1], numbers[2], numbers[3]);
    }

    private static int[] Numbers(string line) => [.. line.Split(' ').Select(static word => int.Parse(word, CultureInfo.InvariantCulture))];
}
