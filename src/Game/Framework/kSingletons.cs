using Stagecraft;

/// <summary>A component of which there is one. The first use finds it on the stage or makes it.</summary>
public abstract class kISingleton<T> : Component
    where T : kISingleton<T>, new()
{
    public static T Instance => Stage.Current.Service<T>();

    /// <summary>The instance if there is one, and otherwise null. It never makes one.</summary>
    public static T? InstanceOrNone => Stage.CurrentOrNone is { } stage && stage.TryService(out T? service) ? service : null;

    protected override void OnDestroyed() => OnDestory();

    /// <summary>Runs when the instance is destroyed. Subclasses override it instead of <see cref="OnDestroyed"/>.</summary>
    protected virtual void OnDestory()
    {
    }
}

/// <summary>
/// A singleton that may be of any derived class. Whoever asks for the <see cref="Instance"/> gets the component that the scene has brought, and a plain one if
/// it has brought none. Only a scene for developers has one.
/// </summary>
public class kCSingleton : Component
{
    public static kCSingleton Instance => Stage.Current.Service<kCSingleton>();

    public virtual string ClassName => nameof(kCSingleton);
}
