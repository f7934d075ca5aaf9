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
/// The base of the component that runs a scene for developers. Each such scene brings a class of its own, and finds it here as the <see cref="Instance"/>,
/// whatever class it is.
/// </summary>
public class kCSingleton : Component
{
    public static kCSingleton Instance => Stage.Current.Service<kCSingleton>();

    public virtual string ClassName => nameof(kCSingleton);
}
