using Stagecraft;

/// <summary>
/// An event-driven state machine. When the state changes, the old one's actions leave before the new one's enter. While these enter, the new state is already
/// the current one after <see cref="SetCurState"/>, and after <see cref="NextState"/> still the old one.
/// </summary>
public class kFsm : Component
{
    public const string DefaultEndEvent = "FINISHED";

    [State]
    public Dictionary<string, kState> states = [];

    [State]
    public kState? curState;

    /// <summary>
    /// The event whose transition is taken when the current state ends. Each state begins with <see cref="DefaultEndEvent"/>, whatever its actions set while they
    /// enter.
    /// </summary>
    [State]
    public string curEvent = DefaultEndEvent;

    /// <summary>Whether every change is written to the log, for whoever looks for a fault.</summary>
    public bool bLog;

    /// <summary>The name of the state that the machine has come to. While the new state's actions enter, this is still the old name.</summary>
    [State]
    public string curStateName = "";

    /// <summary>Whether the machine stands still. The current state's actions get no updates then.</summary>
    public bool Pause { get; set; }

    public virtual void Init() => curEvent = DefaultEndEvent;

    /// <summary>Makes a state of the machine.</summary>
    /// <param name="bStart">Whether the machine begins in it.</param>
    public T CreateState<T>(bool bStart = false)
        where T : kState, new()
    {
        var state = new T();
        AddState(state);
        if (bStart)
        {
            curState = state;
            ForEachAction(static action => action.OnEnter());
            curStateName = state.stateName;
        }

        return state;
    }

    public void AddState(kState state)
    {
        state.Init(this, NextState);
        states.Add(state.stateName, state);
    }

    /// <summary>Chooses the transition for the end of the current state. Reserved: nothing calls it, since states set the field.</summary>
    public void SetEvent(string ev) => curEvent = ev;

    public kState? GetState(string state) => states.GetValueOrDefault(state);

    /// <summary>Jumps to a state, whatever the transitions say. The new state first becomes the current one, and then its actions enter.</summary>
    public virtual void SetCurState(string state)
    {
        if (!states.TryGetValue(state, out kState? next))
        {
            Log.Error($"{Node.Name} has no state {state}.");
            return;
        }

        if (bLog)
        {
            Log.Info($"SET: {curState?.stateName}->{state}");
        }

        ForEachAction(static action => action.OnExit());
        curState = next;
        ForEachAction(static action => action.OnEnter());
        curEvent = DefaultEndEvent;
        curStateName = curState.stateName;
    }

    /// <summary>
    /// Ends the current state and follows the transition of the current event. Here the new state's actions enter before it is current. Without such a
    /// transition the machine stays in the old state, although its actions have left.
    /// </summary>
    public void NextState()
    {
        ForEachAction(static action => action.OnExit());
        if (bLog)
        {
            Log.Info(curEvent);
        }

        kState? next = curState?.GetNextState(curEvent);
        if (next == null)
        {
            if (bLog)
            {
                Log.Info("Next State is NULL");
            }

            return;
        }

        if (bLog)
        {
            Log.Info($"{curState!.stateName}->{next.stateName}");
        }

        for (int i = 0; i < next.actions.Count; i++)
        {
            next.actions[i].OnEnter();
        }

        curState = next;
        curEvent = DefaultEndEvent;
        curStateName = next.stateName;
    }

    protected override void OnUpdate()
    {
        if (!Pause)
        {
            ForEachAction(static action => action.OnUpdate());
        }
    }

    /// <summary>
    /// Calls something for each action of the current state. If an action changes the state, the loop goes on in the new state's list.
    /// </summary>
    private void ForEachAction(Action<kAction> call)
    {
        for (int i = 0; curState != null && i < curState.actions.Count; i++)
        {
            call(curState.actions[i]);
        }
    }
}
