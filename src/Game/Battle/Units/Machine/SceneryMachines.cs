using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Walks and does nothing else.</summary>
public sealed class Tov_Fsm_Intro : Tov_Fsm
{
    public override void CreateStates()
    {
        CreateState<Tov_StateWait>(true);
        AddState(new Tov_StateMove { justMove = true });
    }
}

/// <summary>Strolls about the lobby.</summary>
public sealed class Tov_Fsm_Lobby : Tov_Fsm
{
    /// <summary>Carries a sprite as wide as the walk.</summary>
    [State]
    public Node point = null!;

    public override void CreateStates()
    {
        CreateState<Tov_StateWait>(true);
        var move = CreateState<Tov_StateMove_Lobby>(false);
        var action = CreateState<Tov_StateAction>(false);

        move.SetTransition(DefaultEndEvent, action);
        action.SetTransition(DefaultEndEvent, move);
    }
}

/// <summary>Goes through the lines of a dialogue.</summary>
public sealed class Tov_Fsm_Story : kFsm
{
    public const string NextEvent = "NextState";

    public override void Init()
    {
        base.Init();
        CreateStates();
    }

    public void CreateStates() => CreateState<Tov_State_Intro>(false);
}
