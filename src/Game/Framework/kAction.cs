using Stagecraft;

/// <summary>Something that units do in a state, such as walking.</summary>
public class kAction
{
    public kState state = null!;

    public Node gameObject = null!;

    public kFsm fsm = null!;

    public virtual void Init(kFsm fsm)
    {
        this.fsm = fsm;
        gameObject = state.gameObject;
    }

    public virtual void OnEnter()
    {
    }

    public virtual void OnUpdate()
    {
    }

    public virtual void OnExit()
    {
    }

    /// <summary>
    /// Ends the state. The machine may be in another one when this returns. <see cref="OnEnter"/> mustn't call it, since the machine may not have come to the
    /// state yet.
    /// </summary>
    public void Finish() => state.endEvent?.Invoke();
}
