using Stagecraft;

namespace Hollin.TovRPG;

// Machines of units that don't fight.

/// <summary>A machine of a unit that walks about in the lobby. It waits until somebody sets its state to "move".</summary>
public sealed class Tov_Fsm_Lobby : Tov_Fsm
{
    /// <summary>
    /// The way on which the unit walks to and fro: an object whose sprite reaches from one end to the other. It must be set before <see cref="Tov_Fsm.Init"/>.
    /// </summary>
    [State]
    public Node point = null!;

    public override void CreateStates()
    {
        CreateState<Tov_StateWait>(bStart: true);
        var move = CreateState<Tov_StateMove_Lobby>();
        var action = CreateState<Tov_StateAction>();

        move.SetTransition(DefaultEndEvent, action);
        action.SetTransition(DefaultEndEvent, move);
    }
}

/// <summary>A machine of a unit that only walks. Reserved: no unit has one.</summary>
public sealed class Tov_Fsm_Intro : Tov_Fsm
{
    public override void CreateStates()
    {
        CreateState<Tov_StateWait>(bStart: true);
        AddState(new Tov_StateMove { justMove = true });
    }
}

/// <summary>A machine that waits until the player has read a dialogue. Reserved: nothing uses it.</summary>
public sealed class Tov_Fsm_Story : kFsm
{
    /// <summary>The event of a state that was ended from outside. Reserved: nothing uses it.</summary>
    public const string NextEvent = "NextState";

    public override void Init()
    {
        base.Init();
        CreateStates();
    }

    public void CreateStates() => CreateState<Tov_State_Intro>();
}
