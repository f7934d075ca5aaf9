namespace Stagecraft;

/// <summary>
/// Puts the window where it was the last time, and knows where it stands. For this it turns to the window library, because the framework would bring a window
/// that leaves the full screen back to the size that it had at the start.
/// </summary>
/// <param name="window">The window library's handle.</param>
/// <param name="openingPlace">Where the window opens.</param>
internal sealed class WindowPlacement(nint window, WindowPlace openingPlace)
{
    /// <summary>Where the window stands while it fills no screen, and to where it comes back.</summary>
    private readonly OrdinaryPlace ordinary = new(window, openingPlace);

    private WindowStates states;

    /// <summary>True until the first frame, in which the window fills its screen if it did so the last time.</summary>
    private bool isNew = true;

    /// <summary>Whether the window was maximised when the game last put it in full screen. If the desktop does that, it isn't noted.</summary>
    private bool wasMaximised;

    /// <summary>The place and the state in which the window opens the next time.</summary>
    public WindowPlace Place
    {
        get
        {
            ReadStates();
            bool isFull = states.HasFlag(WindowStates.FullScreen);
            bool isMaximised = isFull ? wasMaximised : states.HasFlag(WindowStates.Maximised);
            WindowPlace place = ordinary.LastPlace;
            if (!NativeWindow.IsMinimised(window))
            {
                // A window that fills a screen opens on that one again, wherever it was before.
                place = isFull || isMaximised ? place.MoveTo(NativeWindow.AreaOf(window)) : ordinary.PresentPlace;
            }

            return place with { IsFullScreen = isFull, IsMaximised = isMaximised };
        }
    }

    public void MoveWindow() => ordinary.MoveWindow();

    /// <summary>Follows the window, frame by frame, and notes where it stands.</summary>
    public void Watch()
    {
        if (isNew)
        {
            // The window still counts as new meanwhile: see ToggleFullScreen.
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
            ordinary.SettleAnew();
        }

        ordinary.Follow();
    }

    public void ToggleFullScreen()
    {
        ReadStates();
        bool leaves = states.HasFlag(WindowStates.FullScreen);
        if (!leaves)
        {
            // When the window has just opened, the desktop may not have maximised it yet.
            bool isBeingMaximised = isNew && openingPlace.IsMaximised;
            wasMaximised = states.HasFlag(WindowStates.Maximised) || isBeingMaximised;
        }

        NativeWindow.SetFullScreen(window, !leaves);
        if (leaves && wasMaximised)
        {
            // The desktop no longer knows that the window was maximised, and brings it back as an ordinary one.
            ordinary.MoveWindow();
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

    /// <summary>Looks how the window fills its screen. A minimised one keeps its states, since it comes back as it was before.</summary>
    private void ReadStates()
    {
        if (!NativeWindow.IsMinimised(window))
        {
            states = NativeWindow.StatesOf(window);
        }
    }
}
