namespace Stagecraft;

[Flags]
internal enum Moment : byte
{
    None = 0,
    Physics = 1,
    Update = 2,
    Animate = 4,
    Late = 8,
}

/// <summary>The components that want one moment of each frame, in the order in which they began to work.</summary>
internal sealed class MomentList(Moment moment)
{
    private readonly List<Component> list = [];

    public void Add(Component component)
    {
        if ((component.Listed & moment) == 0)
        {
            component.Listed |= moment;
            list.Add(component);
        }
    }

    /// <summary>Runs the moment on every component that has started, and forgets those that are no longer enabled.</summary>
    public void Run()
    {
        int kept = 0;
        int count = list.Count;
        for (int i = 0; i < count; i++)
        {
            Component component = list[i];
            if (!component.IsEnabled)
            {
                component.Listed &= ~moment;
                continue;
            }

            list[kept] = component;
            kept++;
            if (component.HasStarted)
            {
                RunOn(component);
            }
        }

        // What was added meanwhile moves up behind those that stay.
        list.RemoveRange(kept, count - kept);
    }

    /// <summary>Runs the moment on a component. If that fails, the others go on.</summary>
    private void RunOn(Component component)
    {
        try
        {
            switch (moment)
            {
                case Moment.Physics:
                    component.OnPhysics();
                    break;
                case Moment.Update:
                    component.OnUpdate();
                    break;
                case Moment.Animate:
                    component.OnAnimate();
                    break;
                default:
                    component.OnLateUpdate();
                    break;
            }
        }
        catch (Exception fault)
        {
            Guard.Report(component, fault);
        }
    }
}
