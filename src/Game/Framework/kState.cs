using Stagecraft;

/// <summary>A state of a machine. While it is the current one, its actions run.</summary>
public class kState
{
    public string stateName = "";

    public List<kAction> actions = [];

    /// <summary>The object of the machine.</summary>
    public Node gameObject = null!;

    public kFsm fsm = null!;

    /// <summary>The states that follow, by the event that leads to each.</summary>
    public Dictionary<string, kState> transitions = [];

    /// <summary>Ends the state, so that the machine goes on to the next one.</summary>
    public Action? endEvent;

    public virtual void Init(kFsm fsm, Action endAction)
    {
        gameObject = fsm.Node;
        this.fsm = fsm;
        endEvent = endAction;
        SetAction();
    }

    /// <summary>Makes the state's actions.</summary>
    public virtual void SetAction()
    {
    }

    public void SetTransition(string eventName, kState nextState) => transitions.Add(eventName, nextState);

    public kState? GetNextState(string eventName)
    {
        if (transitions.TryGetValue(eventName, out kState? next))
        {
            return next;
        }

        Log.Error($"{stateName}: event name Not Found >{eventName}");
        return null;
    }

    /// <summary>Appends an action to this state, and connects it with the machine.</summary>
    protected T AddAction<T>(T action)
        where T : kAction
    {
        action.state = this;
        action.Init(fsm);
        actions.Add(action);
        return action;
    }
}
