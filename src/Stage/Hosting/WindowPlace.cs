using System.Drawing;

namespace Stagecraft;

/// <summary>How the window stands on the desktop, in pixels. A window that fills its screen keeps the place that it had before.</summary>
/// <param name="X">Of the left edge, below 0 on a screen to the left of the main one; null for the middle of the main screen.</param>
/// <param name="Y">Of the upper edge. Like the height, it is without the title bar.</param>
public sealed record WindowPlace(int? X, int? Y, int Width, int Height, bool IsFullScreen = false, bool IsMaximised = false)
{
    public static readonly WindowPlace First = new(null, null, 1280, 720);

    public const int LeastWidth = 640, LeastHeight = 360;

    /// <summary>Pixels that a title bar may take.</summary>
    private const int TitleBar = 40;

    /// <summary>
    /// The place itself if it fits on a screen and most of it shows, with its upper edge. Else the whole window comes to the nearest screen, smaller if it
    /// must.
    /// </summary>
    /// <param name="screens">What the desktop's own bars leave of each; the main one is the first.</param>
    internal WindowPlace FitTo(IReadOnlyList<Rectangle> screens)
    {
        if (screens.Count == 0)
        {
            return this;
        }

        var wanted = new Rectangle(X ?? 0, Y ?? 0, Width, Height);
        Rectangle nearest = screens
            .OrderByDescending(each => Shown(wanted, each))
            .ThenBy(each => Distance(Middle(each), Middle(wanted)))
            .First();
        bool isCentred = X == null;
        Rectangle screen = isCentred ? screens[0] : nearest;
        int width = Math.Min(Width, Math.Max(LeastWidth, screen.Width));
        int height = Math.Min(Height, Math.Max(LeastHeight, screen.Height - TitleBar));
        bool hasRoom = (width, height) == (Width, Height);
        bool mostlyShows = isCentred || screens.Sum(each => Shown(wanted, each)) * 2 >= (long)Width * Height;

        // Whoever wants to move the window drags the title bar above that edge.
        bool canBeMoved = isCentred || screens.Any(each => Shown(wanted with { Height = 1 }, each) > 0);
        if (hasRoom && mostlyShows && canBeMoved)
        {
            return this;
        }

        return this with
        {
            X = isCentred ? null : Math.Clamp(wanted.X, screen.X, Math.Max(screen.X, screen.Right - width)),
            Y = isCentred ? null : Math.Clamp(wanted.Y, screen.Y + TitleBar, Math.Max(screen.Y + TitleBar, screen.Bottom - height)),
            Width = width,
            Height = height,
        };
    }

    /// <summary>The place in the middle of a screen, unless the middle of the window is on it already.</summary>
    internal WindowPlace MoveTo(Rectangle screen) => X is { } x && Y is { } y && screen.Contains(Middle(new Rectangle(x, y, Width, Height)))
        ? this
        : this with { X = screen.X + ((screen.Width - Width) / 2), Y = screen.Y + ((screen.Height - Height) / 2) };

    private static Point Middle(Rectangle area) => new(area.X + (area.Width / 2), area.Y + (area.Height / 2));

    private static double Distance(Point a, Point b) => Math.Sqrt(Math.Pow(a.X - b.X, 2) + Math.Pow(a.Y - b.Y, 2));

    /// <summary>Pixels of the window that lie on the screen.</summary>
    private static long Shown(Rectangle window, Rectangle screen)
    {
        var shown = Rectangle.Intersect(window, screen);
        return (long)shown.Width * shown.Height;
    }
}
