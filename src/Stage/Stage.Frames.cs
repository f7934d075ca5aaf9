namespace Stagecraft;

// How frames run, which components take part in them, and how the stage ends.
public sealed partial class Stage
{
    /// <summary>Frames between two times at which the stage tidies up: it saves the preferences that have changed, and lets go of what is no longer drawn.</summary>
    private const int TidyEvery = 300;

    /// <summary>The components that haven't started yet. They do in the next frame.</summary>
    private readonly List<Component> fresh = [];

    private readonly MomentList beforePhysics = new(Moment.Physics);
    private readonly MomentList updating = new(Moment.Update);
    private readonly MomentList animating = new(Moment.Animate);
    private readonly MomentList late = new(Moment.Late);

    /// <summary>The number of the collider that came last.</summary>
    private long lastColliderNumber;

    /// <summary>
    /// Requests and the like that are under way. Whoever plays frames without a window waits for them before each one, so that time in tests doesn't depend on
    /// the machine.
    /// </summary>
    public OutsideWork Outside { get; } = new();

    /// <summary>Whether the window is minimised. Frames go on meanwhile.</summary>
    public bool IsAway { get; private set; }

    /// <summary>Plays one frame, without the drawing. The order is what the game relies on.</summary>
    public void RunFrame()
    {
        // A test that has waited for something may go on in another thread.
        current = this;
        Clock.Advance();
        Scenes.Advance();
        Input.Dispatch();
        StartFresh();
        beforePhysics.Run();
        Physics.Step(Clock.Delta);
        updating.Run();
        Routines.Run();
        animating.Run();
        late.Run();
        Device.Alarms.Advance();
        if (Clock.Frame % TidyEvery == 0)
        {
            Preferences.Save();
            Screen.Sights.Sweep();
        }

        Input.EndFrame();
    }

    /// <summary>Starts the components that are new since the last frame.</summary>
    private void StartFresh()
    {
        // Starting one may bring others, which start in the same frame.
        for (int i = 0; i < fresh.Count; i++)
        {
            if (fresh[i] is { IsEnabled: true, HasStarted: false } component)
            {
                component.Begin();
            }
        }

        fresh.Clear();
    }

    /// <summary>Plays frames until the condition holds. Returns false if it doesn't within that many frames, by default a minute of them.</summary>
    public bool RunUntil(Func<bool> condition, int frames = 60 * 60)
    {
        for (int i = 0; i < frames; i++)
        {
            if (condition())
            {
                return true;
            }

            Outside.Wait();
            RunFrame();
        }

        return condition();
    }

    public void RunSeconds(float seconds)
    {
        for (int frames = (int)MathF.Round(seconds / Clock.FrameTime); frames > 0; frames--)
        {
            Outside.Wait();
            RunFrame();
        }
    }

    /// <summary>Tells all components on active nodes that the window was minimised or came back.</summary>
    public void SetBackground(bool away)
    {
        IsAway = away;
        Tell(component => component.OnBackground(away));
    }

    /// <summary>Tells all components on active nodes that the program ends, then ends the stage.</summary>
    public void Dispose()
    {
        current = this;
        Tell(static component => component.OnQuit());
        foreach (Node root in RootList.ToArray())
        {
            root.Destroy();
        }

        Preferences.Save();
        Sound.Dispose();
        Packages.Dispose();
        current = null;
    }

    /// <summary>Notes in which moments of a frame a component wants to be called, now that it begins to work.</summary>
    internal void Enlist(Component component)
    {
        ComponentKind kind = component.Moments;
        if (!component.HasStarted)
        {
            fresh.Add(component);
        }

        // A collider only reports touches while some component beside it has a method for them.
        if (kind.Touches)
        {
            foreach (Component other in component.Node.Components)
            {
                (other as Collider)?.Listen();
            }
        }

        if (kind.PhysicsUpdates)
        {
            beforePhysics.Add(component);
        }

        if (kind.Updates)
        {
            updating.Add(component);
        }

        if (kind.Animates)
        {
            animating.Add(component);
        }

        if (kind.LateUpdates)
        {
            late.Add(component);
        }
    }

    /// <summary>Takes a component that has ended out of the services, if it is one. The lists above drop it by themselves.</summary>
    internal void DropService(Component component)
    {
        if (services.TryGetValue(component.GetType(), out Component? known) && known == component)
        {
            services.Remove(component.GetType());
        }
    }

    /// <summary>Calls a method of every component on an active node.</summary>
    private void Tell(Action<Component> moment)
    {
        foreach (Node root in RootList.ToArray())
        {
            foreach (Component component in root.GetAllBelow<Component>())
            {
                Guard.Call(component, moment);
            }
        }
    }

    internal long NextColliderNumber() => ++lastColliderNumber;

    internal void RaiseLogged(LogKind kind, string message, string trace) => Logged?.Invoke(kind, message, trace);
}
