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

    /// <summary>Ends the state. The machine may be in another one when this returns.</summary>
    public void Finish() => state.endEvent?.Invoke();
}
