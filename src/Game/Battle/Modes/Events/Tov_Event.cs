using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Something that happens during a stage, such as the arrival of a wave. Either the right object sets it off by coming to a <see
/// cref="Tov_EventChecker"/>, or the rules of the mode do it through <see cref="Tov_EventManager"/>.
/// </summary>
public class Tov_Event : Component
{
    /// <summary>The name of the object that goes along with the front of the player's army, and that the camera follows.</summary>
    protected const string ArmyFront = "Focus";

    /// <summary>The name by which others call the event. It is unique on a stage.</summary>
    public string eventName = "";

    /// <summary>The name of the object that sets the event off.</summary>
    [State]
    public string? targetName;

    /// <summary>Whether the event may happen.</summary>
    [State]
    public bool isEnable;

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    protected static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <summary>Runs once, when both sides stand on the field. It sets <see cref="targetName"/>.</summary>
    public virtual void Init()
    {
    }

    /// <summary>Lets an event begin to watch for its moment by itself.</summary>
    public virtual void EventStart()
    {
    }

    /// <summary>Whether the moment has come for an event that happens by itself.</summary>
    public virtual bool CheckCondition() => false;

    /// <summary>Lets the event happen.</summary>
    /// <param name="param">A number whose meaning each event knows. Most don't need it.</param>
    public virtual void DoEvent(int param) => actionEvent?.Invoke();

    /// <summary>Makes a pool with two copies of the effect with which units land.</summary>
    protected static void MakeLandingPool(string effectName)
    {
        if (Tov_AssetLoader.Instance.GetObjectFromFile("effect", effectName) is { } effect)
        {
            kObjectPool.Instance.CreatePooledObject(effectName, count: 2, effect);
        }
        else
        {
            Log.Error($"There is no landing effect '{effectName}'");
        }
    }

    // The game doesn't use these two.

    /// <summary>Runs when the event happens, unless the event overrides <see cref="DoEvent"/> without calling this class's own.</summary>
    [State]
    public Action? actionEvent;

    /// <summary>Makes the event ready to happen once more.</summary>
    public virtual void EventReset()
    {
    }
}

/// <summary>A step of an event: groups of the map that act together.</summary>
[Record]
public sealed class Tov_LoadSquence
{
    /// <summary>Objects that have the names of the groups.</summary>
    public Node[] groups = [];
}
