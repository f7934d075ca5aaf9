using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Something that a stage does when its moment comes.</summary>
public class Tov_Event : Component
{
    public string eventName = "";

    /// <summary>Name of the object whose coming sets it off.</summary>
    public string targetName = "";

    public bool isEnable;

    [State]
    public Action? actionEvent;

    public virtual void Init()
    {
    }

    public virtual void EventStart()
    {
    }

    public virtual bool CheckCondition() => false;

    public virtual void DoEvent(int param)
    {
    }

    public virtual void EventReset()
    {
    }
}

/// <summary>The place that an event's object has to reach.</summary>
public sealed class Tov_EventChecker : Component
{
    public void Active(bool on) => Node.SetActive(on);
}
