using System.Drawing;

namespace Stagecraft;

/// <summary>Where a window stands on the desktop while it fills no screen and isn't minimised.</summary>
/// <param name="window">The window library's handle.</param>
/// <param name="openingPlace">Where the window opens.</param>
internal sealed class OrdinaryPlace(nint window, WindowPlace openingPlace)
{
    /// <summary>Frames after which the desktop has placed a window and told the size of its title bar.</summary>
    private const int SettledAfter = 10;

    /// <summary>
    /// Milliseconds for which a window must stay at a place until that is noted. When a window is maximised, the desktop tells its new size first, and only
    /// then that it is maximised. That size isn't meant here.
    /// </summary>
    private const int HoldsAfter = 500;

    /// <summary>The widest frame of a window, in pixels. A window that is further from its place was put there on purpose.</summary>
    private const int WidestFrame = 80;

    /// <summary>Frames until the desktop has placed the window; 0 afterwards.</summary>
    private int settling = SettledAfter;

    /// <summary>Where the window stood in the last frame, and the time in milliseconds since which it has stood there.</summary>
    private WindowPlace? seen;
    private long seenAt;

    /// <summary>The last place at which the window has stood for long enough.</summary>
    public WindowPlace LastPlace { get; private set; } = openingPlace with { IsFullScreen = false, IsMaximised = false };

    /// <summary>The window's place at this moment. While the desktop is still placing the window, it is the one to which the window comes.</summary>
    public WindowPlace PresentPlace
    {
        get
        {
            if (settling > 0)
            {
                return LastPlace;
            }

            Rectangle area = NativeWindow.AreaOf(window);
            return new WindowPlace(area.X, area.Y, area.Width, area.Height);
        }
    }

    /// <summary>Whether the window stands where it was asked to, give or take the width of its frame.</summary>
    private bool IsNearLastPlace
    {
        get
        {
            Rectangle area = NativeWindow.AreaOf(window);
            return LastPlace is { X: { } x, Y: { } y } && Math.Abs(area.X - x) <= WidestFrame && Math.Abs(area.Y - y) <= WidestFrame;
        }
    }

    /// <summary>Puts the window at its last place. One that has none yet is placed by the desktop.</summary>
    public void MoveWindow()
    {
        if (LastPlace is { X: { } x, Y: { } y })
        {
            NativeWindow.SetPosition(window, x, y);
        }
    }

    /// <summary>To be called when the window no longer fills its screen, since the desktop then places it anew.</summary>
    public void SettleAnew() => settling = SettledAfter;

    /// <summary>Follows the window, in each frame in which it is an ordinary one.</summary>
    public void Follow()
    {
        if (settling > 0)
        {
            settling--;
            if (settling == 0 && IsNearLastPlace)
            {
                // Some desktops first put the window's frame where its content was asked to be, so the window would move down by its title bar at every start.
                // Now the window library knows the title bar's size, and a second attempt puts the content in its place.
                MoveWindow();
            }

            // Where the window stands before that isn't noted, however long these frames take.
            return;
        }

        WindowPlace now = PresentPlace;
        if (now != seen)
        {
            (seen, seenAt) = (now, Environment.TickCount64);
        }
        else if (Environment.TickCount64 - seenAt >= HoldsAfter)
        {
            LastPlace = now;
        }
    }
}
