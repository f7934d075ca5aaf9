using System.Drawing;

namespace Stagecraft;

/// <summary>
/// Puts the window where it was the last time, and knows where it stands. The framework would bring a window that leaves the full screen back to the
/// size that it had at the start, so all this goes past it.
/// </summary>
/// <param name="window">The window library's handle.</param>
/// <param name="openingPlace">Where the window opens.</param>
internal sealed class WindowFrame(nint window, WindowPlace openingPlace)
{
    /// <summary>Frames after which the desktop has placed a window and told the size of its title bar.</summary>
    private const int SettledAfter = 10;

    /// <summary>Milliseconds for which a place must hold: while a window grows to its screen, the desktop tells its new size first, and then why.</summary>
    private const int HoldsAfter = 500;

    /// <summary>The widest frame of a window, in pixels. A window that is further from its place was put there on purpose.</summary>
    private const int WidestFrame = 80;

    /// <summary>The place of the window when it last filled no screen. It goes back there.</summary>
    private WindowPlace ordinary = openingPlace with { IsFullScreen = false, IsMaximised = false };

    /// <summary>Where the window stood in the last frame, and the time in milliseconds since which it has stood there.</summary>
    private WindowPlace? seen;
    private long seenAt;

    private WindowStates states;

    /// <summary>True until the first frame, in which the window fills its screen if it did so the last time.</summary>
    private bool isNew = true;

    /// <summary>Whether a full screen was maximised before.</summary>
    private bool wasMaximised;

    /// <summary>Frames until the desktop has placed the window; 0 afterwards.</summary>
    private int settling = SettledAfter;

    /// <summary>The place and the state in which the window opens the next time.</summary>
    public WindowPlace Place
    {
        get
        {
            ReadStates();
            bool isFull = states.HasFlag(WindowStates.FullScreen);
            bool isMaximised = isFull ? wasMaximised : states.HasFlag(WindowStates.Maximised);
            WindowPlace place = ordinary;
            if (!NativeWindow.IsMinimised(window))
            {
                // A window that fills a screen opens on that one again, wherever it was before.
                place = isFull || isMaximised ? ordinary.MoveTo(Area) : Now;
            }

            return place with { IsFullScreen = isFull, IsMaximised = isMaximised };
        }
    }

    private Rectangle Area => NativeWindow.AreaOf(window);

    /// <summary>Whether the window stands where it was asked to, or beside that by the width of its frame.</summary>
    private bool IsNearPlace =>
        ordinary is { X: { } x, Y: { } y } && Math.Abs(Area.X - x) <= WidestFrame && Math.Abs(Area.Y - y) <= WidestFrame;

    private WindowPlace Now
    {
        get
        {
            Rectangle area = Area;
            return new WindowPlace(area.X, area.Y, area.Width, area.Height);
        }
    }

    public void Open() => MoveWindow(openingPlace);

    /// <summary>Follows the window, frame by frame, and notes where it stands.</summary>
    public void Watch()
    {
        if (isNew)
        {
            FillScreenAsBefore();
            isNew = false;
        }

        WindowStates before = states;
        ReadStates();
        if (states != WindowStates.None || NativeWindow.IsMinimised(window))
        {
            return;
        }

        if (before != WindowStates.None)
        {
            // The desktop places a window anew that has filled its screen.
            settling = SettledAfter;
        }

        Settle();
        NotePlace();
    }

    public void ToggleFullScreen()
    {
        ReadStates();
        bool leaves = states.HasFlag(WindowStates.FullScreen);

        // When the window has just opened, the desktop may not have maximised it yet.
        wasMaximised = leaves ? wasMaximised : states.HasFlag(WindowStates.Maximised) || (isNew && openingPlace.IsMaximised);
        NativeWindow.SetFullScreen(window, !leaves);
        if (leaves && wasMaximised)
        {
            // A full screen is no longer maximised, and comes back as an ordinary window of that size.
            MoveWindow(ordinary);
            NativeWindow.Maximise(window);
        }
    }

    private void FillScreenAsBefore()
    {
        if (openingPlace.IsMaximised)
        {
            NativeWindow.Maximise(window);
        }

        if (openingPlace.IsFullScreen)
        {
            ToggleFullScreen();
        }
    }

    /// <summary>Counts the frames in which the desktop places the window. Then it corrects the place once.</summary>
    private void Settle()
    {
        if (settling == 0)
        {
            return;
        }

        settling--;
        if (settling == 0 && IsNearPlace)
        {
            // Some desktops put the window's frame where its content was asked to be, which moves it by the title bar each time.
            MoveWindow(ordinary);
        }
    }

    /// <summary>Takes the window's place as its ordinary one when it has stood there for long enough.</summary>
    private void NotePlace()
    {
        WindowPlace now = Now;
        if (now != seen)
        {
            (seen, seenAt) = (now, Environment.TickCount64);
        }
        else if (Environment.TickCount64 - seenAt >= HoldsAfter)
        {
            ordinary = now;
        }
    }

    /// <summary>Looks how the window fills its screen. A minimised one keeps its states, since it comes back as it was before.</summary>
    private void ReadStates() => states = NativeWindow.IsMinimised(window) ? states : NativeWindow.StatesOf(window);

    private void MoveWindow(WindowPlace place)
    {
        if (place is { X: { } x, Y: { } y })
        {
            NativeWindow.SetPosition(window, x, y);
        }
    }
}
