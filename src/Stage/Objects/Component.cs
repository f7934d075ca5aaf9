using System.Diagnostics.CodeAnalysis;

namespace Stagecraft;

/// <summary>
/// A behaviour or a property of a node. Its public fields, and properties marked <see cref="FieldAttribute"/>, are what templates fill and copies take over.
/// </summary>
public abstract class Component
{
    private enum Life
    {
        New,
        Created,
        Started,
        Destroyed,
    }

    private Life life;
    private bool isOn = true;
    private bool isEnabledNow;

    public Node Node { get; private set; } = null!;

    /// <summary>The stage on which the component lives. A template's component has none.</summary>
    public Stage Stage => Node.Stage ?? throw new InvalidOperationException($"{GetType().Name} on {Node.Path} is part of a template.");

    public bool IsDestroyed => life == Life.Destroyed;

    /// <summary>Whether the component is switched on. One that is off gets no updates, but its routines go on.</summary>
    [Field]
    public bool IsOn
    {
        get => isOn;
        set
        {
            isOn = value;
            if (life is Life.Created or Life.Started)
            {
                RefreshEnabled();
            }
        }
    }

    /// <summary>Whether the component is switched on and its node is active.</summary>
    public bool IsEnabled => isEnabledNow;

    /// <summary>The moments for which the component's class has code.</summary>
    internal ComponentKind Moments { get; private set; } = null!;

    internal bool HasStarted => life == Life.Started;

    /// <summary>The lists of the stage that hold the component.</summary>
    internal Moment Listed { get; set; }

    // Moments. Each is called by the stage; a fault in one is logged and ends that call alone.

    /// <summary>Runs once, inside the call that makes the component, or at the first activation of its node.</summary>
    protected internal virtual void OnCreated()
    {
    }

    /// <summary>Runs each time the component begins to work.</summary>
    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>Runs once, before the first update.</summary>
    protected internal virtual void OnStarted()
    {
    }

    /// <summary>Runs before bodies move. A physics step is as long as the frame.</summary>
    protected internal virtual void OnPhysics()
    {
    }

    protected internal virtual void OnUpdate()
    {
    }

    /// <summary>Runs when clips advance.</summary>
    internal virtual void OnAnimate()
    {
    }

    /// <summary>Runs after routines and animations, before the frame is drawn.</summary>
    protected internal virtual void OnLateUpdate()
    {
    }

    protected internal virtual void OnDisabled()
    {
    }

    /// <summary>Runs once, at the end of a component for which <see cref="OnCreated"/> has run.</summary>
    protected internal virtual void OnDestroyed()
    {
    }

    /// <summary>Runs when a collider of this node begins to overlap another one.</summary>
    protected internal virtual void OnTouchEnter(Collider other)
    {
    }

    /// <summary>Runs in each further physics step in which the two overlap.</summary>
    protected internal virtual void OnTouchStay(Collider other)
    {
    }

    /// <summary>Runs when the two no longer overlap, or one of them has gone.</summary>
    protected internal virtual void OnTouchExit(Collider other)
    {
    }

    /// <summary>Runs when the window is minimised (true) and when it comes back (false).</summary>
    protected internal virtual void OnBackground(bool away)
    {
    }

    protected internal virtual void OnQuit()
    {
    }

    // Routines

    /// <summary>Starts a routine of this component. Its first step runs now. On an inactive node it logs and does nothing.</summary>
    public Routine StartRoutine(IEnumerator<Wait> steps) => Stage.Routines.Start(this, steps);

    /// <summary>Calls an action once, after seconds of game time.</summary>
    public Routine After(float seconds, Action action)
    {
        return StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            action();
        }
    }

    public void StopRoutines()
    {
        if (Node.Stage != null)
        {
            Stage.Routines.StopAll(this);
        }
    }

    // Shortcuts to the node

    public T? Get<T>()
        where T : class => Node.Get<T>();

    public void Destroy()
    {
        if (IsDestroyed)
        {
            return;
        }

        Node.Detach(this);
        if (isEnabledNow)
        {
            isEnabledNow = false;
            Guard.Call(this, static c => c.OnDisabled());
        }

        StopRoutines();
        End();
    }

    // Called by the node and the stage

    internal void Attach(Node node)
    {
        Node = node;
        Moments = ComponentKind.Of(GetType());
    }

    /// <summary>The node has become active, or the component was added to an active one.</summary>
    internal void Wake()
    {
        if (life == Life.New)
        {
            life = Life.Created;
            Guard.Call(this, static c => c.OnCreated());
        }

        RefreshEnabled();
    }

    /// <summary>The node has become inactive, which also ends the component's routines.</summary>
    internal void FallAsleep()
    {
        RefreshEnabled();
        Node.Stage?.Routines.StopAll(this);
    }

    /// <summary>The first update is about to come.</summary>
    internal void Begin()
    {
        life = Life.Started;
        Guard.Call(this, static c => c.OnStarted());
    }

    /// <summary>Tells the component that it ends. This comes from <see cref="Destroy"/>, or from the node if that ends as a whole.</summary>
    internal void End()
    {
        if (IsDestroyed)
        {
            return;
        }

        bool wasCreated = life != Life.New;
        if (wasCreated)
        {
            Guard.Call(this, static c => c.OnDestroyed());
        }

        life = Life.Destroyed;
        Node.Stage?.DropService(this);
    }

    private void RefreshEnabled()
    {
        bool now = isOn && Node.IsActive && !IsDestroyed;
        if (now == isEnabledNow)
        {
            return;
        }

        isEnabledNow = now;
        if (now)
        {
            Stage.Enlist(this);
            Guard.Call(this, static c => c.OnEnabled());
        }
        else
        {
            Guard.Call(this, static c => c.OnDisabled());
        }
    }
}

/// <summary>Marks a property that templates fill and copies take over, like a public field.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FieldAttribute : Attribute;

/// <summary>Marks a public field that holds a state of play: neither templates nor copies touch it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StateAttribute : Attribute;

public static class Existence
{
    /// <summary>Whether a reference still leads to something that is neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Component? component) => component is { IsDestroyed: false };

    /// <inheritdoc cref="Exists(Component?)"/>
    public static bool Exists([NotNullWhen(true)] this Node? node) => node is { IsDestroyed: false };
}
