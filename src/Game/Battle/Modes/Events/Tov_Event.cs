using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Something that happens during a stage, such as the arrival of a wave.</summary>
public class Tov_Event : Component
{
    public string eventName = "";

    /// <summary>The name of the object that sets the event off when it comes to a <see cref="Tov_EventChecker"/>.</summary>
    [State]
    public string? targetName;

    [State]
    public bool isEnable;

    [State]
    public Action? actionEvent;

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    protected static Tov_UnitManager Units => Tov_UnitManager.Instance;

    public virtual void Init()
    {
    }

    public virtual void EventStart()
    {
    }

    public virtual bool CheckCondition() => false;

    public virtual void DoEvent(int param) => actionEvent?.Invoke();

    public virtual void EventReset()
    {
    }

    /// <summary>Makes a pool with two copies of the effect with which units land.</summary>
    protected static void MakeLandingPool(string effectName)
    {
        if (Tov_AssetLoader.Instance.GetObjectFromFile("effect", effectName) is { } effect)
        {
            kObjectPool.Instance.CreatePooledObject(effectName, 2, effect);
        }
        else
        {
            Log.Error($"There is no landing effect '{effectName}'");
        }
    }
}

/// <summary>A step of an event: groups of the map that act together.</summary>
[Record]
public sealed class Tov_LoadSquence
{
    /// <summary>Objects that have the names of the groups.</summary>
    public Node[] groups = [];
}
