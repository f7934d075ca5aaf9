using Stagecraft;

/// <summary>A component of which one is wanted: found on the stage, or made, on first use.</summary>
public abstract class kISingleton<T> : Component
    where T : kISingleton<T>, new()
{
    public static T Instance => Stage.Current.Service<T>();

    /// <summary>The living instance, or null; makes none.</summary>
    public static T? InstanceOrNone => Stage.CurrentOrNone is { } stage && stage.TryService(out T? service) ? service : null;

    protected override void OnDestroyed() => OnDestory();

    /// <summary>Called when the instance goes.</summary>
    protected virtual void OnDestory()
    {
    }
}

/// <summary>The same rule for developer scenes that want just any such object.</summary>
public class kCSingleton : Component
{
    public static kCSingleton Instance => Stage.Current.Service<kCSingleton>();

    public virtual string ClassName => nameof(kCSingleton);
}
