/*
 * Finds by reflection which moment methods a component class overrides, and caches the answer by
 * class, so that its instances share one object, fetched through Of when they are attached to a
 * node.
 */
using System.Collections.Concurrent;

namespace Stagecraft;

/// <summary>Which moments a component class cares about, so that the stage calls only those.</summary>
internal sealed class ComponentKind
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> Known = new();

    private ComponentKind(Type type)
    {
        Updates = Overrides(type, nameof(Component.OnUpdate));
        LateUpdates = Overrides(type, nameof(Component.OnLateUpdate));
        PhysicsUpdates = Overrides(type, nameof(Component.OnPhysics));
        Touches = Overrides(type, nameof(Component.OnTouchEnter)) || Overrides(type, nameof(Component.OnTouchStay))
            || Overrides(type, nameof(Component.OnTouchExit));
        Animates = Overrides(type, nameof(Component.OnAnimate));
    }

    public bool Updates { get; }

    public bool LateUpdates { get; }

    public bool PhysicsUpdates { get; }

    public bool Touches { get; }

    public bool Animates { get; }

    /// <summary>
    /// Threads that race here may each build one, but all get the one that was stored.
    /// </summary>
    public static ComponentKind Of(Type type) => Known.GetOrAdd(type, static t => new ComponentKind(t));

    /// <summary>
    /// An override inherited from a class in between counts too, since DeclaringType is then that
    /// class. NonPublic is needed because the moments aren't public.
    /// </summary>
    private static bool Overrides(Type type, string moment) =>
        type.GetMethod(moment, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Public)!
            .DeclaringType != typeof(Component);
}
